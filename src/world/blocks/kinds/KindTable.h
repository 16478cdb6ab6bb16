#pragma once

#include <memory>
#include <span>

#include "shared/types/ItemId.h"
#include "world/blocks/Block.h"
#include "world/blocks/kinds/Kinds.h"

namespace Vantor::Cubora {

// One row of a table of block kinds. Most kinds are only that; those that do something of their own name their class:
//     {ItemId::Bricks, Mined({.BlastResistance = 30})},
//     {ItemId::Wool, {.MaxDecorId = 15, .Hardness = 0.8f}, Kind<BlockWool>},
struct BlockKind {
    Orbweave::ItemId ItemId;
    BlockProperties Properties;
    std::unique_ptr<Block> (*Make)(const BlockProperties&) = [](const BlockProperties& properties) {
        return std::make_unique<Block>(properties);
    };
    // The decors that this kind answers for, where the decor chooses the kind. Decor 0 answers for all that no row
    // names.
    uint8_t FirstDecor = 0;
    uint8_t LastDecor = 0;
};

// The words of the tables.
namespace KindTable {

// The class of a kind that does something of its own.
template <class T>
std::unique_ptr<Block> Kind(const BlockProperties& properties) {
    return std::make_unique<T>(properties);
}

using Shape = BlockType;
using Slab = SlabType;
using Tool = ToolType;
using Material = ItemMaterial;
using DigSound = SoundDiggBlockType;
using BreakSound = SoundDestroyBlockType;
using BuildSound = SoundBuildBlockType;

constexpr ShortList<Material> AllFive{Material::Wooden, Material::Stone, Material::Iron, Material::Dimond,
                                      Material::Golden};

// Drops only for a pickaxe.
constexpr BlockProperties Mined(BlockProperties p, DigSound dug = DigSound::Stone) {
    p.HarvestTools = {Tool::Pickaxe};
    p.HarvestMaterials = AllFive;
    p.DiggingAccelerators = AllFive;
    p.Dug = dug;
    return p;
}

constexpr BlockProperties Chopped(BlockProperties p, DigSound dug = DigSound::Wood) {
    p.HarvestTools = {Tool::None, Tool::Axe};
    p.DiggingAccelerators = AllFive;
    p.Dug = dug;
    return p;
}

constexpr BlockProperties Shovelled(BlockProperties p, DigSound dug = DigSound::Grass) {
    p.HarvestTools = {Tool::None, Tool::Shovel};
    p.DiggingAccelerators = AllFive;
    p.Dug = dug;
    return p;
}

// Made of planks: chopped, and burns like them.
constexpr BlockProperties Planks(BlockProperties p) {
    p.BlastResistance = 15;
    p.FireEncouragement = 0.05f;
    p.Flammability = 0.2f;
    return Chopped(p);
}

// Falls apart when nothing holds it from below.
constexpr BlockProperties Loose(BlockProperties p) {
    p.CanLevitate = false;
    p.DestroyAfterFall = true;
    return p;
}

constexpr BlockProperties SeeThrough(BlockProperties p) {
    p.IsCube = false;
    p.IsTransparent = Transparency::Transparent;
    p.IsTransparentForLight = true;
    return p;
}

constexpr BlockProperties Thin(BlockProperties p) {
    p.IsSolid = SolidSides::None;
    return SeeThrough(p);
}

constexpr BlockProperties Plant(BlockProperties p) {
    p.IsCollider = false;
    p.BlockType = Shape::Cross;
    p.Hardness = 0;
    return Thin(Loose(p));
}

constexpr BlockProperties Stairs(BlockProperties p) {
    p.IsCube = false;
    p.IsTransparentForLight = true;
    p.IsSolid = SolidSides::None;
    p.BlockType = Shape::Stairs;
    return p;
}

constexpr BlockProperties HalfBlock(BlockProperties p) {
    p.IsCube = false;
    p.IsTransparentForLight = true;
    p.IsSolid = SolidSides::None;
    p.BlockType = Shape::Slab;
    p.SlabType = Slab::Down;
    return p;
}

constexpr BlockProperties Slope(BlockProperties p) {
    p.IsTransparentForLight = true;
    p.BlockType = Shape::Slope;
    p.SilkTouch = true;
    return p;
}

}  // namespace KindTable

}  // namespace Vantor::Cubora
