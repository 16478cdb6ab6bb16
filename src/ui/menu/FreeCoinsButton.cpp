/*
 * Keeps the button's visibility in step with whether a rewarded video can be offered. Services of
 * the menu or the game being injected leads to Init, which checks once and then listens to
 * advertising and the connection; their ejection leads to DetachEvents. Each event runs the same
 * full check again, so no state is kept between them.
 */
#include "ui/menu/FreeCoinsButton.h"

#include "common/Utils.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/webapi/INetRoot.h"
#include "services/AdvertisingController.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FreeCoinsButton);

void FreeCoinsButton::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.InjectedMenu().Subscribe(this, &FreeCoinsButton::Init);
    locator.InjectedGame().Subscribe(this, &FreeCoinsButton::Init);
    locator.EjectedMenu().Subscribe(this, &FreeCoinsButton::DetachEvents);
    locator.EjectedGame().Subscribe(this, &FreeCoinsButton::DetachEvents);
    // Link hides the button itself if the panel doesn't exist; the later checks switch only its
    // parent and so don't bring it back.
    Menus::Link(*this, *_button, PanelType::RewardedVideoWatchPanel);
}

void FreeCoinsButton::Init() {
    // Takes whatever arguments a signal passes, so one handler fits them all.
    auto update = [this](auto...) { ActivateRewardedVideoButton(); };
    // The signals tell only of changes, so the present state is checked here.
    update();
    AdvertisingController& advertising = AdvertisingController::Instance();
    advertising.OnRewardVideoLoad.Add(&_offers, update);
    advertising.OnRewardVideoClosed.Add(&_offers, update);
    advertising.OnRewardVideoWatch.Add(&_offers, update);
    IServiceLocator::Current().Network()->NetRoot()->InternetConnectionStatusChanged.Add(&_offers, update);
}

void FreeCoinsButton::DetachEvents() {
    // Subscriptions made in OnStart belong to the component, not to _offers, and stay for the next
    // Init.
    _offers.DropSubscriptions();
}

void FreeCoinsButton::ActivateRewardedVideoButton() {
    IServiceLocator& locator = IServiceLocator::Current();
    const AdvertisingController& advertising = AdvertisingController::Instance();
    const bool offered = locator.Network()->NetRoot()->HasInternetConnection() && advertising.IsRewardedVideoReady() &&
                         advertising.IsRewardedVideoEnabled() && advertising.CanShowRewardVideo() &&
                         !Utils::IsMinigameWorld(locator.GameData()->WorldData.MultiplayerType);
    Menus::SetShown(*_button->GetTransform().Parent(), offered);
}

}  // namespace Vantor::Cubora
