#pragma once
#include <functional>
#include "engine/core/Event.h"

#include "engine/core/Event.h"

namespace Vantor::Cubora {

struct AdvertisingFormats {
    bool banner = false, interstitial = false, skipableVideo = false, rewardedVideo = false;
};

// Decides when advertisements are shown.
class AdvertisingController {
public:
    Engine::Event<> OnBannerAppearingChanged;
    // No interstitial is shown while it is set.
    bool ForceDisableInterstitial = false;

    static AdvertisingController& Instance();

    bool IsBannerShown() const;
    void TurnOnInterstitial();
    // The callback comes in any case, after the advertisement when there is one.
    void ShowWithTimeCheckInterstitial(bool ignoreTimer, std::function<void()> callback = nullptr);

    // Only the first call in a process counts.
    void Init(AdvertisingFormats formats);
    bool ShowInterstitial(bool forced);
    bool IsRewardedVideoReady() const;
    bool IsRewardedVideoEnabled() const;
    bool CanShowRewardVideo() const;
    Engine::Event<> OnRewardVideoLoad, OnRewardVideoClosed, OnRewardVideoWatch;
    void OnApplicationPause(bool paused);
    static void Destroy();
};

}  // namespace Vantor::Cubora
