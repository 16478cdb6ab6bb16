/*
 * Turns pointer events on buttons into direction events. OnCreate gathers the buttons into one
 * table and wires each; from then on SetPressed keeps the flag and reports changes, while OnUpdate
 * repeats the event for whatever is held.
 */
#include "player/avatar/input/MoveControlButtonsBase.h"

#include "player/avatar/input/PointerEventsHandler.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MoveControlButtonsBase);

void MoveControlButtonsBase::Fields(Engine::FieldList& fields) {
    fields.Optional("Forward", Forward).Optional("Back", Back).Optional("Left", Left).Optional("Right", Right);
    fields.Optional("UpRight", UpRight).Optional("UpLeft", UpLeft);
    fields.Optional("DownRight", DownRight).Optional("DownLeft", DownLeft);
    fields.Optional("Down", Down).Optional("Up", Up);
    fields("DiagonalButtonsDisabled", _diagonalButtonsDisabled);
}

void MoveControlButtonsBase::OnCreate() {
    // x is to the right and y forwards; diagonals are (1, 1) and the like, so they are longer than
    // 1.
    _controls = {{Forward, {0, 1}}, {Left, {-1, 0}}, {Right, {1, 0}}, {Back, {0, -1}}};
    if (!_diagonalButtonsDisabled)
        _controls.insert(_controls.end(),
                         {{UpRight, {1, 1}}, {UpLeft, {-1, 1}}, {DownRight, {1, -1}}, {DownLeft, {-1, -1}}});
    // A vertical value other than 0 marks these two, and SetPressed and OnUpdate choose the kind
    // of event by it.
    _controls.insert(_controls.end(), {{Down, {}, -1}, {Up, {}, 1}});
    // Wiring waits until the table is complete: the handlers keep references to its elements,
    // which a growing vector would leave dangling.
    for (Control& control : _controls)
        Wire(
            control.button, [this, &control] { SetPressed(control, true); },
            [this, &control] { SetPressed(control, false); });
}

void MoveControlButtonsBase::Wire(const ButtonRef& button, std::function<void()> down, std::function<void()> up) {
    const auto handler = button ? button->GetComponent<PointerEventsHandler>() : nullptr;
    // A button that is absent or has no handler is skipped; its control is never pressed, so
    // OnUpdate doesn't touch the empty reference.
    if (!handler) return;
    handler->PointerDown.Add(this, std::move(down));
    handler->PointerUp.Add(this, std::move(up));
}

void MoveControlButtonsBase::SetPressed(Control& control, bool pressed) {
    control.pressed = pressed;
    if (control.vertical)
        (pressed ? VerticalButtonDown : VerticalButtonUp).Raise(control.vertical);
    else
        (pressed ? MoveButtonDown : MoveButtonUp).Raise(control.move);
}

void MoveControlButtonsBase::OnUpdate() {
    for (Control& control : _controls) {
        if (!control.pressed) continue;
        if (control.vertical)
            VerticalButtonPressed.Raise(control.vertical);
        else
            MoveButtonPressed.Raise(control.move);
        // Checked after the event, so a button hidden while held gives one last pressed event and
        // then its release.
        if (!control.button->GetObject().ActiveInHierarchy()) SetPressed(control, false);
    }
}

void MoveControlButtonsBase::OnFocus(bool focused) {
    // A virtual call, so derived classes drop what they hold as well.
    if (!focused) ResetButtonsState();
}

void MoveControlButtonsBase::ResetButtonsState() {
    for (Control& control : _controls) control.pressed = false;
}

}  // namespace Vantor::Cubora
