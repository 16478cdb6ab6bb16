/*
 * Turns mouse movement into yaw and pitch while button 0 is held.
 */
#include "player/spare/CameraControllerTest.h"

#include "engine/input/Input.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CameraControllerTest);

void CameraControllerTest::OnLateUpdate() {
    constexpr float DegreesPerPixel = 0.25f, PitchLimit = 89;
    const Engine::Vector2 position = Engine::Input::MousePosition();
    // The last position is updated even without the button, so a new drag doesn't start with a
    // jump.
    const Engine::Vector2 turn = (position - std::exchange(_lastPos, position)) * DegreesPerPixel;
    if (!Engine::Input::MouseHeld(0)) return;
    _yaw += turn.x;
    _pitch = Engine::Clamp(_pitch - turn.y, -PitchLimit, PitchLimit);
    GetTransform().SetLocalEulerAngles({_pitch, _yaw, 0});
}

}  // namespace Vantor::Cubora
