/*
 * Describes an ad network that offers banners and interstitials and answers no to rewarded videos.
 * Banner readiness is a flag held here, so asking for it does no work, while interstitial
 * readiness has a function of its own. Between calls the object keeps the allowed formats, the
 * proxy and a delay.
 */
#pragma once
#include "engine/core/Object.h"
#include "services/RealDelay.h"
#include "services/advertising/IAdvertising.h"

namespace Vantor::Cubora {

class YandexAdsProxy;

// The second network: banners and interstitials, which exist only while there is a connection.
class YandexWrapper : public AdWrapperBase, public Engine::Subscriber {
public:
    static constexpr float TabletInches = 7;
    static constexpr float SecondsAfterAFailedLoad = 30;

    Cubora::AdvertisingType AdvertisingType() const override;
    bool BannerReady() const override { return _bannerReady; }
    bool ShowBanner(bool forced) override;
    void HideBanner(bool preventToShow) override;
    bool InterstitialReady() const override;
    void ShowInterstitial() override;
    // The video members are fixed: this wrapper reports no video as ready, and a request to show
    // one has no effect.
    bool VideoReady() const override { return false; }
    bool CanShowRewardedVideo() const override { return false; }
    void ShowRewardedVideo() override {}

private:
    void Start(AdvertisingFormats allowed) override;
    void Activate() override;
    void Deactivate() override;
    void ActivateBanner();
    void ActivateInterstitial();
    void LoadNewInterstitial();
    void ReplaceInterstitial();
    static float GetScreenDiagonal();

    AdvertisingFormats _allowed;
    bool _bannerReady = false;
    Engine::Ref<YandexAdsProxy> _wrapper;
    RealDelay _nextLoad;
};

}  // namespace Vantor::Cubora
