/*
 * Plays whole stories through the screens with a server at hand: one account over several starts,
 * the daily reward, the news, the shop and coins found or earned. Most tests call Start, go on
 * with Play where they need a world, and then tap buttons. Mishaps are set on Api just before the
 * request they are meant for and lifted with Mend. Each result is checked on several sides, such
 * as the server's coins, the game's coins and the backpack, because a purchase may succeed on one
 * and get lost on another.
 */
#include "common/PathHelper.h"
#include "entities/ai/IDropManager.h"
#include "frame/texts/Localized.h"
#include "items/DropableItem.h"
#include "network/webapi/TransactionRepository.h"
#include "player/ItemHandling.h"
#include "support/RecordedAnalytics.h"
#include "ui/hud/HudOptions.h"
#include "ui/menu/skins/SkinBanner.h"
#include "webapi/OnlineTest.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

class WithAServer : public OnlineTest {
protected:
    static int WorldHere() { return Locator().GameData()->WorldData.WorldId; }
    // Unlike Play, this opens a world that exists, so that what was handed over there earlier can
    // be counted again.
    void ReturnTo(int world) {
        OpenWorld(world);
        EnterWorld();
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Pass(1);
    }

    RecordedAnalytics Analytics;
};

TEST_F(WithAServer, OneAccountServesEveryStartAndOutlastsItsToken) {
    Start();
    const std::string id = UserData::Instance().PlayerPublicKey();
    EXPECT_TRUE(Api.Accounts.contains(id));
    EXPECT_EQ(Screen::TextOf("Purse/Coins"), "100");
    Restart();
    // The restart has signed in once with the stored keys. Without its token the next request must
    // sign in again, which makes two sign-ins and still one registration.
    Api.Tokens.clear();
    ASSERT_TRUE(Screen::Tap("DailyRewardReadyButton"));
    EXPECT_TRUE(Screen::Shows("ClaimButton"));
    EXPECT_EQ(Api.Count("POST", "/api/Login/Register"), 1);
    EXPECT_EQ(Api.Count("POST", "/api/Login/Token"), 2);

    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("SettingsButton") && Screen::Tap("NetworkTab"));
    EXPECT_EQ(Screen::TextOf("PublicKey"), id);
    Pictures::Take("Online-settings");

    // The keys lie in one file, and only its owner reads it.
    namespace fs = std::filesystem;
    int holders = 0;
    for (const auto& file : fs::recursive_directory_iterator(Engine::Folders::Persistent())) {
        const std::string text = file.is_regular_file() ? SafeFile::ReadText(file.path()) : "";
        // A token must not reach the disk at all, whereas the password has to be found in exactly
        // one file.
        EXPECT_THAT(text, testing::Not(testing::HasSubstr(*Api.Tokens.begin())));
        if (text.find(Api.Accounts[id]) == text.npos) continue;
        holders++;
        EXPECT_EQ(file.status().permissions() & (fs::perms::group_all | fs::perms::others_all), fs::perms::none);
    }
    EXPECT_EQ(holders, 1);
}

TEST_F(WithAServer, TheDailyRewardIsClaimedOnceAndComesAgain) {
    // Day 10 is 7 + 3, so after the claim the third day of the schedule is the last one with a
    // check.
    Api.Daily.CurrentDay = 10;
    Api.Daily.TimeLeft = 8;
    Start();
    ASSERT_TRUE(Screen::Tap("DailyRewardReadyButton"));
    EXPECT_EQ(Screen::TextOf("Prize/Amount"), "30");
    Pictures::Take("Online-claim");
    ASSERT_TRUE(Screen::Tap("ClaimButton"));
    EXPECT_FALSE(Screen::Shows("ClaimButton"));
    EXPECT_EQ(Coins(), 130);
    EXPECT_THAT(Analytics.Reports("Coins : Collect"), ElementsAre("Coins : Collect : DailyBonus : 30"));
    Pass(1);
    Pictures::Take("Online-coins");
    Until([] { return Screen::Shows("TimeLeft"); });
    EXPECT_EQ(Screen::TextOf("TimeLeft"), "00:00:08");
    Pictures::Take("Online-schedule");
    // Gathers the visible parts of each day, without its caption and amount, so that one text
    // shows the state of the whole schedule.
    std::string marks;
    for (Engine::Transform* day : Engine::Scenes::Find("Days/Viewport/Content")->GetTransform().Children()) {
        for (Engine::Transform* part : day->Children()) {
            const std::string& name = part->GetObject().Name();
            if (part->GetObject().ActiveSelf() && name != "Day" && name != "Amount") marks += name + " ";
        }
    }
    EXPECT_EQ(marks, "Check Check Check Coins Coins Coins Bag ");

    // The server is ready before the countdown ends. At zero the panel must ask by itself, and a
    // second later it offers the next prize.
    Api.Daily.CanClaim = true;
    Api.Daily.CurrentDay++;
    Pass(8.5f);
    EXPECT_EQ(Screen::TextOf("TimeLeft"), "00:00:00");
    Pass(1);
    EXPECT_EQ(Screen::TextOf("Prize/Amount"), "40");

    // An answer that finds the panel closed still counts.
    Api.Spoil(1, Mishap::Stall);
    ASSERT_TRUE(Screen::Tap("ClaimButton"));
    Screen::Escape();
    Api.Mend();
    Pass(4);
    // The 130 from before and the prize of 40.
    EXPECT_EQ(Coins(), 170);
}

TEST_F(WithAServer, NewsShowOnceByThemselvesAndCanBeReadWithoutAConnection) {
    PublishNews(3);
    Start();
    EXPECT_EQ(Screen::TextOf("Window/Header"), "Issue 3");
    EXPECT_TRUE(Screen::Shows("Frame/Picture") && Screen::Shows("UriButton"));
    Pictures::Take("Online-news");

    Restart();
    EXPECT_FALSE(IsOpen(PanelType::NewsPanel));
    // With the server's news failing and the cache dropped, text and picture can come just from
    // what the game stored itself. The count of picture requests confirms it.
    Api.SpoilAll("/news/", Mishap::Error);
    RestApiClient::Instance().InvalidateCache();
    ASSERT_TRUE(Screen::Tap("NewsButton"));
    EXPECT_EQ(Screen::TextOf("Window/Header"), "Issue 3");
    EXPECT_TRUE(Screen::Shows("Frame/Picture"));
    EXPECT_EQ(Api.Count("GET", "/news.jpg"), 1);

    // Neither the old picture nor anything of this machine is shown with the next.
    Api.Mend();
    PublishNews(4);
    // The picture and the link both point at a local file that exists, so their absence shows that
    // such addresses are refused, not that loading failed.
    Api.News.ImageUri = Api.News.NewsUri[0].Value = "file://" SOURCE_ASSETS "/UI/Menu/World.jpg";
    Restart();
    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("NewsButton"));
    Pass(0.5f);
    EXPECT_EQ(Screen::TextOf("Window/Header"), "Issue 4");
    EXPECT_FALSE(Screen::Shows("Frame/Picture") || Screen::Shows("UriButton") || Screen::Shows("Content/Wait"));
}

TEST_F(WithAServer, TheShopSortsSellsOnceAndSaysWhyNot) {
    // The shop has to leave out an item it doesn't know and still show the others.
    Api.Offers.push_back({.Id = 7, .ItemId = ItemId(31000), .Count = 1, .TopSeller = true});
    ExpectErrors(1);  // of that unknown item
    Start();
    Play();
    ASSERT_TRUE(Screen::Tap("ItemShopButton"));
    // Offers run from the highest Id to the lowest, here 4, 3, 2, 1.
    EXPECT_THAT(Offered(), ElementsAre("Bow", "Wooden_Axe", "Wooden_Sword", "Stone_Sword"));
    // The first offer is the bow at 1500, and there are 100 coins.
    ASSERT_TRUE(Screen::Tap("BuyButton"));
    Pass(1);
    EXPECT_EQ(PopUp(), Localized(UIElement::BuyProductNotEnoughCoins));
    Pictures::Take("Online-shop-refused");
    Pass(6);

    ASSERT_TRUE(Screen::Tap("MiscTab"));
    EXPECT_THAT(Offered(), ElementsAre("Arrow"));
    Api.Spoil(1, Mishap::Stall);
    // The second tap comes while the first purchase is still held back, and it must not count: 16
    // arrows and 100 - 40 = 60 coins.
    ASSERT_TRUE(Screen::Tap("BuyButton") && Screen::Tap("BuyButton"));
    Pass(9);
    Api.Mend();
    Pass(0.5f);
    EXPECT_EQ(Owned(ItemId::Arrow), 16);
    EXPECT_EQ(Coins(), 60);
    EXPECT_EQ(Api.Coins, 60);
    ASSERT_TRUE(Screen::Tap("WeaponTab") && Choose(ItemId::Wooden_Axe) && Screen::Tap("BuyButton"));
    Pass(4);
    Pictures::Take("Online-shop");
    EXPECT_EQ(Owned(ItemId::Wooden_Axe), 1);
    EXPECT_THAT(Analytics.Reports("Coins : Spend"),
                ElementsAre("Coins : Spend : Shop : Misc : 40", "Coins : Spend : Shop : Weapon : 10"));
    EXPECT_THAT(Analytics.Reports("Purchases"), ElementsAre("Purchases during session : InGame = 2"));
}

TEST_F(WithAServer, WhatIsPaidForIsNeverLost) {
    Start();
    Play();
    // The answer is held back until the world has been left, so there is no backpack for the
    // arrows when it comes. They have to wait for the next world.
    Api.Spoil(1, Mishap::Stall);
    Locator().CoinsController()->BuyProduct(Api.Offers[4], nullptr, nullptr);
    LeaveWorld();
    Api.Mend();
    Pass(0.5f);
    EXPECT_EQ(Coins(), 60);
    Play();
    ASSERT_TRUE(Screen::Tap("ItemShopButton"));
    EXPECT_EQ(Owned(ItemId::Arrow), 16);

    // A full backpack: the stack lands before the player's feet.
    const auto sword = ItemSet::GetItemClone(ItemId::Stone_Sword, 0);
    while (Helper::CanSwapCount(*sword, Player().Backpack()) > 0) Player().Backpack().AddItem(sword->Clone());
    ASSERT_TRUE(Screen::Tap("BlockTab") && Screen::Tap("BuyButton"));
    EXPECT_EQ(Owned(ItemId::Stone), 0);
    Pass(0.5f);
    // The stone may lie in several stacks, so their sizes are added up.
    int lying = 0;
    for (const auto& item : Locator().DropManager()->Items()) lying += item->StackCount();
    EXPECT_EQ(lying, 64);
}

TEST_F(WithAServer, APurchaseWhoseAnswerIsLostIsPaidOnceAndHandedOver) {
    Start();
    Play();
    auto buy = [&](const ShopItem& offer) {
        Locator().CoinsController()->BuyProduct(offer, nullptr, nullptr);
        Pass(1);
    };
    const ShopItem &arrows = Api.Offers[4], &stone = Api.Offers[5];
    for (size_t request : {2, 3, 4}) Api.Spoil(request, Mishap::CutOff);  // the purchase, and twice the balance
    buy(arrows);
    // The first purchase reached the server, but its answer was lost. As the balance can't be
    // learned either, the second try must not pay: 100 - 40 = 60, and no arrows yet.
    buy(arrows);
    EXPECT_EQ(Api.Coins, 60);
    EXPECT_EQ(Owned(ItemId::Arrow), 0);

    Api.Mend();
    // With the connection back, the open purchase is settled before the new one: 16 arrows are
    // handed over, then 64 stone for 20, which leaves 40.
    buy(stone);
    EXPECT_EQ(Owned(ItemId::Stone), 64);
    EXPECT_EQ(Owned(ItemId::Arrow), 16);
    EXPECT_EQ(Api.Coins, 40);
    errors.clear();
    buy(arrows);
    EXPECT_EQ(Owned(ItemId::Arrow), 32);
    EXPECT_EQ(Api.Coins, 0);
}

// Each hides from the balance whether the purchase was made.
TEST_F(WithAServer, AnOpenBillIsSettledBeforeTheBalanceChangesOtherwise) {
    const ShopItem& arrows = Api.Offers[4];
    // The skin costs just what the arrows cost, so afterwards the balance alone couldn't tell
    // which of them was paid for.
    Api.Skins = {{"Cheap", arrows.Price, 1, 3}};
    Start();
    Locator().GameSettings()->SetGender(1);
    Play();
    const int world = WorldHere();
    const auto claimReward = [] {
        Screen::Tap("DailyRewardReadyButton");
        return Screen::Tap("ClaimButton");
    };
    const auto buySkin = [] {
        Screen::Tap("SkinsButton");
        Screen::Wait(0.2f);
        Screen::Tap(Engine::Scenes::Find("Window/Skins")->GetComponentsInChildren<SkinBanner>().back()->GetObject());
        return Screen::Tap("BuySkinButton");
    };
    int bought = 0;
    // The plus turns both lambdas into plain function pointers, which gives the list one type. The
    // reward has to come first: with the skin first, 100 - 40 - 40 = 20 coins would be too few for
    // the next arrows.
    for (const auto change : {+claimReward, +buySkin}) {
        for (size_t request : {2, 3}) Api.Spoil(request, Mishap::CutOff);  // the purchase, and the question after it
        Locator().CoinsController()->BuyProduct(arrows, nullptr, nullptr);
        Pass(1);
        LeaveWorld();
        Api.Mend();
        Pass(0.5f);
        ASSERT_TRUE(change());
        Pass(4);
        Screen::Escape();
        ReturnTo(world);
        EXPECT_EQ(Owned(ItemId::Arrow), ++bought * arrows.Count);
    }
    // Two lots of arrows and the skin at 40 each, and the reward of 30, leave 10.
    EXPECT_EQ(Api.Coins, 100 - 3 * arrows.Price + 30);
    EXPECT_EQ(Coins(), Api.Coins);
    errors.clear();
}

TEST_F(WithAServer, AShopkeeperIsPaidFromTheBackpack) {
    Start();
    Play();
    Give(ItemId::Stick, 60);
    // Prices now count in sticks. The first purchase takes 40 of the 60, and for the second the
    // remaining 20 are too few, which brings the alert.
    for (ShopItem& offer : Api.Offers) offer.CurrencyItemId = ItemId::Stick;
    auto options = std::make_shared<ItemShopPanelOptions>();
    options->Player = &Player();
    options->Items = std::make_shared<std::vector<ShopItem>>(Api.Offers);
    UIManager::Instance().Show(PanelType::ItemShopEggWarsPanel, options);
    EXPECT_THAT(Offered(), ElementsAre("Stone_Sword", "Wooden_Sword", "Wooden_Axe", "Bow", "Arrow"));
    ASSERT_TRUE(Choose(ItemId::Arrow) && Screen::Tap("BuyButton") && Screen::Tap("BuyButton"));
    EXPECT_TRUE(IsOpen(PanelType::AlertPanel));
    Pictures::Take("Online-shopkeeper");
    EXPECT_EQ(Owned(ItemId::Arrow), 16);
    EXPECT_EQ(Owned(ItemId::Stick), 20);
    // In this panel the arrows are listed with the weapons, so the tab that holds them in the
    // other shop is empty.
    ASSERT_TRUE(Screen::Tap("MiscTab"));
    EXPECT_THAT(Offered(), ElementsAre());
}

TEST_F(WithAServer, FoundCoinsAreKeptOnlyUntilTheyAreCredited) {
    Start();
    Play();
    // The coins can't be credited yet, so the find has to be kept as one stored transaction. It
    // must be gone once the server has 100 + 5.
    Api.SpoilAll("/Coins", Mishap::Error);
    Locator().DropManager()->Drop(Player().TrPosition(), ItemSet::GetItemClone(ItemId::Coin, 0, 5),
                                  DropType::InstantPlace);
    Until([] { return TransactionRepository().GetAll().size() == 1; });
    Api.Mend();
    const int world = WorldHere();
    LeaveWorld();
    ReturnTo(world);
    Until([&] { return Api.Coins == 105 && TransactionRepository().GetAll().empty(); });
}

TEST_F(WithAServer, AVideosRewardWaitsForTheNextStartAndIsPaidOnce) {
    Start();
    Api.SpoilAll("/Coins", Mishap::Error);
    // Both fail at first and are stored. The next start pays the video's reward, by the server's
    // amount and not the 7 given here; the other kind stays in the store.
    for (auto type : {TransactionType::RequestCoinsForVideoAds, TransactionType::RequestCoins}) {
        Locator().CoinsController()->CreateTransaction({.Type = type, .Amount = 7}, nullptr, nullptr);
    }
    Pass(0.5f);
    Api.Mend();
    Restart();
    // The second restart would show a reward that is paid again.
    Restart();
    EXPECT_EQ(Api.Coins, 100 + Api.VideoReward);
    EXPECT_EQ(Coins(), Api.Coins);
    EXPECT_THAT(TransactionRepository().GetAll(),
                ElementsAre(testing::Field(&Transaction::Type, TransactionType::RequestCoins)));

    // A damaged store must cost one logged error and be removed, so that it can't disturb the
    // start after this one.
    RecordJson::SaveText(PathHelper::GetTransactionsPath(), "[{");
    Restart();
    ExpectErrors(1);
    EXPECT_THAT(errors.at(0), testing::HasSubstr("Cannot load transactions: "));
    EXPECT_FALSE(std::filesystem::exists(PathHelper::GetTransactionsPath()));
}

}  // namespace Vantor::Cubora
