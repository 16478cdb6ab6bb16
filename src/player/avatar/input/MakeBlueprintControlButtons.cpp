/*
 * Adds held-button handling for the size of a box to the direction buttons of the base class,
 * which each override calls first. SetHeld reports presses and releases, and OnUpdate repeats the
 * event while a button is held.
 */
#include "player/avatar/input/MakeBlueprintControlButtons.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MakeBlueprintControlButtons);

void MakeBlueprintControlButtons::Fields(Engine::FieldList& fields) {
    MoveControlButtonsBase::Fields(fields);
    for (SizeControl& control : _sizeControls) fields.Optional(control.field, control.button);
}

void MakeBlueprintControlButtons::OnCreate() {
    MoveControlButtonsBase::OnCreate();
    for (SizeControl& control : _sizeControls) {
        Wire(
            control.button, [this, &control] { SetHeld(control, true); },
            [this, &control] { SetHeld(control, false); });
    }
}

void MakeBlueprintControlButtons::SetHeld(SizeControl& control, bool held) {
    // A release is told only if the button was held, so a pointer lifted after a reset or after
    // the button was hidden raises nothing.
    if (std::exchange(control.held, held) || held) (held ? ChangeSizeDown : ChangeSizeUp).Raise(control.delta);
}

void MakeBlueprintControlButtons::OnUpdate() {
    MoveControlButtonsBase::OnUpdate();
    for (SizeControl& control : _sizeControls) {
        if (!control.held) continue;
        ChangeSizePressed.Raise(control.delta);
        // A button hidden while held is released here, without waiting for its pointer to go up.
        if (!control.button->GetObject().ActiveInHierarchy()) SetHeld(control, false);
    }
}

void MakeBlueprintControlButtons::ResetButtonsState() {
    MoveControlButtonsBase::ResetButtonsState();
    for (SizeControl& control : _sizeControls) control.held = false;
}

}  // namespace Vantor::Cubora
