/*
 * Turns method calls into named calls of the Yandex ads plugin, and the plugin's named messages
 * back into events. Init has to come first, because Call reaches the plugin only once its instance
 * has been made. A banner may also get a routine that loads it again at a fixed interval.
 */
#include "services/advertising/YandexAdsProxy.h"

#include "engine/core/SceneObject.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(YandexAdsProxy);

// Messages that carry no argument. The two load failures pass on a text, so OnMessage handles them
// before it searches here; a name found in neither place raises nothing.
static constexpr std::pair<std::string_view, Engine::Event<> YandexAdsProxy::*> EventsOfMessages[] = {
    {"OnBannerLoaded", &YandexAdsProxy::BannerLoaded},
    {"OnBannerOpened", &YandexAdsProxy::BannerOpened},
    {"OnBannerClosed", &YandexAdsProxy::BannerClosed},
    {"OnBannerLeftApplication", &YandexAdsProxy::BannerLeftApplication},
    {"OnInterstitialLoaded", &YandexAdsProxy::InterstitialLoaded},
    {"OnInterstitialOpened", &YandexAdsProxy::InterstitialOpened},
    {"OnInterstitialClosed", &YandexAdsProxy::InterstitialClosed},
    {"OnInterstitialLeftApplication", &YandexAdsProxy::InterstitialLeftApplication},
    {"OnInterstitialShown", &YandexAdsProxy::InterstitialShown},
    {"OnInterstitialDismissed", &YandexAdsProxy::InterstitialDismissed},
};

void YandexAdsProxy::OnCreate() {
    GetObject().SetName(ObjectName);
    // YandexWrapper::Start looks for an existing proxy and then skips Init, so the object has to
    // outlast scene changes.
    GetObject().KeepAcrossScenes();
}

void YandexAdsProxy::Init(const std::string& apiKey) {
    _hasPlugin = YandexPlugin::Get().CreateInstance("com.vantorgames.yandexadsplugin.Wrapper");
    Call("initialize", {apiKey});
}

int32_t YandexAdsProxy::Call(const std::string& method, const std::vector<YandexPlugin::Argument>& arguments) const {
    if (_hasPlugin) return YandexPlugin::Get().Call(method, arguments);
    DebugVantor::LogError("Yandex ads plugin is not initialized");
    // Zero makes InterstitialReady false and the banner's sizes 0 when there is no plugin.
    return 0;
}

void YandexAdsProxy::OnMessage(const std::string& message, const std::string& argument) {
    if (message == "OnBannerFailedToLoad") return BannerFailedToLoad.Raise(argument);
    if (message == "OnInterstitialFailedToLoad") return InterstitialFailedToLoad.Raise(argument);
    for (const auto& [name, event] : EventsOfMessages) {
        if (message == name) (this->*event).Raise();
    }
}

void YandexAdsProxy::CreateBanner(const std::string& bannerId, AdPosition position, AdSize size) {
    // Ends the refresh of an earlier banner; otherwise two routines would run and load twice in
    // each interval.
    StopAllRoutines();
    if (EnableBannerRefresh && _hasPlugin) StartRoutine(RefreshBanner());
    Call("createBanner", {bannerId, int32_t(position), size.Width, size.Height});
}

Engine::Routine YandexAdsProxy::RefreshBanner() {
    while (true) {
        // The wait comes first, so the first load is left to whoever created the banner.
        co_yield Engine::Seconds{BannerRefreshTime};
        LoadBanner();
    }
}

void YandexAdsProxy::ShowInterstitial() {
    if (InterstitialReady()) Call("showInterstitial");
}

}  // namespace Vantor::Cubora
