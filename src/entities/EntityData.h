#pragma once

#include <string>
#include <vector>

#include "shared/types/EntityId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// One entity of the world, to be spawned, stored or sent.
struct EntityData {
    EntityId Id{};
    Vector3i Pos;
    float Rotation = 0;
    // Their meaning belongs to the kind of entity.
    std::vector<int32_t> AdditionalData;
    std::string StrData;
};

}  // namespace Vantor::Cubora
