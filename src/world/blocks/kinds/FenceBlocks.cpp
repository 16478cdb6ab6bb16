#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Oak_Fence, SeeThrough(Planks({.BlockType = Shape::Fence, .MaxDecorId = 5}))},
    {ItemId::Iron_Bars, Thin(Mined({.BlockType = Shape::Fence, .Hardness = 5, .BlastResistance = 30, .Destroyed = BreakSound::Solid, .Built = BuildSound::Anvil}))},
    {ItemId::Glass_Pane, Thin({.BlockType = Shape::GlassPlane, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .Hardness = 0.3f, .SilkTouch = true, .BlastResistance = 1.5f, .CanBeIgnited = false, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass})},
    {ItemId::Nether_Brick_Fence, SeeThrough(Mined({.BlockType = Shape::Fence, .BlastResistance = 30, .Built = BuildSound::Stone}))},
    {ItemId::Cobblestone_Wall, SeeThrough(Mined({.BlockType = Shape::Fence, .MaxDecorId = 1, .BlastResistance = 30, .CanBeIgnited = false}))},
};
// clang-format on

}  // namespace

std::span<const BlockKind> FenceBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
