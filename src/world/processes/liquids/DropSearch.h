#pragma once

#include <array>

#include "shared/types/LiquidDirection.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The sides that liquid flows to, in the order in which they are filled.
struct FlowSide {
    Vector3i Step;
    LiquidDirection Direction;
};
inline constexpr std::array<FlowSide, 4> FlowSides{{{Vector3i::Left, LiquidDirection::West},
                                                    {Vector3i::Right, LiquidDirection::East},
                                                    {Vector3i::Forward, LiquidDirection::North},
                                                    {Vector3i::Back, LiquidDirection::South}}};

namespace DropSearch {

constexpr int MaxRadius = 5;

// The sides that lead to the nearest cell where liquid can fall, as flags; None when all within `radius - 1` steps is
// level.
LiquidDirection GetWaterDirections(const BlockDataPosition& start, int radius, IServiceLocator& container);

}  // namespace DropSearch

}  // namespace Vantor::Cubora
