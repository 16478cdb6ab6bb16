/*
 * Lets the player place a chosen blueprint with the marker, either as a plan to build by hand or,
 * for coins, as a finished building. Both ways first ask whether building is possible here and
 * then go through AskBeforeReplacing, which gets the step to take next as a member pointer. The
 * paid way locks the controls while _request runs, and finishes in OnBought.
 */
#include "ui/blueprints/PlaceBlueprintPanel.h"

#include "blueprints/BlueprintAnimation.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/IInputController.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlaceBlueprintPanel);

void PlaceBlueprintPanel::Fields(Engine::FieldList& fields) {
    BlueprintCameraPanel::Fields(fields);
    fields("instantPlaceButton", _instantPlaceButton)("instantPlaceCostText", _instantPlaceCostText);
    fields("acceptButton", _acceptButton)("rotateButton", _rotateButton);
}

void PlaceBlueprintPanel::OnCreate() {
    BlueprintCameraPanel::OnCreate();
    _instantPlaceButton->clicked.Add(this, &PlaceBlueprintPanel::PlaceAtOnce);
    _acceptButton->clicked.Add(this, &PlaceBlueprintPanel::PlaceByHand);
    _rotateButton->clicked.Add(this, [] { Marker().Rotate(); });
    _instantPlaceCostText->SetText(std::to_string(Blueprint::InstantPlacePrice));
}

void PlaceBlueprintPanel::Open(PanelOptionsPtr options) {
    BlueprintCameraPanel::Open(std::move(options));
    // Needed before the camera starts and the reports are sent, and kept for the later steps and
    // for OnCancelled.
    _blueprint = Engine::Need(Options<PlaceBlueprintOptions>().get()).Blueprint;
    Camera().StartPlace(*_blueprint);
    Menus::SetShown(*_instantPlaceButton, Menus::HasServer());
    // An answer that comes after closing is ignored, so controls locked by an earlier purchase are
    // released here.
    SetBuying(false);
    GameAnalyticsController::Instance().SendBlueprintEnterPlaceMode();
    FirebaseAnalyticsController::Instance().SendBlueprintPlaceStart(_blueprint->SharedInfo.Category, _blueprint->Uid(),
                                                                    _blueprint->GetSolidBlocksCount());
}

void PlaceBlueprintPanel::Close(bool bySystemButton) {
    // Ends a purchase that is still under way, so that it doesn't outlast the panel.
    BlueprintShop::EndRequest(_request);
    BlueprintCameraPanel::Close(bySystemButton);
}

void PlaceBlueprintPanel::OnCancelled() {
    FirebaseAnalyticsController::Instance().SendBlueprintPlaceFinish(_blueprint->SharedInfo.Category, _blueprint->Uid(),
                                                                     "Cancel", _blueprint->GetSolidBlocksCount());
    GameAnalyticsController::Instance().SendBlueprintCancelPlaceMode();
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
}

// Tells the player when the answer is no.
bool PlaceBlueprintPanel::CanBuildHere() const {
    if (Marker().Valid() && IServiceLocator::Current().LocalPlayer()->IsCanWrite) return true;
    UIManager::Instance().ShowAlert(Localized(UIElement::CannotBuildHere));
    return false;
}

// What somebody has built here isn't taken away without a word.
void PlaceBlueprintPanel::AskBeforeReplacing(void (PlaceBlueprintPanel::*place)()) {
    if (!Marker().CoversBuildings()) return (this->*place)();
    Menus::AskToDelete(Localized(UIElement::BlueprintReplaces), [this, place] {
        // Leaves the question before the step runs, since BuildPlan goes back once more on its
        // own.
        GoBack();
        (this->*place)();
    });
}

void PlaceBlueprintPanel::PlaceByHand() {
    if (CanBuildHere()) AskBeforeReplacing(&PlaceBlueprintPanel::BuildPlan);
}

void PlaceBlueprintPanel::BuildPlan() {
    // With false the blueprint is left to be built by hand; OnBought passes true for the finished
    // building.
    Camera().FinishPlace(_blueprint, false);
    GoBack();
    AdvertisingController::Instance().ShowWithTimeCheckInterstitial(false);
}

void PlaceBlueprintPanel::PlaceAtOnce() {
    if (!CanBuildHere() || Engine::Need(Camera().Animation()).IsBusy()) return;
    // Whether the player can pay is settled before the question about replacing, so nobody agrees
    // to a loss and is then turned down for want of coins.
    if (BlueprintShop::CanPayInstantBuild()) AskBeforeReplacing(&PlaceBlueprintPanel::Buy);
}

void PlaceBlueprintPanel::Buy() {
    SetBuying(true);
    const Engine::Ref self(this);
    _request = BlueprintShop::BuyInstantBuild(
        [self](int coinsSpent) {
            // The panel may be destroyed or closed before the answer comes, hence both tests.
            if (self && self->IsOpen()) self->OnBought(coinsSpent);
        },
        [self] {
            if (self && self->IsOpen()) self->SetBuying(false);
        });
}

// The marker stays on the spot that is being paid for.
void PlaceBlueprintPanel::SetBuying(bool buying) {
    _isBuying = buying;
    // Rotating is locked along with the two ways of placing, as it would change what is being paid
    // for.
    for (const auto& button : {_instantPlaceButton, _acceptButton, _rotateButton}) button->SetInteractable(!buying);
    IServiceLocator::Current().InputController()->SetInGameplay(!buying);
}

void PlaceBlueprintPanel::OnBought(int coinsSpent) {
    FirebaseAnalyticsController::Instance().SendCoinsSpentBlueprint(coinsSpent, _blueprint->Uid(),
                                                                    BlueprintPurchaseType::InstantBuild);
    _isBuying = false;
    // The animation opens its own panel in place of this one.
    Camera().FinishPlace(_blueprint, true);
    // If the animation's panel has already taken over, going back would leave that one instead.
    if (IsOpen()) GoBack();
}

}  // namespace Vantor::Cubora
