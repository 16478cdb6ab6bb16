/*
 * Runs the game with one seasonal event at a time and checks what lies in the world, what the
 * buttons show, what is reported and how often the server is asked. A test first chooses the event
 * and then starts the game, which fetches it from a simulated server. The answer is built anew at
 * each request, so a change of the running event takes effect with the next fetch.
 */
#include <gmock/gmock.h>

#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "services/season/SeasonEventsController.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

class Season : public PlayTest {
protected:
    // A run with a folder for pictures gets a view of 1280 by 720; others keep the default
    // options.
    explicit Season(GameType type = GameType::Survival)
        : PlayTest(type, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        Api.Endpoint("GET", "/SeasonEvents", [this](const auto&) {
            // A tick is 100 nanoseconds, hence ten million to the second. The time left is 2 days,
            // 3 hours, 4 minutes and 58 seconds, or 183898 seconds, counted from the moment of the
            // request.
            constexpr int64_t Second = 10'000'000, TimeLeft = ((2 * 24 + 3) * 60 + 4) * 60 + 58;
            return Api.Json(SeasonEventsViewModel{Running, Engine::Clock::UtcTicks() + TimeLeft * Second});
        });
    }
    // Empty so that the game does not start yet: the event, and any fault of the server, must be
    // set before the first request. Enter does the real start.
    void SetUp() override {}
    void Enter(SeasonEventType running) {
        Running = running;
        PlayTest::SetUp();
    }
    // Gives one entry per item, so two in the same block count twice. The height is that of At(),
    // not the item's own.
    static std::vector<Vector3i> LyingKeepsakes() {
        std::vector<Vector3i> places;
        for (const auto& item : Locator().DropManager()->Items()) {
            const Engine::Vector3 at = item->ItemPosition();
            if (item->ItemId == ItemId::EventItem)
                places.emplace_back(Engine::RoundToInt(at.x), At().y, Engine::RoundToInt(at.z));
        }
        return places;
    }
    // Searches a single layer of 129 by 129 blocks at the height of At(); a box above or below it
    // is not found.
    static std::vector<Vector3i> GiftBoxes() {
        std::vector<Vector3i> places;
        for (int x = -64; x <= 64; x++)
            for (int z = -64; z <= 64; z++)
                if (World().GetBlockData(At(x, 0, z)).ItemId() == ItemId::GiftBox) places.push_back(At(x, 0, z));
        return places;
    }
    // Goes on by 16 blocks, one chunk, at a time and lets the game tick at each stop. It counts
    // from At(), not from where the player stands, so a second call covers the same ground.
    static void Travel(int chunks) {
        for (int i = 1; i <= chunks; i++) {
            StandAt(At(16 * i, 0, 0));
            Ticks(4);
        }
    }
    // Failed requests count too, and the number runs on over a second start of the game.
    int Requests() const { return Api.Count("GET", "/api/SeasonEvents"); }

    StandInApi Api;
    RecordedAnalytics Recorded;
    SeasonEventType Running{};
};

TEST_F(Season, EggsAreGatheredAndTradedUntilTheEventIsOver) {
    Enter(SeasonEventType::EasterEggsItemGathering);
    // Just the first digit of the minutes is fixed, so the check holds until nearly five minutes
    // have passed.
    EXPECT_THAT(Screen::TextOf("TraderButton/TimeLeft"), testing::StartsWith("02:03:0"));
    EXPECT_EQ(Screen::TextOf("TraderButton/Gathered"), "0");
    const std::vector<Vector3i> eggs = LyingKeepsakes();
    ASSERT_THAT(eggs.size(), testing::AllOf(testing::Ge(1u), testing::Le(6u)));

    StandAt(eggs[0] + Vector3i(0, 0, -3));
    LookAt(eggs[0] + Vector3i::Down);
    Ticks(2);
    Pictures::Take("SeasonEgg");
    HoldKeys({'w'}, 20);
    Until([] { return Owned(ItemId::EventItem) > 0; });
    EXPECT_EQ(Screen::TextOf("TraderButton/Gathered"), std::to_string(Owned(ItemId::EventItem)));
    ASSERT_TRUE(Screen::Tap("TraderButton"));
    EXPECT_TRUE(Screen::Shows("TradePanel(Clone)"));
    // Tops up the few gathered eggs, so that the trade does not depend on how many were picked up.
    Give(ItemId::EventItem, 64, 1);
    ASSERT_TRUE(Screen::Tap("TradeButton"));
    EXPECT_THAT(Recorded.Events("Coins_Spent"), ElementsAre(testing::HasSubstr("Purchase_Type='HolidayStore'")));
    Pictures::Take("SeasonTrader");
    Screen::Escape();

    // Reaches the game only through its second request, which PlayAgain brings about.
    Running = SeasonEventType::None;
    const size_t left = LyingKeepsakes().size();
    PlayAgain();
    EXPECT_EQ(Requests(), 2);
    EXPECT_FALSE(Screen::Shows("SeasonButton"));
    Travel(2);
    // New ground must add no eggs; fewer than before is allowed.
    EXPECT_LE(LyingKeepsakes().size(), left);
}

TEST_F(Season, AGiftBoxIsReportedOnceWhenItIsBroken) {
    Enter(SeasonEventType::SpringGiftBoxGathering);
    EXPECT_FALSE(Screen::Shows("SeasonButton"));
    const std::vector<Vector3i> boxes = GiftBoxes();
    ASSERT_EQ(boxes.size(), 1u);
    // Decor numbers 4 to 7 pass here, and the 5 put in below belongs to the same four.
    EXPECT_EQ(World().GetBlockData(boxes[0]).DecorId() / 4, 1);

    Put(boxes[0], BlockData(ItemId::GiftBox, 5));
    StandAt(boxes[0] + Vector3i(0, 0, -2));
    LookAt(boxes[0]);
    Ticks(60);
    Pictures::Take("SeasonGiftBox");
    HoldUntil([&] { return World().GetBlockData(boxes[0]).ItemId() == ItemId::Air; });
    // This second box vanishes by a direct change of the block and not by the player's hand, so it
    // must add no event.
    Put(boxes[0], BlockData(ItemId::GiftBox, 5));
    Put(boxes[0], BlockData(ItemId::Air));
    Ticks(2);
    EXPECT_THAT(Recorded.Events("Gift_Box"),
                ElementsAre("Gift_Box Event_Type='SpringGiftBoxGathering' Box_Type='GiftBox'"));
}

TEST_F(Season, AFailingServerIsAskedAgainUntilItAnswers) {
    // Spoiled before Enter, so that the very first request fails. Two requests get an error, and
    // the third, after Mend, brings the event.
    Api.SpoilAll("/SeasonEvents", Mishap::Error);
    Enter(SeasonEventType::ButterfliesItemGathering);
    Until([this] { return Requests() == 2; }, 0.3f);
    Api.Mend();
    Until([] { return Screen::Shows("SeasonButton"); }, 0.3f);
    EXPECT_EQ(Requests(), 3);
    Travel(2);
    EXPECT_FALSE(LyingKeepsakes().empty());
}

TEST_F(Season, AnUnknownEventIsNone) {
    // The number goes out in the server's answer as it is; the controller has to turn a value it
    // does not know into None.
    Enter(SeasonEventType(99));
    EXPECT_EQ(Locator().SeasonEvents()->SeasonEventType(), SeasonEventType::None);
}

class CreativeSeason : public Season {
protected:
    // The game type is fixed at construction, so the creative game needs a fixture of its own.
    CreativeSeason() : Season(GameType::Creative) {}
};

TEST_F(CreativeSeason, IsNeverAskedFor) {
    Enter(SeasonEventType::EasterEggsItemGathering);
    // An event is on offer, so zero means that the game did not ask, not that it got nothing.
    EXPECT_EQ(Requests(), 0);
}

}  // namespace Vantor::Cubora
