#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Torch, Thin({.IsCollider = false, .BlockType = Shape::Torch, .LightLevel = 14, .DestroyAfterFall = true, .IsLikeVines = true, .MaxDecorId = 1, .Hardness = 0, .CanGetFireFromLava = true, .Dug = DigSound::Wood})},
    {ItemId::Fire, Thin({.IsCollider = false, .BlockType = Shape::Fire, .SubMeshId = SubmeshID::Fire, .LightLevel = 15, .Hardness = 1, .Destroyed = BreakSound::None})},
    {ItemId::Portal, {.IsCollider = false, .IsTransparent = Transparency::Transparent, .LightLevel = 11, .Hardness = 0.3f, .Destroyed = BreakSound::Glass}},
    {ItemId::Campfire, Thin(Chopped({.BlockType = Shape::Campfire, .LightLevel = 15, .SilkTouch = true, .BlastResistance = 10, .CanBeIgnited = false, .Built = BuildSound::Wood}))},
    {ItemId::Lantern, Thin({.IsCollider = false, .BlockType = Shape::Lantern, .LightLevel = 15, .DestroyAfterFall = true, .Hardness = 3.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .HarvestMaterials = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .DiggingAccelerators = {Material::None, Material::Wooden, Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 3.5f, .CanGetFireFromLava = true, .Dug = DigSound::Wood})},
};
// clang-format on

}  // namespace

std::span<const BlockKind> LightBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
