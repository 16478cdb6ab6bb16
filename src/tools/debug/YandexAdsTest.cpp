/*
 * Connects a panel of buttons and two lines of text to a YandexAdsProxy. OnStart makes the proxy,
 * subscribes to its events, creates a banner and an interstitial, and binds the buttons last. From
 * then on a press calls a method of the proxy, and the proxy's events come back as text.
 */
#include "tools/debug/YandexAdsTest.h"

#include "engine/core/Scenes.h"
#include "services/advertising/YandexAdsProxy.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(YandexAdsTest);

void YandexAdsTest::Fields(Engine::FieldList& fields) {
    fields("apiKey", ApiKey)("bannerText", _bannerText)("interstitialText", _interstitialText);
    fields("loadBanner", _loadBanner)("showBanner", _showBanner)("hideBanner", _hideBanner);
    fields("destroyBanner", _destroyBanner)("loadInterstitial", _loadInterstitial);
    fields("showInterstitial", _showInterstitial);
}

void YandexAdsTest::OnStart() {
    _wrapper = Engine::Scenes::FindFirst<YandexAdsProxy>();
    // With a proxy already in the scene the panel stays idle: no event is listened to and no
    // button is bound.
    if (_wrapper) return;  // the game's own is at work
    _wrapper = Engine::SceneObject::Create(YandexAdsProxy::ObjectName)->AddComponent<YandexAdsProxy>();
    _wrapper->Init(ApiKey);
    // Subscribed before the adverts are created, so that an event raised during creation reaches
    // the texts too.
    ListenToBanner();
    ListenToInterstitial();
    _wrapper->CreateBanner(BannerId, AdPosition::Top, YandexAdsProxy::Banner_728x90);
    _wrapper->CreateInterstitial(InterstitialId);
    _bannerText->SetText("Banner created");
    _interstitialText->SetText("Interstitial created");
    BindButtons();
}

void YandexAdsTest::ListenToBanner() {
    // Each handler takes a copy of `show`, since this local is gone by the time an event arrives.
    auto show = [this](const std::string& text) { _bannerText->SetText(text); };
    _wrapper->BannerLoaded.Add(this, [=] { show("Banner loaded"); });
    _wrapper->BannerOpened.Add(this, [=] { show("Banner opened"); });
    _wrapper->BannerClosed.Add(this, [=] { show("Banner closed"); });
    _wrapper->BannerFailedToLoad.Add(
        this, [=](const std::string& reason) { show("Banner failed to load. Reason " + reason); });
}

void YandexAdsTest::ListenToInterstitial() {
    auto show = [this](const std::string& text) { _interstitialText->SetText(text); };
    _wrapper->InterstitialLoaded.Add(this, [=] { show("Interstitial loaded"); });
    _wrapper->InterstitialFailedToLoad.Add(
        this, [=](const std::string& reason) { show("Interstitial failed to load. Reason " + reason); });
    _wrapper->InterstitialClosed.Add(this, [=, this] {
        show("Interstitial closed");
        // Closing one interstitial asks for the next at once, so the text can soon change again
        // without a press.
        _wrapper->LoadInterstitial();
    });
}

void YandexAdsTest::BindButtons() {
    // Pairs each button with the proxy's method that it calls; a new button needs only a row here.
    // The template must fill all six references, as the loop uses them unchecked.
    const std::pair<Engine::Button*, void (YandexAdsProxy::*)()> buttons[] = {
        {_loadBanner.Get(), &YandexAdsProxy::LoadBanner},
        {_showBanner.Get(), &YandexAdsProxy::ShowBanner},
        {_hideBanner.Get(), &YandexAdsProxy::HideBanner},
        {_destroyBanner.Get(), &YandexAdsProxy::DestroyBanner},
        {_loadInterstitial.Get(), &YandexAdsProxy::LoadInterstitial},
        {_showInterstitial.Get(), &YandexAdsProxy::ShowInterstitial}};
    // `act` is copied into the handler because the table ends with this method, while `_wrapper`
    // is looked up at the time of the press.
    for (const auto& [button, act] : buttons) button->clicked.Add(this, [this, act = act] { (*_wrapper.*act)(); });
}

}  // namespace Vantor::Cubora
