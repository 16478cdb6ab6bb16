#include "QuestTest.h"
#include "player/CoinsController.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

namespace {

class QuestsWithServer : public QuestTest {
protected:
    static int Coins() { return Locator().CoinsController()->Coins(); }

    StandInApi Api;
};

TEST_F(QuestsWithServer, GoldThatWasRefusedIsAskedForAgainOnTheNextVisit) {
    const int before = Api.Coins;
    bool refuses = true;
    std::vector<std::string> asked;
    Api.Endpoint("POST", "/QuestRewards", [&](const auto& request) {
        asked.push_back(request.Body);
        // A negative charge pays in, so the player ends with 25 more than before.
        return refuses ? StandInApi::Refusal(ErrorCode::NotEnoughCoins) : Api.Charge(-25);
    });
    Journal().ProcessCollect(*ItemSet::GetItem(ItemId::Wood, 0), 10);
    EXPECT_THAT(Record().UncollectedQuestsGold, testing::ElementsAre(0)) << "owed also if no answer ever comes";
    Until([&] { return !asked.empty(); });
    ASSERT_TRUE(Screen::Tap("OktButton"));

    refuses = false;
    ReturnWith([](PlayerData&) {});
    // The same quest id goes out twice, first for the refused request and then for the one on
    // return.
    EXPECT_THAT(asked, testing::ElementsAre(testing::HasSubstr("[0]"), testing::HasSubstr("[0]")));
    EXPECT_THAT(Record().UncollectedQuestsGold, testing::IsEmpty());
    EXPECT_EQ(Coins(), before + 25);
}

TEST_F(QuestsWithServer, TheShopHasItsQuestAndGoldIsAmongTheRewards) {
    Api.Offers = {{.Id = 1, .ItemId = ItemId::Stone_Sword, .Count = 1, .Price = 10, .TopSeller = true}};
    Locator().GameData()->WorldData.GeneratorData.UseVillages = true;
    SkipTo(32, {ConditionType::BuyInVillage, 1, 2});
    Journal().ProcessBuy(ConditionType::BuyInShop);
    EXPECT_EQ(ActiveId(), 32);
    // The stored progress leaves one purchase to go. The shop purchase above doesn't count for it,
    // while this one completes 32 and begins 33.
    Journal().ProcessBuy(ConditionType::BuyInVillage);
    EXPECT_EQ(Engine::Scenes::Find("Rewards")->GetTransform().ChildCount(), 2);
    Picture("completed-gold");
    EXPECT_EQ(ActiveId(), 33);
    ASSERT_TRUE(Screen::Tap("OktButton"));

    PlayAgain();
    ASSERT_TRUE(Screen::Tap("ItemShopButton") && Screen::Tap("ArmorTab"));
    // The only offer is a top seller, so the armor tab has nothing to buy.
    EXPECT_FALSE(Engine::Scenes::Find("BuyButton")->GetComponent<Engine::Button>()->Interactable()) << "an empty shelf";
    ASSERT_TRUE(Screen::Tap("TopSellerTab") && Screen::Tap("BuyButton"));
    Until([] { return IsOpen(PanelType::QuestCompletedPanel); });
    EXPECT_EQ(std::pair(ActiveId(), Owned(ItemId::Stone_Sword)), std::pair(34, 1));
    ASSERT_TRUE(Screen::Tap("OktButton"));
    ASSERT_TRUE(Screen::Tap("BuyButton")) << "the shop is back";
    Until([] { return Owned(ItemId::Stone_Sword) == 2; });
    EXPECT_THAT(Record().UncollectedQuestsGold, testing::IsEmpty());
    EXPECT_EQ(Coins(), Api.Coins);
}

}  // namespace

}  // namespace Vantor::Cubora
