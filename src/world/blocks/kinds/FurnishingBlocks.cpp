#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties StandingSign = SeeThrough(Loose(Chopped({.IsCollider = false, .BlockType = Shape::Sign, .Hardness = 1, .BlastResistance = 5, .FireEncouragement = 0.05f, .Flammability = 0.2f})));

constexpr BlockKind Kinds[] = {
    {ItemId::Bed, {.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Bed, .Hardness = 0.2f, .BlastResistance = 1, .CanBeIgnited = false, .Dug = DigSound::Wood}},
    {ItemId::Bookshelf, Chopped({.Hardness = 1.5f, .SilkTouch = true, .BlastResistance = 7.5f, .FireEncouragement = 0.3f, .Flammability = 0.2f}, DigSound::None)},
    {ItemId::Standing_Sign, StandingSign},
    {ItemId::Wall_Sign, SeeThrough(Chopped({.IsCollider = false, .BlockType = Shape::WallSign, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 1, .BlastResistance = 5}, DigSound::None))},
    {ItemId::Cake_Block, SeeThrough(Loose({.BlockType = Shape::Cake, .MaxDecorId = 7, .Hardness = 0.1f, .HarvestTools = {}}))},
    {ItemId::Item_Frame, Thin({.IsCollider = false, .BlockType = Shape::ItemFrame, .IsLikeVines = true, .Hardness = 0})},
    {ItemId::Furniture, {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .IsSolid = SolidSides::None}},
    {ItemId::GiftBox, {.MaxDecorId = 11, .Hardness = 0.1f, .Dug = DigSound::Grass, .Destroyed = BreakSound::Pumpking}},
    {ItemId::Sign_item, StandingSign},
};
// clang-format on

}  // namespace

std::span<const BlockKind> FurnishingBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
