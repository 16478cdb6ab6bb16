/*
 * Shared base for panels that steer the blueprint camera. Open connects the panel's move controls
 * to the player's input, and Close disconnects them and switches the camera off. Leaving by either
 * back control is reported through OnCancelled.
 */
#include "ui/blueprints/BlueprintCameraPanel.h"

#include "blueprints/camera/IBlueprintCameraController.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/IInputController.h"
#include "player/avatar/input/IMoveContolButtons.h"
#include "player/avatar/input/MoveControlButtonsBase.h"

namespace Vantor::Cubora {

IBlueprintCameraController& BlueprintCameraPanel::Camera() {
    return *IServiceLocator::Current().BlueprintCamera();
}

IBlueprintMarker& BlueprintCameraPanel::Marker() {
    return Engine::Need(Camera().Marker());
}

// Null once the player has left.
static IMoveContolButtons* InputButtons() {
    return dynamic_cast<IMoveContolButtons*>(&*IServiceLocator::Current().InputController());
}

void BlueprintCameraPanel::Fields(Engine::FieldList& fields) {
    fields("controls", _controls)("backButton", _backButton);
}

void BlueprintCameraPanel::OnCreate() {
    _backButton->clicked.Add(this, [this] {
        if (!SystemBackButtonEnabled()) return;
        OnCancelled();
        GoBack();
    });
}

void BlueprintCameraPanel::Open(PanelOptionsPtr options) {
    // Opening again while open must not subscribe the controls twice.
    if (!IsOpen()) Engine::Need(InputButtons()).Subscribe(*_controls);
    Panel::Open(std::move(options));
}

void BlueprintCameraPanel::Close(bool bySystemButton) {
    // It is closed once more when it is dropped from the way back, and the camera is another panel's by then.
    if (!IsOpen()) return;
    Panel::Close(bySystemButton);
    Camera().Disable();
    // A button still held at closing would otherwise stay pressed at the next opening.
    _controls->ResetButtonsState();
    if (IMoveContolButtons* input = InputButtons()) input->Unsubscribe(*_controls);
    // Just for the device's key, since the button on the screen calls OnCancelled itself before it
    // goes back.
    if (bySystemButton) OnCancelled();
}

}  // namespace Vantor::Cubora
