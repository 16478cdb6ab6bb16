#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Gate = SeeThrough(Planks({.BlockType = Shape::FenceGate}));

constexpr BlockKind Kinds[] = {
    {ItemId::Wooden_door, Thin(Loose(Chopped({.BlockType = Shape::Door, .Hardness = 3, .BlastResistance = 15, .CanGetFireFromLava = true})))},
    {ItemId::Iron_Door, Thin(Loose(Mined({.BlockType = Shape::Door, .Hardness = 5, .BlastResistance = 25, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner})))},
    {ItemId::Wooden_Trapdoor, SeeThrough(Chopped({.BlockType = Shape::TrapDoor, .SlabType = Slab::Up, .IsLikeVines = true, .Hardness = 3, .BlastResistance = 15, .CanGetFireFromLava = true}))},
    {ItemId::Oak_fence_gate, Gate},
    {ItemId::Iron_Trapdoor, SeeThrough(Mined({.BlockType = Shape::TrapDoor, .SlabType = Slab::Up, .IsLikeVines = true, .Hardness = 5, .BlastResistance = 25, .CanGetFireFromLava = true, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner}))},
    {ItemId::Spruce_fence_gate, Gate},
    {ItemId::Birch_fence_gate, Gate},
    {ItemId::Jungle_fence_gate, Gate},
    {ItemId::Dark_Oak_fence_gate, Gate},
    {ItemId::Acacia_fence_gate, Gate},
};
// clang-format on

}  // namespace

std::span<const BlockKind> DoorBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
