#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Water = {.IsCollider = false, .IsTransparent = Transparency::Transparent, .IsSolid = SolidSides::All, .SubMeshId = SubmeshID::StillWater, .SkyLightReduction = 2, .BlockLightReduction = 2, .Hardness = 100, .BlastResistance = 500, .CanBeIgnited = false, .Destroyed = BreakSound::None};
constexpr BlockProperties Lava = {.IsCollider = false, .IsTransparent = Transparency::Transparent, .IsSolid = SolidSides::All, .SubMeshId = SubmeshID::StillLava, .LightLevel = 15, .Hardness = 100, .BlastResistance = 500};

constexpr BlockKind Kinds[] = {
    {ItemId::Flowing_Water, Water},
    {ItemId::Flowing_Lava, Lava},
    {ItemId::Sponge, {.MaxDecorId = 1, .Hardness = 0.6f, .BlastResistance = 3, .Dug = DigSound::Grass}},
    {ItemId::Water_Bucket, Water},
    {ItemId::Lava_Bucket, Lava},
};
// clang-format on

}  // namespace

std::span<const BlockKind> LiquidBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
