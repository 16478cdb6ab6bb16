/*
 * Runs the second ad network on top of YandexAdsProxy. Start finds or makes the proxy; Activate,
 * on connection, subscribes to its events and then creates and loads the allowed formats;
 * Deactivate takes this down when the connection goes. The proxy's events are passed on as those
 * of IAdvertising. Meanwhile _bannerReady follows whether a banner is loaded, and _nextLoad holds
 * back the retry after a failed interstitial.
 */
#include "services/advertising/YandexWrapper.h"

#include <cmath>

#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "network/webapi/records/SettingsRecords.h"
#include "services/advertising/YandexAdsProxy.h"
#include "services/outside/ServiceKeys.h"

namespace Vantor::Cubora {

AdvertisingType YandexWrapper::AdvertisingType() const {
    return AdvertisingType::Yandex;
}

void YandexWrapper::Start(AdvertisingFormats allowed) {
    _allowed = allowed;
    _wrapper = Engine::Scenes::FindFirst<YandexAdsProxy>();
    // A proxy that is already there is used as it is, without a second Init.
    if (_wrapper) return;
    _wrapper = Engine::SceneObject::Create(YandexAdsProxy::ObjectName)->AddComponent<YandexAdsProxy>();
    _wrapper->Init(ServiceKeys::Get().YandexKey);
}

void YandexWrapper::Activate() {
    if (!_wrapper) return;
    if (_allowed.banner) ActivateBanner();
    if (_allowed.interstitial) ActivateInterstitial();
}

void YandexWrapper::Deactivate() {
    if (!_wrapper) return;
    DropSubscriptions();
    // A retry still waiting would otherwise create a new interstitial after the one below is
    // destroyed.
    _nextLoad.Cancel();
    _bannerReady = false;
    if (_allowed.banner) _wrapper->DestroyBanner();
    if (_allowed.interstitial) _wrapper->DestroyInterstitial();
}

// --- The banner

float YandexWrapper::GetScreenDiagonal() {
    // Pixels divided by dots per inch give inches: a screen of 1080 by 1920 has a diagonal of
    // about 2203 pixels, which at 440 dpi is about 5 inches.
    return std::hypot(float(Engine::Device::ScreenWidth()), float(Engine::Device::ScreenHeight())) /
           Engine::Device::Dpi();
}

void YandexWrapper::ActivateBanner() {
    // Set before CreateBanner, which reads it to decide whether to start the refresh.
    _wrapper->EnableBannerRefresh = true;
    _wrapper->BannerLoaded.Add(this, [this] {
        _bannerReady = true;
        BannerLoaded.Raise();
    });
    _wrapper->BannerOpened.Add(this, BannerOpened.Weak());
    _wrapper->BannerClosed.Add(this, [this] {
        BannerClosed.Raise();
        _bannerReady = false;
    });
    const ServiceKeys& keys = ServiceKeys::Get();
    // A diagonal of exactly TabletInches counts as a tablet, which gets its own banner id and the
    // 728 by 90 size.
    const bool isPhone = GetScreenDiagonal() < TabletInches;
    _wrapper->CreateBanner(isPhone ? keys.MobileBannerId : keys.TabletBannerId, AdPosition::Top,
                           isPhone ? YandexAdsProxy::Banner_320x50 : YandexAdsProxy::Banner_728x90);
    _wrapper->LoadBanner();
}

bool YandexWrapper::ShowBanner(bool forced) {
    // Also without a banner, or the next one would stay hidden.
    if (forced) _preventToShow = false;
    if (!_wrapper || !_bannerReady || _preventToShow) return false;
    _wrapper->ShowBanner();
    BannerShowed.Raise();
    return true;
}

void YandexWrapper::HideBanner(bool preventToShow) {
    if (!_wrapper) return;
    _preventToShow |= preventToShow;
    _wrapper->HideBanner();
}

// --- Interstitials

void YandexWrapper::ActivateInterstitial() {
    _wrapper->InterstitialLoaded.Add(this, InterstitialLoaded.Weak());
    _wrapper->InterstitialOpened.Add(this, InterstitialOpened.Weak());
    // A dismissed interstitial is spent, so a new one is created and loaded once the closing has
    // been announced.
    _wrapper->InterstitialDismissed.Add(this, [this] {
        InterstitialClosed.Raise();
        ReplaceInterstitial();
    });
    _wrapper->InterstitialFailedToLoad.Add(this, [this](const std::string&) {
        // The pause keeps repeated failures from turning into a rapid loop of loads. Start
        // replaces a retry that still waits, so at most one is pending.
        _nextLoad.Start(SecondsAfterAFailedLoad, [this] { ReplaceInterstitial(); });
    });
    LoadNewInterstitial();
}

void YandexWrapper::LoadNewInterstitial() {
    _wrapper->CreateInterstitial(ServiceKeys::Get().InterstitialId);
    _wrapper->LoadInterstitial();
}

// Reached after a dismissal and after the delay. The old interstitial is destroyed before the next
// is created.
void YandexWrapper::ReplaceInterstitial() {
    if (!_wrapper) return;
    _wrapper->DestroyInterstitial();
    LoadNewInterstitial();
}

bool YandexWrapper::InterstitialReady() const {
    return _wrapper && _wrapper->InterstitialReady();
}

void YandexWrapper::ShowInterstitial() {
    // InterstitialReady also covers a missing proxy, so _wrapper needs no check of its own here.
    if (InterstitialReady()) _wrapper->ShowInterstitial();
}

}  // namespace Vantor::Cubora
