#pragma once
#include "engine/ui/Joystick.h"
#include "player/avatar/input/MoveControlButtonsBase.h"

namespace Vantor::Cubora {

// The player's controls on the screen: the direction buttons, and those for jumping, flying and sneaking.
class MoveControlButtonsPlayer : public MoveControlButtonsBase {
public:
    ButtonRef Sneaking, Jump, Fly;
    Engine::Ref<Engine::Joystick> Joystick;  // may be left out

    Engine::Event<> JumpDown, JumpPressed, JumpUp;
    Engine::Event<> SneakDown, SneakUp, FlyButtonDown, FlyButtonUp;
    Engine::Event<> JoystickDown, JoystickUp, JoystickPressed;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;
    void ResetButtonsState() override;

    void RaiseJumpDown();
    void RaiseJumpUp();
    void RaiseJoystickDown();
    void RaiseJoystickUp();

private:
    bool _joystickPressed = false, _jumpPressed = false;
};

}  // namespace Vantor::Cubora
