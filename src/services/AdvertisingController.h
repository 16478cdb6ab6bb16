#pragma once
#include <functional>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

// Decides when advertisements are shown.
class AdvertisingController {
public:
    Engine::Event<> OnBannerAppearingChanged;

    static AdvertisingController& Instance();

    bool IsBannerShown() const;
    void TurnOnInterstitial();
    // The callback comes in any case, after the advertisement when there is one.
    void ShowWithTimeCheckInterstitial(bool ignoreTimer, std::function<void()> callback = nullptr);
};

}  // namespace Vantor::Cubora
