#pragma once
#include <memory>
#include <vector>

#include "shared/types/DimensionType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
struct EntityData;
}

namespace Vantor::Orbweave {

// A portal of the world.
struct PortalData {
    Orbweave::DimensionType DimensionType = Orbweave::DimensionType::Upper;
    Vector3i Position;  // the frame block under the middle of the bottom inner row; the portal's key
    bool IsDirectionX = false;
    Vector3i PlayerPosition;  // where an arriving player is put
    std::vector<Vector3i> Corners;
    bool IsMainInArea = false;
    // Creatures that wait to come out of the partner.
    std::vector<std::shared_ptr<Cubora::EntityData>> Entities;
};

}  // namespace Vantor::Orbweave
