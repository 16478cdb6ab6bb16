/*
 * Drives the Appodeal plugin for the allowed ad formats. Start registers this object as the
 * listener for each of them and then initializes the plugin with the same set; from then on the
 * plugin's reports come in through OnReport, which raises the matching IAdvertising events. The
 * show methods do nothing before the base class counts as initialized. Banners also depend on
 * _bannerShown and _preventToShow, which ShowBanner and HideBanner keep between them.
 */
#include "services/advertising/AppodealWrapper.h"

#include "network/webapi/records/SettingsRecords.h"
#include "services/outside/ServiceKeys.h"

namespace Vantor::Cubora {

namespace {
using AdType = AppodealPlugin::AdType;
using AdReport = AppodealPlugin::Report;

// The network's other reports raise nothing.
constexpr struct {
    AdType type;
    AdReport report;
    Engine::Event<> IAdvertising::*event;
} EventsOfReports[] = {
    {AdType::Banner, AdReport::Loaded, &IAdvertising::BannerLoaded},
    {AdType::Banner, AdReport::Shown, &IAdvertising::BannerShowed},
    {AdType::Banner, AdReport::Clicked, &IAdvertising::BannerOpened},
    {AdType::Interstitial, AdReport::Shown, &IAdvertising::InterstitialOpened},
    {AdType::Interstitial, AdReport::Closed, &IAdvertising::InterstitialClosed},
    {AdType::Interstitial, AdReport::Clicked, &IAdvertising::InterstitialClicked},
    {AdType::RewardedVideo, AdReport::Loaded, &IAdvertising::RewardedVideoLoadeded},
    {AdType::RewardedVideo, AdReport::Shown, &IAdvertising::RewardedVideoShown},
    {AdType::RewardedVideo, AdReport::Finished, &IAdvertising::RewardedVideoWatched},
    {AdType::RewardedVideo, AdReport::Closed, &IAdvertising::RewardedVideoClosed},
    {AdType::RewardedVideo, AdReport::Clicked, &IAdvertising::RewardedVideoClicked},
};
}  // namespace

AppodealWrapper::~AppodealWrapper() {
    // Only types that went through Listen have their bit set, so only their listeners are taken
    // back. Without this the plugin would keep a pointer to a destroyed object.
    for (AdType type : {AdType::Banner, AdType::Interstitial, AdType::RewardedVideo}) {
        if (_adsForInitialization & type) Plugin().SetListener(type, nullptr);
    }
}

AdvertisingType AppodealWrapper::AdvertisingType() const {
    return AdvertisingType::Appodeal;
}

void AppodealWrapper::Start(AdvertisingFormats allowed) {
    if (allowed.banner) {
        Plugin().EnableSmartBanners();
        Listen(AdType::Banner);
    }
    if (allowed.interstitial) Listen(AdType::Interstitial);
    if (allowed.rewardedVideo) Listen(AdType::RewardedVideo);
    Plugin().DisableLocationPermissionCheck();
    Plugin().DisableNetwork("vungle");
    // Must follow the Listen calls, which fill the set: with banners and rewarded videos allowed,
    // it holds those two types and leaves interstitials out.
    Plugin().Initialize(ServiceKeys::Get().AppodealKey, _adsForInitialization);
}

void AppodealWrapper::Listen(AdType type) {
    _adsForInitialization |= type;
    Plugin().SetListener(type, this);
}

void AppodealWrapper::Activate() {
    OnResume();
    // Hiding clears _bannerShown, or ShowBanner would return at once. Both calls pass false, so a
    // banner hidden earlier with preventToShow stays hidden when the connection returns.
    HideBanner(false);
    ShowBanner(false);
}

void AppodealWrapper::OnResume() {
    if (Initialized()) Plugin().Resume(AdType::BannerTop);
}

bool AppodealWrapper::ShowBanner(bool forced) {
    if (!Initialized() || _bannerShown || (_preventToShow && !forced)) return false;
    // A forced call lifts the prevention even if no banner is ready yet, so a later unforced call
    // can show one.
    _preventToShow = false;
    if (!BannerReady()) return false;
    _bannerShown = true;
    Plugin().Show(AdType::BannerTop);
    return true;
}

void AppodealWrapper::HideBanner(bool preventToShow) {
    if (!Initialized()) return;
    // Combined with the old value, so hiding with false does not lift an earlier prevention.
    _preventToShow |= preventToShow;
    Plugin().Hide(AdType::Banner);
    _bannerShown = false;
}

void AppodealWrapper::ShowInterstitial() {
    // AdNotShown tells only of a ready ad that the plugin refused; when none is ready, the call
    // ends without an event.
    if (Initialized() && InterstitialReady() && !Plugin().Show(AdType::Interstitial)) AdNotShown.Raise();
}

void AppodealWrapper::ShowRewardedVideo() {
    if (Initialized() && VideoReady()) Plugin().Show(AdType::RewardedVideo);
}

void AppodealWrapper::OnReport(AdType type, AdReport report, bool finished) {
    for (const auto& row : EventsOfReports) {
        if (row.type == type && row.report == report) (this->*row.event).Raise();
    }
    if (report != AdReport::Closed) return;
    // The next interstitial is requested as soon as one closes, to have it ready for a later show.
    if (type == AdType::Interstitial) Plugin().Cache(type);
    // The loop has already raised RewardedVideoClosed, so listeners get the closing first and then
    // whether the video was finished.
    if (type == AdType::RewardedVideo) RewardedVideoFinished.Raise(finished);
}

}  // namespace Vantor::Cubora
