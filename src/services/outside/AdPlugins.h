#pragma once
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "services/outside/OutsideService.h"

namespace Vantor::Cubora {

// The plugin of the first advertising network. Called on the main thread; it reports on any.
class AppodealPlugin : public OutsideService<AppodealPlugin> {
public:
    // The plugin's codes; those of the kinds add up to a mask.
    enum AdType { Interstitial = 3, Banner = 4, BannerTop = 16, RewardedVideo = 128 };
    enum class Report { Loaded, FailedToLoad, Shown, FailedToShow, Clicked, Finished, Closed, Expired };

    struct Listener {
        virtual ~Listener() = default;
        // `finished` comes with the closing of a rewarded video.
        virtual void OnReport(AdType type, Report report, bool finished) = 0;
    };

    // Null ends the reports of that kind.
    virtual void SetListener(AdType type, Listener* listener) {}
    virtual void EnableSmartBanners() {}
    virtual void DisableLocationPermissionCheck() {}
    virtual void DisableNetwork(const std::string& name) {}
    virtual void Initialize(const std::string& appKey, int mask) {}

    virtual bool IsLoaded(AdType type) { return false; }
    virtual bool CanShow(AdType type) { return false; }
    // False when it refuses at once.
    virtual bool Show(AdType type) { return false; }
    virtual void Hide(AdType type) {}
    // Loads the next one.
    virtual void Cache(AdType type) {}
    virtual void Resume(AdType type) {}
};

// The plugin of the second network, an object on the phone's side that is called by name. It reports to
// YandexAdsProxy::OnMessage. Main thread.
class YandexPlugin : public OutsideService<YandexPlugin> {
public:
    using Argument = std::variant<std::string, int32_t>;

    virtual bool CreateInstance(const std::string& className) { return false; }
    // Truths are 0 and 1.
    virtual int32_t Call(const std::string& method, const std::vector<Argument>& arguments) { return 0; }
};

}  // namespace Vantor::Cubora
