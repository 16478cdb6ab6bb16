/*
 * Lets the player size the marker's box with buttons, shows its measures each frame and captures
 * the blueprint inside it. Opening starts the camera's make mode; accepting passes the capture on
 * to the naming panel as its options.
 */
#include "ui/blueprints/MakeBlueprintPanel.h"

#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "frame/texts/Localized.h"
#include "player/avatar/input/MakeBlueprintControlButtons.h"
#include "services/FirebaseAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintOptions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MakeBlueprintPanel);

void MakeBlueprintPanel::Fields(Engine::FieldList& fields) {
    BlueprintCameraPanel::Fields(fields);
    fields("sizeButtons", _sizeButtons)("acceptButton", _acceptButton)("sizeText", _sizeText);
}

void MakeBlueprintPanel::OnCreate() {
    BlueprintCameraPanel::OnCreate();
    _acceptButton->clicked.Add(this, &MakeBlueprintPanel::Make);
    _sizeButtons->ChangeSizeDown.Add(this, &MakeBlueprintPanel::OnChangeSizeDown);
}

void MakeBlueprintPanel::Open(PanelOptionsPtr options) {
    BlueprintCameraPanel::Open(std::move(options));
    Camera().StartMake();
    FirebaseAnalyticsController::Instance().SetBlueprintMakeStartTime();
}

void MakeBlueprintPanel::OnCancelled() {
    FirebaseAnalyticsController::Instance().SendBlueprintMakeFinish(0, "Cancel");
}

// Height has its own call; for the ground the sum picks out the one component that isn't zero, and
// the flag says whether it was x. So (0, 0, -1) becomes SizeXZ(-1, false).
void MakeBlueprintPanel::OnChangeSizeDown(Vector3i delta) {
    if (delta.y != 0)
        Marker().SizeY(delta.y);
    else
        Marker().SizeXZ(delta.x + delta.z, delta.x != 0);
}

// What is width and what is depth changes as the camera turns.
void MakeBlueprintPanel::OnUpdate() {
    const Vector3i size = Marker().SizeInView();
    // Height goes last: a size of x 5, y 9, z 7 reads 5 × 7 × 9.
    _sizeText->SetText(fmt::format("{} × {} × {}", size.x, size.z, size.y));
}

void MakeBlueprintPanel::Make() {
    if (!Marker().Valid()) return;
    auto blueprint = Marker().CaptureBlueprint();
    // A box without solid blocks is refused before the naming panel opens.
    if (blueprint->GetSolidBlocksCount() == 0)
        return UIManager::Instance().ShowAlert(Localized(UIElement::BlueprintBlockCountCantBeEmpty));
    UIManager::Instance().Show(PanelType::SetBlueprintNamePanel, std::make_shared<BlueprintOptions>(blueprint));
}

}  // namespace Vantor::Cubora
