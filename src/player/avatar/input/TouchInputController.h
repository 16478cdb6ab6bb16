#pragma once
#include "engine/core/Object.h"
#include "player/avatar/input/IMoveContolButtons.h"
#include "player/avatar/input/InputControllerBase.h"

namespace Engine {
class Joystick;
}

namespace Vantor::Cubora {

class MoveControlButtonsPlayer;

// Fingers on the free screen look, aim, dig and build; the buttons and the joystick move. The mouse is finger 0.
class TouchInputController : public InputControllerBase, public IMoveContolButtons, public Engine::Subscriber {
public:
    // Seconds that a finger rests before it digs.
    static constexpr float DigDelay = 0.3f;
    // Deflections of the joystick, and the directions that run: degrees counter-clockwise from the right.
    static constexpr float JoystickSneakingZone = 0.2f, JoystickRunningZone = 0.95f;
    static constexpr float JoystickRunningAngleRangeMin = 80, JoystickRunningAngleRangeMax = 110;

    // The pixels that a finger moves in one step when it means to turn the view.
    static constexpr float DragThreshold(float dpi) { return dpi < 100 ? 5 : dpi < 300 ? 7.5f : 10; }

    TouchInputController();
    ~TouchInputController() override;

    void SetInGameplay(bool value) override;
    int DigFingerId() const override { return _digFingerId; }
    int LookFingerId() const override { return _lookFingerId; }
    void UpdateInput() override;
    void ResetInput() override;
    void Dispose(IServiceLocator* container) override { ListenToFingers(false); }
    void SetPauseState(bool pause) override;

    void Subscribe(MoveControlButtonsBase& buttons) override;
    void Unsubscribe(MoveControlButtonsBase& buttons) override;
    void Subscribe(MoveControlButtonsPlayer& buttons);
    void Unsubscribe(MoveControlButtonsPlayer& buttons);

private:
    using Vector2 = Engine::Vector2;
    class DoubleTap {
    public:
        // Notes a tap; true when it closely follows the last.
        bool Tap();

    private:
        float _last = -1;
    };

    void ListenToFingers(bool listen);
    void ReleaseFingers();
    void EndPress();
    bool HoldsStill() const { return !_isLooking && !_isDigging; }
    void OnFingerDown(int finger, Vector2 position);
    void OnFingerStationary(int finger, Vector2 position, float elapsed);
    void OnFingerDragBegin(int finger, Vector2 position, Vector2 start);
    void OnFingerDragMove(int finger, Vector2 position, Vector2 delta);
    void OnFingerUp(int finger, Vector2 position, float held);

    void OnMoveButtonDown(Vector2 dir);
    void OnMoveButtonPressed(Vector2 dir);
    void OnMoveButtonUp(Vector2 dir);
    void OnVerticalButtonDown(int dir);
    void OnVerticalButtonPressed(int dir);
    void OnVerticalButtonUp(int dir);
    void OnJoystickPressed();
    void OnJoystickUp();
    bool CheckJoystick();
    void OnJumpButtonDown();
    void OnJumpButtonPressed();
    void OnJumpButtonUp();
    void OnFlyButtonDown();
    void OnSneakDown();
    void EnableRun(bool enable);

    const float _deltaPixels;
    bool _paused = false, _listening = false;

    int _digFingerId = NoFinger, _lookFingerId = NoFinger;
    bool _isDigging = false, _isLooking = false;
    float _holdDuration = 0, _lastDigFingerDown = 0;
    Vector2 _lastFingerPos;

    DoubleTap _jumpTaps, _flyTaps, _sneakTaps, _forwardTaps;
    Vector2 _moveInput;
    int _verticalMoveInput = 0;
    Engine::Ref<Engine::Joystick> _joystick;
};

}  // namespace Vantor::Cubora
