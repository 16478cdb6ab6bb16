#pragma once

#include "common/Vector3Extension.h"
#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// Whether a slab or stairs go into the upper half of the cell: under the tapped block, or on the upper half of its
// side. Cells are centred on whole heights.
inline bool IsPlacedInUpperHalf(const BlockPlacing& placing) {
    if (placing.NormalDirInv == Direction::Up) return true;
    if (placing.NormalDirInv == Direction::Down) return false;
    float height = placing.HitPoint.y;
    return height > static_cast<float>(MathHelper::RoundToInt(height));
}

}  // namespace Vantor::Cubora
