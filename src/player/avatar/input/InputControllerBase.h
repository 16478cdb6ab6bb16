#pragma once
#include "player/avatar/IInputController.h"

namespace Vantor::Cubora {

// An input controller that keeps its settings, has no fingers and does nothing yet.
class InputControllerBase : public IInputController {
public:
    bool InGameplay() const override { return _inGameplay; }
    void SetInGameplay(bool value) override;
    IControllable* Controllee() const override { return _controllee; }
    void SetControllee(IControllable* controllee) override { _controllee = controllee; }
    int DigFingerId() const override { return NoFinger; }
    int LookFingerId() const override { return NoFinger; }

    void UpdateInput() override {}
    void ResetInput() override {}
    void Dispose(IServiceLocator* container) override {}
    void SetPauseState(bool pause) override {}

protected:
    // Throws without a controllee. While a question or the loading screen is open it is somebody who does nothing, so
    // whatever has to reach the player even then, since it ends something, goes to the controllee itself.
    IControllable& Receiver() const;

private:
    bool _inGameplay = false;
    IControllable* _controllee = nullptr;
};

}  // namespace Vantor::Cubora
