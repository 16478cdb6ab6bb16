#include "common/DirectionExtension.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Materials.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// Cocoa grows on the sides of jungle logs.
class BlockWood : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        if (Block::Use(playerController, blockWorldPos, normal, container)) return true;
        if (!BlockActions::IsHolding(playerController, ItemId::Cocoa)) return false;
        Direction side = BlockHelper::GetDirectionFromNormal(normal);
        if (side == Direction::Up || side == Direction::Down) return false;

        constexpr uint8_t Jungle = 3;
        IWorld& world = *container.World();
        BlockDataPosition log = world.GetBlockDataPosition(blockWorldPos, false);
        BlockDataPosition target = world.GetBlockDataPosition(blockWorldPos + Utils::ToV3i(normal), false);
        if (!log.Chunk || !log.BlockData().EqualBlockWithDecor(BlockData(ItemId::Wood, Jungle)) || !target.Chunk ||
            target.BlockData().ItemId() != ItemId::Air)
            return false;

        BlockActions::PlaceFromHand(
            target, BlockData({.ItemId = ItemId::Cocoa, .Width = 7, .Face = side, .Overlay = Anti(side)}),
            *playerController, container);
        return true;
    }
};

// Neither furniture nor fire starts here.
class BlockSoulSand : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return BlockActions::PlantNetherWart(playerController, blockWorldPos, container);
    }
};

// Shears cut it faster than a bare hand, but slower than leaves.
class BlockWool : public Block {
public:
    using Block::Block;

protected:
    float DiggingSpeed(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const override {
        return toolType == ToolType::Shears ? 5 : Block::DiggingSpeed(toolType, weaponType, itemMaterial);
    }
};

// clang-format off
constexpr BlockProperties SandstoneRock = Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4}, DigSound::Sand);

constexpr BlockKind Kinds[] = {
    {ItemId::Stone, Mined({.MaxDecorId = 6, .Hardness = 1.5f, .SilkTouch = true, .BlastResistance = 30})},
    {ItemId::Dirt, Shovelled({.MaxDecorId = 2, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass, .Built = BuildSound::Grass}), Kind<BlockSoil>},
    {ItemId::Cobblestone, Mined({.BlastResistance = 30})},
    {ItemId::Wooden_Planks, Planks({.MaxDecorId = 5})},
    {ItemId::Bedrock, {.IsDestroyable = false, .Hardness = 8.507059e36f, .BlastResistance = 1.8e8f, .Dug = DigSound::Stone}},
    {ItemId::Sand, Shovelled({.CanLevitate = false, .MaxDecorId = 1, .Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand)},
    {ItemId::Gravel, Shovelled({.IsSolid = SolidSides::All, .CanLevitate = false, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Destroyed = BreakSound::Grass}, DigSound::Gravel)},
    {ItemId::Gold_Ore, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 15, .Dug = DigSound::Stone}},
    {ItemId::Iron_Ore, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .DiggingAccelerators = {Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 15, .Dug = DigSound::Stone}},
    {ItemId::Coal_Ore, Mined({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15})},
    {ItemId::Wood, Chopped({.MaxDecorId = 5, .BlastResistance = 10, .FireEncouragement = 0.05f, .Flammability = 0.05f}), Kind<BlockWood>},
    {ItemId::Glass, {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .SubMeshId = SubmeshID::BlocksTranspert, .MaxDecorId = 16, .Hardness = 0.3f, .SilkTouch = true, .BlastResistance = 1.5f, .CanBeIgnited = false, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass}},
    {ItemId::Lapis_Lazuli_Ore, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Stone, Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 15, .Dug = DigSound::Stone, .Built = BuildSound::Stone}},
    {ItemId::Lapis_Lazuli_Block, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Stone, Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 3, .Dug = DigSound::Stone, .Built = BuildSound::Stone}},
    {ItemId::Sandstone, SandstoneRock},
    {ItemId::Wool, {.MaxDecorId = 15, .Hardness = 0.8f, .HarvestTools = {Tool::None, Tool::Shears}, .BlastResistance = 4, .FireEncouragement = 0.3f, .Flammability = 0.6f, .Dug = DigSound::Wool}, Kind<BlockWool>},
    {ItemId::Block_of_Gold, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 30, .Dug = DigSound::Stone}},
    {ItemId::Block_of_Iron, {.Hardness = 5, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Stone, Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Stone, Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 30, .Dug = DigSound::Stone}},
    {ItemId::Bricks, Mined({.BlastResistance = 30})},
    {ItemId::Moss_Stone, Mined({.BlastResistance = 30})},
    {ItemId::Obsidian, {.Hardness = 50, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Dimond}, .DiggingAccelerators = {Material::Dimond}, .BlastResistance = 6000, .Dug = DigSound::Stone}, Kind<Obsidian<Block>>},
    {ItemId::Diamond_Ore, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .Dug = DigSound::Stone}},
    {ItemId::Block_of_Diamond, {.Hardness = 5, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 30, .Dug = DigSound::Stone}},
    {ItemId::Ice, {.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .SilkTouch = true, .BlastResistance = 2.5f, .CanBeIgnited = false, .Dug = DigSound::Ice}},
    {ItemId::Snow_Block, {.Hardness = 0.2f, .HarvestTools = {Tool::Shovel}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .SilkTouch = true, .BlastResistance = 1, .Dug = DigSound::Snow}},
    {ItemId::Clay_Block, Shovelled({.Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3})},
    {ItemId::Netherrack, Mined({.Hardness = 0.4f, .BlastResistance = 2})},
    {ItemId::Soul_Sand_Block, Shovelled({.Hardness = 0.5f, .BlastResistance = 2.5f, .Destroyed = BreakSound::Grass}, DigSound::Sand), Kind<BlockSoulSand>},
    {ItemId::Glowstone, {.LightLevel = 15, .Hardness = 0.3f, .SilkTouch = true, .BlastResistance = 1.5f, .Dug = DigSound::Glass, .Destroyed = BreakSound::Glass}},
    {ItemId::Stone_Bricks, Mined({.MaxDecorId = 3, .Hardness = 1.5f, .BlastResistance = 30})},
    {ItemId::Nether_Brick, Mined({.BlastResistance = 30})},
    {ItemId::Emerald_Ore, {.Hardness = 3, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .SilkTouch = true, .BlastResistance = 15, .Dug = DigSound::Stone}},
    {ItemId::Block_of_Emerald, {.IsSolid = SolidSides::All, .Hardness = 5, .HarvestTools = {Tool::Pickaxe}, .HarvestMaterials = {Material::Iron, Material::Dimond}, .DiggingAccelerators = {Material::Iron, Material::Dimond, Material::Golden}, .BlastResistance = 30, .Dug = DigSound::Stone}},
    {ItemId::Nether_Quartz_Ore, Mined({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15})},
    {ItemId::Block_of_Quartz, Mined({.MaxDecorId = 2, .Hardness = 0.8f, .BlastResistance = 4})},
    {ItemId::Stained_Clay, Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 4.2f})},
    {ItemId::Slime, {.Hardness = 0.6f, .SilkTouch = true, .Dug = DigSound::Slime, .Destroyed = BreakSound::Slime, .Built = BuildSound::Slime}},
    {ItemId::Hardened_Clay, Mined({.Hardness = 1.25f, .BlastResistance = 30})},
    {ItemId::Block_of_Coal, Mined({.Hardness = 5, .BlastResistance = 30, .FireEncouragement = 0.05f, .Flammability = 0.05f})},
    {ItemId::Packed_Ice, {.Hardness = 0.5f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .SilkTouch = true, .BlastResistance = 2.5f, .Dug = DigSound::Ice}},
    {ItemId::Red_Sandstone, SandstoneRock},
    {ItemId::Magma_Block, Mined({.LightLevel = 3, .Hardness = 0.4f, .BlastResistance = 2})},
    {ItemId::Nether_Wart_Block, {.Hardness = 1, .BlastResistance = 5, .Dug = DigSound::Stone, .Built = BuildSound::Stone}},
    {ItemId::Red_Nether_Brick, Mined({.BlastResistance = 30})},
    {ItemId::Concrete, Mined({.MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 1.8f})},
    {ItemId::Concrete_Powder, Mined({.CanLevitate = false, .MaxDecorId = 15, .Hardness = 1.25f, .BlastResistance = 0.5f}), Kind<ConcretePowder<Block, ItemId::Concrete>>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> NaturalBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
