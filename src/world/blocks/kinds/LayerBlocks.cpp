#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Ladder, Thin(Chopped({.IsCollider = false, .BlockType = Shape::Flat, .IsLikeVines = true, .Hardness = 0.4f, .BlastResistance = 2, .CanGetFireFromLava = true}, DigSound::Ladder))},
    {ItemId::Snow, HalfBlock({.IsCollider = false, .IsTransparent = Transparency::Transparent, .CanLevitate = false, .Hardness = 0.1f, .HarvestTools = {Tool::Shovel}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .SilkTouch = true, .BlastResistance = 0.5f, .CanBeIgnited = false, .Dug = DigSound::Snow})},
    {ItemId::Carpet, Thin(Loose({.SlabType = Slab::Down, .MaxDecorId = 15, .Hardness = 0.1f, .BlastResistance = 0.5f, .FireEncouragement = 0.6f, .Flammability = 0.2f, .Dug = DigSound::Wool}))},
};
// clang-format on

}  // namespace

std::span<const BlockKind> LayerBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
