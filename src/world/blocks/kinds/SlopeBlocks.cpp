#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::SlopeWood, Slope(Chopped({.MaxDecorId = 5, .BlastResistance = 10, .FireEncouragement = 0.05f, .Flammability = 0.05f}))},
    {ItemId::SlopeStone, Slope(Mined({.MaxDecorId = 6, .Hardness = 1.5f, .BlastResistance = 30}))},
    {ItemId::SlopeGlass, Slope({.IsTransparent = Transparency::Transparent, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .Hardness = 0.3f, .BlastResistance = 1.5f, .CanBeIgnited = false, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass})},
    {ItemId::SlopeStainedClay, Slope(Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 4.2f}))},
    {ItemId::SlopeConcrete, Slope(Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 1.8f}))},
    {ItemId::SlopeConcretePowder, Slope(Mined({.CanLevitate = false, .MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 0.5f}))},
    {ItemId::SlopeWoodenPlanks, Slope(Planks({.MaxDecorId = 5}))},
    {ItemId::SlopeWool, Slope({.MaxDecorId = 15, .Hardness = 0.8f, .HarvestTools = {Tool::None, Tool::Shears}, .BlastResistance = 4, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Wool})},
    {ItemId::SlopeSpecial, Slope(Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})), Kind<Block>, 0, 2},
    {ItemId::SlopeSpecial, Slope(Shovelled({.CanLevitate = false, .MaxDecorId = 1, .Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand)), Kind<Block>, 3, 4},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4}, DigSound::Sand)), Kind<Block>, 5, 10},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 3, .Hardness = 1.5f, .BlastResistance = 30})), Kind<Block>, 11, 14},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand)), Kind<Block>, 15, 15},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.2f, .HarvestTools = {Tool::Shovel}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 1, .CanBeIgnited = false, .Dug = DigSound::Snow}), Kind<Block>, 16, 16},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f, .CanBeIgnited = false, .Dug = DigSound::Ice}), Kind<Block>, 17, 17},
    {ItemId::SlopeSpecial, Slope({.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f, .Dug = DigSound::Ice}), Kind<Block>, 18, 18},
    {ItemId::SlopeSpecial, Slope({.Hardness = 50, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Dimond}, .DiggingAccelerators = {Material::Dimond}, .BlastResistance = 6000, .Dug = DigSound::Stone}), Kind<Block>, 19, 19},
    {ItemId::SlopeSpecial, Slope({.LightLevel = 15, .Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass}), Kind<Block>, 20, 20},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.6f, .BlastResistance = 3})), Kind<Block>, 21, 21},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<Block>, 22, 22},
    {ItemId::SlopeSpecial, Slope(Shovelled({.Hardness = 0.6f, .HarvestMaterials = AllFive, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})), Kind<Block>, 23, 23},
    {ItemId::SlopeSpecial, Slope(Mined({.Hardness = 0.4f, .BlastResistance = 2})), Kind<Block>, 24, 24},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<Block>, 25, 25},
    {ItemId::SlopeSpecial, Slope(Mined({.LightLevel = 3, .Hardness = 0.4f, .BlastResistance = 2})), Kind<Block>, 26, 26},
    {ItemId::SlopeSpecial, Slope({.Hardness = 1, .BlastResistance = 5, .Dug = DigSound::Stone, .Built = BuildSound::Stone}), Kind<Block>, 27, 27},
    {ItemId::SlopeSpecial, Slope(Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4})), Kind<Block>, 28, 30},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<Block>, 31, 31},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<Block>, 32, 32},
    {ItemId::SlopeSpecial, Slope(Mined({.BlastResistance = 30})), Kind<Block>, 33, 33},
    {ItemId::SlopeSpecial, Slope(Mined({.Hardness = 1.25f, .BlastResistance = 30})), Kind<Block>, 34, 34},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SlopeBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
