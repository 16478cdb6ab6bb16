#pragma once
#include "engine/core/Event.h"
#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class IControllable;
class IServiceLocator;

// Turns fingers and keys into commands for one receiver. Main thread.
class IInputController {
public:
    static constexpr int NoFinger = -1;

    virtual ~IInputController() = default;

    // While it is off, gestures and keys do nothing; the buttons on the screen still work.
    virtual bool InGameplay() const = 0;
    virtual void SetInGameplay(bool value) = 0;
    virtual IControllable* Controllee() const = 0;
    virtual void SetControllee(IControllable* controllee) = 0;

    // The finger that aims and digs, and the one that turns the view.
    virtual int DigFingerId() const = 0;
    virtual int LookFingerId() const = 0;
    Engine::Event<int, Engine::Vector2> FingerDownEvent;                       // position
    Engine::Event<int, Engine::Vector2, Engine::Vector2> FingerDragMoveEvent;  // position, movement
    Engine::Event<int, Engine::Vector2, float> FingerUpEvent;                  // position, seconds held

    // Once a frame.
    virtual void UpdateInput() = 0;
    // Lets go of all keys, fingers and directions; whoever follows them hears of it.
    virtual void ResetInput() = 0;
    virtual void Dispose(IServiceLocator* container) = 0;
    // The application lost the focus, or got it back.
    virtual void SetPauseState(bool pause) = 0;
};

}  // namespace Vantor::Cubora
