#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Repeater = Thin(Loose({.BlockType = Shape::Redstone_Repeater, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Stone, .Built = BuildSound::Stone}));

constexpr BlockKind Kinds[] = {
    {ItemId::Redstone, Thin(Loose({.IsCollider = false, .BlockType = Shape::Redstone, .SlabType = Slab::Down, .Hardness = 0, .Dug = DigSound::Wool, .Built = BuildSound::Stone}))},
    {ItemId::Redstone_Ore, {.LightLevel = 9, .Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 15, .Dug = DigSound::Stone}},
    {ItemId::Redstone_Torch_inactive, Thin({.IsCollider = false, .BlockType = Shape::Torch, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Wood})},
    {ItemId::Redstone_Torch_active, Thin({.IsCollider = false, .BlockType = Shape::Torch, .LightLevel = 7, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .PowerLevel = 15, .Dug = DigSound::Wood})},
    {ItemId::Redstone_Repeater_inactive, Repeater},
    {ItemId::Redstone_Repeater_active, Repeater},
    {ItemId::Inactive_Redstone_Lamp, {.Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass, .Built = BuildSound::Stone}},
    {ItemId::Active_Redstone_Lamp, {.IsTransparentForLight = true, .LightLevel = 15, .BlockLightReduction = 1, .Hardness = 0.3f, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass, .Built = BuildSound::Stone}},
    {ItemId::Redstone_Comparator, Thin(Loose({.BlockType = Shape::RedstoneComparator, .SlabType = Slab::Down, .Hardness = 0, .TransmissionDelay = 1, .Dug = DigSound::Stone, .Built = BuildSound::Stone}))},
    {ItemId::Daylight_Sensor, SeeThrough(Chopped({.BlockType = Shape::Slab, .SlabType = Slab::Down, .Hardness = 0.2f, .BlastResistance = 1}, DigSound::None))},
    {ItemId::Block_of_Redstone, Mined({.Hardness = 5, .BlastResistance = 30, .PowerLevel = 15, .Built = BuildSound::Stone})},
    {ItemId::Observer, {.IsSolid = SolidSides::None, .Hardness = 3.5f, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = AllFive, .BlastResistance = 17.5f, .TransmissionDelay = 2, .Dug = DigSound::Stone, .Built = BuildSound::Stone}},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SignalBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
