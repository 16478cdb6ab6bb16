#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Oak_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Cobblestone_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false}))},
    {ItemId::Brick_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false}))},
    {ItemId::Stone_Brick_Stairs, Stairs(Mined({.Hardness = 1.5f, .BlastResistance = 30, .CanBeIgnited = false}))},
    {ItemId::Nether_Brick_Stairs, Stairs(Mined({.BlastResistance = 30, .CanBeIgnited = false, .Built = BuildSound::Stone}))},
    {ItemId::Sandstone_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false}, DigSound::Sand))},
    {ItemId::Spruce_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Birch_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Jungle_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Quartz_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false}))},
    {ItemId::Acacia_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Dark_Oak_Wood_Stairs, Stairs(Planks({}))},
    {ItemId::Red_Sandstone_Stairs, Stairs(Mined({.Hardness = 0.8f, .BlastResistance = 4, .CanBeIgnited = false}, DigSound::Sand))},
};
// clang-format on

}  // namespace

std::span<const BlockKind> StairsBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
