/*
 * Makes several input controllers act as one: settings, pauses, resets and disposal go to each in
 * turn, and their finger events are relayed through its own. The world's events switch the work on
 * and off, since UpdateInput is hooked to the engine's update when a world is built and unhooked
 * when it is destroyed.
 */
#include "player/avatar/input/CompositeInputController.h"

#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

CompositeInputController::CompositeInputController() {
    for (IInputController* controller : _controllers) {
        // Whoever listens to this object's finger events hears those of both controllers.
        controller->FingerDownEvent.Add(FingerDownEvent.Weak());
        controller->FingerDragMoveEvent.Add(FingerDragMoveEvent.Weak());
        controller->FingerUpEvent.Add(FingerUpEvent.Weak());
    }
    const auto world = IServiceLocator::Current().World();
    world->WorldBuilded.Subscribe(this, &CompositeInputController::AttachEvents);
    world->WorldDestroyed.Subscribe(this, &CompositeInputController::DetachEvents);
}

void CompositeInputController::AttachEvents() {
    // Keeps the update from being hooked twice if a world is built again without a WorldDestroyed
    // in between.
    DetachEvents();
    IServiceLocator::Current().EngineEvents()->OnUpdate().Add(this, &CompositeInputController::UpdateInput);
}

void CompositeInputController::DetachEvents() {
    IServiceLocator::Current().EngineEvents()->OnUpdate().Remove(this, &CompositeInputController::UpdateInput);
}

void CompositeInputController::SetInGameplay(bool value) {
    if (value == InGameplay()) return;
    // When gameplay ends, the base calls the virtual ResetInput, so both controllers are reset
    // before they get the new value themselves.
    InputControllerBase::SetInGameplay(value);
    for (IInputController* controller : _controllers) controller->SetInGameplay(value);
}

void CompositeInputController::SetControllee(IControllable* controllee) {
    InputControllerBase::SetControllee(controllee);
    for (IInputController* controller : _controllers) controller->SetControllee(controllee);
}

int CompositeInputController::FirstFinger(int (IInputController::*role)() const) const {
    // The first controller with a finger in this role wins; a later one is asked only after
    // NoFinger.
    for (const IInputController* controller : _controllers)
        if (const int finger = (controller->*role)(); finger != NoFinger) return finger;
    return NoFinger;
}

void CompositeInputController::UpdateInput() {
    for (IInputController* controller : _controllers) controller->UpdateInput();
}

void CompositeInputController::ResetInput() {
    for (IInputController* controller : _controllers) controller->ResetInput();
}

void CompositeInputController::SetPauseState(bool pause) {
    for (IInputController* controller : _controllers) controller->SetPauseState(pause);
}

void CompositeInputController::Dispose(IServiceLocator* container) {
    DropSubscriptions();
    // Clears the receiver here and in both controllers before they are disposed of.
    SetControllee(nullptr);
    for (IInputController* controller : _controllers) controller->Dispose(container);
}

}  // namespace Vantor::Cubora
