/*
 * Builds the table behind each block lookup and sorts items into inventory groups. The first call
 * of Rows finds no table and enters Build, which lets every family of kinds make its blocks,
 * spreads them over item ids and decors, fills the gaps and publishes the finished rows. From then
 * on lookups read the rows without a lock, and nothing may change them. The inventory groups are a
 * separate constant table that needs no building.
 */
#include "world/blocks/BlockSet.h"

#include <stdexcept>

#include "shared/util/EnumNames.h"
#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

// A run of item ids that share one inventory type. Membership goes by the numeric value of ItemId,
// so renumbering the enumeration or putting a new id inside a run changes what the groups cover.
struct InventoryGroup {
    // Both ends belong to the group; a group for a single item names it twice, as Sapling does.
    ItemId First, Last;
    BlockInventoryType Type;
};

// clang-format off
constexpr InventoryGroup InventoryGroups[] = {
    {ItemId::Air, ItemId::Air, BlockInventoryType::None},
    {ItemId::Stone, ItemId::Wooden_Planks, BlockInventoryType::BuildingBlock},
    {ItemId::Sapling, ItemId::Sapling, BlockInventoryType::DecorativeBlock},
    {ItemId::Bedrock, ItemId::Flowing_Water, BlockInventoryType::None},
    {ItemId::Flowing_Lava, ItemId::Flowing_Lava, BlockInventoryType::None},
    {ItemId::Sand, ItemId::Wood, BlockInventoryType::BuildingBlock},
    {ItemId::Leaves, ItemId::Glass, BlockInventoryType::DecorativeBlock},
    {ItemId::Lapis_Lazuli_Ore, ItemId::Lapis_Lazuli_Ore, BlockInventoryType::BuildingBlock},
    {ItemId::Lapis_Lazuli_Block, ItemId::Dispenser, BlockInventoryType::DecorativeBlock},
    {ItemId::Sandstone, ItemId::Sandstone, BlockInventoryType::BuildingBlock},
    {ItemId::Bed, ItemId::Bed, BlockInventoryType::DecorativeBlock},
    {ItemId::Powered_Rail, ItemId::Detector_Rail, BlockInventoryType::None},
    {ItemId::Sticky_Piston, ItemId::Sticky_Piston, BlockInventoryType::Tool},
    {ItemId::Cobweb, ItemId::Shrub, BlockInventoryType::None},
    {ItemId::Dead_Bush, ItemId::Dead_Bush, BlockInventoryType::DecorativeBlock},
    {ItemId::Piston, ItemId::Piston, BlockInventoryType::Tool},
    {ItemId::Piston_Head, ItemId::Piston_Head, BlockInventoryType::None},
    {ItemId::Wool, ItemId::Wool, BlockInventoryType::DecorativeBlock},
    {ItemId::Dandelion, ItemId::Block_of_Iron, BlockInventoryType::DecorativeBlock},
    {ItemId::Stone_Slab, ItemId::Bricks, BlockInventoryType::BuildingBlock},
    {ItemId::TNT, ItemId::TNT, BlockInventoryType::Tool},
    {ItemId::Bookshelf, ItemId::Bookshelf, BlockInventoryType::DecorativeBlock},
    {ItemId::Moss_Stone, ItemId::Obsidian, BlockInventoryType::BuildingBlock},
    {ItemId::Torch, ItemId::Fire, BlockInventoryType::None},
    {ItemId::Monster_Spawner, ItemId::Monster_Spawner, BlockInventoryType::NormalItem},
    {ItemId::Oak_Wood_Stairs, ItemId::Oak_Wood_Stairs, BlockInventoryType::BuildingBlock},
    {ItemId::Chest, ItemId::Chest, BlockInventoryType::DecorativeBlock},
    {ItemId::Redstone, ItemId::Redstone, BlockInventoryType::NormalItem},
    {ItemId::Diamond_Ore, ItemId::Diamond_Ore, BlockInventoryType::BuildingBlock},
    {ItemId::Block_of_Diamond, ItemId::Crafting_Table, BlockInventoryType::DecorativeBlock},
    {ItemId::Crops, ItemId::Farmland, BlockInventoryType::None},
    {ItemId::Furnace, ItemId::Furnace, BlockInventoryType::DecorativeBlock},
    {ItemId::Burning_Furnace, ItemId::Standing_Sign, BlockInventoryType::None},
    {ItemId::Wooden_door, ItemId::Ladder, BlockInventoryType::DecorativeBlock},
    {ItemId::Rail, ItemId::Rail, BlockInventoryType::None},
    {ItemId::Cobblestone_Stairs, ItemId::Cobblestone_Stairs, BlockInventoryType::BuildingBlock},
    {ItemId::Wall_Sign, ItemId::Wall_Sign, BlockInventoryType::None},
    {ItemId::Lever, ItemId::Stone_Pressure_Plate, BlockInventoryType::Tool},
    {ItemId::Iron_Door, ItemId::Iron_Door, BlockInventoryType::DecorativeBlock},
    {ItemId::Wooden_Pressure_Plate, ItemId::Wooden_Pressure_Plate, BlockInventoryType::Tool},
    {ItemId::Redstone_Ore, ItemId::Redstone_Ore, BlockInventoryType::BuildingBlock},
    {ItemId::Glowing_Redstone_Ore, ItemId::Redstone_Torch_active, BlockInventoryType::None},
    {ItemId::Stone_Button, ItemId::Stone_Button, BlockInventoryType::Tool},
    {ItemId::Snow, ItemId::Snow, BlockInventoryType::DecorativeBlock},
    {ItemId::Ice, ItemId::Snow_Block, BlockInventoryType::BuildingBlock},
    {ItemId::Cactus, ItemId::Cactus, BlockInventoryType::DecorativeBlock},
    {ItemId::Clay_Block, ItemId::Clay_Block, BlockInventoryType::BuildingBlock},
    {ItemId::Sugar_Canes, ItemId::Sugar_Canes, BlockInventoryType::DecorativeBlock},
    {ItemId::Oak_Fence, ItemId::Oak_Fence, BlockInventoryType::BuildingBlock},
    {ItemId::Pumpkin, ItemId::Pumpkin, BlockInventoryType::DecorativeBlock},
    {ItemId::Netherrack, ItemId::Glowstone, BlockInventoryType::BuildingBlock},
    {ItemId::Portal, ItemId::Portal, BlockInventoryType::None},
    {ItemId::Cake_Block, ItemId::Cake_Block, BlockInventoryType::None},
    {ItemId::Redstone_Repeater_inactive, ItemId::Redstone_Repeater_inactive, BlockInventoryType::Tool},
    {ItemId::Redstone_Repeater_active, ItemId::Redstone_Repeater_active, BlockInventoryType::None},
    {ItemId::Wooden_Trapdoor, ItemId::Wooden_Trapdoor, BlockInventoryType::DecorativeBlock},
    {ItemId::Stone_Bricks, ItemId::Stone_Bricks, BlockInventoryType::BuildingBlock},
    {ItemId::Iron_Bars, ItemId::Melon_block, BlockInventoryType::DecorativeBlock},
    {ItemId::Pumpkin_Stem, ItemId::Melon_Stem, BlockInventoryType::None},
    {ItemId::Vines, ItemId::Vines, BlockInventoryType::DecorativeBlock},
    {ItemId::Oak_fence_gate, ItemId::Mycelium, BlockInventoryType::BuildingBlock},
    {ItemId::Lily_Pad, ItemId::Lily_Pad, BlockInventoryType::DecorativeBlock},
    {ItemId::Nether_Brick, ItemId::Nether_Brick_Stairs, BlockInventoryType::BuildingBlock},
    {ItemId::Nether_Wart, ItemId::Nether_Wart, BlockInventoryType::None},
    {ItemId::Enchantment_Table, ItemId::Enchantment_Table, BlockInventoryType::DecorativeBlock},
    {ItemId::Brewing_stand, ItemId::Cauldron, BlockInventoryType::None},
    {ItemId::Inactive_Redstone_Lamp, ItemId::Inactive_Redstone_Lamp, BlockInventoryType::DecorativeBlock},
    {ItemId::Active_Redstone_Lamp, ItemId::Active_Redstone_Lamp, BlockInventoryType::None},
    {ItemId::Dropper, ItemId::Dropper, BlockInventoryType::DecorativeBlock},
    {ItemId::Activator_Rail, ItemId::Activator_Rail, BlockInventoryType::None},
    {ItemId::Cocoa, ItemId::Cocoa, BlockInventoryType::DecorativeBlock},
    {ItemId::Sandstone_Stairs, ItemId::Emerald_Ore, BlockInventoryType::BuildingBlock},
    {ItemId::Tripwire_Hook, ItemId::Tripwire_Hook, BlockInventoryType::Tool},
    {ItemId::Tripwire, ItemId::Tripwire, BlockInventoryType::None},
    {ItemId::Block_of_Emerald, ItemId::Block_of_Emerald, BlockInventoryType::DecorativeBlock},
    {ItemId::Spruce_Wood_Stairs, ItemId::Cobblestone_Wall, BlockInventoryType::BuildingBlock},
    {ItemId::Flower_Pot_Block, ItemId::Flower_Pot_Block, BlockInventoryType::DecorativeBlock},
    {ItemId::Carrot_Block, ItemId::Potato_Block, BlockInventoryType::None},
    {ItemId::Wooden_Button, ItemId::Wooden_Button, BlockInventoryType::Tool},
    {ItemId::Anvil, ItemId::Anvil, BlockInventoryType::BuildingBlock},
    {ItemId::Weighted_Pressure_Plate_Light, ItemId::Redstone_Comparator, BlockInventoryType::Tool},
    {ItemId::Daylight_Sensor, ItemId::Block_of_Redstone, BlockInventoryType::Tool},
    {ItemId::Nether_Quartz_Ore, ItemId::Nether_Quartz_Ore, BlockInventoryType::BuildingBlock},
    {ItemId::Hopper, ItemId::Hopper, BlockInventoryType::DecorativeBlock},
    {ItemId::Block_of_Quartz, ItemId::Quartz_Stairs, BlockInventoryType::BuildingBlock},
    {ItemId::Wood_Slab, ItemId::Stained_Clay, BlockInventoryType::BuildingBlock},
    {ItemId::Garland, ItemId::Garland, BlockInventoryType::DecorativeBlock},
    {ItemId::Acacia_Wood_Stairs, ItemId::Slime, BlockInventoryType::BuildingBlock},
    {ItemId::Iron_Trapdoor, ItemId::Iron_Trapdoor, BlockInventoryType::DecorativeBlock},
    {ItemId::Lantern, ItemId::Lantern, BlockInventoryType::None},
    {ItemId::Hay_Bale, ItemId::Carpet, BlockInventoryType::DecorativeBlock},
    {ItemId::Hardened_Clay, ItemId::Hardened_Clay, BlockInventoryType::BuildingBlock},
    {ItemId::Block_of_Coal, ItemId::Block_of_Coal, BlockInventoryType::DecorativeBlock},
    {ItemId::Packed_Ice, ItemId::Packed_Ice, BlockInventoryType::BuildingBlock},
    {ItemId::Sunflower, ItemId::Sunflower, BlockInventoryType::DecorativeBlock},
    {ItemId::Red_Sandstone, ItemId::Red_Sandstone_Stairs, BlockInventoryType::BuildingBlock},
    {ItemId::Red_Sandstone_Slab, ItemId::Acacia_fence_gate, BlockInventoryType::BuildingBlock},
    {ItemId::Grass_Path, ItemId::Grass_Path, BlockInventoryType::BuildingBlock},
    {ItemId::Item_Frame, ItemId::Item_Frame, BlockInventoryType::DecorativeBlock},
    {ItemId::Magma_Block, ItemId::Red_Nether_Brick, BlockInventoryType::BuildingBlock},
    {ItemId::SlopeWood, ItemId::GiftBox, BlockInventoryType::BuildingBlock},
    {ItemId::Void, ItemId::Void, BlockInventoryType::None},
    {ItemId::Concrete, ItemId::Concrete_Powder, BlockInventoryType::BuildingBlock},
    {ItemId::Mesh_Builder_Reserved, ItemId::Mesh_Builder_Reserved, BlockInventoryType::None},
    {ItemId::Beetroot_Block, ItemId::Beetroot_Block, BlockInventoryType::None},
    {ItemId::Piston_Extension, ItemId::Piston_Extension, BlockInventoryType::None},
    {ItemId::Observer, ItemId::Observer, BlockInventoryType::Tool},
    {ItemId::Painting, ItemId::Painting, BlockInventoryType::NormalItem},
    {ItemId::Iron_Shovel, ItemId::Flint_and_Steel, BlockInventoryType::Tool},
    {ItemId::Apple, ItemId::Apple, BlockInventoryType::NormalItem},
    {ItemId::Bow, ItemId::Arrow, BlockInventoryType::Tool},
    {ItemId::Coal, ItemId::Gold_Ingot, BlockInventoryType::NormalItem},
    {ItemId::Iron_Sword, ItemId::Diamon_Axe, BlockInventoryType::Tool},
    {ItemId::Stick, ItemId::Mushroom_Stew, BlockInventoryType::NormalItem},
    {ItemId::Golden_Sword, ItemId::Golden_Axe, BlockInventoryType::Tool},
    {ItemId::String, ItemId::Gunpowder, BlockInventoryType::NormalItem},
    {ItemId::Wooden_Hoe, ItemId::Golden_Hoe, BlockInventoryType::Tool},
    {ItemId::Seeds, ItemId::Bread, BlockInventoryType::NormalItem},
    {ItemId::Leather_Cap, ItemId::Golden_Boots, BlockInventoryType::Tool},
    {ItemId::Flint, ItemId::Cooked_Porkchop, BlockInventoryType::NormalItem},
    {ItemId::Golden_Apple, ItemId::Sign_item, BlockInventoryType::NormalItem},
    {ItemId::Bucket, ItemId::Saddle, BlockInventoryType::Tool},
    {ItemId::Snowball, ItemId::Snowball, BlockInventoryType::NormalItem},
    {ItemId::Boat, ItemId::Boat, BlockInventoryType::Tool},
    {ItemId::Leather, ItemId::Leather, BlockInventoryType::NormalItem},
    {ItemId::Milk_Bucket, ItemId::Milk_Bucket, BlockInventoryType::Tool},
    {ItemId::Brick, ItemId::Clay, BlockInventoryType::NormalItem},
    {ItemId::Paper, ItemId::Slimeball, BlockInventoryType::NormalItem},
    {ItemId::CartChest, ItemId::CartChest, BlockInventoryType::Tool},
    {ItemId::Egg, ItemId::Egg, BlockInventoryType::NormalItem},
    {ItemId::Fishing_Rod, ItemId::Fishing_Rod, BlockInventoryType::Tool},
    {ItemId::Glowstone_Dust, ItemId::Sugar, BlockInventoryType::NormalItem},
    {ItemId::Cookie, ItemId::Cookie, BlockInventoryType::NormalItem},
    {ItemId::Shears, ItemId::Shears, BlockInventoryType::Tool},
    {ItemId::Melon, ItemId::Rotten_Flesh, BlockInventoryType::NormalItem},
    {ItemId::Ghast_Tear, ItemId::Fermented_Spider_Eye, BlockInventoryType::NormalItem},
    {ItemId::Blaze_Powder, ItemId::Blaze_Powder, BlockInventoryType::None},
    {ItemId::Magma_Cream, ItemId::Magma_Cream, BlockInventoryType::NormalItem},
    {ItemId::Glistering_Melon, ItemId::Bottle_o_Enchanting, BlockInventoryType::NormalItem},
    {ItemId::Emerald, ItemId::Emerald, BlockInventoryType::NormalItem},
    {ItemId::Carrot_Item, ItemId::Poisonous_Potato, BlockInventoryType::NormalItem},
    {ItemId::Golden_Carrot, ItemId::Golden_Carrot, BlockInventoryType::NormalItem},
    {ItemId::Carrot_On_A_Stick, ItemId::Carrot_On_A_Stick, BlockInventoryType::Tool},
    {ItemId::Pumpkin_Pie, ItemId::Pumpkin_Pie, BlockInventoryType::NormalItem},
    {ItemId::Enchanted_Book, ItemId::Enchanted_Book, BlockInventoryType::NormalItem},
    {ItemId::Nether_Brick_item, ItemId::Nether_Quartz, BlockInventoryType::NormalItem},
    {ItemId::CartTNT, ItemId::CartHopper, BlockInventoryType::Tool},
    {ItemId::Prismarine_Shard, ItemId::Rabbit_Hide, BlockInventoryType::NormalItem},
    {ItemId::HorseArmorLeather, ItemId::Lead, BlockInventoryType::Tool},
    {ItemId::Beetroot_item, ItemId::Beetroot_Soup, BlockInventoryType::NormalItem},
    {ItemId::Raw_Bear, ItemId::Cooked_Lion, BlockInventoryType::NormalItem},
    {ItemId::Bobber, ItemId::Hammer, BlockInventoryType::Tool},
    {ItemId::Crossbow, ItemId::Crossbow, BlockInventoryType::Tool},
    {ItemId::XpOrb, ItemId::Hand, BlockInventoryType::None},
    {ItemId::Blaze_Rod, ItemId::Ender_Pearl, BlockInventoryType::NormalItem},
    {ItemId::Trowel, ItemId::Trowel, BlockInventoryType::Tool},
};
// clang-format on

}  // namespace

// Several threads may get here at once while _rows is still null. The static inside is initialised
// once, with the other threads waiting for it, so all of them store and return the same pointer.
const BlockSet::Row* BlockSet::Build() {
    struct Registry {
        // Owns the blocks. The vector may move its pointers as it grows, but the blocks themselves
        // stay where they are, so the raw pointers in ByDecor remain good.
        std::vector<std::unique_ptr<Block>> Blocks;
        // Indexed by item id, then by decor. The outer vector has its full size from the start; an
        // inner one is as long as the highest decor registered for its id plus one, and holds null
        // where no kind has claimed a decor yet.
        std::vector<std::vector<const Block*>> ByDecor{static_cast<size_t>(Length)};
        // One entry for each item id, in the order of ByDecor, so that an id is directly its
        // index. This is the array that readers see.
        std::vector<Row> Rows;

        // Works in two passes: first every kind is added, then the gaps are filled and the rows
        // taken. The making of a block must not look anything up in BlockSet: _rows is still null,
        // so the lookup would enter Build again while its static is being initialised, which C++
        // leaves undefined.
        Registry() {
            // The order of the families matters only where two kinds claim the same id and decor:
            // the later one takes the place, while the earlier block stays owned by Blocks. A new
            // family has to be listed here, or its ids answer as Void.
            for (auto family :
                 {BasicBlocks, NaturalBlocks, StairsBlocks, SlabBlocks, SlopeBlocks, FenceBlocks, DoorBlocks,
                  LayerBlocks, RailBlocks, SignalBlocks, SwitchBlocks, MachineBlocks, PaintingBlocks, LiquidBlocks,
                  StationBlocks, LightBlocks, FurnishingBlocks, PlantBlocks, SoilBlocks})
                for (const BlockKind& kind : family()) Add(kind);

            // A reference and not a copy, which is fine because ByDecor itself never grows. Some
            // family has to register Void, since its list stands in for the ids without a kind.
            const std::vector<const Block*>& unknown = ByDecor[static_cast<size_t>(ItemId::Void)];
            // By reference, as the lists are changed in place and the rows will point into them.
            for (std::vector<const Block*>& decors : ByDecor) {
                // Copies the pointers of Void, not its blocks, so an id that nobody registered has
                // a full row of its own and GetBlock needs no test for null. Void's own gaps may
                // not be filled yet at this point, but the loop below fills those of the copy.
                if (decors.empty()) decors = unknown;
                // With kinds at decors 0 and 3 only, entries 1 and 2 are null here and get the
                // kind of decor 0. An id with any kind therefore needs one at decor 0; otherwise
                // there is nothing to fill the gaps with. The loop variable refers to the pointer
                // in the list, so assigning to it changes the list.
                for (const Block*& block : decors)
                    if (!block) block = decors[0];
                // Taken only after all kinds were added, because a later resize could move the
                // list and leave this pointer dangling. The size goes along so that GetBlock can
                // send decors past the end to entry 0.
                Rows.push_back({decors.data(), static_cast<int>(decors.size())});
            }
        }

        // Makes one block for a kind and enters it for every decor from FirstDecor to LastDecor,
        // both included. The cells of all these decors share that block, so whatever depends on
        // the decor must come from the cell.
        void Add(const BlockKind& kind) {
            Blocks.push_back(kind.Make(kind.Properties));
            // Throws std::out_of_range for an id of 1006 or more, so Length has to grow along with
            // the item ids.
            std::vector<const Block*>& decors = ByDecor.at(static_cast<size_t>(kind.ItemId));
            // Only ever grows, so kinds of one id may come in any order. A LastDecor of 15 asks
            // for 16 entries; the new ones start as null. If a kind up to 3 follows, the list
            // keeps its 16.
            if (decors.size() <= kind.LastDecor) decors.resize(kind.LastDecor + 1u);
            // The counter is wider than a byte, so that a LastDecor of 255 still ends the loop
            // instead of wrapping to 0.
            for (size_t decor = kind.FirstDecor; decor <= kind.LastDecor; ++decor) decors[decor] = Blocks.back().get();
        }
    };
    // Never destroyed: threads that outlive main may still ask.
    static const Registry& registry = *new Registry;
    // Pairs with the acquire in Rows: a thread that sees the pointer also sees the filled rows and
    // the blocks behind them. With a weaker order it might read rows that look unfinished.
    _rows.store(registry.Rows.data(), std::memory_order_release);
    // Rows returns this directly, so the caller that built the table needs no second load.
    return registry.Rows.data();
}

// Gives the highest decor, not the number of decors.
int BlockSet::GetMaxDecorId(ItemId itemId) {
    // Here the length of the row decides and not a property of the kind: a row of 35 entries gives
    // 34. It follows the registered kinds by itself when decors are added.
    if (itemId == ItemId::SlopeSpecial) return Rows()[static_cast<int>(itemId)].Decors - 1;
    // Elsewhere the kind at decor 0 speaks for the whole id, so its MaxDecorId has to cover the
    // decors of the id's other kinds too. An unknown id gets the answer of Void.
    return GetBlock(itemId, 0).MaxDecorId();
}

// Walks the table from the top at each call, so the cost grows with the number of groups.
BlockInventoryType BlockSet::GetBlockInventoryType(ItemId itemId) {
    // Both comparisons include the ends, and the first match wins: should two groups overlap, the
    // upper one decides. Air matches the first row at once and gives None.
    for (const InventoryGroup& group : InventoryGroups)
        if (itemId >= group.First && itemId <= group.Last) return group.Type;
    // Reached by ids that lie between the groups or beyond them. A new item therefore needs a
    // group of its own, or a place inside one, before anyone asks for its type.
    throw std::out_of_range("itemId: " + ToString(itemId) + " belongs to no inventory group");
}

}  // namespace Vantor::Cubora
