#pragma once
#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// Which placed blueprint, and where its box is. All zero stands for none.
struct BlueprintDimensions {
    Orbweave::Guid Guid;
    Orbweave::Vector3i Position, Size;

    friend bool operator==(const BlueprintDimensions&, const BlueprintDimensions&) = default;
};

}  // namespace Vantor::Cubora
