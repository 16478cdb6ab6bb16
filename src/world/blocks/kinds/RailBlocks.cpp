#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Track = Thin(Loose({.IsCollider = false, .SlabType = Slab::Down, .Hardness = 0.7f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 3.5f, .CanBeIgnited = false, .Built = BuildSound::Anvil}));

constexpr BlockKind Kinds[] = {
    {ItemId::Powered_Rail, Track},
    {ItemId::Detector_Rail, Track},
    {ItemId::Rail, Track},
    {ItemId::Activator_Rail, Track},
};
// clang-format on

}  // namespace

std::span<const BlockKind> RailBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
