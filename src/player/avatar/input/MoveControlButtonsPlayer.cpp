/*
 * Adds jumping, flying, sneaking and an optional joystick to the direction buttons. Jump and
 * joystick keep a held flag, from which OnUpdate raises an event in every frame.
 */
#include "player/avatar/input/MoveControlButtonsPlayer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(MoveControlButtonsPlayer);

void MoveControlButtonsPlayer::Fields(Engine::FieldList& fields) {
    MoveControlButtonsBase::Fields(fields);
    fields("Sneaking", Sneaking)("Jump", Jump)("Fly", Fly).Optional("Joystick", Joystick);
}

void MoveControlButtonsPlayer::OnCreate() {
    MoveControlButtonsBase::OnCreate();
    if (Joystick) {
        Joystick->touchStart.Add(this, &MoveControlButtonsPlayer::RaiseJoystickDown);
        Joystick->touchEnd.Add(this, &MoveControlButtonsPlayer::RaiseJoystickUp);
    }
    // Sneaking and flying pass the pointer's events straight on and keep no flag, so they have no
    // event per frame and hiding the button raises no release.
    Wire(Sneaking, SneakDown.Weak(), SneakUp.Weak());
    Wire(
        Jump, [this] { RaiseJumpDown(); }, [this] { RaiseJumpUp(); });
    Wire(Fly, FlyButtonDown.Weak(), FlyButtonUp.Weak());
}

void MoveControlButtonsPlayer::OnUpdate() {
    MoveControlButtonsBase::OnUpdate();
    if (_joystickPressed) {
        JoystickPressed.Raise();
        if (!Joystick->GetObject().ActiveInHierarchy()) RaiseJoystickUp();
    }
    if (_jumpPressed) {
        JumpPressed.Raise();
        if (!Jump->GetObject().ActiveInHierarchy()) RaiseJumpUp();
    }
}

void MoveControlButtonsPlayer::ResetButtonsState() {
    MoveControlButtonsBase::ResetButtonsState();
    _joystickPressed = _jumpPressed = false;
}

void MoveControlButtonsPlayer::RaiseJumpDown() {
    // Set before the event, so a listener that resets the buttons has the last word.
    _jumpPressed = true;
    JumpDown.Raise();
}

void MoveControlButtonsPlayer::RaiseJumpUp() {
    // Only the first release after a press is told: once OnUpdate has released a hidden button, or
    // a reset has cleared it, the pointer going up stays silent.
    if (std::exchange(_jumpPressed, false)) JumpUp.Raise();
}

void MoveControlButtonsPlayer::RaiseJoystickDown() {
    _joystickPressed = true;
    JoystickDown.Raise();
}

void MoveControlButtonsPlayer::RaiseJoystickUp() {
    if (std::exchange(_joystickPressed, false)) JoystickUp.Raise();
}

}  // namespace Vantor::Cubora
