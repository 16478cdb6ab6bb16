/*
 * Takes a new blueprint through two steps on one panel: first the player turns and zooms the
 * snapshot camera, then types a name. Swipes reach the camera through the swipe controller until
 * the view is accepted, which swaps the screenshot group for the name group. An accepted name is
 * written to the blueprint, which is serialized before its picture is taken, and then the panel is
 * left with a message. The blueprint held by the panel also serves as the guard: once it is handed
 * over or the panel closes, accepting a name does nothing.
 */
#include "ui/blueprints/SetBlueprintNamePanel.h"

#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "engine/graphics/Camera.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/texts/Localized.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/ScreenshotCamera.h"
#include "player/avatar/input/IControllable.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/types/Guid.h"
#include "shared/util/Utils.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SetBlueprintNamePanel);

static IBlueprintCameraController& SnapshotCamera() {
    return *IServiceLocator::Current().BlueprintCamera();
}

// What follows a "$" in a name isn't shown.
static std::string WithoutForbiddenChars(std::string name) {
    // Each forbidden character becomes a space and the ends are trimmed afterwards, so "a/b" gives
    // "a b", while "/" alone gives an empty name.
    std::ranges::replace_if(
        name, [](char c) { return c == '/' || c == '\0' || c == '$'; }, ' ');
    return std::string(Orbweave::Utils::Trim(name));
}

void SetBlueprintNamePanel::Fields(Engine::FieldList& fields) {
    fields("acceptScreenshotButton", _acceptScreenshotButton)("acceptNameButton", _acceptNameButton);
    fields("screenshotGroup", _screenshotGroup)("nameGroup", _nameGroup)("nameInputField", _nameInputField);
    fields("picture", _cameraHudSnapshotRenderTarget)("swipeData", _swipeData);
}

void SetBlueprintNamePanel::OnCreate() {
    _acceptScreenshotButton->clicked.Add(this, &SetBlueprintNamePanel::AcceptScreenshot);
    _acceptNameButton->clicked.Add(this, &SetBlueprintNamePanel::AcceptName);
    _nameInputField->submitted.Add(this, &SetBlueprintNamePanel::AcceptName);
    // The tilt is only stored here. The next horizontal change sends both in one Look and sets the
    // tilt back to 0, so that it isn't applied twice.
    _swipeController.VerticalRotationChanged.Add(this, [this](float tilt) { _lookDeltaY = tilt; });
    _swipeController.HorizontalRotationChanged.Add(this, [this](float turn) {
        SnapshotCamera().Controls().Look({-turn, std::exchange(_lookDeltaY, 0)});
    });
    // Only the direction counts, not the amount: 0.3 zooms by 1, while 0 or less zooms by -1.
    _swipeController.ZoomChanged.Add(this, [](float zoom) { SnapshotCamera().Zoom(zoom > 0 ? 1 : -1); });
}

void SetBlueprintNamePanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const auto given = Options<BlueprintOptions>();
    // Without options the blueprint is null, and AcceptName then returns at once.
    _blueprint = given ? given->Blueprint : nullptr;
    _cameraHudSnapshotRenderTarget->SetTexture(SnapshotCamera().EnableSnapshotCamera());
    _screenshotGroup->SetActive(true);
    _nameGroup->SetActive(false);
    _nameInputField->SetText("");
    _swipeController.Enable();
}

void SetBlueprintNamePanel::Close(bool bySystemButton) {
    Panel::Close(bySystemButton);
    IServiceLocator::Current().DayNightTime()->ChangeAlwaysDayTmp(false);
    SnapshotCamera().Disable();
    _swipeController.Disable();
    _blueprint = nullptr;
}

void SetBlueprintNamePanel::OnPointerDown(Engine::PointerEvent&) {
    _swipeController.OnPointerDown();
}

void SetBlueprintNamePanel::OnDrag(Engine::PointerEvent& event) {
    _swipeController.OnDrag(event.dragging, event.delta);
}

void SetBlueprintNamePanel::AcceptScreenshot() {
    // The swipe controller goes off before the name is typed, so swipes no longer change the view
    // that was accepted. The picture itself is taken only after saving.
    _swipeController.OnReset();
    _swipeController.DisableZoom();
    _swipeController.Disable();
    _screenshotGroup->SetActive(false);
    _nameGroup->SetActive(true);
    _nameInputField->Activate();
}

void SetBlueprintNamePanel::AcceptName() {
    if (!_blueprint) return;
    const std::string name(Orbweave::Utils::Trim(_nameInputField->GetText()));
    if (name.empty()) return UIManager::Instance().ShowAlert(Localized(UIElement::NameCantBeEmpty));
    // A corrected name isn't saved at once. It is put into the field for the player to see and
    // accept again; if nothing was left of it, the next try ends at the check for an empty name.
    if (const std::string allowed = WithoutForbiddenChars(name); allowed != name) {
        _nameInputField->SetText(allowed);
        return UIManager::Instance().ShowAlert(Localized(UIElement::BlueprintNameWasCorrected));
    }

    // Emptying the field makes a second tap or submit return at the top while the routine is still
    // running. The local pointer keeps the blueprint alive, even if Close clears the panel's own.
    const std::shared_ptr<Blueprint> blueprint = std::exchange(_blueprint, nullptr);
    blueprint->SetName(name);
    blueprint->LocalId = Guid::NewGuid().ToString();
    blueprint->SharedInfo.Category = BlueprintShop::LocalCategory;
    if (blueprint->Serialize(false).Success) {
        StartRoutine(SaveScreenshotAndClose(blueprint));
    } else {
        // A save that failed may have left something behind, so the blueprint is deleted before
        // leaving, and no picture is taken.
        blueprint->Delete(false);
        LeaveWith(Localized(UIElement::MadeBlueprintSaveFailed));
    }
}

Engine::Routine SetBlueprintNamePanel::SaveScreenshotAndClose(std::shared_ptr<Blueprint> blueprint) {
    ScreenshotCamera& photographer =
        Engine::Need(IServiceLocator::Current().LocalPlayer()->Camera()->ScreenshotCamera());
    // As a task of its own, a picture that can't be written costs only itself.
    const Task picture(photographer.SaveScreenshotBlueprint(blueprint->Uid(), SnapshotCamera().Camera()));
    // Leaving has to wait for the picture, because Close disables the snapshot camera it is taken
    // with.
    co_yield picture;
    LeaveWith(Localized(UIElement::MadeBlueprintCongratulationText, blueprint->Name()));
    FirebaseAnalyticsController::Instance().SendBlueprintMakeFinish(blueprint->GetSolidBlocksCount(), "Completed");
}

// Back past the panel with the box.
void SetBlueprintNamePanel::LeaveWith(std::string message) {
    // The skip comes before GoBack because it changes where GoBack leads.
    UIManager::Instance().SkipPreviousPanel();
    GoBack();
    Menus::ShowPopUp(std::move(message));
}

}  // namespace Vantor::Cubora
