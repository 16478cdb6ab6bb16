/*
 * Builds the table of what broken blocks drop, keyed by item kind. Each row holds a first and a
 * last value for which it is meant, and then the entries that can drop. An empty list is a real
 * answer: Glass needs its row, because a kind without one would drop itself. Rows also swap a
 * working state for its resting one, so Burning_Furnace gives Furnace and Active_Redstone_Lamp
 * gives the inactive lamp. Each call creates the whole map anew and hands it to the caller.
 */
#include "world/blocks/DropSet.h"

namespace Vantor::Cubora {

// Kinds without a row drop themselves; GetDrop has the rules that come first.
std::multimap<ItemId, DropSet::BlockLoot> DropSet::MakeBlockLoot() {
    using enum ItemId;
    using enum FortuneType;
    // The largest uint8_t, used as the open end of a range. Ranges of one kind may overlap: 7 for
    // Crops lies in 7 to 7 and also in 0 to All. A multimap keeps rows with equal keys in the
    // order of insertion, and the narrow row is written first throughout, so new rows should keep
    // to that. Some kinds are covered only in part: Stone has a row for 0 alone, Chest for 0 to 2
    // and the doors for 0 to 7.
    constexpr uint8_t All = 255;
    // One names a kind, and the calls chained to it refine the entry. The decor of a drop is
    // written out, not derived from the block, which is why Leaves and Oak_Fence need a row per
    // value: Leaves 2 give a Sapling with Decor(2). Chances are fractions, so 0.05 is one in
    // twenty, and the Sapling of Leaves 3 has half of that. In Chance(0.1f).Fortune(Chance) the
    // first Chance is a method of the entry and the second an enumerator of FortuneType.
    const auto One = LootItem::One;
    // Takes the kind, then the least and the greatest amount. Equal bounds fix the amount, as the
    // 4 and 4 of Clay do, and a least amount of 0 means that the entry may yield nothing, as with
    // the 0 to 2 sticks of Dead_Bush. In this table Fortune(Additional) stands only on entries
    // made with Some, and Fortune(Chance) only on those that also have a Chance. Pumpkin_Stem and
    // Melon_Stem yield 0 to 3 seeds with no Fortune rule.
    const auto Some = LootItem::Some;
    // Takes just two bounds and no kind, so it adds no item to the drop. It stands beside the item
    // in the rows of the ores, such as 3 to 7 for Diamond_Ore, and alone for Monster_Spawner,
    // which therefore yields no block. These short names share a scope with the enumerators
    // brought in above, so an ItemId or FortuneType member called One, Some, Points or All would
    // no longer compile here.
    const auto Points = LootItem::Points;

    // clang-format off
    return {
        // Nothing
        {Air,                       {0, All, {}}},
        {Glass,                     {0, All, {}}},
        {Fire,                      {0, All, {}}},
        {Ice,                       {0, All, {}}},
        {Portal,                    {0, All, {}}},
        {Glass_Pane,                {0, All, {}}},
        {Packed_Ice,                {0, All, {}}},
        // Ground
        {Stone,                     {0, 0,   {{One(Cobblestone)}}}},
        {Grass_Block,               {0, All, {{One(Dirt).Silken()}}}},
        {Dirt,                      {0, All, {{One(Dirt).Silken()}}}},
        {Grass_Path,                {0, All, {{One(Dirt).Silken()}}}},
        {Farmland,                  {0, All, {{One(Dirt)}}}},
        {Mycelium,                  {0, All, {{One(Dirt).Silken()}}}},
        {Gravel,                    {0, All, {{One(Flint).Chance(0.1f).Fortune(Chance), One(Gravel).Chance(0.9f)}}}},
        {Clay_Block,                {0, All, {{Some(Clay, 4, 4)}}}},
        {Snow_Block,                {0, All, {{Some(Snowball, 4, 4)}}}},
        {Snowball,                  {0, All, {{One(Snowball)}}}},
        {Glowstone,                 {0, All, {{Some(Glowstone_Dust, 2, 4)}}}},
        {Slime,                     {0, All, {{One(Slime)}}}},
        // Ores
        {Coal_Ore,                  {0, All, {{One(Coal).Fortune(Multiplayer), Points(0, 2)}}}},
        {Diamond_Ore,               {0, All, {{One(Diamond).Fortune(Multiplayer), Points(3, 7)}}}},
        {Emerald_Ore,               {0, All, {{One(Emerald).Fortune(Multiplayer), Points(3, 7)}}}},
        {Lapis_Lazuli_Ore,          {0, All, {{Some(Dye, 4, 8).Decor(4).Fortune(Multiplayer), Points(2, 5)}}}},
        {Nether_Quartz_Ore,         {0, All, {{One(Nether_Quartz).Fortune(Multiplayer), Points(2, 5)}}}},
        {Redstone_Ore,              {0, All, {{Some(Redstone, 4, 5).Fortune(Additional), Points(1, 5)}}}},
        {Monster_Spawner,           {0, All, {{Points(1, 5)}}}},
        // Plants
        {Leaves,                    {0, 0,   {{One(Apple).Chance(0.005f).Fortune(Chance), One(Sapling).Chance(0.05f).Fortune(Chance)}}}},
        {Leaves,                    {1, 1,   {{One(Sapling).Decor(1).Chance(0.05f).Fortune(Chance)}}}},
        {Leaves,                    {2, 2,   {{One(Sapling).Decor(2).Chance(0.05f).Fortune(Chance)}}}},
        {Leaves,                    {3, 3,   {{One(Sapling).Decor(3).Chance(0.025f).Fortune(Chance)}}}},
        {Leaves,                    {4, 4,   {{One(Sapling).Decor(4).Chance(0.05f).Fortune(Chance)}}}},
        {Leaves,                    {5, 5,   {{One(Apple).Chance(0.005f).Fortune(Chance), One(Sapling).Decor(5).Chance(0.05f).Fortune(Chance)}}}},
        {Shrub,                     {0, 0,   {{Some(Stick, 0, 2)}}}},
        {Shrub,                     {0, All, {{Some(Seeds, 0, 1).Chance(0.125f)}}}},
        {Dead_Bush,                 {0, All, {{Some(Stick, 0, 2)}}}},
        {Cobweb,                    {0, All, {{One(String)}}}},
        {Vines,                     {0, All, {{One(Vines)}}}},
        {Brown_Mushroom,            {0, All, {{One(Brown_Mushroom)}}}},
        {Red_Mushroom,              {0, All, {{One(Red_Mushroom)}}}},
        {Lily_Pad,                  {0, All, {{One(Lily_Pad)}}}},
        {Crops,                     {7, 7,   {{One(Wheat), Some(Seeds, 0, 3).Fortune(Additional)}}}},
        {Crops,                     {0, All, {{One(Seeds)}}}},
        {Carrot_Block,              {7, 7,   {{Some(Carrot_Item, 1, 4).Fortune(Additional)}}}},
        {Carrot_Block,              {0, All, {{One(Carrot_Item)}}}},
        {Potato_Block,              {7, 7,   {{Some(Potato_Item, 1, 4).Fortune(Additional), One(Poisonous_Potato).Chance(0.02f)}}}},
        {Potato_Block,              {0, All, {{One(Potato_Item)}}}},
        {Beetroot_Block,            {7, 7,   {{One(Beetroot_item), Some(Beetroot_Seeds, 0, 3).Fortune(Additional)}}}},
        {Beetroot_Block,            {0, All, {{One(Beetroot_Seeds)}}}},
        {Pumpkin_Stem,              {7, 7,   {{Some(Pumpkin_Seeds, 0, 3)}}}},
        {Pumpkin_Stem,              {0, All, {{One(Pumpkin_Seeds)}}}},
        {Melon_Stem,                {7, 7,   {{Some(Melon_Seeds, 0, 3)}}}},
        {Melon_Stem,                {0, All, {{One(Melon_Seeds)}}}},
        {Nether_Wart,               {3, 3,   {{Some(Nether_Wart_Item, 2, 4).Fortune(Additional)}}}},
        {Nether_Wart,               {0, All, {{One(Nether_Wart_Item)}}}},
        {Cocoa,                     {2, 2,   {{Some(Cocoa, 3, 3)}}}},
        {Cocoa,                     {0, All, {{One(Cocoa)}}}},
        {Pumpkin,                   {1, 1,   {{One(Pumpkin).Decor(1)}}}},
        {Pumpkin,                   {0, All, {{One(Pumpkin)}}}},
        {Melon_block,               {0, All, {{Some(Melon, 3, 6).Fortune(Additional)}}}},
        {Melon,                     {0, All, {{One(Melon)}}}},
        {Golden_Carrot,             {0, All, {{One(Golden_Carrot)}}}},
        // Things
        {Bookshelf,                 {0, All, {{Some(Book, 3, 3).Silken()}}}},
        {Torch,                     {0, All, {{One(Torch)}}}},
        {Lantern,                   {0, All, {{One(Lantern)}}}},
        {Campfire,                  {0, All, {{Some(Coal, 2, 2).Decor(1)}}}},
        {Bed,                       {0, All, {{One(Bed)}}}},
        {Chest,                     {0, 2,   {{One(Chest)}}}},
        {Furnace,                   {0, All, {{One(Furnace)}}}},
        {Burning_Furnace,           {0, All, {{One(Furnace)}}}},
        {Enchantment_Table,         {0, All, {{One(Enchantment_Table)}}}},
        {Standing_Sign,             {0, All, {{One(Sign_item)}}}},
        {Wall_Sign,                 {0, All, {{One(Sign_item)}}}},
        {Sign_item,                 {0, All, {{One(Sign_item)}}}},
        {Painting,                  {0, All, {{One(Painting)}}}},
        {Item_Frame,                {0, All, {{One(Item_Frame)}}}},
        {Iron_Bars,                 {0, All, {{One(Iron_Bars)}}}},
        {Wooden_door,               {0, 7,   {{One(Wooden_door)}}}},
        {Iron_Door,                 {0, 7,   {{One(Iron_Door)}}}},
        {Oak_Fence,                 {1, 1,   {{One(Oak_Fence).Decor(1)}}}},
        {Oak_Fence,                 {2, 2,   {{One(Oak_Fence).Decor(2)}}}},
        {Oak_Fence,                 {3, 3,   {{One(Oak_Fence).Decor(3)}}}},
        {Oak_Fence,                 {4, 4,   {{One(Oak_Fence).Decor(4)}}}},
        {Oak_Fence,                 {5, 5,   {{One(Oak_Fence).Decor(5)}}}},
        {Oak_Fence,                 {0, All, {{One(Oak_Fence)}}}},
        // Mechanisms
        {Tripwire,                  {0, All, {{One(String)}}}},
        {Sticky_Piston,             {0, All, {{One(Sticky_Piston)}}}},
        {Piston,                    {0, All, {{One(Piston)}}}},
        {Piston_Extension,          {1, 1,   {{One(Sticky_Piston)}}}},
        {Piston_Extension,          {0, All, {{One(Piston)}}}},
        {Redstone_Torch_inactive,   {0, All, {{One(Redstone_Torch_active)}}}},
        {Redstone_Torch_active,     {0, All, {{One(Redstone_Torch_active)}}}},
        {Redstone_Repeater_inactive, {0, All, {{One(Redstone_Repeater_inactive)}}}},
        {Redstone_Repeater_active,  {0, All, {{One(Redstone_Repeater_inactive)}}}},
        {Inactive_Redstone_Lamp,    {0, All, {{One(Inactive_Redstone_Lamp)}}}},
        {Active_Redstone_Lamp,      {0, All, {{One(Inactive_Redstone_Lamp)}}}},
    };
    // clang-format on
}

}  // namespace Vantor::Cubora
