/*
 * Plays the part of the advertising networks and checks how the program deals with their reports,
 * with silence and with refusals. Start has the web api hand out the settings, starts the program
 * and waits until the chosen network is ready. After that a test asks for an interstitial or
 * starts a video, sends the reports of a network by hand and lets time pass. The results are read
 * from the calls the network received, the count of callbacks, and the coins on both sides, the
 * program's and the api's.
 */
#include <gmock/gmock.h>
#include <set>

#include "network/webapi/ServerAddresses.h"
#include "player/CoinsController.h"
#include "services/AdvertisingController.h"
#include "services/advertising/YandexAdsProxy.h"
#include "services/outside/AdPlugins.h"
#include "support/GameSession.h"
#include "support/Pictures.h"
#include "support/RecordedAds.h"
#include "support/RecordedAnalytics.h"
#include "support/Screen.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::IsEmpty;

class Advertising : public GameSession {
protected:
    using enum AppodealPlugin::AdType;
    using enum AppodealPlugin::Report;

    Advertising() : GameSession(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
        Api.Route("GET", "/alive", [](const auto&) { return StandInServer::Reply{}; });
        ServerAddresses::Edit().CheckInternetConnectionUrl = Api.Url() + "/alive";
    }
    void TearDown() override {
        // The program is closed before the address is cleared, since it may use it until then. The
        // addresses are shared beyond this test, so the change has to be undone.
        Close();
        ServerAddresses::Edit().CheckInternetConnectionUrl.clear();
    }
    void Start(AdvertisingType type = AdvertisingType::Appodeal, bool banner = false) {
        const AdvertisingViewModel settings{.AdvertisingType = type,
                                            .BannerEnabled = banner,
                                            .InterstitialEnabled = true,
                                            .RewardedVideoEnabled = true,
                                            .Reward = Api.VideoReward};
        Api.Answer("POST", "/Advertising", settings);
        Api.Answer("GET", "/Advertising", settings);
        StartProgram();
        Until([] { return Ads().AdWrapperInitialized(); });
        Screen::Wait(3);
    }
    static AdvertisingController& Ads() { return AdvertisingController::Instance(); }
    // Goes second by second and settles after each, so that requests and timers which follow from
    // one another get their turn. A single long step gives them just one.
    static void Pass(int seconds) {
        for (int i = 0; i < seconds; i++) {
            Engine::Step(1);
            Engine::Settle();
        }
    }
    // Every request has to end in one callback, whether an interstitial was shown or not.
    // Callbacks counts them over the whole test.
    void Ask(bool ignoreTimer) {
        Ads().ShowWithTimeCheckInterstitial(ignoreTimer, [this] { Callbacks++; });
    }
    // Leaves the video running. The test goes on with Finished or Closed to decide how it ends.
    void StartVideo() {
        Network.Tell(RewardedVideo, Loaded);
        Pictures::Take("FreeCoinsInTheMenu");
        ASSERT_TRUE(Screen::Tap("RewardedVideoButton"));
        ASSERT_TRUE(Screen::Tap("WatchButton"));
        Network.Tell(RewardedVideo, Shown);
    }

    StandInApi Api;
    RecordedAnalytics Recorded;
    RecordedAds Network;
    int Callbacks = 0;
};

TEST_F(Advertising, TimedInterstitialsKeepTheirGap) {
    Start();
    // Reading the calls also empties the list, so each later check sees only what is new.
    EXPECT_THAT(Network.Calls(), ElementsAre("initialize 131"));
    Ask(true);
    EXPECT_EQ(Callbacks, 1) << "no world was entered yet";

    Ads().TurnOnInterstitial();
    // The gap counts from TurnOnInterstitial. At 299 seconds the request is too early. At 301 it
    // would be in time, but the switch below forbids it, even with the timer ignored.
    Pass(299);
    Ask(false);
    Pass(2);
    Ads().ForceDisableInterstitial = true;
    Ask(true);
    Ads().ForceDisableInterstitial = false;
    EXPECT_EQ(Callbacks, 3);
    EXPECT_THAT(Network.Calls(), IsEmpty());

    Ask(false);
    Network.Tell(Interstitial, Shown);
    // The callback has to wait until the interstitial is closed; opening it isn't enough. The 4.9
    // seconds are reported as 4, as only whole ones count.
    Engine::Step(4.9f);
    EXPECT_EQ(Callbacks, 3);
    Network.Tell(Interstitial, Closed);
    EXPECT_EQ(Callbacks, 4);
    // The gap begins anew after an interstitial, so this request must not lead to a second "show".
    Ask(false);
    EXPECT_THAT(Network.Calls(), ElementsAre("show 3"));
    EXPECT_THAT(Recorded.Events("Iterstitial"),
                ElementsAre("Iterstitial_Request", "Iterstitial_impression Sequence_number=1 Time_Spent=4"));
}

TEST_F(Advertising, NoCallbackIsLost) {
    Start();
    Ads().TurnOnInterstitial();
    Network.Refuses = true;
    Ask(true);
    EXPECT_EQ(Callbacks, 1) << "refused";
    Network.Refuses = false;
    Ask(true);
    // The second request takes the place of the first, whose callback has to run at once instead
    // of being dropped. The second one then waits for an opening that doesn't come, and is
    // released within 12 seconds.
    Ask(true);
    EXPECT_EQ(Callbacks, 2) << "replaced";
    Pass(12);
    EXPECT_EQ(Callbacks, 3) << "never opened";
    Ask(true);
    Network.Tell(Interstitial, Shown);
    // An open interstitial gets more patience than one that doesn't open: after 60 seconds the
    // callback still waits, after 190 it has been released.
    Pass(60);
    EXPECT_EQ(Callbacks, 3);
    Pass(130);
    EXPECT_EQ(Callbacks, 4) << "never closed";
}

TEST_F(Advertising, TheWorldWaitsBehindAnInterstitial) {
    Start();
    CreateWorld(1, GameType::Creative, WorldType::Flat);
    EnterWorld();
    Until([] { return World().IsWorldBuilded(); });
    Screen::Wait(3);
    EXPECT_TRUE(Screen::Shows("RewardedVideoButton"));
    Pictures::Take("FreeCoinsInTheWorld");
    Engine::Step(181);
    Ask(false);
    Network.Tell(Interstitial, Shown);
    EXPECT_TRUE(Locator().EngineEvents()->Paused());
    Network.Tell(Interstitial, Closed);
    EXPECT_FALSE(Locator().EngineEvents()->Paused());

    Ask(true);
    Network.Tell(Interstitial, Shown);
    // Asks again while the first is still open. The pause belongs to the first, and the
    // replacement must not leave the world halted for good.
    Ask(true);
    Pass(185);
    EXPECT_FALSE(Locator().EngineEvents()->Paused()) << "asked for another, and neither ever closed";
    EXPECT_EQ(Callbacks, 3);
}

TEST_F(Advertising, AFailingServerIsAskedTwiceAndThenTheDefaultNetworkStarts) {
    // Set up without Start, which would provide working settings and wait for a network that isn't
    // there yet.
    Api.SpoilAll("/Advertising", Mishap::Error);
    StartProgram();
    // After 25 seconds no network has started, and by 35 the default has. Without settings from
    // the server, a reward of 10 applies.
    Pass(25);
    EXPECT_FALSE(Ads().AdWrapperInitialized());
    Pass(10);
    EXPECT_THAT(Network.Calls(), ElementsAre("initialize 135", "show 16"));
    EXPECT_EQ(Ads().RewardCost(), 10);
}

TEST_F(Advertising, PeersSeeNeitherBannersNorVideos) {
    Start(AdvertisingType::Appodeal, true);
    Network.Tell(Banner, Shown);
    EXPECT_TRUE(Ads().IsBannerShown());
    // Empties the list, so the check below covers only the time of the game with peers.
    Network.Calls();
    Ads().SetPeer2PeerGame(true);
    // A banner that gets loaded during such a game must stay hidden. It appears when the game
    // ends, without another report from the network.
    Network.Tell(Banner, Loaded);
    EXPECT_FALSE(Ads().IsBannerShown());
    EXPECT_FALSE(Ads().ShowRewardVideo());
    EXPECT_THAT(Network.Calls(), IsEmpty());
    Ads().SetPeer2PeerGame(false);
    EXPECT_THAT(Network.Calls(), ElementsAre("show 16"));
}

TEST_F(Advertising, TheSecondNetworkReplacesItsInterstitialAndWaitsAfterAFailure) {
    Start(AdvertisingType::Yandex, true);
    EXPECT_THAT(Network.Calls(),
                ElementsAre("initialize", "createBanner", "loadBanner", "createInterstitial", "loadInterstitial"));
    const auto proxy = Engine::Scenes::FindFirst<YandexAdsProxy>();
    proxy->OnMessage("OnBannerLoaded");
    proxy->OnMessage("OnInterstitialFailedToLoad", "no fill");
    // At 29 seconds only the banner has been shown, and at 32 the interstitial has been replaced.
    // The wait after a failure therefore ends between the two.
    Pass(29);
    EXPECT_TRUE(Ads().IsBannerShown());
    EXPECT_THAT(Network.Calls(), ElementsAre("showBanner"));
    Pass(3);
    const auto replaced = ElementsAre("destroyInterstitial", "createInterstitial", "loadInterstitial");
    EXPECT_THAT(Network.Calls(), replaced);
    // A dismissed interstitial is used up and is replaced by the same three calls, but without the
    // wait that follows a failure.
    proxy->OnMessage("OnInterstitialDismissed");
    EXPECT_THAT(Network.Calls(), replaced);
}

TEST_F(Advertising, AWatchedVideoIsPaidOnce) {
    Start();
    StartVideo();
    // Leaving must not be possible while the video runs, or the reward would be lost.
    Screen::Escape();
    EXPECT_TRUE(Screen::Shows("WatchButton"));
    Network.Tell(RewardedVideo, Finished);
    Network.Tell(RewardedVideo, Closed, true);
    EXPECT_EQ(Screen::TextOf("RewardCost"), "25");
    ASSERT_TRUE(Screen::Tap("CollectButton"));
    Screen::Wait(1);
    Pictures::Take("CoinsFly");
    Screen::Wait(8);
    EXPECT_FALSE(Screen::Shows("CollectButton"));
    EXPECT_TRUE(Screen::Shows("RewardedVideoButton"));
    // The api and the program must agree: 100 coins and one reward of 25 make 125. A second
    // payment would show as 150.
    EXPECT_EQ(Api.Coins, 125);
    EXPECT_EQ(Locator().CoinsController()->Coins(), 125);
    EXPECT_THAT(Recorded.Events("Reward_Collect"),
                ElementsAre("Reward_Collect Reward_Type='Coins' Source='RewardedVideo' Amount=25"));
}

TEST_F(Advertising, AClaimThatFailsIsCreditedAtOnceAndPaidOnceAtALaterStart) {
    Start();
    StartVideo();
    Network.Tell(RewardedVideo, Finished);
    // Spoiled only now, so the program and the video start normally and just the claim fails.
    Api.SpoilAll("/Coins", Mishap::Error);
    Screen::Wait(6);  // it collects by itself
    // The player sees the reward at once, while the api still knows nothing of it.
    EXPECT_EQ(Locator().CoinsController()->Coins(), 125);
    EXPECT_EQ(Api.Coins, 100);

    Api.Mend();
    // The first start has to deliver the claim that was kept. The second shows that it was then
    // forgotten, as the balance stays at 125.
    for (int start = 0; start < 2; start++) {
        Close();
        // Drops the reports so far, so that the check below sees only those of the new start.
        Recorded.Reports();
        StartAgain();
        Screen::Wait(3);
        EXPECT_EQ(Api.Coins, 125);
        EXPECT_EQ(Locator().CoinsController()->Coins(), 125);
        EXPECT_THAT(Recorded.Reports("Coins amount"), IsEmpty());
    }
}

TEST_F(Advertising, AVideoThatIsClosedCountsAfterTenSecondsAndLeavingStillClaimsIt) {
    Start();
    StartVideo();
    // Nine seconds without Finished earn nothing, while 10.1 do. The final balance of 125 also
    // confirms that the first video wasn't paid.
    Engine::Step(9);
    Network.Tell(RewardedVideo, Closed);
    EXPECT_FALSE(Screen::Shows("WatchButton") || Screen::Shows("CollectButton"));

    StartVideo();
    Engine::Step(10.1f);
    Network.Tell(RewardedVideo, Closed);
    ASSERT_TRUE(Screen::Shows("CollectButton"));
    Screen::Escape();
    Screen::Wait(8);
    EXPECT_EQ(Api.Coins, 125);
}

}  // namespace Vantor::Cubora
