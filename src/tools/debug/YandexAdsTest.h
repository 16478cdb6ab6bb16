#pragma once
#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

class YandexAdsProxy;

// Tries the second advertising network by hand, with its demonstration adverts. Its template is "UI/Debug/AdsTest",
// whose field `apiKey` wants the key of an account.
class YandexAdsTest : public Engine::Component {
public:
    static constexpr const char *BannerId = "R-M-DEMO-728x90", *InterstitialId = "R-M-DEMO-480x320";

    void Fields(Engine::FieldList& fields) override;
    void OnStart() override;

private:
    void ListenToBanner();
    void ListenToInterstitial();
    void BindButtons();

    std::string ApiKey;
    Engine::Ref<Engine::Text> _bannerText, _interstitialText;
    Engine::Ref<Engine::Button> _loadBanner, _showBanner, _hideBanner, _destroyBanner;
    Engine::Ref<Engine::Button> _loadInterstitial, _showInterstitial;
    Engine::Ref<YandexAdsProxy> _wrapper;
};

}  // namespace Vantor::Cubora
