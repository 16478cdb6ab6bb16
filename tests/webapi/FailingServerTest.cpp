#include "frame/texts/Localized.h"
#include "webapi/OnlineTest.h"

namespace Vantor::Cubora {

// Each way through the panels, with each mishap at each of its requests in turn. Every time the game goes on: no
// spinner stays, the panel shows something, nothing is paid twice and the account is the same.
class FailingServer : public OnlineTest, public testing::WithParamInterface<Mishap> {
protected:
    // Long enough for the spinner's last copy of a request to run out.
    static constexpr float Patience = 2 * StandInServer::StallSeconds;

    // `way` runs once undisturbed, to count its requests.
    void AtEachRequest(const std::function<void()>& way) {
        const size_t before = Api.Requests.size();
        Walk(way);
        const size_t requests = Api.Requests.size() - before;
        for (size_t n = 1; n <= requests && !HasFatalFailure(); n++) {
            SCOPED_TRACE(Api.Requests[before + n - 1].Target);
            Api.Spoil(n, GetParam());
            Walk(way);
        }
        SCOPED_TRACE("every request");
        Api.SpoilAll("", GetParam());
        Walk(way);
    }
    void AwaitAnswers() {
        Pass(0.5f);
        if (GetParam() == Mishap::Stall) Pass(Patience);
        EXPECT_FALSE(IsOpen(PanelType::SpinnerPanel));
    }
    void TearDown() override {
        OnlineTest::TearDown();
        EXPECT_THAT(
            errors,
            testing::Each(testing::ContainsRegex(" error=> Uri=|Failed to (login|register|save news)|neither a PNG")));
        EXPECT_THAT(errors, testing::Each(testing::Not(testing::ContainsRegex("secret[0-9]|token[0-9]"))));
        ExpectErrors(errors.size());
    }

private:
    // From a token that has run out, so that signing in is part of every way.
    void Walk(const std::function<void()>& way) {
        const std::string account = UserData::Instance().PlayerPublicKey();
        Api.Tokens.clear();
        RestApiClient::Instance().InvalidateCache();
        way();
        Api.Mend();
        Pass(0.5f);
        if (!account.empty()) {
            EXPECT_EQ(UserData::Instance().PlayerPublicKey(), account);
        }
    }
};

TEST_P(FailingServer, Registering) {
    Api.SpoilAll("/Login/Register", GetParam());
    Start();
    AwaitAnswers();
    EXPECT_FALSE(UserData::Instance().PlayerRegistered());
    Api.Mend();
    Pass(0.5f);
    ASSERT_TRUE(Screen::Tap("DailyRewardNotReadyButton"));
    EXPECT_TRUE(Screen::Shows("ClaimButton"));
    EXPECT_TRUE(UserData::Instance().PlayerRegistered());
}

TEST_P(FailingServer, ClaimingTheReward) {
    Start();
    AtEachRequest([&] {
        const int before = Api.Coins, claims = Api.Count("POST", "/api/DailyReward/Claim");
        Api.Daily.CanClaim = true;
        UIManager::Instance().Show(PanelType::DailyRewardPanel);
        AwaitAnswers();
        if (Screen::Shows("ClaimButton")) {
            ASSERT_TRUE(Screen::Tap("ClaimButton"));
            Pass(4);
            AwaitAnswers();
        }
        EXPECT_TRUE(Screen::Shows("ClaimButton") || Screen::Shows("TimeLeft") || Screen::Shows("NotConnected"));
        EXPECT_LE(Api.Count("POST", "/api/DailyReward/Claim"), claims + 1);
        EXPECT_THAT(Api.Coins, testing::AnyOf(before, before + 30));
        EXPECT_THAT(Coins(), testing::AllOf(testing::Ge(100), testing::Le(Api.Coins)));
        Screen::Escape();
    });
}

TEST_P(FailingServer, ReadingTheNews) {
    Start();
    AtEachRequest([&] {
        PublishNews(Api.News.Id + 1);
        UIManager::Instance().Show(PanelType::NewsPanel);
        AwaitAnswers();
        EXPECT_THAT(Screen::TextOf("Window/Header"), testing::StartsWith("Issue"));
        EXPECT_FALSE(Screen::Shows("Content/Wait"));
        Api.News.Id = PrefsManager::I().NewsId.Get();  // or the menu would show them again
        Screen::Escape();
    });
}

TEST_P(FailingServer, Shopping) {
    Api.Coins = 1000;
    Start();
    Play();
    AtEachRequest([&] {
        const int coins = Api.Coins, arrows = Owned(ItemId::Arrow);
        ASSERT_TRUE(Screen::Tap("ItemShopButton"));
        AwaitAnswers();
        if (!Screen::Shows("NotConnected")) {
            ASSERT_TRUE(Screen::Tap("MiscTab") && Screen::Tap("BuyButton"));
            Until([] { return !Locator().CoinsController()->PurchaseInProgress(); });
            Pass(0.5f);
            EXPECT_TRUE(Owned(ItemId::Arrow) > arrows || PopUp() != "");
            EXPECT_THAT(Api.Coins, testing::AnyOf(coins, coins - 40));
            EXPECT_EQ(Owned(ItemId::Arrow) - arrows, Api.Coins == coins ? 0 : 16);
            EXPECT_EQ(Coins(), Api.Coins);
        }
        Screen::Escape();
        Pass(6);  // for the message to go
    });
}

INSTANTIATE_TEST_SUITE_P(, FailingServer, testing::ValuesIn(EveryMishap),
                         [](const auto& info) { return MishapName(info.param); });

}  // namespace Vantor::Cubora
