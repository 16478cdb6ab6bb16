#include "items/EnchantSet.h"

#include <gtest/gtest.h>

#include "frame/RandomManager.h"
#include "items/CreativeBackpack.h"
#include "items/Item.h"

namespace Vantor::Cubora {

namespace {

using Type = EnchantmentType;
using List = std::vector<EnchantElement>;

std::shared_ptr<Item> Make(ItemId id, List enchantments = {}) {
    auto item = ItemSet::GetItemClone(id, 0);
    item->ItemProperties.Enchantment.Enchantments = std::move(enchantments);
    return item;
}
bool Takes(const std::shared_ptr<Item>& item, Type type) {
    return EnchantSet::IsCompatible(*item, item->ItemProperties.Enchantment.Enchantments, type);
}

}  // namespace

TEST(EnchantSet, SomeExcludeEachOther) {
    auto sword = Make(ItemId::Iron_Sword, {{1, Type::Sharpness}});
    EXPECT_FALSE(Takes(sword, Type::Smite));
    EXPECT_TRUE(Takes(sword, Type::Looting));
    EXPECT_FALSE(Takes(sword, Type::Power)) << "not for swords";
    auto trident = Make(ItemId::Trident, {{1, Type::Loyalty}});
    EXPECT_TRUE(Takes(trident, Type::Channeling));
    EXPECT_FALSE(Takes(trident, Type::Riptide));
    EXPECT_FALSE(Takes(Make(ItemId::Book), Type::Loyalty));
    EXPECT_EQ(EnchantSet::GetEnchantData(Type(200)).MaxLevel, 0);
}

TEST(EnchantSet, MergingRaisesEqualLevels) {
    struct Case {
        int present, added, result;
    };
    for (Case c : {Case{2, 2, 3}, Case{2, 4, 4}, Case{4, 2, 4}, Case{5, 5, 5}}) {
        auto sword = Make(ItemId::Iron_Sword, {{c.present, Type::Sharpness}, {1, Type::Looting}});
        EnchantSet::EnchantItem(*sword, Type::Sharpness, c.added);
        EXPECT_EQ(sword->ItemProperties.Enchantment.Enchantments,
                  (List{{1, Type::Looting}, {c.result, Type::Sharpness}}));
    }
}

TEST(EnchantSet, OffersWhatTheLevelAllows) {
    auto trident = Make(ItemId::Trident);
    EXPECT_EQ(
        EnchantSet::GetPosibleEnchants(*trident, 50, false),
        (List{
            {3, Type::Unbreaking}, {3, Type::Loyalty}, {5, Type::Impaler}, {3, Type::Riptide}, {1, Type::Channeling}}));
    EXPECT_EQ(EnchantSet::GetPosibleEnchants(*trident, 50, true).size(), 7u);
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Shield)), 10);
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Golden_Sword)), 22);
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Enchanted_Book)), -1);
}

TEST(EnchantSet, TheDrawKeepsToTheRules) {
    RandomManager::SetSeed(1);
    for (int i = 0; i < 300; i++) {
        auto book = Make(ItemId::Book), sword = Make(ItemId::Diamond_Sword), trader = Make(ItemId::Diamond_Sword);
        EnchantSet::SetEnchants(*book, 30, true);
        EnchantSet::SetEnchants(*sword, 30, true);
        EnchantSet::SetRandomEnchant(*trader);
        EXPECT_LE(book->ItemProperties.Enchantment.Enchantments.size(), 1u);
        for (const EnchantElement& e : sword->ItemProperties.Enchantment.Enchantments) {
            EXPECT_NE(e.EnchantmentType, Type::Mending);
            EXPECT_LE(e.Level, EnchantSet::GetEnchantData(e.EnchantmentType).MaxLevel);
        }
        ASSERT_EQ(trader->ItemProperties.Enchantment.Enchantments.size(), 1u);
        EXPECT_LE(trader->ItemProperties.Enchantment.Enchantments[0].Level, 4);
    }
}

TEST(CreativeBackpack, GroupsTheCatalogue) {
    CreativeBackpack backpack;
    EXPECT_EQ(backpack.GetAllItems().size(), 895u);
    EXPECT_FALSE(backpack.GetContainers(BlockInventoryType::Furniture));
    const auto* other = backpack.GetContainers(BlockInventoryType::Other);
    ASSERT_TRUE(other);
    EXPECT_EQ((*other)[0].first, ItemContainerType::SpawnEgg);
    EXPECT_EQ((*other)[0].second.size(), 24u);
    EXPECT_EQ(backpack.GetContainers(BlockInventoryType::Equipment)->back().second.size(), 96u) << "enchanted books";
}

}  // namespace Vantor::Cubora
