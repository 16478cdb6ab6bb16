/*
 * Tests trading in two ways: through the panel, by tapping the buttons on the screen, and directly
 * through Trader::Trade. Visit places a trader before the player and opens the talk, Supply hands
 * the player what a bargain asks for, and Shown is held against Offered to see that the panel
 * keeps up with the trader. Besides plain trades, the tests cover offers that run out and return,
 * a trader's state after PlayAgain, and the events that must break off a trade.
 */
#include <set>

#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "engine/ui/RectTransform.h"
#include "entities/catalogue/humans/SeasonTraders.h"
#include "entities/catalogue/humans/Villager.h"
#include "items/Item.h"
#include "monsters/MonsterTest.h"
#include "support/Screen.h"
#include "ui/UIManager.h"
#include "ui/trade/TradePanel.h"

namespace Vantor::Cubora {

namespace {

class Trading : public MonsterTest {
protected:
    static bool IsOpen() { return UIManager::Instance().IsOpen(PanelType::TradePanel); }
    static bool IsDimmed() { return Engine::Scenes::Find("TradeButton")->GetComponent<Engine::Button>()->Dimmed(); }
    static TradeBargainsPanel& Offers() { return *Engine::Scenes::FindFirst<TradeBargainsPanel>(); }
    // A multiset forgets the order of the rows but still counts an id that is listed twice, so a
    // doubled row shows up as a difference.
    static std::multiset<int> Shown() {
        std::multiset<int> ids;
        for (const auto& row : Offers().Rows()) ids.insert(row->Id());
        return ids;
    }
    static std::multiset<int> Offered(const Trader& trader) {
        std::multiset<int> ids;
        for (const Bargain* bargain : trader.GetBargains()) ids.insert(bargain->Id);
        return ids;
    }
    // MonsterTest starts at midnight, so the clock is moved to noon first. Whether a panel has
    // opened is not checked here; tests that need it assert IsOpen themselves.
    static Trader& Visit(EntityId profession, EntityData record = {}) {
        SetTime(Noon);
        auto& trader = Spawn<Trader>(profession, At(0, 0, 2), std::move(record));
        LookAt(trader.Position() + Engine::Vector3::Up * 0.8f);
        Ticks(4);
        EXPECT_GT(Engine::Scenes::Find("ActionButton")->GetRectTransform()->ScreenRect().x,
                  float(Engine::Device::ScreenWidth()) / 2)
            << "it leaves the middle free, where one digs";
        EXPECT_TRUE(Screen::Tap("ActionButton"));
        Ticks(2);
        return trader;
    }
    // Hands over clones, so the bargain keeps its own goods and can be supplied again and again.
    static void Supply(const Bargain& bargain) {
        for (const auto& asked : bargain.GeneratedContribute()) Player().Backpack().AddItem(asked->Clone());
    }
};

}  // namespace

TEST_F(Trading, ThroughThePanelUntilOffersRunOutAndComeBack) {
    Give(ItemId::Dirt, 5);
    Trader& farmer = Visit(EntityId::Farmer);
    ASSERT_TRUE(IsOpen());
    EXPECT_THAT(Shown(), testing::ElementsAre(0, 1, 2, 5));
    ASSERT_TRUE(Screen::Tap("TradeButton"));
    EXPECT_EQ(farmer.Reputation(), 0) << "without the goods";
    EXPECT_TRUE(IsDimmed());
    Ticks(45);  // as long as that is told

    // Row 1 must be the bargain with id 1, which is supplied next. Position and id do not agree
    // everywhere: of the four rows, one has id 5.
    ASSERT_TRUE(Screen::Tap(Offers().Rows()[1]->GetObject()));
    Supply(*farmer.GetBargain(1));
    EXPECT_FALSE(IsDimmed());
    ASSERT_TRUE(Screen::Tap("TradeButton"));
    EXPECT_EQ(std::pair(Owned(ItemId::Potato_Item), Owned(ItemId::Emerald)), std::pair(0, 1));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::AlertPanel)) << "what came into the hand isn't announced here";

    int ranOut = 0, cameBack = 0;
    // The handler refers to the two local counters, hence the Clear after the loop.
    farmer.BargainStateChanged.Add([&](int, bool active) { (active ? cameBack : ranOut)++; });
    for (int i = 0; i < 50; i++) {
        // The selected bargain is asked for anew each time, so the goods fit even when the
        // selection has moved on.
        Supply(*farmer.GetBargain(Offers().SelectedBargain()->Id()));
        ASSERT_TRUE(Screen::Tap("TradeButton"));
        ASSERT_EQ(Shown(), Offered(farmer));
    }
    // The smaller of the two is above 0 only if offers both ran out and came back.
    EXPECT_GT(std::min(ranOut, cameBack), 0);
    // One trade before the loop and 50 in it, each worth one point, make 51.
    EXPECT_EQ(std::pair(farmer.TraderTier(), farmer.Reputation()), std::pair(4, 51));
    farmer.BargainStateChanged.Clear();

    // Noted before PlayAgain; afterwards the farmer is looked up anew instead of through the old
    // reference.
    const auto offered = Offered(farmer);
    const auto finished = farmer.FinishedBargains();
    PlayAgain();
    ASSERT_TRUE(Within(40, [] { return Find(EntityId::Farmer); }));
    EXPECT_EQ(Offered(dynamic_cast<Trader&>(*Find(EntityId::Farmer))), offered);
    EXPECT_EQ(dynamic_cast<Trader&>(*Find(EntityId::Farmer)).FinishedBargains(), finished);
}

TEST_F(Trading, EndsWhenTheTraderIsHurtOrGoneAndKeepsItsPricesMeanwhile) {
    Give(ItemId::Paper, 40);
    Give(ItemId::Emerald, 23);
    Trader& librarian = Visit(EntityId::Librarian, {.AdditionalData = {6, 0}});
    const auto book = librarian.GetBargain(4)->GeneratedObtain();
    // A second trader of the same profession must not change what the first has already settled
    // on.
    Spawn(EntityId::Librarian, At(12));
    EXPECT_EQ(librarian.GetBargain(4)->GeneratedObtain(), book);
    Picture("TradePanel");
    // One point of damage is enough, and the trade must end on all sides: the panel, the player
    // and the trader.
    Hit(librarian, 1);
    EXPECT_FALSE(IsOpen() || Player().IsTrading || librarian.IsTrading);
    ClearStage();

    Visit(EntityId::Cleric);
    ASSERT_TRUE(IsOpen());
    // This time the trader vanishes unhurt, so only the panel and the player can be asked
    // afterwards.
    ClearStage();
    EXPECT_FALSE(IsOpen() || Player().IsTrading);
}

TEST_F(Trading, EndsWhenTheTraderIsCarriedOff) {
    Trader& cleric = Visit(EntityId::Cleric);
    // The trader is told of its new cell directly instead of being moved. Five cells from the
    // player the trade goes on, at six it ends.
    cleric.OnVoxelPositionChanged(At(0, 0, 5));
    EXPECT_TRUE(IsOpen());
    cleric.OnVoxelPositionChanged(At(0, 0, 6));
    EXPECT_FALSE(IsOpen() || Player().IsTrading || cleric.IsTrading);
}

TEST_F(Trading, EveryOfferCanBeTradedAndThoseOfAnEventNeverRunOut) {
    auto tradeAll = [](Trader& trader) {
        const auto offers = trader.GetBargains();
        for (const Bargain* offer : offers) {
            // Starts each trade with an empty backpack, so that what is owned afterwards came from
            // this trade alone.
            Player().Backpack().ClearInventory();
            Supply(*offer);
            const auto goods = offer->GeneratedObtain();
            EXPECT_TRUE(trader.Trade(Player(), offer->Id)) << goods->ToString();
            // Coins are the exception: none may turn up among the owned items.
            EXPECT_EQ(Owned(goods->ItemId), goods->ItemId == ItemId::Coin ? 0 : goods->StackCount())
                << goods->ToString();
        }
        return offers.size();
    };
    size_t offers = 0;
    // Runs through the ids as one unbroken range, so every id between these two must yield a
    // Trader.
    for (int id = int(EntityId::Farmer); id <= int(EntityId::Leatherworker); id++)
        offers += tradeAll(Spawn<Trader>(EntityId(id), At(12), {.AdditionalData = {9, 0}}));
    EXPECT_EQ(offers, 86u);

    EventTraderLivingCreature body(&Locator(), EntityId::Trader);
    body.SetController(std::make_unique<EventTraderBrains>(&Locator(), SeasonEventType::EasterEggsItemGathering));
    body.Init(nullptr, {.Id = EntityId::EventTrader}, {});
    // Runs MaxTradesToBlock + 1 times, so an offer that could be used up would be missing or
    // refused by the last round.
    for (int round = 0; round <= Trader::MaxTradesToBlock; round++)
        EXPECT_EQ(tradeAll(dynamic_cast<Trader&>(*body.Controller())), 15u);
}

}  // namespace Vantor::Cubora
