#include "items/ItemSet.h"

#include <gtest/gtest.h>

#include "items/Item.h"
#include "items/RichItemId.h"

using namespace Vantor::Cubora;
using enum ItemId;

TEST(ItemSet, ListsAreWhole) {
    EXPECT_EQ(ItemSet::GetFoodItems().size(), 40u);
    EXPECT_EQ(ItemSet::GetEquipmentItems().size(), 255u);
    EXPECT_EQ(ItemSet::GetDecorationItems().size(), 132u);
    EXPECT_EQ(ItemSet::GetBlocksItems().size(), 288u);
    EXPECT_EQ(ItemSet::GetOtherItems().size(), 136u);
    EXPECT_EQ(ItemSet::GetMechanismsItems().size(), 44u);
}

TEST(ItemSet, FindsTheTemplateBehindAnId) {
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
        ASSERT_TRUE(item) << int(c.Id);
        EXPECT_EQ(item->ItemId, c.Found);
        EXPECT_EQ(item->DecorId, c.FoundDecor);
    }
    for (ItemId id : {Void, Bedrock, Air, Blaze_Rod, Furniture}) EXPECT_FALSE(ItemSet::GetItem(id, 0)) << int(id);
    for (uint8_t decor : {13, 17, 21, 30}) EXPECT_FALSE(ItemSet::GetItem(Spawn_Egg, decor)) << int(decor);
    EXPECT_TRUE(ItemSet::GetItem(Spawn_Egg, 29));
    EXPECT_FALSE(ItemSet::GetItem(Block_of_Quartz, 3));
    EXPECT_FALSE(ItemSet::GetItem(Arrow, 4));
}

TEST(ItemSet, PotionsAndBooksHaveLevels) {
    constexpr uint8_t Healing = 9;
    EXPECT_FALSE(ItemSet::GetItem(Potion, Healing, 1));
    EXPECT_EQ(ItemSet::GetItem(Potion, Healing, 2)->ItemProperties.Potion.Lvl, 2);
    EXPECT_THROW(ItemSet::GetItem(Potion, Healing, 3), std::out_of_range);
    EXPECT_FALSE(ItemSet::GetItemClone(Potion, Healing, 1, 3));
    EXPECT_FALSE(ItemSet::GetItem(Potion, 4));
    EXPECT_EQ(ItemSet::GetItem(Potion, 0)->ItemProperties.Potion.PotionType, PotionType::WaterBottle);

    auto sharpness = [](int level) {
        auto book = ItemSet::GetItem(Enchanted_Book, 0, 0, EnchantmentType::Sharpness, level);
        return book->ItemProperties.Enchantment.LevelOf(EnchantmentType::Sharpness);
    };
    EXPECT_EQ(sharpness(9), 5);
    EXPECT_EQ(sharpness(0), 1);
    EXPECT_TRUE(ItemSet::GetItem(Enchanted_Book, 0)->ItemProperties.Enchantment.Enchantments.empty());
}

TEST(ItemSet, StacksAreTheirOwn) {
    EXPECT_EQ(ItemSet::GetItemClone(Stick, 0, 200)->StackCount(), 64);
    EXPECT_EQ(ItemSet::GetItemClone(Stick, 0, 0)->StackCount(), 1);
    auto first = ItemSet::GetItemClone(Iron_Pickaxe, 0), second = ItemSet::GetItemClone(Iron_Pickaxe, 0);
    first->ChangeDurability(-1);
    EXPECT_EQ(first->ItemProperties.Durability(), 250);
    EXPECT_EQ(second->ItemProperties.Durability(), 251);
    EXPECT_TRUE(first->IsSameItem(*second));
}

TEST(Item, WearsByWhatItIsUsedFor) {
    const struct {
        ItemId Id;
        ItemAction Action;
        float Wear;
    } cases[] = {
        {Iron_Axe, ItemAction::Hitting, 2},      {Iron_Hoe, ItemAction::Tilling, 1}, {Iron_Axe, ItemAction::Tilling, 0},
        {Iron_Sword, ItemAction::Breaking, 2},   {Bow, ItemAction::Firing, 1},       {Shears, ItemAction::Hitting, 0},
        {Flint_and_Steel, ItemAction::Using, 1},
    };
    const BlockData stone(Stone), flower(Flower);
    for (const auto& c : cases) {
        auto item = ItemSet::GetItemClone(c.Id, 0);
        float before = item->ItemProperties.Durability();
        // Even without protection one draw in very many wears nothing.
        for (int i = 0; i < 3 && item->ItemProperties.Durability() == before; ++i)
            item->Use(c.Action, stone, GameType::Survival);
        EXPECT_EQ(before - item->ItemProperties.Durability(), c.Wear) << int(c.Id);
    }
    auto pickaxe = ItemSet::GetItemClone(Iron_Pickaxe, 0);
    pickaxe->Use(ItemAction::Breaking, flower, GameType::Survival);
    pickaxe->Use(ItemAction::Breaking, stone, GameType::Creative);
    EXPECT_EQ(pickaxe->ItemProperties.Durability(), 251);

    auto helmet = ItemSet::GetItemClone(Iron_Helmet, 0);
    int broken = 0;
    helmet->OnItemBroken.Add([&](Item&) { ++broken; });
    for (int i = 0; i < 4; ++i) helmet->OnRecieveHit(DamageType::Anvil);
    EXPECT_GE(broken, 1);
}

TEST(Item, PlacesACellOfItsSize) {
    EXPECT_EQ(ItemSet::GetItem(Carpet, 3)->MakeBlockData(), BlockData({.ItemId = Carpet, .DecorId = 3, .Height = 1}));
    EXPECT_EQ(ItemSet::GetItem(Glass_Pane, 2)->MakeBlockData(),
              BlockData({.ItemId = Glass_Pane, .DecorId = 2, .AdditionalData = 5}));
}

TEST(RichItemId, KeepsItsStoredForm) {
    std::array<uint8_t, RichItemId::GetSerializedSize()> bytes;
    for (RichItemId id : {RichItemId{ItemId(-2), 7}, RichItemId{Stone, 3}}) {
        EXPECT_EQ(id.Serialize(bytes, 0), 5);
        RichItemId read;
        EXPECT_EQ(RichItemId::Deserialize(bytes, 0, read), 5);
        EXPECT_EQ(read, id);
    }
    EXPECT_EQ(bytes, (std::array<uint8_t, 5>{0, 0, 0, 1, 3}));
}
