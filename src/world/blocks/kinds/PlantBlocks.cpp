#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties DeadBush = Plant({.HarvestTools = {Tool::None, Tool::Shears}, .FireEncouragement = 0.6f, .Flammability = 1, .CanGetFireFromLava = true, .Dug = DigSound::Wood, .Stepped = DigSound::Grass});
constexpr BlockProperties TallGrass = Plant({.MaxDecorId = 2, .FireEncouragement = 0.6f, .Flammability = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass});
constexpr BlockProperties FieldCrop = Plant({.MaxDecorId = 7, .Destroyed = BreakSound::Grass, .Built = BuildSound::None});
constexpr BlockProperties Vine = {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Flat, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.2f, .HarvestTools = {Tool::None, Tool::Axe, Tool::Shears}, .DiggingAccelerators = AllFive, .BlastResistance = 1, .FireEncouragement = 0.15f, .Flammability = 1, .Dug = DigSound::Leaves, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass};

constexpr BlockKind Kinds[] = {
    {ItemId::Sapling, Plant({.MaxDecorId = 5, .CanGetFireFromLava = true, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Cobweb, SeeThrough({.IsCollider = false, .Hardness = 4, .HarvestTools = {Tool::Shears, Tool::Axe}, .HarvestWeapons = {WeaponType::Sword}, .HarvestMaterials = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 20})},
    {ItemId::Shrub, DeadBush},
    {ItemId::Shrub, TallGrass, Kind<Block>, 1, 15},
    {ItemId::Dead_Bush, DeadBush},
    {ItemId::Dandelion, SeeThrough(Loose({.IsCollider = false, .BlockType = Shape::Cross, .Hardness = 0, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}))},
    {ItemId::Flower, Plant({.MaxDecorId = 8, .FireEncouragement = 0.6f, .Flammability = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Brown_Mushroom, Plant({.LightLevel = 1, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Red_Mushroom, Plant({.Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Crops, FieldCrop},
    {ItemId::Cactus, Loose({.IsSolid = SolidSides::NotBelow, .Hardness = 0.4f, .BlastResistance = 2, .CanBeIgnited = false, .Dug = DigSound::Grass, .Destroyed = BreakSound::Pumpking})},
    {ItemId::Sugar_Canes, Plant({.Destroyed = BreakSound::Grass, .Built = BuildSound::Grass})},
    {ItemId::Pumpkin_Stem, Plant({.MaxDecorId = 7, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})},
    {ItemId::Pumpkin_Stem, Thin(Loose({.IsCollider = false, .BlockType = Shape::FlatInMiddle, .MaxDecorId = 7, .Hardness = 0, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})), Kind<Block>, 8, 8},
    {ItemId::Melon_Stem, Plant({.MaxDecorId = 7, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})},
    {ItemId::Melon_Stem, Thin(Loose({.IsCollider = false, .BlockType = Shape::FlatInMiddle, .MaxDecorId = 7, .Hardness = 0, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})), Kind<Block>, 8, 8},
    {ItemId::Vines, Vine},
    {ItemId::Lily_Pad, Thin({.BlockType = Shape::LilyPad, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Wool, .Built = BuildSound::Lilipad})},
    {ItemId::Nether_Wart, Plant({.MaxDecorId = 3, .Destroyed = BreakSound::Grass, .Built = BuildSound::None})},
    {ItemId::Cocoa, Thin(Chopped({.BlockType = Shape::Cocoa, .IsLikeVines = true, .MaxDecorId = 2, .Hardness = 0.2f, .BlastResistance = 15}, DigSound::None))},
    {ItemId::Carrot_Block, FieldCrop},
    {ItemId::Potato_Block, FieldCrop},
    {ItemId::Garland, Vine},
    {ItemId::Sunflower, TallGrass},
    {ItemId::Beetroot_Block, FieldCrop},
};
// clang-format on

}  // namespace

std::span<const BlockKind> PlantBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
