/*
 * Checks the table of item templates: the sizes of its lists, the places and values of single
 * templates, and the lookup by id, decor, potion level and enchantment. GetItem returns the shared
 * template itself, while GetItemClone makes a stack of its own that may be changed. A failed
 * lookup can end in three ways, which the tests keep apart: null without a word, null with a
 * logged error, or an exception. The last test asks from several threads at once.
 */
#include "items/ItemSet.h"

#include <thread>

#include "ItemWorld.h"
#include "network/webapi/ShopItem.h"

using namespace Vantor::Cubora;
using enum ItemId;

using ItemSetTest = ItemWorld;

// Together the six lists hold 895 templates, 43 fewer than GetAllItems.
TEST_F(ItemSetTest, ListsAreWhole) {
    EXPECT_EQ(ItemSet::GetFoodItems().size(), 40u);
    EXPECT_EQ(ItemSet::GetEquipmentItems().size(), 255u);
    EXPECT_EQ(ItemSet::GetDecorationItems().size(), 132u);
    EXPECT_EQ(ItemSet::GetBlocksItems().size(), 288u);
    EXPECT_EQ(ItemSet::GetOtherItems().size(), 136u);
    EXPECT_EQ(ItemSet::GetMechanismsItems().size(), 44u);
}

TEST_F(ItemSetTest, HoldsEveryTemplateInItsPlace) {
    // Place is the index in GetAllItems, so a template added or moved in the middle shifts the
    // rows behind it.
    const struct {
        size_t Place;
        ItemId Id;
        uint8_t Decor = 0;
    } cases[] = {
        {0, Milk_Bucket},      {40, Bucket},
        {53, Crossbow, 2},     {56, Wooden_Sword},
        {61, Shield},          {81, Diamond_Hoe},
        {86, Iron_Helmet},     {98, HorseArmorLeather},
        {102, Glass_Bottle},   {173, Splash_Potion, 18},
        {300, Enchanted_Book}, {301, Bed},
        {442, Dirt},           {743, Spawn_Egg, 13},
        {872, Wooden_door},    {916, GiftBox},
        {932, Potion},         {937, PumpkinProjectile},
    };
    const ItemSet::Templates& all = ItemSet::GetAllItems();
    // The size has to be asserted first, because the rows index the list up to its last place,
    // 937.
    ASSERT_EQ(all.size(), 938u);
    for (const auto& c : cases) {
        EXPECT_EQ(all[c.Place]->ItemId, c.Id) << c.Place;
        EXPECT_EQ(all[c.Place]->DecorId, c.Decor) << c.Place;
    }
}

TEST_F(ItemSetTest, TemplatesAreFoundByTheirOwnValues) {
    size_t found = 0;
    for (const auto& item : ItemSet::GetAllItems()) {
        const auto& enchantments = item->ItemProperties.Enchantment.Enchantments;
        // Templates without an enchantment are looked up with the default element, so that the
        // same call serves books and plain items.
        EnchantElement book = enchantments.empty() ? EnchantElement{} : enchantments[0];
        // Comparing shared pointers asks for the very same object; an equal template from another
        // place does not count.
        found += ItemSet::GetItem(item->ItemId, item->DecorId, item->ItemProperties.Potion.Lvl, book.EnchantmentType,
                                  book.Level) == item;
    }
    // Seven templates are not found again, but six errors are expected, so one of the misses goes
    // by without an error.
    ExpectErrors(6);
    EXPECT_EQ(found, 938u - 7) << "all but six eggs and the potion that is none";
}

TEST_F(ItemSetTest, TemplatesHaveTheirValues) {
    using Group = ItemContainerType;
    // The defaults at the end are what an item without such values reports: 1 for durability and
    // damage, 0 for defense and food.
    const struct {
        ItemId Id;
        uint8_t Decor;
        bool IsBlock;
        int MaxStack, BurningTime, Height, Width;
        Group Container;
        float Durability = 1, Damage = 1;
        int Defense = 0, FoodPoints = 0;
    } cases[] = {
        {Cake_Block, 0, true, 64, 0, 15, 15, Group::None},
        {Steak, 0, false, 64, 0, 15, 15, Group::Meat, 1, 1, 0, 8},
        {Lava_Bucket, 0, false, 1, 20000, 15, 15, Group::None},
        {Crossbow, 2, false, 1, 300, 15, 15, Group::None, 385},
        {Wooden_Pickaxe, 0, false, 1, 200, 15, 15, Group::Pickaxes, 60, 3},
        {Golden_Axe, 0, false, 1, 0, 15, 15, Group::Axes, 33, 4},
        {Diamond_Sword, 0, false, 1, 0, 15, 15, Group::Swords, 1562, 8},
        {Iron_Chestplate, 0, false, 1, 0, 15, 15, Group::Chestplates, 241, 1, 6},
        {Splash_Potion, 18, false, 64, 0, 15, 15, Group::SplashPotions},
        {Birch_fence_gate, 0, true, 64, 300, 15, 1, Group::FenceGates},
        {Stone_Slab, 15, true, 64, 0, 9, 15, Group::Slabs},
        {Carpet, 15, true, 64, 67, 1, 15, Group::Carpets},
        {SlopeSpecial, 34, true, 64, 0, 15, 15, Group::SlopeClay},
        {Rail, 0, false, 64, 0, 15, 15, Group::Rails},
        {Coin, 0, false, 1000, 0, 15, 15, Group::None},
    };
    for (const auto& c : cases) {
        // The result is used without a check, so a row must name an id and decor that GetItem
        // finds.
        const Item& item = *ItemSet::GetItem(c.Id, c.Decor);
        const ItemProperties& is = item.ItemProperties;
        // Whole tuples are compared, so a failure shows the row at once. The braces turn height
        // and width into int to match the types of the table.
        EXPECT_EQ(
            std::tuple(item.IsBlock, item.MaxStackCount, item.BurningTime, int{item.Height}, int{item.Width},
                       item.ContainerType, is.Durability(), is.Damage(), is.Armor.DefensePoints, is.Food.FoodPoints),
            std::tuple(c.IsBlock, c.MaxStack, c.BurningTime, c.Height, c.Width, c.Container, c.Durability, c.Damage,
                       c.Defense, c.FoodPoints))
            << ToString(c.Id);
    }
}

TEST_F(ItemSetTest, FindsTheTemplateBehindAnId) {
    // Some ids stand for another item. The decor can choose it, as with Piston_Extension, where 1
    // gives the sticky piston and 7 the plain one. It can be kept, as for Farmland 2 to Dirt 2, or
    // dropped, as for Cobblestone 9 to 0.
    const struct {
        ItemId Id;
        uint8_t Decor;
        ItemId Found;
        uint8_t FoundDecor;
    } cases[] = {
        {Shrub, 0, Dead_Bush, 0},
        {Shrub, 1, Shrub, 1},
        {Piston_Extension, 1, Sticky_Piston, 0},
        {Piston_Extension, 7, Piston, 0},
        {Farmland, 2, Dirt, 2},
        {Flowing_Lava, 0, Lava_Bucket, 0},
        {Cobblestone, 9, Cobblestone, 0},
        {Wool, 14, Wool, 14},
        {Arrow, 0, Arrow, 0},
        {Splash_Potion, 18, Splash_Potion, 18},
    };
    for (const auto& c : cases) {
        auto item = ItemSet::GetItem(c.Id, c.Decor);
        // Asserted, since the lines below read through the pointer.
        ASSERT_TRUE(item) << int(c.Id);
        EXPECT_EQ(item->ItemId, c.Found);
        EXPECT_EQ(item->DecorId, c.FoundDecor);
    }
}

TEST_F(ItemSetTest, SaysWhatItDoesNotKnow) {
    // These ids give null quietly; the check for no errors must come before the lookups below,
    // which do log.
    for (ItemId id : {Void, Blaze_Rod, Chain_Boots, Furniture}) EXPECT_FALSE(ItemSet::GetItem(id, 0)) << ToString(id);
    EXPECT_TRUE(errors.empty());

    // Each row gives null and logs one error. Spawn_Egg 13 is among them although the full list
    // holds such a template at place 743.
    const std::pair<ItemId, uint8_t> unknown[] = {
        {Potion, 4},     {Potion, 18},    {Bedrock, 0},         {Air, 0},   {Spawn_Egg, 13},
        {Spawn_Egg, 21}, {Spawn_Egg, 30}, {Block_of_Quartz, 3}, {Arrow, 4}, {ItemId(-5), 0}};
    ExpectErrors(std::size(unknown));
    for (auto [id, decor] : unknown) EXPECT_FALSE(ItemSet::GetItem(id, decor)) << ToString(id);
    EXPECT_EQ(errors.at(0), "Cant find item with id - Potion and decorId - 4");

    // Decors beyond the range of an id throw instead of giving null. The egg throws a
    // runtime_error, which is not a base of out_of_range, so the two kinds cannot stand in for
    // each other.
    EXPECT_THROW(ItemSet::GetItem(Wool, 16), std::out_of_range);
    EXPECT_THROW(ItemSet::GetItem(Bed, 1), std::out_of_range);
    EXPECT_THROW(ItemSet::GetItem(Spawn_Egg, 37), std::runtime_error);
}

TEST_F(ItemSetTest, PotionsAndBooksHaveLevels) {
    constexpr uint8_t Healing = 9;
    // For this potion level 1 gives null, 2 is found and 3 throws.
    EXPECT_FALSE(ItemSet::GetItem(Potion, Healing, 1));
    EXPECT_EQ(ItemSet::GetItem(Potion, Healing, 2)->ItemProperties.Potion.Lvl, 2);
    EXPECT_THROW(ItemSet::GetItem(Potion, Healing, 3), std::out_of_range);
    ExpectErrors(1);
    // The count comes before the potion level here, so 3 is the level. The clone answers null
    // where GetItem throws.
    EXPECT_FALSE(ItemSet::GetItemClone(Potion, Healing, 1, 3));
    EXPECT_EQ(ItemSet::GetItem(Potion, 0)->ItemProperties.Potion.PotionType, PotionType::WaterBottle);

    // Returns the level that the found book really carries, which may differ from the one asked
    // for.
    auto sharpness = [](int level) {
        auto book = ItemSet::GetItem(Enchanted_Book, 0, 0, EnchantmentType::Sharpness, level);
        return book->ItemProperties.Enchantment.LevelOf(EnchantmentType::Sharpness);
    };
    // Levels are brought into the range of the enchantment: 9 becomes 5 and 0 becomes 1.
    EXPECT_EQ(sharpness(9), 5);
    EXPECT_EQ(sharpness(0), 1);
    EXPECT_TRUE(ItemSet::GetItem(Enchanted_Book, 0)->ItemProperties.Enchantment.Enchantments.empty());
}

TEST_F(ItemSetTest, StacksAreTheirOwn) {
    // The count is held between 1 and the largest stack: 200 sticks become 64, and 0 becomes 1.
    EXPECT_EQ(ItemSet::GetItemClone(Stick, 0, 200)->StackCount(), 64);
    EXPECT_EQ(ItemSet::GetItemClone(Stick, 0, 0)->StackCount(), 1);
    // Wear on one clone must not reach the other, which would happen if they shared their
    // properties.
    auto first = ItemSet::GetItemClone(Iron_Pickaxe, 0), second = ItemSet::GetItemClone(Iron_Pickaxe, 0);
    first->ChangeDurability(-1);
    EXPECT_EQ(first->ItemProperties.Durability(), 250);
    EXPECT_EQ(second->ItemProperties.Durability(), 251);
    // The last argument sets a larger stack size for this clone alone, so 200 is cut to 100 and
    // not to 64.
    EXPECT_EQ(ItemSet::GetItemClone(Stick, 0, 200, 0, EnchantmentType::None, 0, 100)->StackCount(), 100);
    EXPECT_EQ(ItemSet::GetItem(Stick, 0)->MaxStackCount, 64) << "the template stays as it is";
    EXPECT_EQ(ItemSet::GetXpOrbItem(7)->ExperienceCount, 7);

    auto bought = ItemSet::GetItemClone(ShopItem{.ItemId = Arrow, .DecorId = 8, .Count = 12, .PotionLvl = 2});
    EXPECT_EQ(bought->StackCount(), 12);
    EXPECT_EQ(bought->ItemProperties.Potion.ToString(), "Poison#2");
}

// The recipes ask for templates while they are entered.
TEST_F(ItemSetTest, ManyMayBeTheFirstToAsk) {
    // A jthread joins when it is destroyed, so the end of the scope waits for all eight threads.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i) {
        // Threads that build and threads that look up start in turn, so a lookup may run while the
        // table is still being made and must find its template all the same.
        threads.emplace_back(ItemSet::Build);
        threads.emplace_back([] { EXPECT_TRUE(ItemSet::GetItem(PumpkinProjectile, 0)); });
    }
}
