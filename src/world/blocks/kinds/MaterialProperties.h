/*
 * Builds block properties at compile time, so that the tables of kinds can share one description
 * of a material. Each builder takes a partly filled BlockProperties by value, overwrites some
 * fields and returns the copy; fields that it doesn't touch pass through from the caller. What a
 * builder sets therefore wins over what the caller wrote in the braces. The constants in Of are
 * the results, and a change to one reaches every row that names it.
 */
#pragma once

#include "world/blocks/kinds/KindTable.h"

// What the materials are like that come as full blocks and as slopes.
namespace Vantor::Cubora::KindTable {

// The pickaxes that a block drops for.
constexpr ShortList<Material> StoneOrBetter{Material::Stone, Material::Iron, Material::Dimond};
// Adds Golden to the list above. As the accelerators beside a harvest list without it, it lets a
// golden pickaxe dig faster without earning the drop.
constexpr ShortList<Material> StoneOrBetterAndGolden{Material::Stone, Material::Iron, Material::Dimond,
                                                     Material::Golden};
constexpr ShortList<Material> IronOrBetter{Material::Iron, Material::Dimond};
constexpr ShortList<Material> IronOrBetterAndGolden{Material::Iron, Material::Dimond, Material::Golden};
constexpr ShortList<Material> DiamondOnly{Material::Dimond};

// The two lists are written after Mined has run, so they hold whatever Mined puts there. Harvest
// decides on the drop, accelerators on the speed, and they may differ.
constexpr BlockProperties MinedWith(ShortList<Material> harvest, ShortList<Material> accelerators, BlockProperties p) {
    p = Mined(p);
    p.HarvestMaterials = harvest;
    p.DiggingAccelerators = accelerators;
    return p;
}
// Iron is in both lists, so it speeds up the digging and earns the drop; Golden is only in the
// second and does just the former.
constexpr BlockProperties MinedWithStone(BlockProperties p) {
    return MinedWith(StoneOrBetter, StoneOrBetterAndGolden, p);
}
// One step stricter than MinedWithStone: Stone is in neither list, so it brings neither speed nor
// drop.
constexpr BlockProperties MinedWithIron(BlockProperties p) {
    return MinedWith(IronOrBetter, IronOrBetterAndGolden, p);
}

// Drops only for a shovel.
constexpr BlockProperties Snowy(BlockProperties p) {
    // Mined has to come first, since the shovel then replaces the tool list as it stands after
    // that call.
    p = Mined(p, DigSound::Snow);
    p.HarvestTools = {Tool::Shovel};
    p.SilkTouch = true;
    return p;
}

// Hardness and BlastResistance are overwritten, so giving them in the braces has no effect.
// Callers set only what is left alone here, as Ice does with CanBeIgnited.
constexpr BlockProperties Icy(BlockProperties p) {
    p.Hardness = 0.5f;
    p.HarvestTools = {Tool::None, Tool::Pickaxe};
    p.DiggingAccelerators = AllFive;
    p.SilkTouch = true;
    p.BlastResistance = 2.5f;
    p.Dug = DigSound::Ice;
    return p;
}

// Leaves the harvest tools and the accelerators as the caller brings them, unlike Icy.
constexpr BlockProperties Glassy(BlockProperties p) {
    p.Hardness = 0.3f;
    p.SilkTouch = true;
    p.BlastResistance = 1.5f;
    p.Dug = DigSound::Glass;
    p.Destroyed = BreakSound::Glass;
    return p;
}

// clang-format off
namespace Of {
constexpr BlockProperties Stone          = Mined({.MaxDecorId = 6, .Hardness = 1.5f, .SilkTouch = true, .BlastResistance = 30});
// Several kinds share this, cobblestone, bricks and nether bricks among them. It names no Hardness
// of its own, so a value added here would change all of them.
constexpr BlockProperties Masonry        = Mined({.BlastResistance = 30});
constexpr BlockProperties StoneBricks    = Mined({.MaxDecorId = 3, .Hardness = 1.5f, .BlastResistance = 30});
constexpr BlockProperties Sandstone      = Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4}, DigSound::Sand);
constexpr BlockProperties Quartz         = Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4});
constexpr BlockProperties HardenedClay   = Mined({.Hardness = 1.25f, .BlastResistance = 30});
constexpr BlockProperties StainedClay    = Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 4.2f});
constexpr BlockProperties Concrete       = Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 1.8f});
// The decor range equals that of Concrete. Powder that hardens only gets a new item id, so a decor
// such as 15 has to exist on both sides.
constexpr BlockProperties ConcretePowder = Mined({.CanLevitate = false, .MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 0.5f});
constexpr BlockProperties Netherrack     = Mined({.Hardness = 0.4f, .BlastResistance = 2});
constexpr BlockProperties Magma          = Mined({.LightLevel = 3, .Hardness = 0.4f, .BlastResistance = 2});
// The same list serves twice: without a diamond pickaxe there is neither drop nor speed.
constexpr BlockProperties Obsidian       = MinedWith(DiamondOnly, DiamondOnly, {.Hardness = 50, .BlastResistance = 6000});
constexpr BlockProperties Dirt           = Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass});
constexpr BlockProperties Sand           = Shovelled({.CanLevitate = false, .MaxDecorId = 1, .Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand);
constexpr BlockProperties SoulSand       = Shovelled({.Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand);
constexpr BlockProperties Clay           = Shovelled({.Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3});
constexpr BlockProperties Wood           = Chopped({.MaxDecorId = 5, .BlastResistance = 10, .FireEncouragement = 0.05f, .Flammability = 0.05f});
constexpr BlockProperties WoodenPlanks   = Planks({.MaxDecorId = 5});
constexpr BlockProperties Ice            = Icy({.CanBeIgnited = false});
constexpr BlockProperties PackedIce      = Icy({});
constexpr BlockProperties Glass          = Glassy({.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .CanBeIgnited = false});
// Takes hardness and sounds from glass, but sets none of the transparency fields that Glass sets,
// so those keep their defaults.
constexpr BlockProperties Glowstone      = Glassy({.LightLevel = 15});
constexpr BlockProperties Wool           = {.MaxDecorId = 15, .Hardness = 0.8f, .HarvestTools = {Tool::None, Tool::Shears}, .BlastResistance = 4, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Wool};
constexpr BlockProperties NetherWart     = {.Hardness = 1, .BlastResistance = 5, .Dug = DigSound::Stone, .Built = BuildSound::Stone};
}  // namespace Of
// clang-format on

}  // namespace Vantor::Cubora::KindTable
