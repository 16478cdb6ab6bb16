#include <gmock/gmock.h>

#include "frame/settings/PrefsManager.h"
#include "network/webapi/ServerAddresses.h"
#include "services/liveops/PromoManager.h"
#include "support/GameSession.h"
#include "support/Pictures.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "support/StandInApi.h"
#include "ui/offers/RateUsPanel.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::IsEmpty;

class Offers : public GameSession {
protected:
    Offers() : GameSession(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        ServerAddresses::Edit().StorePage = "https://store.example/ironholm";
        const auto file = Engine::EncodePng(Engine::Picture(64, 32, {230, 160, 40, 255}));
        // One encoded picture serves as banner and icon alike. The handler keeps its own copy of
        // the bytes because it is called after the constructor has returned.
        Api.Route("GET", "/pictures/*", [file](const auto&) {
            return StandInServer::Reply{{file.begin(), file.end()}};
        });
    }
    void TearDown() override {
        Close();
        ServerAddresses::Edit().StorePage.clear();
    }
    void Start() {
        StartProgram();
        Rest();
    }
    static void Rest() {
        // Thirty steps of 0.1 make three seconds of engine time.
        for (int i = 0; i < 30; i++) {
            Engine::Step(0.1f);
            Engine::Settle();
        }
    }
    void StartForThe(int time) {
        // The start itself adds one to the count, so 4 is stored to make the coming start the
        // fifth.
        RateUsPanel::SetStartedTimes(time - 1);
        Start();
    }
    Promo Promotion(const std::string& name) const {
        return {name, Api.Url() + "/pictures/banner", Api.Url() + "/pictures/icon", "https://store.example/other"};
    }
    int Downloads() const { return Api.Count("GET", "/pictures/banner") + Api.Count("GET", "/pictures/icon"); }

    StandInApi Api;
    RecordedAnalytics Recorded;
};

TEST_F(Offers, TheRatingIsAskedForAtTheFifthStartWhereThereIsAStore) {
    StartForThe(4);
    EXPECT_FALSE(Screen::Shows("Star1"));
    Close();
    StartAgain();
    Rest();
    ASSERT_TRUE(Screen::Shows("Star1"));
    Screen::Escape();
    EXPECT_TRUE(Screen::Shows("SettingsButton"));
    EXPECT_FALSE(Screen::Shows("Star1"));
    // Leaving by Escape counts as "Later": the count begins again from zero.
    EXPECT_EQ(RateUsPanel::StartedTimes(), 0);
    EXPECT_THAT(Recorded.Reports("RateUs"), ElementsAre("RateUs : Result - Later clicked"));

    RateUsPanel::SetStartedTimes(5);
    // Five starts would be enough, so the refusal below comes from the missing store page alone.
    ServerAddresses::Edit().StorePage.clear();
    EXPECT_FALSE(RateUsPanel::CanShow());
}

class Rating : public Offers, public testing::WithParamInterface<std::pair<int, const char*>> {};

TEST_P(Rating, LeadsOnAndNeverComesBack) {
    const auto [stars, result] = GetParam();
    StartForThe(5);
    ASSERT_TRUE(Screen::Tap(fmt::format("Star{}", stars)));
    EXPECT_TRUE(Screen::Shows("Star1/Mark") && !Screen::Shows("Star5/Mark"));
    Pictures::Take("Rated");
    Rest();
    EXPECT_TRUE(Screen::Shows("SettingsButton"));
    EXPECT_FALSE(RateUsPanel::CanShow());
    EXPECT_THAT(Recorded.Events("Rate_Us"),
                ElementsAre(fmt::format("Rate_Us Sequence_Number=5 Result='{}' Start={}", result, stars)));
}
// Three and four stars lie on either side of the border between forum and store.
INSTANTIATE_TEST_SUITE_P(Stars, Rating, testing::Values(std::pair(3, "Forum"), std::pair(4, "Store")));

TEST_F(Offers, APromotionIsFetchedOnceAndShown) {
    Api.Answer("GET", "/Promo", PromoViewModel{{Promotion("Honey")}});
    Start();
    Pictures::Take("PromoIcon");
    ASSERT_TRUE(Screen::Tap("PromoIcon"));
    ASSERT_TRUE(Screen::Tap("PromoButton"));
    ASSERT_TRUE(Screen::Tap("CloseButton"));
    Rest();
    EXPECT_TRUE(Screen::Shows("PromoIcon"));
    // Banner and icon make two requests; opening and closing the promotion adds none.
    EXPECT_EQ(Downloads(), 2);
    EXPECT_THAT(Recorded.Reports("Promo"),
                ElementsAre("Promo info : Promo icon clicked : Honey", "Promo info : Promo icon shown : Honey",
                            "Promo info : Promo clicked : Honey", "Promo info : Promo closed : Honey"));
}

TEST_F(Offers, ASpoiledPictureIsNotKeptAndIsFetchedAgain) {
    Api.Answer("GET", "/Promo", PromoViewModel{{Promotion("Honey")}});
    Api.SpoilAll("/icon", Mishap::Nonsense);
    Start();
    EXPECT_FALSE(Screen::Shows("PromoIcon"));
    Api.Mend();
    Locator().PromoManager()->GetPromoData();
    Rest();
    EXPECT_TRUE(Screen::Shows("PromoIcon"));
    // Fetching both pictures in both rounds would make 4.
    EXPECT_EQ(Downloads(), 3);
}

TEST_F(Offers, APromotionThatLeadsElsewhereIsLeftOut) {
    // Each of the five promotions has one flaw, in its name, its icon address or its shop address.
    // The banner addresses stay good, so zero downloads show that the whole promotion is dropped
    // before anything is fetched.
    Promo ofAFile = Promotion("File"), ofAProgram = Promotion("Program");
    ofAFile.IconUri = "file:///etc/passwd";
    ofAProgram.ShopUri = "sh://run";
    Api.Answer("GET", "/Promo",
               PromoViewModel{{Promotion("../up"), Promotion("a\\b"), Promotion(""), ofAFile, ofAProgram}});
    Start();
    EXPECT_EQ(Downloads(), 0);
    EXPECT_FALSE(Screen::Shows("PromoIcon"));
}

}  // namespace Vantor::Cubora
