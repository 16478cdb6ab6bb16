/*
 * Joins the IAdvertising interface to the Appodeal plugin. Questions about readiness go straight
 * to the plugin, while Start and Activate are hooks that AdWrapperBase calls from Init and
 * UpdateConnectionStatus.
 */
#pragma once
#include "services/advertising/IAdvertising.h"
#include "services/outside/AdPlugins.h"

namespace Vantor::Cubora {

// The first network: banners, interstitials and rewarded videos.
class AppodealWrapper : public AdWrapperBase, private AppodealPlugin::Listener {
public:
    ~AppodealWrapper() override;

    Cubora::AdvertisingType AdvertisingType() const override;
    bool BannerReady() const override { return Plugin().IsLoaded(AppodealPlugin::Banner); }
    bool ShowBanner(bool forced) override;
    void HideBanner(bool preventToShow) override;
    bool InterstitialReady() const override { return Plugin().IsLoaded(AppodealPlugin::Interstitial); }
    void ShowInterstitial() override;
    bool VideoReady() const override { return Plugin().IsLoaded(AppodealPlugin::RewardedVideo); }
    bool CanShowRewardedVideo() const override { return Plugin().CanShow(AppodealPlugin::RewardedVideo); }
    void ShowRewardedVideo() override;

    // The game has the focus again.
    void OnResume();

private:
    static AppodealPlugin& Plugin() { return AppodealPlugin::Get(); }
    void Start(AdvertisingFormats allowed) override;
    void Activate() override;
    // A lost connection changes nothing here; Activate hides and shows the banner anew when it
    // returns.
    void Deactivate() override {}
    void Listen(AppodealPlugin::AdType type);
    void OnReport(AppodealPlugin::AdType type, AppodealPlugin::Report report, bool finished) override;

    // Set when ShowBanner asks the plugin to show, cleared by HideBanner; while set, further
    // ShowBanner calls return false.
    bool _bannerShown = false;
    // The ad types given to Listen, as bits.
    int _adsForInitialization = 0;
};

}  // namespace Vantor::Cubora
