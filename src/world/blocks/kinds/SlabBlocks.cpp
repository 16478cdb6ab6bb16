#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Stone_Slab, HalfBlock(Mined({.MaxDecorId = 7, .BlastResistance = 30, .CanBeIgnited = false}))},
    {ItemId::Wood_Slab, HalfBlock(Planks({.MaxDecorId = 5}))},
    {ItemId::Red_Sandstone_Slab, HalfBlock(Mined({.BlastResistance = 30, .CanBeIgnited = false}))},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SlabBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
