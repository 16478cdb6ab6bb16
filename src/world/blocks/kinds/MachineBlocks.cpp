#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties PistonBody = {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone};

constexpr BlockKind Kinds[] = {
    {ItemId::Dispenser, {.Hardness = 3.5f, .HarvestTools = {Tool::Pickaxe, Tool::None}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 17.5f, .Dug = DigSound::Stone}},
    {ItemId::Sticky_Piston, PistonBody},
    {ItemId::Piston, PistonBody},
    {ItemId::Piston_Head, SeeThrough({.BlockType = Shape::PistonHead, .Hardness = 0.5f, .BlastResistance = 2.5f})},
    {ItemId::TNT, {.Hardness = 0, .ExplosionPower = 4, .FireEncouragement = 0.15f, .Flammability = 1, .Dug = DigSound::Gravel, .BuildProtectionEnable = true, .BuildCooldown = 300}},
    {ItemId::Dropper, Mined({.Hardness = 3.5f, .BlastResistance = 17.5f})},
    {ItemId::Hopper, SeeThrough(Mined({.SkyLightReduction = 2, .BlockLightReduction = 2, .Hardness = 3.5f, .BlastResistance = 17.5f}))},
};
// clang-format on

}  // namespace

std::span<const BlockKind> MachineBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
