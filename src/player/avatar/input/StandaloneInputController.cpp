/*
 * Reads keyboard and mouse state and turns it into calls on the controlled player. UpdateInput
 * first passes a chain of gates (waiting UI, pause, typing, the Z switch, gameplay) and then sends
 * movement, jumps and the end of a run. The multipress detector comes last; double presses it
 * finds return through ProcessMultipressDetectorResults, which changes flying, running or
 * sneaking.
 */
#include "player/avatar/input/StandaloneInputController.h"

#include "engine/input/Input.h"
#include "engine/ui/TextField.h"
#include "player/avatar/input/IControllable.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

namespace Input = Engine::Input;
namespace Key = Engine::Key;

namespace {

// Running hangs on W alone; the up arrow walks but neither starts nor ends a run.
constexpr int ForwardKey = 'w', SwitchKey = 'z';
constexpr float DoublePressTimeout = 0.5f;
constexpr int DoublePress = 2;

bool IsTyping() {
    const auto selected = Engine::Pointer::Selected();
    const auto field = selected ? selected->GetComponent<Engine::TextField>() : nullptr;
    return field && field->Focused();
}

// Of those that steer the player, or the one that switches them off.
bool IsSteeringBegun() {
    constexpr int Steering[] = {SwitchKey,      ForwardKey,     'a',       's',        'd',
                                Key::Up,        Key::Down,      Key::Left, Key::Right, Key::Space,
                                Key::LeftShift, Key::RightShift};
    // Asks for fresh presses, so a key that is merely held doesn't bring the pop-up back again and
    // again.
    return std::ranges::any_of(Steering, Input::KeyDown);
}

}  // namespace

StandaloneInputController::StandaloneInputController() {
    // Each key has a count of its own: left Shift followed by right Shift is no double press.
    for (const int key : {Key::Space, ForwardKey, Key::LeftShift, Key::RightShift})
        _multipressDetector.Register(key, DoublePressTimeout, *this, DoublePress);
}

int StandaloneInputController::DigFingerId() const {
    // The held left button poses as finger 0, so whoever follows the digging finger needs no case
    // for the mouse.
    return Input::MouseHeld(0) ? 0 : NoFinger;
}

void StandaloneInputController::ResetInput() {
    _multipressDetector.Reset();
    // There may be no player yet; the press counts are cleared all the same.
    if (!Controllee()) return;
    Controllee()->JumpRelease();
    Controllee()->EnableRun(false);
}

void StandaloneInputController::SetPauseState(bool pause) {
    if (pause) ResetInput();
    _paused = pause;
}

void StandaloneInputController::UpdateInput() {
    // Resets on each call while the UI makes the player wait, so a jump or run doesn't go on
    // behind it.
    if (UIManager::Instance().MakesPlayerWait()) return ResetInput();
    if (_paused || IsTyping()) return;
    // Stands before the gameplay check, so Z also works outside gameplay, but not while paused or
    // typing.
    if (Input::KeyDown(SwitchKey)) {
        _disabled = !_disabled;
        if (_disabled) ResetInput();
        if (!_disabled) Menus::WithdrawPopUp(UIElement::KeysAreOff);
    }
    if (!InGameplay()) return;
    if (_disabled) {
        // Z is among the steering keys, so the pop-up appears in the very call that switches the
        // keys off.
        if (IsSteeringBegun()) Menus::ShowPopUp(UIElement::KeysAreOff);
        return;
    }

    const Engine::Vector2 dir{Input::Axis("Horizontal"), Input::Axis("Vertical")};
    if (dir != Engine::Vector2::Zero) Receiver().Move(dir);
    MoveVertically();
    // A press can be over within one frame.
    if (Input::KeyHeld(Key::Space) || Input::KeyDown(Key::Space)) Receiver().Jump();
    if (Input::KeyUp(Key::Space)) Receiver().JumpRelease();
    if (Input::KeyUp(ForwardKey)) Receiver().EnableRun(false);
    // Calls that returned above don't reach the detector, so it isn't polled while paused, typing
    // or switched off.
    _multipressDetector.Poll();
}

void StandaloneInputController::MoveVertically() {
    // At most one call a frame: fresh presses go before held keys, and Space before Shift. With
    // Space held, a new press of Shift sends -1 as Down once; after that the held Space sends 1
    // again.
    if (Input::KeyDown(Key::Space))
        Receiver().MoveVertical(1, InputEventType::Down);
    else if (Input::KeyDown(Key::LeftShift) || Input::KeyDown(Key::RightShift))
        Receiver().MoveVertical(-1, InputEventType::Down);
    else if (Input::KeyHeld(Key::Space))
        Receiver().MoveVertical(1, InputEventType::Pressed);
    else if (Input::KeyHeld(Key::LeftShift) || Input::KeyHeld(Key::RightShift))
        Receiver().MoveVertical(-1, InputEventType::Pressed);
}

void StandaloneInputController::ProcessMultipressDetectorResults(const KeyData& keyData) {
    if (keyData.ExpectedPressCount != DoublePress) return;
    switch (keyData.KeyCode) {
        // Space and Shift toggle, while W only starts a run, which lasts until the key is let go.
        case Key::Space: return Receiver().EnableFly(!Receiver().InSoarState());
        case ForwardKey: return Receiver().EnableRun(true);
        case Key::LeftShift:
        case Key::RightShift: return Receiver().EnableSneaking(!Receiver().IsSneaking());
    }
}

}  // namespace Vantor::Cubora
