/*
 * Keeps a growing mark under the digging finger, driven from two sides. The input controller's
 * finger events decide where the mark stands and which finger it follows, while StartDig and
 * StopDig decide whether it shows. The finger events are heard once a world is injected, and each
 * handler asks the controller anew which finger digs. Growth runs as a routine that scales the
 * indicator, while its container is what moves, so neither disturbs the other.
 */
#include "player/avatar/input/PlayerFocus.h"

#include "engine/core/Engine.h"
#include "engine/ui/Canvas.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "player/avatar/IInputController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerFocus);

void PlayerFocus::Fields(Engine::FieldList& fields) {
    fields("IndicatorContainer", _indicatorContainer)("Indicator", _indicator);
    fields("BlockDestructionDelay", _blockDestructionDelay);
}

void PlayerFocus::OnCreate() {
    // The size from the layout is kept before anything scales the indicator, since every Grow
    // starts from it.
    _startSize = _indicator->GetTransform().LocalScale();
    Hide();
}

void PlayerFocus::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.InjectedGame().Subscribe(this, &PlayerFocus::OnInjectedGame);
    locator.EjectedGame().Subscribe(this, &PlayerFocus::OnEjectedGame);
}

void PlayerFocus::OnInjectedGame() {
    _input = &*IServiceLocator::Current().InputController();
    _input->FingerDownEvent.Add(this, &PlayerFocus::OnFingerDown);
    _input->FingerDragMoveEvent.Add(this, &PlayerFocus::OnFingerDragMove);
    _input->FingerUpEvent.Add(this, &PlayerFocus::OnFingerUp);
}

void PlayerFocus::OnEjectedGame() {
    DropSubscriptions();
    _input = nullptr;
}

void PlayerFocus::StartDig(float duration) {
    if (!_input) return;
    // Stops a Grow still running from an earlier dig; two at once would both set the scale.
    Hide();
    _digging = true;
    if (GetObject().ActiveInHierarchy()) StartRoutine(Grow(duration + _blockDestructionDelay));
}

void PlayerFocus::StopDig() {
    // Without a dig under way this does nothing.
    if (std::exchange(_digging, false)) Hide();
}

void PlayerFocus::ForceStopDig() {
    ResetFocus();
    StopDig();
}

void PlayerFocus::ResetFocus() {
    Hide();
    _currentDigId = IInputController::NoFinger;
    _isTouched = false;
}

void PlayerFocus::OnFingerDown(int finger, Vector2 position) {
    const int digger = _input->DigFingerId();
    const bool someoneDigs = digger != IInputController::NoFinger;
    // The mark takes a finger when it follows none, or when the digging role has passed to
    // another. A second finger that lands while the first digs meets neither branch and changes
    // nothing.
    if (finger == digger && (!_isTouched || (someoneDigs && _currentDigId != digger))) {
        _currentDigId = finger;
        _isTouched = true;
        MoveTo(position);
    } else if (_isTouched && !someoneDigs) {
        ResetFocus();
    }
}

// A dig may begin without the mark having seen its finger go down. True when the mark follows a finger.
bool PlayerFocus::CatchUp(int finger, Vector2 position) {
    if (_isTouched || !_digging) return _isTouched;
    OnFingerDown(finger, position);
    // Another finger than the digging one moved or rose, so the mark is hidden.
    if (!_isTouched) ResetFocus();
    return _isTouched;
}

void PlayerFocus::OnFingerDragMove(int finger, Vector2 position, Vector2 delta) {
    if (!CatchUp(finger, position)) return;
    const int digger = _input->DigFingerId();
    if (finger == digger) {
        _currentDigId = finger;
        MoveTo(position);
    } else if (digger == IInputController::NoFinger) {
        ResetFocus();
    }
}

void PlayerFocus::OnFingerUp(int finger, Vector2 position, float held) {
    if (!CatchUp(finger, position)) return;
    const int digger = _input->DigFingerId();
    // Both cases occur: TouchInputController still names the finger when it is lifted, but has
    // already let go of it when a press is cut short.
    if (digger == IInputController::NoFinger || finger == digger) ResetFocus();
}

Engine::Routine PlayerFocus::Grow(float duration) {
    GetComponent<Engine::Canvas>()->SetEnabled(true);
    for (float time = 0; time < duration;) {
        time += Engine::Clock::Delta();
        _indicator->GetTransform().SetLocalScale(Lerp(_startSize, Engine::Vector3::One, time / duration));
        co_yield Engine::NextFrame;
    }
    Hide();
}

void PlayerFocus::Hide() {
    StopAllRoutines();
    GetComponent<Engine::Canvas>()->SetEnabled(false);
}

void PlayerFocus::MoveTo(Vector2 screenPoint) {
    Vector2 local;
    // A point that can't be converted leaves the mark where it was.
    if (Engine::Need(GetRectTransform()).ScreenToLocal(screenPoint, local))
        _indicatorContainer->SetAnchoredPosition(local);
}

}  // namespace Vantor::Cubora
