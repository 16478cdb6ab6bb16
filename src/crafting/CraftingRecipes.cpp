/*
 * Enters the grid recipes through a small helper, RecipeTable, which turns one short call into a
 * call of CraftManager::AddRecipe. The functions group the calls by theme, and loops repeat a call
 * for each wood, colour or variant. A pattern of four characters is a 2 by 2 grid and one of nine
 * a 3 by 3 grid, read row by row. Each call takes the next id, so the sequence of functions, of
 * lines within them and of loop turns all count. The second number of a key picks the variant and
 * is 0 when left out.
 */
#include "crafting/CraftManager.h"
#include "crafting/RecipeBooks.h"
#include "items/ItemSet.h"

// What is made in the grid of the inventory (2 by 2) or of the crafting table (3 by 3). The order gives the ids, which
// stored and shown things rely on: new recipes go to the end.

namespace Vantor::Cubora {

namespace {

using enum ItemId;

// Both counts come from ItemSet, but some of the code below holds only up to a limit: WoodStairs
// and Gates list six items, and DyeOf falls below 0 for a colour above 15. A seventh wood or a
// seventeenth colour needs those extended first.
constexpr int WoodKinds = ItemSet::Wooden_PlanksCount, Colours = ItemSet::WoolCount;
// Each colour from 0 to 15 once, in the order in which the loops over it hand out ids; sorting the
// list would renumber the recipes for stained clay and wool.
constexpr int DyeOrder[] = {14, 1, 4, 13, 11, 3, 2, 6, 0, 8, 15, 12, 9, 10, 7, 5};
// Dyes count in the opposite direction to wool, stained clay and concrete powder: colour 14 takes
// dye 1 and colour 0 takes dye 15.
constexpr int DyeOf(int colour) {
    return 15 - colour;
}

// Patterns that many share.
constexpr const char *Four = "####", *Nine = "#########", *One = " #  ", *Two = "#x  ", *Ring = "####x####",
                     *Row = "   ###   ", *TwoRows = "   ######", *Stairs = "  # #####", *Cup = "   # # # ",
                     *Column = "    #  # ", *Centre = "    #    ", *Checks = "#xx#", *PlateRow = "  ##",
                     *Door = "## ## ## ", *Tool = " #  x  y ";

// Shortens the calls below and keeps no recipes itself. It holds only a reference, so the manager
// must outlive it.
class RecipeTable {
public:
    explicit RecipeTable(CraftManager& manager) : _manager(manager) {}
    using Keys = std::vector<CraftManager::Key>;

    // The ingredients must be of the given variants,
    void Exact(ItemId result, int decor, int count, const char* pattern, const Keys& keys,
               ItemSet::Templates refuse = {}) {
        // considerDecor is true here. Craft passes it on both when it looks for the ingredients
        // and when it removes them, so wood of variant 2 won't do where variant 0 is asked for.
        Add(result, decor, count, pattern, keys, true, std::move(refuse));
    }
    // or may be of any.
    void Any(ItemId result, int decor, int count, const char* pattern, const Keys& keys) {
        // A variant named in the keys still lands in the template of its cell, but Craft does not
        // insist on it. Nothing can be handed back this way; a recipe that returns something goes
        // through Exact.
        Add(result, decor, count, pattern, keys, false, {});
    }

private:
    void Add(ItemId result, int decor, int count, const char* pattern, const Keys& keys, bool considerDecor,
             ItemSet::Templates refuse) {
        // Variants are one byte here and in AddRecipe, so a number outside 0 to 255 would wrap
        // round.
        auto variant = static_cast<uint8_t>(decor);
        // A single item can use the template as GetItem gives it. A larger count needs a clone,
        // whose stack size Craft later reads as the number to give.
        ItemSet::Template item =
            count == 1 ? ItemSet::GetItem(result, variant) : ItemSet::GetItemClone(result, variant, count);
        _manager.AddRecipe(std::move(item), pattern, keys, considerDecor, std::move(refuse));
    }
    CraftManager& _manager;
};

// clang-format off
void AddWoodAndStone(RecipeTable& book) {
    // Ids run through all eleven products of one wood before the next wood begins: in a new
    // manager the sticks of wood 0 get id 0 and those of wood 1 id 11. A line added inside the
    // loop therefore moves the ids after it, and once more with each wood.
    for (int w = 0; w < WoodKinds; w++) {
        book.Any(Stick, 0, 4, " # #", {{'#', Wooden_Planks, w}});
        book.Any(Bowl, 0, 4, Cup, {{'#', Wooden_Planks, w}});
        // Exact, as the variant of the wood decides that of the planks. With Any, every log would
        // pass for each of these recipes.
        book.Exact(Wooden_Planks, w, 4, "#   ", {{'#', Wood, w}});
        book.Any(Bookshelf, 0, 1, "xxx###xxx", {{'#', Book}, {'x', Wooden_Planks, w}});
        book.Exact(Wood_Slab, w, 6, Row, {{'#', Wooden_Planks, w}});
        book.Any(Chest, 0, 1, "#### ####", {{'#', Wooden_Planks, w}});
        book.Any(Crafting_Table, 0, 1, Four, {{'#', Wooden_Planks, w}});
        book.Any(Sign_item, 0, 3, "###### z ", {{'#', Wooden_Planks, w}, {'z', Stick}});
        book.Any(Wooden_Trapdoor, 0, 2, TwoRows, {{'#', Wooden_Planks, w}});
        book.Any(Piston, 0, 1, "###xzxxyx", {{'#', Wooden_Planks, w}, {'x', Cobblestone}, {'z', Iron_Ingot}, {'y', Redstone}});
        book.Any(Wooden_door, 0, 3, Door, {{'#', Wooden_Planks, w}});
    }
    for (int s = 0; s < 2; s++) {
        book.Any(Stone_Brick_Stairs, 0, 4, Stairs, {{'#', Stone_Bricks, s}});
        book.Any(Sandstone_Stairs, 0, 4, Stairs, {{'#', Sandstone, s}});
        book.Any(Stone_Slab, 1, 6, Row, {{'#', Sandstone, s}});
    }
    for (int c = 0; c < Colours; c++) book.Any(Painting, 0, 1, Ring, {{'#', Stick}, {'x', Wool, c}});
    for (int c = 0; c < Colours; c++) {
        for (int w = 0; w < WoodKinds; w++) book.Any(Bed, 0, 1, "   ###xxx", {{'#', Wool, c}, {'x', Wooden_Planks, w}});
    }
    book.Exact(Bow, 0, 1, " #x# x #x", {{'#', Stick}, {'x', String}});
    book.Exact(Arrow, 0, 4, Tool, {{'#', Flint}, {'x', Stick}, {'y', Feather}});
    // The key names variant 1 of the sand, yet through Any the other variant serves as well.
    book.Any(TNT, 0, 1, "#x#x#x#x#", {{'#', Gunpowder}, {'x', Sand, 1}});
    book.Exact(Furnace, 0, 1, "#### ####", {{'#', Cobblestone}});
    // Several kinds of stone are variants of one item, so only Exact keeps them apart: variant 3
    // with cobblestone gives two of variant 5, and four of those give four of variant 6.
    book.Exact(Stone, 5, 2, Two, {{'#', Stone, 3}, {'x', Cobblestone}});
    book.Exact(Stone, 6, 4, Four, {{'#', Stone, 5}});
    book.Exact(Block_of_Coal, 0, 1, Nine, {{'#', Coal}});
    book.Exact(Block_of_Iron, 0, 1, Nine, {{'#', Iron_Ingot}});
    book.Exact(Clay_Block, 0, 1, Four, {{'#', Clay}});
    book.Exact(Cobblestone_Wall, 0, 6, TwoRows, {{'#', Cobblestone}});
    book.Exact(Cobblestone_Wall, 1, 6, TwoRows, {{'#', Moss_Stone}});
    book.Exact(Stone, 3, 2, Checks, {{'#', Cobblestone}, {'x', Nether_Quartz}});
    book.Exact(Stone, 4, 4, Four, {{'#', Stone, 3}});
    book.Exact(Moss_Stone, 0, 1, Two, {{'#', Cobblestone}, {'x', Vines}});
    // Stairs are a separate item for each wood, so the place in this list must match the variant
    // of the planks, and there must be at least WoodKinds entries.
    constexpr ItemId WoodStairs[] = {Oak_Wood_Stairs, Spruce_Wood_Stairs, Birch_Wood_Stairs, Jungle_Wood_Stairs, Acacia_Wood_Stairs, Dark_Oak_Wood_Stairs};
    for (int w = 0; w < WoodKinds; w++) book.Exact(WoodStairs[w], 0, 4, Stairs, {{'#', Wooden_Planks, w}});
    book.Exact(Cobblestone_Stairs, 0, 4, Stairs, {{'#', Cobblestone}});
    book.Exact(Brick_Stairs, 0, 4, Stairs, {{'#', Bricks}});
    book.Exact(Nether_Brick_Stairs, 0, 4, Stairs, {{'#', Nether_Brick}});
    for (int q = 0; q < 3; q++) book.Any(Quartz_Stairs, 0, 4, Stairs, {{'#', Block_of_Quartz, q}});
    book.Exact(Snow_Block, 0, 1, Four, {{'#', Snowball}});
    book.Exact(Block_of_Quartz, 0, 1, Four, {{'#', Nether_Quartz}});
    book.Exact(Block_of_Quartz, 1, 1, Column, {{'#', Stone_Slab, 7}});
    book.Exact(Block_of_Quartz, 2, 2, " # #", {{'#', Block_of_Quartz}});
    book.Exact(Glowstone, 0, 1, Four, {{'#', Glowstone_Dust}});
    book.Exact(Stone, 1, 1, Two, {{'#', Stone, 3}, {'x', Nether_Quartz}});
    book.Exact(Stone, 2, 1, One, {{'#', Stone, 1}});
    book.Exact(Hay_Bale, 0, 1, Nine, {{'#', Wheat}});
    book.Exact(Melon_block, 0, 1, Nine, {{'#', Melon}});
}

void AddColoursAndBlocks(RecipeTable& book) {
    // Eight blocks round one dye in the centre come out as eight coloured ones. The first turn has
    // c = 14 and so asks for dye 1.
    for (int c : DyeOrder) book.Exact(Stained_Clay, c, 8, Ring, {{'#', Hardened_Clay}, {'x', Dye, DyeOf(c)}});
    book.Exact(Block_of_Gold, 0, 1, Nine, {{'#', Gold_Ingot}});
    book.Exact(Wool, 0, 1, Four, {{'#', String}});
    book.Exact(String, 0, 9, One, {{'#', Cobweb}});
    for (int c : DyeOrder) {
        // Colour 0 is left out because wool of variant 0 is itself the ingredient; fifteen recipes
        // remain.
        if (c != 0) book.Exact(Wool, c, 1, Two, {{'#', Wool}, {'x', Dye, DyeOf(c)}});
    }
    book.Exact(Block_of_Emerald, 0, 1, Nine, {{'#', Emerald}});
    book.Exact(Nether_Brick, 0, 1, Four, {{'#', Nether_Brick_item}});
    book.Exact(Red_Nether_Brick, 0, 1, Checks, {{'#', Nether_Wart_Item}, {'x', Nether_Brick_item}});
    book.Exact(Stone_Bricks, 0, 4, Four, {{'#', Stone}});
    book.Exact(Stone_Bricks, 1, 1, Two, {{'#', Stone_Bricks}, {'x', Vines}});
    book.Exact(Stone_Bricks, 3, 1, Column, {{'#', Stone_Slab, 5}});
    book.Exact(Bricks, 0, 1, Four, {{'#', Brick}});
    book.Exact(Lapis_Lazuli_Block, 0, 1, Nine, {{'#', Dye, 4}});
    book.Exact(Sandstone, 0, 1, Four, {{'#', Sand}});
    book.Exact(Red_Sandstone, 0, 1, Four, {{'#', Sand, 1}});
    book.Exact(Red_Sandstone, 2, 4, Four, {{'#', Red_Sandstone}});
    book.Exact(Sandstone, 2, 4, Four, {{'#', Sandstone}});
    book.Exact(Sandstone, 1, 1, Column, {{'#', Stone_Slab, 1}});
    book.Exact(Stone_Slab, 0, 6, Row, {{'#', Stone}});
    book.Exact(Stone_Slab, 3, 6, Row, {{'#', Cobblestone}});
    book.Exact(Stone_Slab, 4, 6, Row, {{'#', Bricks}});
    for (int s = 0; s < 4; s++) book.Exact(Stone_Slab, 5, 6, Row, {{'#', Stone_Bricks, s}});
    book.Exact(Stone_Slab, 6, 6, Row, {{'#', Nether_Brick}});
    for (int q = 0; q < 3; q++) book.Exact(Stone_Slab, 7, 6, Row, {{'#', Block_of_Quartz, q}});
    for (int r = 0; r < 2; r++) {
        book.Any(Red_Sandstone_Stairs, 0, 4, Stairs, {{'#', Red_Sandstone, r}});
        book.Any(Red_Sandstone_Slab, 0, 6, Row, {{'#', Red_Sandstone, r}});
    }
    book.Any(Red_Sandstone, 1, 1, Column, {{'#', Red_Sandstone_Slab}});
    book.Exact(Block_of_Diamond, 0, 1, Nine, {{'#', Diamond}});
    book.Exact(Dirt, 1, 4, Checks, {{'#', Dirt}, {'x', Gravel}});
    book.Exact(Nether_Wart_Block, 0, 1, Nine, {{'#', Nether_Wart_Item}});
    book.Exact(Bucket, 0, 1, Cup, {{'#', Iron_Ingot}});
    book.Exact(Paper, 0, 3, Row, {{'#', Sugar_Canes}});
    book.Exact(Book, 0, 1, "###x", {{'#', Paper}, {'x', Leather}});
    // Undoes the Block_of_Gold recipe above without loss: nine ingots make a block and a block
    // makes nine ingots. Several other blocks and the nuggets are paired the same way, so a
    // changed count on one side would create or destroy material.
    book.Exact(Gold_Ingot, 0, 9, One, {{'#', Block_of_Gold}});
    book.Exact(Gold_Ingot, 0, 1, Nine, {{'#', Gold_Nugget}});
}

void AddDyes(RecipeTable& book) {
    // Dyes are variants of one item, so every call in this function is Exact. A Flower gives one
    // dye and a Sunflower two.
    book.Exact(Dye, 14, 1, One, {{'#', Flower, 5}});
    book.Exact(Dye, 14, 2, Two, {{'#', Dye, 1}, {'x', Dye, 11}});
    book.Exact(Dye, 4, 9, One, {{'#', Lapis_Lazuli_Block}});
    book.Exact(Dye, 8, 2, Two, {{'#', Dye, 0}, {'x', Dye, 15}});
    book.Exact(Dye, 10, 2, Two, {{'#', Dye, 2}, {'x', Dye, 15}});
    book.Exact(Dye, 5, 2, Two, {{'#', Dye, 4}, {'x', Dye, 1}});
    book.Exact(Dye, 15, 3, One, {{'#', Bone}});
    book.Exact(Dye, 13, 1, One, {{'#', Flower, 2}});
    book.Exact(Dye, 13, 2, One, {{'#', Sunflower, 1}});
    book.Exact(Dye, 13, 2, Two, {{'#', Dye, 5}, {'x', Dye, 9}});
    // A mixture of four: one dye 4, two of dye 1 and one dye 15 give four of dye 13, so nothing is
    // lost in the mixing.
    book.Exact(Dye, 13, 4, "#xxy", {{'#', Dye, 4}, {'x', Dye, 1}, {'y', Dye, 15}});
    book.Exact(Dye, 13, 3, "#xy ", {{'#', Dye, 4}, {'x', Dye, 1}, {'y', Dye, 9}});
    for (int flower : {3, 8, 6}) book.Exact(Dye, 7, 1, One, {{'#', Flower, flower}});
    book.Exact(Dye, 7, 3, "#xx ", {{'#', Dye, 0}, {'x', Dye, 15}});
    // Keys are compared as characters, so a capital X differs from a small one and must be written
    // alike in the pattern and in the list.
    book.Exact(Dye, 7, 2, "  X#", {{'X', Dye, 8}, {'#', Dye, 15}});
    book.Exact(Dye, 6, 2, Two, {{'#', Dye, 4}, {'x', Dye, 2}});
    for (int flower : {0, 4}) book.Exact(Dye, 1, 1, One, {{'#', Flower, flower}});
    book.Exact(Dye, 1, 2, One, {{'#', Sunflower, 4}});
    book.Exact(Dye, 1, 1, One, {{'#', Beetroot_item}});
    book.Exact(Dye, 3, 1, One, {{'#', Cocoa}});
    book.Exact(Dye, 11, 1, One, {{'#', Dandelion}});
    book.Exact(Dye, 11, 2, One, {{'#', Sunflower}});
    book.Exact(Dye, 9, 1, One, {{'#', Flower, 7}});
    book.Exact(Dye, 9, 2, One, {{'#', Sunflower, 5}});
    book.Exact(Dye, 9, 2, Two, {{'#', Dye, 1}, {'x', Dye, 15}});
    book.Exact(Dye, 12, 1, One, {{'#', Flower, 1}});
    book.Exact(Dye, 12, 2, Two, {{'#', Dye, 4}, {'x', Dye, 15}});
    book.Exact(Dye, 3, 1, Two, {{'#', Dye, 14}, {'x', Dye, 0}});
}

void AddFoodAndGoods(RecipeTable& book) {
    book.Exact(Emerald, 0, 9, One, {{'#', Block_of_Emerald}});
    book.Exact(Coal, 0, 9, One, {{'#', Block_of_Coal}});
    book.Exact(Melon_Seeds, 0, 1, One, {{'#', Melon}});
    book.Any(Pumpkin_Seeds, 0, 4, One, {{'#', Pumpkin, 1}});
    book.Exact(Wheat, 0, 9, One, {{'#', Hay_Bale}});
    book.Exact(Diamond, 0, 9, One, {{'#', Block_of_Diamond}});
    book.Exact(Gold_Nugget, 0, 9, One, {{'#', Gold_Ingot}});
    book.Exact(Iron_Ingot, 0, 9, One, {{'#', Block_of_Iron}});
    book.Exact(Sugar, 0, 1, One, {{'#', Sugar_Canes}});
    book.Exact(Glistering_Melon, 0, 1, Ring, {{'#', Gold_Nugget}, {'x', Melon}});
    book.Exact(Fermented_Spider_Eye, 0, 1, "#xy ", {{'#', Spider_Eye}, {'x', Brown_Mushroom}, {'y', Sugar}});
    book.Exact(Brewing_stand, 0, 1, "    # xxx", {{'#', Blaze_Rod}, {'x', Cobblestone}});
    book.Exact(Shears, 0, 1, "#  #", {{'#', Iron_Ingot}});
    book.Exact(Golden_Carrot, 0, 1, Ring, {{'#', Gold_Nugget}, {'x', Carrot_Item}});
    // Only the mushroom differs between the two stews. In the grid the rabbit lies on top, then
    // carrot, potato and mushroom side by side, and the bowl below.
    for (ItemId mushroom : {Brown_Mushroom, Red_Mushroom}) {
        book.Exact(Rabbit_Stew, 0, 1, " # qaz x ", {{'#', Cooked_Rabbit}, {'q', Carrot_Item}, {'a', Baked_Potato}, {'z', mushroom}, {'x', Bowl}});
    }
    book.Exact(Leather, 0, 1, Four, {{'#', Rabbit_Hide}});
    // Three milk buckets go in, so three empty ones come back; Craft gives them after the cake.
    // The clone carries the count of 3.
    book.Exact(Cake_Block, 0, 1, "wwwxzxyyy", {{'w', Milk_Bucket}, {'x', Sugar}, {'z', Egg}, {'y', Wheat}}, {ItemSet::GetItemClone(Bucket, 0, 3)});
    book.Any(Pumpkin_Pie, 0, 1, "#xy ", {{'#', Pumpkin, 1}, {'x', Sugar}, {'y', Egg}});
    book.Exact(Golden_Apple, 0, 1, Ring, {{'#', Gold_Ingot}, {'x', Apple}});
    book.Exact(Golden_Apple, 1, 1, Ring, {{'#', Block_of_Gold}, {'x', Apple}});
    book.Exact(Cookie, 0, 8, "   #x#   ", {{'#', Wheat}, {'x', Dye, 3}});
    book.Exact(Mushroom_Stew, 0, 1, "#xy ", {{'#', Brown_Mushroom}, {'x', Red_Mushroom}, {'y', Bowl}});
    book.Exact(Bread, 0, 1, Row, {{'#', Wheat}});
    book.Exact(Block_of_Redstone, 0, 1, Nine, {{'#', Redstone}});
    book.Exact(Redstone, 0, 9, One, {{'#', Block_of_Redstone}});
    book.Exact(Observer, 0, 1, "###xxz###", {{'#', Cobblestone}, {'x', Redstone}, {'z', Nether_Quartz}});
    for (int w = 0; w < WoodKinds; w++) book.Any(Daylight_Sensor, 0, 1, "###xxxzzz", {{'#', Glass}, {'x', Nether_Quartz}, {'z', Wood_Slab, w}});
    book.Exact(Inactive_Redstone_Lamp, 0, 1, " # #x# # ", {{'#', Redstone}, {'x', Glowstone}});
    book.Exact(Lever, 0, 1, " # x", {{'#', Stick}, {'x', Cobblestone}});
    book.Exact(Iron_Door, 0, 3, Door, {{'#', Iron_Ingot}});
    book.Exact(Iron_Trapdoor, 0, 1, Four, {{'#', Iron_Ingot}});
    for (int c = 0; c < Colours; c++) book.Exact(Carpet, c, 3, PlateRow, {{'#', Wool, c}});
    book.Exact(Flower_Pot_Block, 0, 1, Cup, {{'#', Brick}});
    for (int k = 0; k < 2; k++) book.Any(Torch, 0, 4, " # x", {{'#', Coal, k}, {'x', Stick}});
    book.Exact(Ladder, 0, 3, "# ##### #", {{'#', Stick}});
    book.Exact(Magma_Block, 0, 1, Four, {{'#', Magma_Cream}});
    // One fence item holds all woods as variants, so w is the variant of both the result and the
    // planks. The gates below are separate items and need a list in the order of the planks.
    for (int w = 0; w < WoodKinds; w++) book.Exact(Oak_Fence, w, 3, "   #x##x#", {{'#', Wooden_Planks, w}, {'x', Stick}});
    constexpr ItemId Gates[] = {Oak_fence_gate, Spruce_fence_gate, Birch_fence_gate, Jungle_fence_gate, Acacia_fence_gate, Dark_Oak_fence_gate};
    for (int w = 0; w < WoodKinds; w++) book.Exact(Gates[w], 0, 3, "   x#xx#x", {{'#', Wooden_Planks, w}, {'x', Stick}});
    book.Exact(Nether_Brick_Fence, 0, 6, TwoRows, {{'#', Nether_Brick}});
    book.Exact(Iron_Bars, 0, 16, TwoRows, {{'#', Iron_Ingot}});
    book.Exact(Item_Frame, 0, 1, Ring, {{'#', Stick}, {'x', Leather}});
    book.Exact(Glass_Pane, 0, 16, TwoRows, {{'#', Glass}});
}

void AddMachines(RecipeTable& book) {
    book.Exact(Enchantment_Table, 0, 1, " # xyxyyy", {{'#', Book}, {'x', Diamond}, {'y', Obsidian}});
    book.Exact(Anvil, 0, 1, "### x xxx", {{'#', Block_of_Iron}, {'x', Iron_Ingot}});
    book.Exact(Fishing_Rod, 0, 1, "  # #x# x", {{'#', Stick}, {'x', String}});
    book.Exact(Carrot_On_A_Stick, 0, 1, "#  x", {{'#', Fishing_Rod}, {'x', Carrot_Item}});
    book.Exact(Dropper, 0, 1, "#### ##x#", {{'#', Cobblestone}, {'x', Redstone}});
    book.Exact(Dispenser, 0, 1, "####y##x#", {{'#', Cobblestone}, {'y', Bow}, {'x', Redstone}});
    book.Exact(Cauldron, 0, 1, "# ## ####", {{'#', Iron_Ingot}});
    book.Exact(Hopper, 0, 1, "# ##x# # ", {{'#', Iron_Ingot}, {'x', Chest}});
    book.Any(Stone_Pressure_Plate, 0, 1, PlateRow, {{'#', Stone}});
    for (int u = 0; u < WoodKinds; u++) {
        // Every ordered pair of woods gets its own recipe, which makes 36 ids with six woods.
        for (int v = 0; v < WoodKinds; v++) book.Any(Wooden_Pressure_Plate, 0, 1, "  #x", {{'#', Wooden_Planks, u}, {'x', Wooden_Planks, v}});
    }
    book.Exact(Weighted_Pressure_Plate_Heavy, 0, 1, PlateRow, {{'#', Iron_Ingot}});
    book.Exact(Weighted_Pressure_Plate_Light, 0, 1, PlateRow, {{'#', Gold_Ingot}});
    book.Exact(Redstone_Torch_active, 0, 1, " # x", {{'#', Redstone}, {'x', Stick}});
    book.Exact(Redstone_Repeater_inactive, 0, 1, "   #x#yyy", {{'#', Redstone_Torch_active}, {'x', Redstone}, {'y', Stone}});
    for (int w = 0; w < WoodKinds; w++) book.Any(Tripwire_Hook, 0, 2, Tool, {{'#', Iron_Ingot}, {'x', Stick}, {'y', Wooden_Planks, w}});
    book.Exact(Redstone_Comparator, 0, 1, " # #x#yyy", {{'#', Redstone_Torch_active}, {'x', Nether_Quartz}, {'y', Stone}});
    for (int w = 0; w < WoodKinds; w++) book.Any(Wooden_Button, 0, 1, One, {{'#', Wooden_Planks, w}});
    book.Any(Stone_Button, 0, 1, One, {{'#', Stone}});
    book.Exact(Iron_Ingot, 0, 1, Nine, {{'#', Iron_nugget}});
    book.Exact(Iron_nugget, 0, 9, One, {{'#', Iron_Ingot}});
    book.Exact(Gold_Nugget, 0, 9, "   X", {{'X', Gold_Ingot}});
    // Turns a pumpkin of variant 1 into one of variant 0. Exact matters, for otherwise a lit one
    // could be used up as its own ingredient.
    book.Exact(Pumpkin, 0, 1, " # x", {{'#', Pumpkin, 1}, {'x', Torch}});  // the lit one
    book.Exact(Flint_and_Steel, 0, 1, "#  x", {{'#', Iron_Ingot}, {'x', Flint}});
    book.Exact(Snow, 0, 6, Row, {{'#', Snow_Block}});
    book.Exact(Magma_Cream, 0, 1, Two, {{'#', Slimeball}, {'x', Blaze_Powder}});
    book.Exact(Slime, 0, 1, Nine, {{'#', Slimeball}});
    book.Exact(Sticky_Piston, 0, 1, " # x", {{'#', Slimeball}, {'x', Piston}});
    book.Exact(Slimeball, 0, 9, One, {{'#', Slime}});
    book.Any(Glass_Bottle, 0, 3, Cup, {{'#', Glass}});
    book.Exact(Lantern, 0, 1, "###xyx###", {{'#', Iron_nugget}, {'x', Glass_Pane}, {'y', Torch}});
    // The dots match no key and so stay empty like blanks. The top row is stick, iron, stick; the
    // hook lies between two strings, with one stick below it.
    book.Exact(Crossbow, 0, 1, "ABAXYX.A.", {{'A', Stick}, {'B', Iron_Ingot}, {'X', String}, {'Y', Tripwire_Hook}});
    for (int w = 0; w < WoodKinds; w++) book.Any(Boat, 0, 1, "   #x####", {{'#', Wooden_Planks, w}, {'x', Wooden_Shovel}});
    book.Exact(Minecart, 0, 1, "   # ####", {{'#', Iron_Ingot}});
    book.Exact(Rail, 0, 16, "# ##x## #", {{'#', Iron_Ingot}, {'x', Stick}});
    book.Exact(Activator_Rail, 0, 6, "#x##y##x#", {{'#', Iron_Ingot}, {'x', Stick}, {'y', Redstone_Torch_active}});
    book.Exact(Detector_Rail, 0, 6, "# ##x##y#", {{'#', Iron_Ingot}, {'x', Stone_Pressure_Plate}, {'y', Redstone}});
    book.Exact(Powered_Rail, 0, 6, "# ##x##y#", {{'#', Gold_Ingot}, {'x', Stick}, {'y', Redstone}});
    // The cart goes under its load in the right column of the small grid, as with the two below.
    book.Exact(CartChest, 0, 1, " # x", {{'#', Chest}, {'x', Minecart}});
    book.Exact(CartHopper, 0, 1, " # x", {{'#', Hopper}, {'x', Minecart}});
    book.Exact(CartTNT, 0, 1, " # x", {{'#', TNT}, {'x', Minecart}});
    book.Exact(Lead, 0, 2, "## #x   #", {{'#', String}, {'x', Slimeball}});
}

void AddGlassAndRockets(RecipeTable& book) {
    // Starts at 1 because variant 0 is the plain glass that is being dyed. The dye runs backwards
    // from there: g = 1 takes dye 15 and g = 16 takes dye 0.
    for (int g = 1; g <= Colours; g++) {
        book.Exact(Glass, g, 8, Ring, {{'#', Glass}, {'x', Dye, 16 - g}});
        book.Exact(Glass_Pane, g, 8, Ring, {{'#', Glass_Pane}, {'x', Dye, 16 - g}});
        book.Exact(Glass_Pane, g, 16, TwoRows, {{'#', Glass, g}});
    }
    for (int c = 0; c < Colours; c++) book.Exact(Concrete_Powder, c, 8, "#x#xyx#x#", {{'#', Sand}, {'x', Gravel}, {'y', Dye, DyeOf(c)}});
    // Rocket variants come in three runs of 17, for one, two and three gunpowder. Each run starts
    // with the rocket without dye, at 0, 17 and 34, followed by 16 coloured ones.
    book.Exact(Rocket, 0, 3, " y x     ", {{'x', Paper}, {'y', Gunpowder}});
    book.Exact(Rocket, 17, 3, " y xy    ", {{'x', Paper}, {'y', Gunpowder}});
    book.Exact(Rocket, 34, 3, " y xy  y ", {{'x', Paper}, {'y', Gunpowder}});
    for (int d = 1; d <= 16; d++) book.Exact(Rocket, d, 3, " y x #   ", {{'x', Paper}, {'y', Gunpowder}, {'#', Dye, 16 - d}});
    // Within a run the dye counts down from 15 to 0: here variant 18 takes dye 33 - 18 = 15 and
    // variant 33 takes dye 0.
    for (int d = 18; d <= 33; d++) book.Exact(Rocket, d, 3, " y xy#   ", {{'x', Paper}, {'y', Gunpowder}, {'#', Dye, 33 - d}});
    for (int d = 35; d <= 50; d++) book.Exact(Rocket, d, 3, " y xy# y ", {{'x', Paper}, {'y', Gunpowder}, {'#', Dye, 50 - d}});
}

// Each is cut from one block, their variants counting up side by side.
constexpr struct {
    ItemId Result;
    // Both ends are included and number the result. The variant of the block is counted from 0, so
    // a wider range needs as many variants in From.
    int First, Last;
    ItemId From;
} Slopes[] = {
    {SlopeWood, 0, 5, Wood},
    {SlopeStone, 0, 6, Stone},
    {SlopeConcrete, 0, 15, Concrete},
    {SlopeConcretePowder, 0, 15, Concrete_Powder},
    {SlopeWoodenPlanks, 0, 5, Wooden_Planks},
    {SlopeStainedClay, 0, 15, Stained_Clay},
    {SlopeGlass, 0, 16, Glass},
    {SlopeWool, 0, 15, Wool},
    {SlopeSpecial, 0, 2, Dirt},
    {SlopeSpecial, 3, 4, Sand},
    {SlopeSpecial, 5, 7, Sandstone},
    {SlopeSpecial, 8, 10, Red_Sandstone},
    {SlopeSpecial, 11, 13, Stone_Bricks},
    {SlopeSpecial, 28, 30, Block_of_Quartz},
    {SlopeSpecial, 15, 15, Soul_Sand_Block},
    {SlopeSpecial, 16, 16, Snow_Block},
    {SlopeSpecial, 17, 17, Ice},
    {SlopeSpecial, 18, 18, Packed_Ice},
    {SlopeSpecial, 19, 19, Obsidian},
    {SlopeSpecial, 20, 20, Glowstone},
    {SlopeSpecial, 21, 21, Clay_Block},
    {SlopeSpecial, 22, 22, Moss_Stone},
    {SlopeSpecial, 23, 23, Mycelium},
    {SlopeSpecial, 24, 24, Netherrack},
    {SlopeSpecial, 25, 25, Bricks},
    {SlopeSpecial, 26, 26, Magma_Block},
    {SlopeSpecial, 27, 27, Nether_Wart_Block},
    {SlopeSpecial, 31, 31, Nether_Brick},
    {SlopeSpecial, 32, 32, Red_Nether_Brick},
    {SlopeSpecial, 33, 33, Cobblestone},
    {SlopeSpecial, 34, 34, Hardened_Clay},
};

void AddSlopes(RecipeTable& book) {
    for (const auto& slope : Slopes) {
        // In the quartz row from 28 to 30, d = 29 takes quartz of variant 29 - 28 = 1. One block
        // in the middle cell gives one slope.
        for (int d = slope.First; d <= slope.Last; d++) book.Exact(slope.Result, d, 1, Centre, {{'#', slope.From, d - slope.First}});
    }
}

void AddLateArrivals(RecipeTable& book) {
    for (int w = 0; w < WoodKinds; w++) {
        for (int k = 0; k < 2; k++) {
            // Four recipes for each wood: both variants of coal, each with logs and with planks.
            for (ItemId log : {Wood, Wooden_Planks}) book.Any(Campfire, 0, 1, " x xyxzzz", {{'x', Stick}, {'y', Coal, k}, {'z', log, w}});
        }
    }
    for (int w = 0; w < WoodKinds; w++) book.Any(Shield, 0, 1, "xyxxxx x ", {{'x', Wooden_Planks, w}, {'y', Iron_Ingot}});
    // The upper end is included here, since glass has the plain variant 0 beside one for each
    // colour.
    for (int g = 0; g <= Colours; g++) book.Any(Beacon, 0, 1, "xxxxyxzzz", {{'x', Glass, g}, {'y', NetherStar}, {'z', Obsidian}});
    book.Exact(Trident, 0, 1, " ##x###x ", {{'#', Diamond}, {'x', Emerald}});
}
// clang-format on

}  // namespace

void CraftingRecipe::AddRecipe(CraftManager& manager) {
    RecipeTable book(manager);
    // The order of these eight calls fixes the ids within this book. With AddLateArrivals last, a
    // recipe added at its end leaves all ids given out before it alone.
    AddWoodAndStone(book);
    AddColoursAndBlocks(book);
    AddDyes(book);
    AddFoodAndGoods(book);
    AddMachines(book);
    AddGlassAndRockets(book);
    AddSlopes(book);
    AddLateArrivals(book);
}

}  // namespace Vantor::Cubora
