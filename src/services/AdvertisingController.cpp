/*
 * Shows banners, interstitials and rewarded videos through one network wrapper, and pauses the
 * game while a full-screen ad is up. The first Init asks the server for settings, and their
 * arrival, a second failure or a time limit leads to ChooseNetwork, which creates the wrapper and
 * listens to it. Until that wrapper is initialized, requests to show something do nothing. Most of
 * its events pass through Queued to the main thread. One _callback at a time waits for an
 * interstitial to end, and RunCallback lets it go.
 */
#include "services/AdvertisingController.h"

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/webapi/INetRoot.h"
#include "network/webapi/RestApiClient.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/OncePerRun.h"
#include "services/RealDelay.h"
#include "services/advertising/AppodealWrapper.h"
#include "services/advertising/YandexWrapper.h"
#include "services/analytics/Classifiers.h"

namespace Vantor::Cubora {

namespace {
constexpr int DefaultReward = 10;
// Seconds.
constexpr int DefaultPeer2PeerAdsTimeoutInSeconds = 600;
// The least time between two timed interstitials. The comparison is strict, so at exactly 300
// seconds none is due yet.
constexpr double SHOW_DELAY_SURVIVAL = 300, SHOW_DELAY_CREATIVE = 180;
// The second limit runs from the first request. A request that fails after 5 seconds is repeated
// at 35, still ahead of the default network at 60.
constexpr float RepeatFailedRequestForAdsDataAfterSecs = 30, InitDefaultAdIfSomethingWentWrongAfterSecs = 60;
// A network may fail without a word after it accepted an interstitial; whoever waits for its end goes on after these.
constexpr float InterstitialOpensWithinSecs = 10, InterstitialClosesWithinSecs = 180;

// None for a network that this device lacks.
std::unique_ptr<IAdvertising> MakeAdWrapper(AdvertisingType type) {
    // With no wrapper ChooseNetwork stops early, and a later Init may try again.
    if (type == AdvertisingType::Editor) return nullptr;
    if (type == AdvertisingType::Yandex) return YandexPlugin::Exists() ? std::make_unique<YandexWrapper>() : nullptr;
    return AppodealPlugin::Exists() ? std::make_unique<AppodealWrapper>() : nullptr;
}

// Without a current game this is false, which also ends the loop of CommercialBreaks.
bool HostsPeers() {
    const GameData* game = Reported::CurrentGame();
    return game && Rules::IsHost(*game);
}
}  // namespace

struct AdvertisingController::Timers {
    RealDelay repeatRequest, defaultNetwork, choice, lostInterstitial;
    bool isInterstitialUp = false;  // which of its two limits lostInterstitial waits for
    Task commercialBreak;

    // The member is emptied before the task is disposed of, so a second call, such as the
    // destructor's after a peer game has ended, finds nothing to do.
    void EndCommercialBreak() {
        if (commercialBreak) std::exchange(commercialBreak, {}).Dispose();
    }
};

AdvertisingController& AdvertisingController::Instance() {
    return OncePerRun::Get<AdvertisingController>();
}

void AdvertisingController::Destroy() {
    OncePerRun::Drop<AdvertisingController>();
}

AdvertisingController::AdvertisingController()
    : _timers(std::make_unique<Timers>()), _peer2PeerAdsTimeoutInSeconds(DefaultPeer2PeerAdsTimeoutInSeconds) {}

// The routine reads members of this object, so it has to end before they go.
AdvertisingController::~AdvertisingController() {
    _timers->EndCommercialBreak();
}

// Wraps a handler so that it runs on the main thread. Whether the controller still lives is
// checked when the handler runs, not when it is posted, as it may go in between. The arguments are
// copied, because those of the caller may be gone by then.
template <class Action>
auto AdvertisingController::Queued(Action action) {
    return [action, alive = std::weak_ptr(_alive)](auto... args) {
        ScheduleToMainThread([=] {
            if (!alive.expired()) action(args...);
        });
    };
}

// --- The start

void AdvertisingController::Init(AdvertisingFormats formats) {
    // Only the first call counts. Later ones are ignored, even with other formats.
    if (std::exchange(_adControllerInitialized, true)) return;
    // These values serve if the settings never arrive: Appodeal, with the formats that the caller
    // gave.
    _baseType = AdvertisingType::Appodeal;
    _enabled = formats;
    _rewardCost = DefaultReward;
    IServiceLocator::Current().Network()->NetRoot()->InternetConnectionStatusChanged.Add(
        this, &AdvertisingController::OnInternetConnectionStatusChanged);
    RequestSettings(false);
    // This timer isn't stopped when settings arrive. If a network is initialized by then, Init
    // simply returns.
    _timers->defaultNetwork.Start(InitDefaultAdIfSomethingWentWrongAfterSecs, [this] { Init(_baseType); });
}

// At most two requests are made. The first failure starts the wait for the repeat, and a failure
// of the repeat goes on with the default network. Both answers check that the controller still
// exists.
void AdvertisingController::RequestSettings(bool isRepeat) {
    RestApiClient::Instance().RequestAdvertising(
        [this, alive = std::weak_ptr(_alive)](int, const AdvertisingViewModel& settings) {
            if (!alive.expired()) OnAdvertisingDataReceived(settings);
        },
        [this, alive = std::weak_ptr(_alive), isRepeat](int) {
            if (alive.expired()) return;
            if (isRepeat) return Init(_baseType);
            _timers->repeatRequest.Start(RepeatFailedRequestForAdsDataAfterSecs, [this] { RequestSettings(true); });
        },
        false);
}

void AdvertisingController::OnAdvertisingDataReceived(const AdvertisingViewModel& settings) {
    _enabled = {.banner = settings.BannerEnabled,
                .interstitial = settings.InterstitialEnabled,
                .rewardedVideo = settings.RewardedVideoEnabled};
    // Values from the server are bounded: a reward of -5 becomes 0, and a period of 0 or less
    // becomes 600 seconds.
    _rewardCost = std::max(settings.Reward, 0);
    _baseType = settings.AdvertisingType;
    const int period = settings.Peer2PeerAdsTimeoutInSeconds;
    _peer2PeerAdsTimeoutInSeconds = period > 0 ? period : DefaultPeer2PeerAdsTimeoutInSeconds;
    // When settings come after a default network has been initialized, this does nothing. The new
    // reward and period apply, but the wrapper keeps the formats it was started with.
    Init(_baseType);
}

void AdvertisingController::OnInternetConnectionStatusChanged(bool connected) {
    if (AdWrapperInitialized()) _advertising->UpdateConnectionStatus(connected);
}

bool AdvertisingController::AdWrapperInitialized() const {
    return _advertising && _advertising->Initialized();
}

// Harmless to repeat once a network is initialized. Until then each call leads to another attempt.
void AdvertisingController::Init(AdvertisingType type) {
    if (AdWrapperInitialized()) return;
    if (IsTestMode) return ChooseNetwork(type);
    _timers->choice.Start(0, [this, type] { ChooseNetwork(type); });
}

void AdvertisingController::ChooseNetwork(AdvertisingType type) {
    // Asked again, since a network may have been initialized while the choice was waiting.
    if (AdWrapperInitialized()) return;
    // This replaces a wrapper that never became initialized. Listeners belong to the wrapper, so
    // they are added anew each time.
    _advertising = MakeAdWrapper(type);
    if (!_advertising) return;
    ListenToBanners();
    ListenToInterstitials();
    ListenToRewardedVideos();
    // The listeners are in place before this call, so events raised during the start aren't
    // missed.
    _advertising->Init(_enabled);
    // A peer game may have begun before there was a network, when HideBanner returned early. The
    // hiding is made up for here.
    if (_isPeer2Peer) HideBanner(true);
    if (_enabled.banner) ShowBanner(false);
    // This network loads nothing until it hears of a connection, which may have come before it.
    if (type == AdvertisingType::Yandex) {
        OnInternetConnectionStatusChanged(IServiceLocator::Current().Network()->NetRoot()->HasInternetConnection());
    }
}

// --- The banner

void AdvertisingController::ListenToBanners() {
    _advertising->BannerLoaded.Add(this, Queued([this] { ShowBanner(false); }));
    _advertising->BannerShowed.Add(this, Queued([this] {
                                       RaiseBannerAppearingChanged(!_advertising->PreventToShow());
                                       FirebaseAnalyticsController::Instance().SendBannerShow();
                                   }));
    _advertising->BannerOpened.Add(this, Queued([] { FirebaseAnalyticsController::Instance().SendBannerClick(); }));
}

// A forced call announces the banner before the network answers. Otherwise the announcement waits
// for BannerShowed.
void AdvertisingController::ShowBanner(bool forced) {
    if (!AdWrapperInitialized()) return;
    if (forced) RaiseBannerAppearingChanged(true);
    if (_advertising->ShowBanner(forced)) GameAnalyticsController::Instance().OnAdShowed();
}

void AdvertisingController::HideBanner(bool preventToShow) {
    if (!AdWrapperInitialized()) return;
    _advertising->HideBanner(preventToShow);
    RaiseBannerAppearingChanged(false);
}

// The flag is set before the event is scheduled, and the event carries no value. After a quick
// show and hide, a listener that runs late finds the flag already false.
void AdvertisingController::RaiseBannerAppearingChanged(bool show) {
    _isBannerShown = show;
    ScheduleToMainThread(OnBannerAppearingChanged.Weak());
}

// --- Interstitials

void AdvertisingController::ListenToInterstitials() {
    // Skippable videos and interstitials share these handlers, so the pause, the time limits and
    // the callback work alike for both.
    auto shown = Queued([this] { InterstitialShown(); });
    auto closed = Queued([this] { InterstitialClosed(); });
    auto clicked = Queued([] { FirebaseAnalyticsController::Instance().SendInterstitialClick(); });
    _advertising->InterstitialOpened.Add(this, shown);
    _advertising->SkipableVideoOpened.Add(this, shown);
    _advertising->InterstitialClosed.Add(this, closed);
    _advertising->SkipableVideoClosed.Add(this, closed);
    _advertising->InterstitialClicked.Add(this, clicked);
    // An ad that couldn't be shown also lets the waiting caller go on.
    _advertising->AdNotShown.Add(this, &AdvertisingController::RunCallback);
}

// The first call starts the clock, so the first timed ad comes no sooner than a full gap after it.
// Further calls don't reset it.
void AdvertisingController::TurnOnInterstitial() {
    if (!std::exchange(_isGameStarted, true)) _lastShowedTime = Engine::Clock::RealNow();
}

// Calls back whether or not an ad appears: at once when none is due or ready, otherwise when the
// ad closes, fails or exceeds its time limit.
void AdvertisingController::ShowWithTimeCheckInterstitial(bool ignoreTimer, std::function<void()> callback) {
    if (!IsInterstitialDue(ignoreTimer)) return callback ? callback() : void();
    FirebaseAnalyticsController::Instance().SendInterstitialRequest();
    // A caller still waiting from an earlier request is let go first, or storing the new callback
    // would lose it.
    RunCallback();
    // Stored before the ad is handed over, because the network may report a failure during that
    // call.
    _callback = std::move(callback);
    if (!HandOverInterstitial()) return RunCallback();
    // One that is up keeps its own time limit, which also ends the pause.
    if (!_timers->isInterstitialUp)
        _timers->lostInterstitial.Start(InterstitialOpensWithinSecs, [this] { RunCallback(); });
}

// Asking also has an effect: it tries to set up a network if none is initialized. With
// `ignoreTimer` the gap and the peer game are not looked at.
bool AdvertisingController::IsInterstitialDue(bool ignoreTimer) {
    if (ForceDisableInterstitial || !_isGameStarted) return false;
    Init(_baseType);
    if (!_adControllerInitialized || !AdWrapperInitialized()) return false;
    if (ignoreTimer) return true;
    // In the menu no game counts, so the survival gap applies. With 200 seconds since the last ad,
    // one is due in a creative world (over 180) but not in the menu.
    const GameData* game = Engine::Scenes::ActiveName() == Constants::SCENE_MENU ? nullptr : Reported::CurrentGame();
    const double gap =
        game && game->WorldData.GameType == GameType::Creative ? SHOW_DELAY_CREATIVE : SHOW_DELAY_SURVIVAL;
    return Engine::Clock::RealNow() - _lastShowedTime > gap && !_isPeer2Peer;
}

bool AdvertisingController::CanShowInterstitial() const {
    if (ForceDisableInterstitial || !_adControllerInitialized || !AdWrapperInitialized()) return false;
    return _advertising->SkipableVideoReady() || _advertising->InterstitialReady();
}

bool AdvertisingController::ShowInterstitial(bool) {
    if (ForceDisableInterstitial || !_adControllerInitialized || !AdWrapperInitialized()) return false;
    FirebaseAnalyticsController::Instance().SendInterstitialRequest();
    return HandOverInterstitial();
}

// True means that the network took the request, not that an ad is on screen. A skippable video
// goes first when both kinds are ready.
bool AdvertisingController::HandOverInterstitial() {
    if (!CanShowInterstitial()) return false;
    _advertising->SkipableVideoReady() ? _advertising->ShowSkipableVideo() : _advertising->ShowInterstitial();
    GameAnalyticsController::Instance().OnAdShowed();
    return true;
}

// The gap to the next ad is counted from the opening, not the closing. The same timer that waited
// 10 seconds for the opening now waits 180 for the end, and if that passes, the game resumes and
// the caller goes on.
void AdvertisingController::InterstitialShown() {
    _lastShowedTime = _interstitialShowTimeRealtime = Engine::Clock::RealNow();
    ActivatePause(true);
    _timers->isInterstitialUp = true;
    _timers->lostInterstitial.Start(InterstitialClosesWithinSecs, [this] {
        _timers->isInterstitialUp = false;
        ActivatePause(false);
        RunCallback();
    });
}

// The flag, timer and pause are settled before RunCallback, since the callback may ask for another
// ad, and that request reads the flag. An ad opened at 100 and closed at 130 is reported as 30
// seconds.
void AdvertisingController::InterstitialClosed() {
    _timers->isInterstitialUp = false;
    _timers->lostInterstitial.Cancel();
    ActivatePause(false);
    RunCallback();
    OnInterstitialClose.Raise();
    FirebaseAnalyticsController::Instance().SendInterstitialFinished(Engine::Clock::RealNow() -
                                                                     _interstitialShowTimeRealtime);
}

// The callback is taken out before it runs. It can therefore store a new one by asking for another
// ad, and a closing event followed by a time limit doesn't run it twice.
void AdvertisingController::RunCallback() {
    if (auto callback = std::exchange(_callback, nullptr)) callback();
}

// --- Rewarded videos

void AdvertisingController::ListenToRewardedVideos() {
    auto shown = [this] {
        _rewardedVideoShowTimeRealtime = Engine::Clock::RealNow();
        ActivatePause(true);
        OnRewardVideoShown.Raise();
    };
    // Watched, closed and finished each end the pause. Whichever comes first does so, and for the
    // others ActivatePause finds nothing to change, so their order doesn't matter.
    auto watched = [this] {
        GameAnalyticsController::Instance().SendRewardedVideoWatched();
        ActivatePause(false);
        OnRewardVideoWatch.Raise();
    };
    auto closed = [this] {
        GameAnalyticsController::Instance().SendRewardedVideoClosed();
        RunCallback();
        ActivatePause(false);
        OnRewardVideoClosed.Raise();
    };
    // The time spent is counted from the moment the video was shown, whether or not it ran to its
    // end.
    auto finished = [this](bool ranToItsEnd) {
        ActivatePause(false);
        const float timeSpent = Engine::Clock::RealNow() - _rewardedVideoShowTimeRealtime;
        FirebaseAnalyticsController::Instance().SendRewardedVideoFinished(ranToItsEnd, timeSpent);
        OnRewardVideoFinished.Raise(ranToItsEnd);
    };
    auto clicked = [] { FirebaseAnalyticsController::Instance().SendRewardedVideoClick(); };
    _advertising->RewardedVideoLoadeded.Add(this, Queued(OnRewardVideoLoad.Weak()));
    _advertising->RewardedVideoShown.Add(this, Queued(shown));
    _advertising->RewardedVideoWatched.Add(this, Queued(watched));
    _advertising->RewardedVideoClosed.Add(this, Queued(closed));
    _advertising->RewardedVideoFinished.Add(this, Queued(finished));
    _advertising->RewardedVideoClicked.Add(this, Queued(clicked));
}

bool AdvertisingController::IsRewardedVideoReady() const {
    return AdWrapperInitialized() && _advertising->VideoReady() && !_isPeer2Peer;
}

bool AdvertisingController::CanShowRewardVideo() const {
    return _adControllerInitialized && IsRewardedVideoReady() && _advertising->CanShowRewardedVideo();
}

bool AdvertisingController::ShowRewardVideo() {
    if (!_adControllerInitialized || !AdWrapperInitialized() || _isPeer2Peer) return false;
    // Reported before the readiness test, so requests that find no video are counted as well.
    FirebaseAnalyticsController::Instance().SendRewardedVideoRequest();
    if (!CanShowRewardVideo()) return false;
    _advertising->ShowRewardedVideo();
    return true;
}

// --- Pause and focus

void AdvertisingController::ActivatePause(bool activate) {
    // Nothing happens without a locator or its events, or when the game is already in the wanted
    // state. A pause that was on before the ad is therefore not marked as the ads' own.
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator || !locator->EngineEvents() || locator->EngineEvents()->Paused() == activate) return;
    locator->EngineEvents()->Pause(activate);
    _isAppPausedByAds = activate;
}

// Coming back to the app ends a pause that an ad began, even if no closing event has arrived.
void AdvertisingController::ApllicationPaused(bool paused) {
    if (!paused && _isAppPausedByAds) ActivatePause(false);
}

void AdvertisingController::ApplicationFocused(bool hasFocus) {
    // The cast gives null for another network, or for none, so only an Appodeal wrapper is told of
    // the return.
    auto* network = dynamic_cast<AppodealWrapper*>(_advertising.get());
    if (hasFocus && network && _baseType == AdvertisingType::Appodeal) network->OnResume();
}

// --- Between peers

void AdvertisingController::SetPeer2PeerGame(bool enabled) {
    _isPeer2Peer = enabled;
    if (enabled) {
        HideBanner(true);
        Task& breaks = _timers->commercialBreak;
        // Only the host counts down for the others. A countdown still running is kept, so enabling
        // twice doesn't start a second one, while a finished one is replaced.
        if (HostsPeers() && !(breaks && breaks.Running())) breaks = Task(CommercialBreaks());
    } else {
        ShowBanner(true);
        _timers->EndCommercialBreak();
    }
    // Raised on entering and on leaving, though no video has closed, so listeners can't take it as
    // proof of one. The answer of IsRewardedVideoReady may have changed with the flag.
    OnRewardVideoClosed.Raise();
}

// One round takes the period in seconds: with 600, `delay` runs from 599 to 0, and messages go out
// at 60, 30 and each second from 10 to 0, 13 in all. A period of 20 starts at 19, so the first two
// don't occur. The period and the hosting are read again only between rounds; leaving the peer
// game disposes of the routine sooner.
Engine::Routine AdvertisingController::CommercialBreaks() {
    while (HostsPeers()) {
        for (int delay = _peer2PeerAdsTimeoutInSeconds - 1; delay >= 0; delay--) {
            co_yield Engine::Seconds{1};
            const bool isAnnounced = delay <= 10 || delay == 30 || delay == 60;
            // Without a network the countdown still runs, but silently.
            if (!isAnnounced || !AdWrapperInitialized()) continue;
            Peer2PeerManager::Current().ServerRpc().SendShowAd(delay);
        }
    }
}

}  // namespace Vantor::Cubora
