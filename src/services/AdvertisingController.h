#pragma once
#include <functional>

namespace Vantor::Cubora {

// Decides when advertisements are shown.
class AdvertisingController {
public:
    static AdvertisingController& Instance();

    bool IsBannerShown() const;
    void TurnOnInterstitial();
    // The callback comes in any case, after the advertisement when there is one.
    void ShowWithTimeCheckInterstitial(bool ignoreTimer, std::function<void()> callback = nullptr);
};

}  // namespace Vantor::Cubora
