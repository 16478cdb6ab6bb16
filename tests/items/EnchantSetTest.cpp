/*
 * Checks the rules by which enchantments are allowed, merged, offered and drawn. IsCompatible
 * judges a type against the item and what it already carries; EnchantItem merges one enchantment
 * or those of another item; GetPosibleEnchants lists what a level offers; SetEnchants and
 * SetRandomEnchant draw at random. Rules of the draws are checked on many fresh items, and the
 * weights by counting results.
 */
#include "items/EnchantSet.h"

#include "ItemWorld.h"

namespace Vantor::Cubora {

namespace {

using Type = EnchantmentType;
using List = std::vector<EnchantElement>;

using EnchantSetTest = ItemWorld;

// Judges the type against the enchantments that the item carries now, so a test sets the conflict
// up through Make.
bool Takes(const std::shared_ptr<Item>& item, Type type) {
    return EnchantSet::IsCompatible(*item, item->ItemProperties.Enchantment.Enchantments, type);
}

}  // namespace

TEST_F(EnchantSetTest, SomeExcludeEachOther) {
    auto sword = Make(ItemId::Iron_Sword, {{1, Type::Sharpness}});
    EXPECT_FALSE(Takes(sword, Type::Smite));
    EXPECT_TRUE(Takes(sword, Type::Looting));
    EXPECT_FALSE(Takes(sword, Type::Power)) << "not for swords";
    auto trident = Make(ItemId::Trident, {{1, Type::Loyalty}});
    EXPECT_TRUE(Takes(trident, Type::Channeling));
    EXPECT_FALSE(Takes(trident, Type::Riptide));
    EXPECT_FALSE(Takes(Make(ItemId::Book), Type::Loyalty));
    auto boots = Make(ItemId::Iron_Boots, {{1, Type::Protection}, {1, Type::DepthStrider}});
    EXPECT_FALSE(Takes(boots, Type::Protection)) << "the groups of both make one pool";
    // IsCompatible refuses a type that is already there, but EnchantItem still merges it: 1 and 1
    // give 2. The merged entry moves to the back of the list.
    EXPECT_EQ(EnchantSet::EnchantItem(*boots, Type::Protection, 1).back().Level, 2) << "but what is there can grow";
    // An unknown type gives data with a highest level of 0 and no exception.
    EXPECT_EQ(EnchantSet::GetEnchantData(Type(200)).MaxLevel, 0);
}

TEST_F(EnchantSetTest, MergingRaisesEqualLevels) {
    struct Case {
        int present, added, result;
    };
    // Equal levels rise by one, 2 and 2 to 3, while unequal ones keep the higher, 2 and 4 staying
    // 4. Two fives stay at 5, the top level of sharpness.
    for (Case c : {Case{2, 2, 3}, Case{2, 4, 4}, Case{4, 2, 4}, Case{5, 5, 5}}) {
        auto sword = Make(ItemId::Iron_Sword, {{c.present, Type::Sharpness}, {1, Type::Looting}});
        EnchantSet::EnchantItem(*sword, Type::Sharpness, c.added);
        EXPECT_EQ(sword->ItemProperties.Enchantment.Enchantments,
                  (List{{1, Type::Looting}, {c.result, Type::Sharpness}}));
    }
}

// The table offers it up to level 5, though merging ends at 3.
TEST_F(EnchantSetTest, MergingNeverLowersALevel) {
    auto trident = Make(ItemId::Trident, {{5, Type::Impaler}});
    // Impaler stays at 5 although its merging ends at 3, sharpness is dropped because a trident
    // does not take it, and loyalty is added.
    auto other = Make(ItemId::Trident, {{5, Type::Impaler}, {1, Type::Sharpness}, {2, Type::Loyalty}});
    EXPECT_EQ(EnchantSet::EnchantItem(*trident, *other), (List{{5, Type::Impaler}, {2, Type::Loyalty}}));
}

TEST_F(EnchantSetTest, OffersWhatTheLevelAllows) {
    auto trident = Make(ItemId::Trident);
    // The offer names each type once and does not weigh the types against each other: loyalty and
    // riptide both appear, though a trident with loyalty refuses riptide.
    EXPECT_EQ(
        EnchantSet::GetPosibleEnchants(*trident, 50, false),
        (List{
            {3, Type::Unbreaking}, {3, Type::Loyalty}, {5, Type::Impaler}, {3, Type::Riptide}, {1, Type::Channeling}}));
    // With the flag set, two more types join the five above.
    EXPECT_EQ(EnchantSet::GetPosibleEnchants(*trident, 50, true).size(), 7u);
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Shield)), 10);
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Golden_Sword)), 22);
    // An enchanted book answers -1, which sets it apart from items that have an enchantability.
    EXPECT_EQ(EnchantSet::GetEnchantability(*Make(ItemId::Enchanted_Book)), -1);
}

TEST_F(EnchantSetTest, TheDrawKeepsToTheRules) {
    // One draw could keep a rule by chance, so each rule is tried on 300 fresh sets of items.
    for (int i = 0; i < 300; i++) {
        auto book = Make(ItemId::Book), sword = Make(ItemId::Diamond_Sword), trader = Make(ItemId::Diamond_Sword);
        EnchantSet::SetEnchants(*book, 30, true);
        EnchantSet::SetEnchants(*sword, 30, true);
        EnchantSet::SetRandomEnchant(*trader);
        EXPECT_LE(book->ItemProperties.Enchantment.Enchantments.size(), 1u);
        for (const EnchantElement& e : sword->ItemProperties.Enchantment.Enchantments) {
            // The flag that widens the offer is set, and still a sword must not draw mending.
            EXPECT_NE(e.EnchantmentType, Type::Mending);
            EXPECT_LE(e.Level, EnchantSet::GetEnchantData(e.EnchantmentType).MaxLevel);
        }
        // SetRandomEnchant gives exactly one enchantment, and the size has to be asserted before
        // the first one is read.
        ASSERT_EQ(trader->ItemProperties.Enchantment.Enchantments.size(), 1u);
        EXPECT_LE(trader->ItemProperties.Enchantment.Enchantments[0].Level, 4);
    }
}

TEST_F(EnchantSetTest, TheDrawFollowsTheWeights) {
    constexpr int Rounds = 2000;
    int sharp = 0, several = 0;
    for (int i = 0; i < Rounds; i++) {
        auto sword = Make(ItemId::Stone_Sword);
        EnchantSet::SetEnchants(*sword, 7, false);
        const List& got = sword->ItemProperties.Enchantment.Enchantments;
        // The comparison adds 0 or 1. The at(0) throws on an empty list, so a draw that gives
        // nothing fails the test as well.
        sharp += got.at(0).EnchantmentType == Type::Sharpness;
        several += got.size() > 1;
    }
    // About 10 of 30: only sharpness weighs 10, four others 5 each.
    EXPECT_NEAR(sharp, Rounds / 3, Rounds / 20);
    // More than one enchantment has to happen, but in fewer than 400 of the 2000 rounds.
    EXPECT_GT(several, 0);
    EXPECT_LT(several, Rounds / 5);
}

}  // namespace Vantor::Cubora
