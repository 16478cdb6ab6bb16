/*
 * Supplies fixed properties for air, the void and clouds; none of the three rows names a block
 * class, and the cloud row keeps the default properties.
 */
#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind BasicKinds[] = {
    {ItemId::Air, {.IsCollider = false, .IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .IsSolid = SolidSides::None}},
    {ItemId::Void, {.IsSolid = SolidSides::All}},
    {ItemId::Cloud, {}},
};
// clang-format on

}  // namespace

std::span<const BlockKind> BasicBlocks() {
    return BasicKinds;
}

}  // namespace Vantor::Cubora
