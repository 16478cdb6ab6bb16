#pragma once
#include "engine/core/Event.h"
#include "services/AdvertisingController.h"

namespace Vantor::Cubora {

// One advertising network, as the controller drives it. Called on the main thread; its events come on any.
class IAdvertising {
public:
    virtual ~IAdvertising() = default;

    virtual Cubora::AdvertisingType AdvertisingType() const = 0;  // spare
    // With nothing allowed it stays as it is.
    virtual void Init(AdvertisingFormats allowed) = 0;
    virtual bool Initialized() const = 0;
    virtual void UpdateConnectionStatus(bool connected) = 0;
    // What it was last told of the connection.
    virtual bool Active() const = 0;

    virtual bool BannerReady() const = 0;
    // True when it put the banner on the screen. After a hiding that prevents it, only a forced call does.
    virtual bool ShowBanner(bool forced) = 0;
    virtual void HideBanner(bool preventToShow) = 0;
    virtual bool PreventToShow() const = 0;
    // Opened: the player tapped it.
    Engine::Event<> BannerLoaded, BannerShowed, BannerOpened, BannerClosed;

    virtual bool InterstitialReady() const = 0;
    virtual void ShowInterstitial() = 0;
    Engine::Event<> InterstitialLoaded, InterstitialOpened, InterstitialClosed, InterstitialClicked;
    // The network refused one that was ready.
    Engine::Event<> AdNotShown;

    // Takes an interstitial's place where a network has one.
    virtual bool SkipableVideoReady() const = 0;
    virtual void ShowSkipableVideo() = 0;
    Engine::Event<> SkipableVideoLoaded, SkipableVideoOpened, SkipableVideoClosed;

    virtual bool VideoReady() const = 0;
    virtual bool CanShowRewardedVideo() const = 0;
    virtual void ShowRewardedVideo() = 0;
    // Watched: the network grants the reward.
    Engine::Event<> RewardedVideoLoadeded, RewardedVideoShown, RewardedVideoWatched, RewardedVideoClicked;
    Engine::Event<> RewardedVideoClosed;
    // After the closing: whether it ran to its end.
    Engine::Event<bool> RewardedVideoFinished;
};

// What the networks' wrappers share. Neither has skippable videos.
class AdWrapperBase : public IAdvertising {
public:
    void Init(AdvertisingFormats allowed) final {
        if (_initialized || !(allowed.banner || allowed.interstitial || allowed.rewardedVideo)) return;
        _initialized = true;
        _active = false;
        Start(allowed);
    }
    bool Initialized() const final { return _initialized; }
    void UpdateConnectionStatus(bool connected) final {
        if (connected == _active) return;
        _active = connected;
        connected ? Activate() : Deactivate();
    }
    bool Active() const final { return _active; }
    bool PreventToShow() const final { return _preventToShow; }
    bool SkipableVideoReady() const final { return false; }
    void ShowSkipableVideo() final {}

protected:
    virtual void Start(AdvertisingFormats allowed) = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;

    bool _preventToShow = false;

private:
    bool _initialized = false, _active = false;
};

}  // namespace Vantor::Cubora
