#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Monster_Spawner, SeeThrough({.BlockType = Shape::BackFace, .Hardness = 5, .HarvestTools = {Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 25, .Dug = DigSound::Stone, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner})},
    {ItemId::Chest, Chopped({.Hardness = 2.5f, .BlastResistance = 12.5f, .CanGetFireFromLava = true})},
    {ItemId::Crafting_Table, Chopped({.Hardness = 2.5f, .BlastResistance = 12.5f, .CanGetFireFromLava = true})},
    {ItemId::Furnace, Mined({.Hardness = 3.5f, .BlastResistance = 17.5f})},
    {ItemId::Burning_Furnace, Mined({.LightLevel = 13, .Hardness = 3.5f})},
    {ItemId::Enchantment_Table, Mined({.LightLevel = 12, .Hardness = 5, .BlastResistance = 6000})},
    {ItemId::Brewing_stand, {.IsCube = false, .IsTransparentForLight = true, .LightLevel = 1, .Hardness = 0.5f, .HarvestTools = {Tool::Pickaxe, Tool::None}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f}},
    {ItemId::Cauldron, SeeThrough(Mined({.BlockType = Shape::Cauldron, .BlastResistance = 10}, DigSound::None))},
    {ItemId::Beacon, {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .Hardness = 3, .BlastResistance = 3, .Dug = DigSound::Stone}},
    {ItemId::Anvil, Mined({.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Anvil, .CanLevitate = false, .MaxDecorId = 2, .Hardness = 5, .BlastResistance = 6000, .Destroyed = BreakSound::Solid, .Built = BuildSound::Anvil})},
};
// clang-format on

}  // namespace

std::span<const BlockKind> StationBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
