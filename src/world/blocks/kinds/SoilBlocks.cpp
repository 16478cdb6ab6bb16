#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Grass_Block, Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Stepped = DigSound::None, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Leaves, {.IsTransparent = Transparency::OnGoodDevices, .IsSolid = SolidSides::All, .SkyLightReduction = 1, .BlockLightReduction = 1, .MaxDecorId = 5, .Hardness = 0.2f, .HarvestTools = {Tool::Shears, Tool::None, Tool::Axe, Tool::Bucket, Tool::FlintAndSteel, Tool::Hoe, Tool::Pickaxe, Tool::Shovel}, .SilkTouch = true, .BlastResistance = 1, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}},
    {ItemId::Farmland, Shovelled({.Hardness = 0.6f, .BlastResistance = 3})},
    {ItemId::Pumpkin, Chopped({.LightLevel = 15, .MaxDecorId = 1, .Hardness = 1, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None)},
    {ItemId::Pumpkin, Chopped({.MaxDecorId = 1, .Hardness = 1, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None), Kind<Block>, 1, 1},
    {ItemId::Melon_block, Chopped({.Hardness = 1, .SilkTouch = true, .BlastResistance = 5, .Destroyed = BreakSound::Pumpking}, DigSound::None)},
    {ItemId::Mycelium, Shovelled({.Hardness = 0.6f, .HarvestMaterials = AllFive, .SilkTouch = true, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Flower_Pot_Block, Loose({.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::FlowerPot, .SlabType = Slab::Down, .Hardness = 0})},
    {ItemId::Hay_Bale, {.Hardness = 0.5f, .BlastResistance = 2.5f, .FireEncouragement = 0.6f, .Flammability = 0.2f, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}},
    {ItemId::Grass_Path, Shovelled({.Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Stepped = DigSound::None, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SoilBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
