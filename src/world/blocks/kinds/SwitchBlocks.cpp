#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Wire = {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .Hardness = 0, .Dug = DigSound::Wool};

constexpr BlockKind Kinds[] = {
    {ItemId::Lever, SeeThrough({.IsCollider = false, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone})},
    {ItemId::Stone_Pressure_Plate, HalfBlock(Loose(Mined({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .Built = BuildSound::Stone})))},
    {ItemId::Wooden_Pressure_Plate, HalfBlock(Loose(Chopped({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true})))},
    {ItemId::Stone_Button, Thin({.IsCollider = false, .BlockType = Shape::Button, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .Dug = DigSound::Stone, .Built = BuildSound::Stone})},
    {ItemId::Tripwire_Hook, {.IsCube = false, .IsCollider = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .IsLikeVines = true, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Stone, .Built = BuildSound::Stone}},
    {ItemId::Tripwire, Wire},
    {ItemId::Wooden_Button, Thin({.IsCollider = false, .BlockType = Shape::Button, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 0.5f, .BlastResistance = 2.5f, .CanGetFireFromLava = true, .Dug = DigSound::Wood})},
    {ItemId::Weighted_Pressure_Plate_Light, HalfBlock(Loose(Mined({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .Built = BuildSound::Stone})))},
    {ItemId::Weighted_Pressure_Plate_Heavy, HalfBlock(Loose(Mined({.IsTransparent = Transparency::Transparent, .Hardness = 0.5f, .BlastResistance = 2.5f, .Built = BuildSound::Stone})))},
    {ItemId::String, Wire},
};
// clang-format on

}  // namespace

std::span<const BlockKind> SwitchBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
