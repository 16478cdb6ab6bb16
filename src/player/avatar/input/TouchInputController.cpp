/*
 * Gives fingers on the free screen their roles and passes on what they and the on-screen buttons
 * ask of the player. A press takes the dig role and a drag the look role, and one finger may hold
 * both. Movement then decides whether the press turns the view or digs, and lifting a finger that
 * didn't turn the view builds. Finger handlers store the state, and UpdateInput reads it to show
 * the cursor and keep digging. Buttons and joystick share one move direction, and finger events
 * are heard only in gameplay without a pause.
 */
#include "player/avatar/input/TouchInputController.h"

#include <cmath>
#include "engine/core/Engine.h"
#include "engine/input/Fingers.h"
#include "engine/platform/Device.h"
#include "engine/ui/Joystick.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/input/IControllable.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

using Engine::Vector3;
using Touch = TouchInputController;

namespace {

constexpr float DoubleTapWindow = 0.5f;

const WorldData& PlayedWorld() {
    return IServiceLocator::Current().GameData()->WorldData;
}

// Fingers on buttons or other widgets get no role.
bool CanAct(int finger) {
    return !Engine::Pointer::IsOverUI(finger);
}

}  // namespace

bool TouchInputController::DoubleTap::Tap() {
    const float now = Engine::Clock::Now();
    // Each tap replaces the last, so taps at 10.0, 10.4 and 10.8 seconds give false, true, true.
    // The start value of -1 keeps a first tap at time 0 from counting as a second.
    return now - std::exchange(_last, now) < DoubleTapWindow;
}

// A screen of 200 dpi, for example, gets a threshold of 7.5 pixels.
TouchInputController::TouchInputController() : _deltaPixels(DragThreshold(Engine::Device::Dpi())) {}

TouchInputController::~TouchInputController() = default;

void TouchInputController::SetInGameplay(bool value) {
    InputControllerBase::SetInGameplay(value);
    ListenToFingers(value && !_paused);
}

void TouchInputController::SetPauseState(bool pause) {
    _paused = pause;
    // Ends a press that is under way, because the lift of its finger won't be heard during the
    // pause.
    if (pause) ResetInput();
    ListenToFingers(InGameplay() && !pause);
}

void TouchInputController::UpdateInput() {
    // Comes first, so that the cursor call below already gets false and no digging follows.
    if (UIManager::Instance().MakesPlayerWait()) EndPress();
    const Vector3 aim(_lastFingerPos);
    Engine::Need(Controllee()).OnShowCursor(aim, _digFingerId != NoFinger || _lookFingerId != NoFinger);
    // Repeated on each update while the finger digs, with the seconds since it went down.
    if (_isDigging && _digFingerId != NoFinger) Receiver().OnDigBlock(aim, Engine::Clock::Now() - _lastDigFingerDown);
}

void TouchInputController::ResetInput() {
    // Forgets the direction only; running, sneaking and flying stay as the player has them.
    _verticalMoveInput = 0;
    _moveInput = {};
    EndPress();
}

// --- Fingers

void TouchInputController::ListenToFingers(bool listen) {
    namespace Fingers = Engine::Fingers;
    // A repeated request changes nothing; otherwise each handler would be added again and run
    // twice per event.
    if (std::exchange(_listening, listen) == listen) return;
    // One list serves both adding and removing, so a handler added here is also taken off.
    const auto wire = [&](auto& event, auto handler) {
        listen ? event.Add(this, handler) : event.Remove(this, handler);
    };
    wire(Fingers::Down(), &Touch::OnFingerDown);
    wire(Fingers::Up(), &Touch::OnFingerUp);
    wire(Fingers::DragBegin(), &Touch::OnFingerDragBegin);
    wire(Fingers::DragMove(), &Touch::OnFingerDragMove);
    wire(Fingers::Stationary(), &Touch::OnFingerStationary);
}

void TouchInputController::ReleaseFingers() {
    _digFingerId = _lookFingerId = NoFinger;
    // HoldsStill is true again from here, which lets the next press choose between looking and
    // digging.
    _isDigging = _isLooking = false;
    _holdDuration = 0;
}

// Whoever follows the press hears that it is over; but only a finger that was lifted builds.
void TouchInputController::EndPress() {
    const int finger = _digFingerId != NoFinger ? _digFingerId : _lookFingerId;
    // Roles go before the event: PlayerFocus asks for the digging finger while handling it, and on
    // finding none lets go of its mark.
    ReleaseFingers();
    if (finger == NoFinger) return;
    FingerUpEvent.Raise(finger, _lastFingerPos, Engine::Clock::Now() - _lastDigFingerDown);
    Engine::Need(Controllee()).OnPointerUp();
}

void TouchInputController::OnFingerDown(int finger, Vector2 position) {
    // The first finger keeps the role until it is released; later ones don't take it over.
    if (_digFingerId == NoFinger && CanAct(finger)) {
        _digFingerId = finger;
        _lastDigFingerDown = Engine::Clock::Now();
        _lastFingerPos = position;
    }
    // Raised for any finger, even one without a role, and after the role is set, since listeners
    // read DigFingerId at once.
    FingerDownEvent.Raise(finger, position);
}

void TouchInputController::OnFingerStationary(int finger, Vector2 position, float elapsed) {
    _holdDuration = elapsed;
    // A press that already turns the view can't become a dig by resting.
    if (elapsed > DigDelay && finger == _digFingerId && HoldsStill()) _isDigging = true;
}

void TouchInputController::OnFingerDragBegin(int finger, Vector2 position, Vector2 start) {
    // This may well be the finger that digs: it went down first and now begins to move.
    if (_lookFingerId == NoFinger && CanAct(finger)) _lookFingerId = finger;
}

void TouchInputController::OnFingerDragMove(int finger, Vector2 position, Vector2 delta) {
    if (finger == _lookFingerId || finger == _digFingerId) _lastFingerPos = position;
    if (finger == _lookFingerId) {
        const float across = std::abs(delta.x), up = std::abs(delta.y);
        // The threshold is for a single step, not the whole path. At 7.5 pixels, a step of (9, 2)
        // starts looking and already turns the view below. A step of (3, 2) doesn't, but starts a
        // dig if the finger has rested for more than 0.3 seconds. Both flags are set only while
        // neither is, so they exclude each other.
        if (HoldsStill() && std::max(across, up) > _deltaPixels) _isLooking = true;
        if (HoldsStill() && std::min(across, up) < _deltaPixels && _holdDuration > DigDelay) _isDigging = true;
        // True for digging as well, so a digging finger can steer the view to the next block.
        if (!HoldsStill()) Receiver().Look(delta);
    }
    FingerDragMoveEvent.Raise(finger, position, delta);
}

void TouchInputController::OnFingerUp(int finger, Vector2 position, float held) {
    // Raised while the roles still stand, so that listeners can recognise the lifted finger as the
    // digging one.
    FingerUpEvent.Raise(finger, position, held);
    Engine::Need(Controllee()).OnPointerUp();
    const bool hasRole = finger == _digFingerId || finger == _lookFingerId;
    // Worked out before the release, which clears these fields. A finger that dug passes too, and
    // its held time goes along to the receiver.
    const bool builds = hasRole && !_isLooking;
    // First, so that an error in building leaves no finger stuck.
    if (hasRole || finger == NoFinger) ReleaseFingers();
    if (builds) Receiver().OnBuildBlock(Vector3(position), held);
}

// --- Buttons

void TouchInputController::Subscribe(MoveControlButtonsBase& buttons) {
    buttons.MoveButtonDown.Add(this, &Touch::OnMoveButtonDown);
    buttons.MoveButtonUp.Add(this, &Touch::OnMoveButtonUp);
    buttons.MoveButtonPressed.Add(this, &Touch::OnMoveButtonPressed);
    buttons.VerticalButtonDown.Add(this, &Touch::OnVerticalButtonDown);
    buttons.VerticalButtonUp.Add(this, &Touch::OnVerticalButtonUp);
    buttons.VerticalButtonPressed.Add(this, &Touch::OnVerticalButtonPressed);
}

void TouchInputController::Unsubscribe(MoveControlButtonsBase& buttons) {
    // Two loops, because the move events carry a vector and the vertical ones a number, and one
    // list can't hold both types.
    for (auto* event : {&buttons.MoveButtonDown, &buttons.MoveButtonUp, &buttons.MoveButtonPressed})
        event->RemoveAllOf(this);
    for (auto* event : {&buttons.VerticalButtonDown, &buttons.VerticalButtonUp, &buttons.VerticalButtonPressed})
        event->RemoveAllOf(this);
}

void TouchInputController::Subscribe(MoveControlButtonsPlayer& buttons) {
    // The cast picks the overload for the base class; without it this method would call itself
    // without end.
    Subscribe(static_cast<MoveControlButtonsBase&>(buttons));
    buttons.JumpDown.Add(this, &Touch::OnJumpButtonDown);
    buttons.JumpPressed.Add(this, &Touch::OnJumpButtonPressed);
    buttons.JumpUp.Add(this, &Touch::OnJumpButtonUp);
    buttons.FlyButtonDown.Add(this, &Touch::OnFlyButtonDown);
    buttons.SneakDown.Add(this, &Touch::OnSneakDown);
    _joystick = buttons.Joystick;
    buttons.JoystickPressed.Add(this, &Touch::OnJoystickPressed);
    buttons.JoystickUp.Add(this, &Touch::OnJoystickUp);
}

void TouchInputController::Unsubscribe(MoveControlButtonsPlayer& buttons) {
    Unsubscribe(static_cast<MoveControlButtonsBase&>(buttons));
    for (auto* event : {&buttons.JumpDown, &buttons.JumpPressed, &buttons.JumpUp, &buttons.FlyButtonDown,
                        &buttons.SneakDown, &buttons.JoystickPressed, &buttons.JoystickUp})
        event->RemoveAllOf(this);
}

void TouchInputController::OnMoveButtonDown(Vector2 dir) {
    // The tap is noted even if another direction is already held, so forward can start a run while
    // the player moves sideways.
    if (dir == Vector2::Up && _forwardTaps.Tap()) EnableRun(true);
    // The first button held wins: Left and then Up keeps moving left.
    if (_moveInput == Vector2::Zero) _moveInput = dir;
}

void TouchInputController::OnMoveButtonPressed(Vector2 dir) {
    // Uses the remembered direction and not the button's own, so a second held button doesn't
    // steer.
    if (_moveInput != Vector2::Zero) Receiver().Move(_moveInput);
}

void TouchInputController::OnMoveButtonUp(Vector2 dir) {
    if (dir == Vector2::Up) EnableRun(false);
    // Lifting a button that didn't win leaves the direction alone.
    if (_moveInput == dir) _moveInput = {};
}

void TouchInputController::OnVerticalButtonDown(int dir) {
    // As with the move buttons, the first direction holds until its own button is lifted; 0 means
    // none.
    if (_verticalMoveInput != 0) return;
    _verticalMoveInput = dir;
    Receiver().MoveVertical(dir, InputEventType::Down);
}

void TouchInputController::OnVerticalButtonPressed(int dir) {
    if (_verticalMoveInput != 0) Receiver().MoveVertical(_verticalMoveInput, InputEventType::Pressed);
}

void TouchInputController::OnVerticalButtonUp(int dir) {
    if (_verticalMoveInput == dir) _verticalMoveInput = 0;
}

void TouchInputController::OnJoystickPressed() {
    if (CheckJoystick()) Receiver().Move(_moveInput);
}

void TouchInputController::OnJoystickUp() {
    _moveInput = {};
    EnableRun(false);
}

bool TouchInputController::CheckJoystick() {
    // The buttons may come without a joystick, or with a hidden one; then the move direction stays
    // untouched.
    if (!_joystick || !_joystick->GetObject().ActiveInHierarchy()) return false;
    _moveInput = {_joystick->Horizontal(), _joystick->Vertical()};
    const float angle = std::atan2(_moveInput.y, _moveInput.x) * Engine::RadiansToDegrees;
    const float deflection = _moveInput.Length();
    // Straight up at full deflection is 90 degrees and 1, and runs. Full deflection to the right
    // is 0 degrees and walks. A deflection of 0.14 sneaks in any direction.
    const bool run = angle > JoystickRunningAngleRangeMin && angle < JoystickRunningAngleRangeMax &&
                     deflection >= JoystickRunningZone;
    const bool sneak = deflection <= JoystickSneakingZone;
    // Compares with the player's own state, so calls go out only on a difference, and at most one
    // kind per check. Where EnableRun refuses, the player goes on sneaking while the thumb stays
    // in the running zone.
    if (run != Receiver().IsRunning())
        EnableRun(run);
    else if (sneak != Receiver().IsSneaking())
        Receiver().EnableSneaking(sneak);
    return true;
}

void TouchInputController::OnJumpButtonDown() {
    // Tap stands first so that it notes the time in every game type. The second tap starts flight,
    // ends sneaking and running, and still jumps.
    if (_jumpTaps.Tap() && PlayedWorld().GameType == GameType::Creative) {
        Receiver().EnableFly(true);
        Receiver().EnableSneaking(false);
        EnableRun(false);
    }
    Receiver().Jump();
}

void TouchInputController::OnJumpButtonPressed() {
    Receiver().Jump();
}

void TouchInputController::OnJumpButtonUp() {
    Receiver().JumpRelease();
}

void TouchInputController::OnFlyButtonDown() {
    // The counterpart of the jump button: two quick taps here end the flight.
    if (_flyTaps.Tap() && PlayedWorld().GameType == GameType::Creative) Receiver().EnableFly(false);
}

void TouchInputController::OnSneakDown() {
    if (_sneakTaps.Tap()) Receiver().EnableSneaking(!Receiver().IsSneaking());
}

void TouchInputController::EnableRun(bool enable) {
    if (enable && Receiver().IsSneaking()) {
        // Who sneaks along a bridge in these games must not be thrown off by a slip of the thumb.
        const MultiplayerType game = PlayedWorld().MultiplayerType;
        // Leaves both states as they are: the player neither runs nor stops sneaking. Switching a
        // run off never gets here.
        if (game == MultiplayerType::EggWars || game == MultiplayerType::BedWars) return;
        Receiver().EnableSneaking(false);
    }
    Receiver().EnableRun(enable);
}

}  // namespace Vantor::Cubora
