#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/core/Event.h"

namespace Engine {
class Routine;
}

namespace Vantor::Cubora {

class IAdvertising;
struct AdvertisingViewModel;
enum class AdvertisingType : int32_t;

struct AdvertisingFormats {
    bool banner = false, interstitial = false, rewardedVideo = false;
};

// Decides when a banner, an interstitial or a rewarded video is shown, and through which network. Without a network
// nothing is shown and every callback comes at once. Main thread, and so are its events.
class AdvertisingController : public Engine::Subscriber {
public:
    static AdvertisingController& Instance();
    // The next Instance is a new one.
    static void Destroy();  // spare
    AdvertisingController();
    ~AdvertisingController();

    // Asks the web API for the settings, and starts the network then. Only the first call counts.
    void Init(AdvertisingFormats formats);
    // Starts that network, unless one runs: in the next frame, or at once in test mode.
    void Init(AdvertisingType type);
    bool IsTestMode = false;
    AdvertisingType BaseType() const { return _baseType; }
    IAdvertising* Advertising() const { return _advertising.get(); }
    bool AdWrapperInitialized() const;

    // --- The banner
    Engine::Event<> OnBannerAppearingChanged;
    bool IsBannerEnabled() const { return _enabled.banner; }  // spare
    bool IsBannerShown() const { return _isBannerShown; }
    // After a hiding that prevents it, only a forced call shows it.
    void ShowBanner(bool forced);
    void HideBanner(bool preventToShow);

    // --- Interstitials
    Engine::Event<> OnInterstitialClose;
    // None is shown while it is set.
    bool ForceDisableInterstitial = false;
    bool IsInterstitialEnabled() const { return _enabled.interstitial; }  // spare
    // The first world is entered: the gap before the first timed one begins.
    void TurnOnInterstitial();
    // The callback comes in any case, after the advertisement when there is one.
    void ShowWithTimeCheckInterstitial(bool ignoreTimer, std::function<void()> callback = nullptr);
    bool CanShowInterstitial() const;
    // Whatever the time since the last.
    bool ShowInterstitial(bool forced = false);

    // --- Rewarded videos
    Engine::Event<> OnRewardVideoLoad, OnRewardVideoShown, OnRewardVideoWatch, OnRewardVideoClosed;
    // After the closing: whether it ran to its end.
    Engine::Event<bool> OnRewardVideoFinished;
    int RewardCost() const { return _rewardCost; }
    bool IsRewardedVideoEnabled() const { return _enabled.rewardedVideo; }
    bool IsRewardedVideoReady() const;
    bool CanShowRewardVideo() const;
    bool ShowRewardVideo();

    // Between peers there are no banners and videos, but commercial breaks that the host announces.
    void SetPeer2PeerGame(bool enabled);
    void ApllicationPaused(bool paused);
    void ApplicationFocused(bool hasFocus);
    void ActivatePause(bool activate);

private:
    struct Timers;

    void RequestSettings(bool isRepeat);
    void OnAdvertisingDataReceived(const AdvertisingViewModel& settings);
    void OnInternetConnectionStatusChanged(bool connected);
    void ChooseNetwork(AdvertisingType type);
    void ListenToBanners();
    void ListenToInterstitials();
    void ListenToRewardedVideos();
    void RaiseBannerAppearingChanged(bool show);
    bool IsInterstitialDue(bool ignoreTimer);
    bool HandOverInterstitial();
    void InterstitialShown();
    void InterstitialClosed();
    void RunCallback();
    // The action for any thread to call: it runs later on the main thread, unless the controller is gone by then.
    template <class Action>
    auto Queued(Action action);
    Engine::Routine CommercialBreaks();

    std::unique_ptr<IAdvertising> _advertising;
    std::unique_ptr<Timers> _timers;
    std::shared_ptr<bool> _alive = std::make_shared<bool>();
    std::function<void()> _callback;
    AdvertisingType _baseType{};
    AdvertisingFormats _enabled;
    int _rewardCost = 0;
    int _peer2PeerAdsTimeoutInSeconds;
    // Real seconds since the start.
    float _lastShowedTime = 0, _interstitialShowTimeRealtime = 0, _rewardedVideoShowTimeRealtime = 0;
    bool _adControllerInitialized = false, _isGameStarted = false, _isPeer2Peer = false;
    bool _isBannerShown = false, _isAppPausedByAds = false;
};

}  // namespace Vantor::Cubora
