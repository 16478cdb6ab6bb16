/*
 * Declares the scene component that stands before the second ad network's plugin, with the
 * positions and sizes a banner can take. Most operations are a single call by method name through
 * the private Call. For banners and interstitials alike the order is create, load, show and
 * destroy, and the result of a load arrives later as an event.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "services/outside/AdPlugins.h"

namespace Vantor::Cubora {

struct AdSize {
    int32_t Width = 0, Height = 0;
};

// Goes to the plugin as a number, so the order of the names matters: Top is 0 and Center is 6.
enum class AdPosition : int32_t { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center };

// The bridge to the second network's plugin; one serves the whole run.
class YandexAdsProxy : public Engine::Component {
public:
    static constexpr const char* ObjectName = "YandexAdsProxy";
    static constexpr float BannerRefreshTime = 60;
    static constexpr AdSize Banner_240x400{240, 400}, Banner_300x250{300, 250}, Banner_300x300{300, 300},
        Banner_320x50{320, 50}, Banner_320x100{320, 100}, Banner_400x240{400, 240}, Banner_728x90{728, 90},
        Flexible{-1, -1};

    void OnCreate() override;
    // Makes the plugin instance and hands it the key. Calls made before it log an error and return
    // 0.
    void Init(const std::string& apiKey);
    // The plugin's report "OnBannerLoaded" raises BannerLoaded, and so on.
    void OnMessage(const std::string& message, const std::string& argument = "");  // spare

    // Whether a new banner is loaded again and again.
    bool EnableBannerRefresh = false;
    // Reads EnableBannerRefresh once, so set the flag before this call. It creates the banner
    // without loading it; LoadBanner has to follow.
    void CreateBanner(const std::string& bannerId, AdPosition position, AdSize size);
    void LoadBanner() { Call("loadBanner"); }
    void ShowBanner() { Call("showBanner"); }
    void HideBanner() { Call("hideBanner"); }
    void DestroyBanner() { Call("destroyBanner"); }
    int GetBannerHeight() const { return Call("getBannerHeight"); }                  // spare
    int GetBannerHeightInPixels() const { return Call("getBannerHeightInPixels"); }  // spare
    int GetBannerWidth() const { return Call("getBannerWidth"); }                    // spare
    int GetBannerWidthInPixels() const { return Call("getBannerWidthInPixels"); }    // spare
    Engine::Event<> BannerLoaded, BannerOpened, BannerClosed, BannerLeftApplication;
    Engine::Event<const std::string&> BannerFailedToLoad;

    void CreateInterstitial(const std::string& interstitialId) { Call("createInterstitial", {interstitialId}); }
    void LoadInterstitial() { Call("loadInterstitial"); }
    // The plugin answers with a number, and anything but 0 counts as ready.
    bool InterstitialReady() const { return Call("interstitialReady"); }
    void ShowInterstitial();
    void DestroyInterstitial() { Call("destroyInterstitial"); }
    Engine::Event<> InterstitialLoaded, InterstitialOpened, InterstitialClosed, InterstitialLeftApplication,
        InterstitialShown, InterstitialDismissed;
    Engine::Event<const std::string&> InterstitialFailedToLoad;

private:
    int32_t Call(const std::string& method, const std::vector<YandexPlugin::Argument>& arguments = {}) const;
    Engine::Routine RefreshBanner();

    // Whether Init got a plugin instance; Call checks it each time, and without it CreateBanner
    // starts no refresh.
    bool _hasPlugin = false;
};

}  // namespace Vantor::Cubora
