/*
 * Answers advertising requests with fixed results: apart from Instance, the methods pass their own
 * names to Pending, and the queries then return false. Callers share the single controller that
 * Instance hands out. The method that takes a callback still schedules it, so a caller that
 * continues from there is not left waiting.
 */
#include "services/AdvertisingController.h"

#include "engine/core/Engine.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

AdvertisingController& AdvertisingController::Instance() {
    // Built on the first call; C++ guarantees that concurrent first calls construct it once.
    static AdvertisingController instance;
    return instance;
}
bool AdvertisingController::IsBannerShown() const {
    Pending("AdvertisingController::IsBannerShown");
    return false;
}
void AdvertisingController::TurnOnInterstitial() {
    Pending("AdvertisingController::TurnOnInterstitial");
}
void AdvertisingController::ShowWithTimeCheckInterstitial(bool, std::function<void()> callback) {
    Pending("AdvertisingController::ShowWithTimeCheckInterstitial");
    // An empty function is skipped, because invoking one would throw std::bad_function_call.
    if (callback) Engine::RunOnMain(std::move(callback));
}
void AdvertisingController::Init(AdvertisingFormats) {
    Pending("AdvertisingController::Init");
}
bool AdvertisingController::ShowInterstitial(bool) {
    Pending("AdvertisingController::ShowInterstitial");
    return {};
}
bool AdvertisingController::IsRewardedVideoReady() const {
    Pending("AdvertisingController::IsRewardedVideoReady");
    return {};
}
bool AdvertisingController::IsRewardedVideoEnabled() const {
    Pending("AdvertisingController::IsRewardedVideoEnabled");
    return {};
}
bool AdvertisingController::CanShowRewardVideo() const {
    Pending("AdvertisingController::CanShowRewardVideo");
    return {};
}

void AdvertisingController::OnApplicationPause(bool) {
    Pending("AdvertisingController::OnApplicationPause");
}

void AdvertisingController::Destroy() {
    Pending("AdvertisingController::Destroy");
}

}  // namespace Vantor::Cubora
