/*
 * Lists the full blocks of earth, rock, ore, building material and the Nether with their
 * properties, and hands the list out as a span. Most rows are plain data; a row names a class only
 * where a tap, the placing or the digging speed differs from an ordinary block. Those classes come
 * partly from here and partly from the shared materials, whose templates wrap Block for the full
 * shape. Rows that use a constant from Of share it with other users of that material, while rows
 * with their own braces can be changed alone.
 */
#include "common/DirectionExtension.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/kinds/MaterialProperties.h"
#include "world/blocks/kinds/Materials.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// Cocoa grows on the sides of jungle logs.
class BlockWood : public Block {
public:
    using Block::Block;

    // The ordinary use has the first say, and cocoa is tried only when that returns false. The
    // item check has to stand before PlantCocoa, because the controller is dereferenced for that
    // call.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return Block::Use(playerController, blockWorldPos, normal, container) ||
               (BlockActions::IsHolding(playerController, ItemId::Cocoa) &&
                PlantCocoa(*playerController, blockWorldPos, normal, container));
    }

private:
    // Makes all its checks before it places anything, so a refused tap leaves the world and the
    // hand as they were.
    static bool PlantCocoa(IPlayerController& playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                           IServiceLocator& container) {
        Direction side = BlockHelper::GetDirectionFromNormal(normal);
        // Cocoa hangs only on the four upright sides; a tap on the top or the bottom of the log
        // ends here.
        if (IsVertical(side)) return false;

        // The decor of the wood that cocoa accepts. The comparison below covers item and decor
        // together, so wood of decor 0 is refused just like stone.
        constexpr uint8_t Jungle = 3;
        IWorld& world = *container.World();
        // The cell beside the log can belong to another chunk when the log stands at a border, so
        // both positions are tested for a chunk of their own. In the condition each of these tests
        // comes before the read of that cell's block. The target must be plain air: no other block
        // is replaced.
        BlockDataPosition log = world.GetBlockDataPosition(blockWorldPos, false);
        BlockDataPosition target = world.GetBlockDataPosition(blockWorldPos + Utils::ToV3i(normal), false);
        if (!log.Chunk || !log.BlockData().EqualBlockWithDecor(BlockData(ItemId::Wood, Jungle)) || !target.Chunk ||
            target.BlockData().ItemId() != ItemId::Air)
            return false;

        // Face points away from the log and Overlay back to it. For a tap on the East side the pod
        // goes into the cell east of the log, with Face East and Overlay West, so its support can
        // be found again from its own data.
        BlockActions::PlaceFromHand(
            target, BlockData({.ItemId = ItemId::Cocoa, .Width = 7, .Face = side, .Overlay = Anti(side)}),
            playerController, container);
        return true;
    }
};

// Neither furniture nor fire starts here.
class BlockSoulSand : public Block {
public:
    using Block::Block;

    // Block::Use isn't called, so the answer is wholly that of PlantNetherWart. The normal isn't
    // passed on, which means that the tapped side plays no part.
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
    // With shears the result is a flat 5, whatever the weapon type and the item material are.
    // Every other tool gets the ordinary speed, which also takes those two into account.
    float DiggingSpeed(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const override {
        return toolType == ToolType::Shears ? 5 : Block::DiggingSpeed(toolType, weaponType, itemMaterial);
    }
};

// clang-format off
constexpr BlockKind NaturalKinds[] = {
    // Earth
    {ItemId::Dirt,               Of::Dirt, Kind<BlockSoil>},
    {ItemId::Sand,               Of::Sand},
    {ItemId::Gravel,             Shovelled({.IsSolid = SolidSides::All, .CanLevitate = false, .Hardness = 0.6f, .SilkTouch = true, .BlastResistance = 3, .Destroyed = BreakSound::Grass}, DigSound::Gravel)},
    {ItemId::Clay_Block,         Of::Clay},
    {ItemId::Snow_Block,         Snowy({.Hardness = 0.2f, .BlastResistance = 1})},
    {ItemId::Ice,                Of::Ice},
    {ItemId::Packed_Ice,         Of::PackedIce},
    // Rock
    {ItemId::Stone,              Of::Stone},
    {ItemId::Cobblestone,        Of::Masonry},
    {ItemId::Moss_Stone,         Of::Masonry},
    {ItemId::Sandstone,          Of::Sandstone},
    {ItemId::Red_Sandstone,      Of::Sandstone},
    {ItemId::Obsidian,           Of::Obsidian, Kind<Obsidian<Block>>},
    {ItemId::Bedrock,            {.IsDestroyable = false, .Hardness = 8.507059e36f, .BlastResistance = 1.8e8f, .Dug = DigSound::Stone}},
    // Ores
    {ItemId::Coal_Ore,           Mined({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15})},
    {ItemId::Iron_Ore,           MinedWith(StoneOrBetterAndGolden, StoneOrBetterAndGolden, {.Hardness = 3, .BlastResistance = 15})},
    {ItemId::Lapis_Lazuli_Ore,   MinedWithStone({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15, .Built = BuildSound::Stone})},
    {ItemId::Gold_Ore,           MinedWithIron({.Hardness = 3, .BlastResistance = 15})},
    {ItemId::Diamond_Ore,        MinedWithIron({.Hardness = 3, .SilkTouch = true})},
    {ItemId::Emerald_Ore,        MinedWithIron({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15})},
    {ItemId::Nether_Quartz_Ore,  Mined({.Hardness = 3, .SilkTouch = true, .BlastResistance = 15})},
    // What is won from them
    {ItemId::Block_of_Coal,      Mined({.Hardness = 5, .BlastResistance = 30, .FireEncouragement = 0.05f, .Flammability = 0.05f})},
    {ItemId::Block_of_Iron,      MinedWithStone({.Hardness = 5, .BlastResistance = 30})},
    {ItemId::Lapis_Lazuli_Block, MinedWithStone({.Hardness = 3, .BlastResistance = 3, .Built = BuildSound::Stone})},
    {ItemId::Block_of_Gold,      MinedWithIron({.Hardness = 3, .BlastResistance = 30})},
    {ItemId::Block_of_Diamond,   MinedWithIron({.Hardness = 5, .BlastResistance = 30})},
    {ItemId::Block_of_Emerald,   MinedWithIron({.IsSolid = SolidSides::All, .Hardness = 5, .BlastResistance = 30})},
    {ItemId::Block_of_Quartz,    Of::Quartz},
    // For building
    {ItemId::Wood,               Of::Wood, Kind<BlockWood>},
    {ItemId::Wooden_Planks,      Of::WoodenPlanks},
    {ItemId::Bricks,             Of::Masonry},
    {ItemId::Stone_Bricks,       Of::StoneBricks},
    {ItemId::Hardened_Clay,      Of::HardenedClay},
    {ItemId::Stained_Clay,       Of::StainedClay},
    {ItemId::Concrete,           Of::Concrete},
    {ItemId::Concrete_Powder,    Of::ConcretePowder, Kind<ConcretePowder<Block, ItemId::Concrete>>},
    {ItemId::Glass,              Of::Glass},
    {ItemId::Wool,               Of::Wool, Kind<BlockWool>},
    {ItemId::Slime,              {.Hardness = 0.6f, .SilkTouch = true, .Dug = DigSound::Slime, .Destroyed = BreakSound::Slime, .Built = BuildSound::Slime}},
    // From the Nether
    {ItemId::Netherrack,         Of::Netherrack},
    {ItemId::Soul_Sand_Block,    Of::SoulSand, Kind<BlockSoulSand>},
    {ItemId::Glowstone,          Of::Glowstone},
    {ItemId::Magma_Block,        Of::Magma},
    {ItemId::Nether_Brick,       Of::Masonry},
    {ItemId::Red_Nether_Brick,   Of::Masonry},
    {ItemId::Nether_Wart_Block,  Of::NetherWart},
};
// clang-format on

}  // namespace

// Returns a view of the static table, not a copy. It stays valid for the whole run, and its length
// follows the rows by itself.
std::span<const BlockKind> NaturalBlocks() {
    return NaturalKinds;
}

}  // namespace Vantor::Cubora
