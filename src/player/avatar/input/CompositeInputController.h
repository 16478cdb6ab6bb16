/*
 * Declares an input controller that owns a touch and a standalone controller and offers both
 * behind the one interface. Calls fan out over _controllers, while questions about fingers take
 * the first answer that names one.
 */
#pragma once
#include <array>
#include "player/avatar/input/StandaloneInputController.h"
#include "player/avatar/input/TouchInputController.h"

namespace Vantor::Cubora {

// The local player's input: fingers first, then keys, both to the same receiver. It runs while the world is built.
class CompositeInputController : public InputControllerBase, public IMoveContolButtons, public Engine::Subscriber {
public:
    CompositeInputController();

    Cubora::TouchInputController& TouchInputController() { return _touch; }
    Cubora::StandaloneInputController& StandaloneInputController() { return _standalone; }

    void SetInGameplay(bool value) override;
    void SetControllee(IControllable* controllee) override;
    int DigFingerId() const override { return FirstFinger(&IInputController::DigFingerId); }
    int LookFingerId() const override { return FirstFinger(&IInputController::LookFingerId); }
    void UpdateInput() override;
    void ResetInput() override;
    void Dispose(IServiceLocator* container) override;
    void SetPauseState(bool pause) override;

    // Direction buttons on the screen are lent to the touch controller alone.
    void Subscribe(MoveControlButtonsBase& buttons) override { _touch.Subscribe(buttons); }
    void Unsubscribe(MoveControlButtonsBase& buttons) override { _touch.Unsubscribe(buttons); }

private:
    void AttachEvents();
    void DetachEvents();
    // `role` names a virtual getter, so each controller answers with its own override.
    int FirstFinger(int (IInputController::*role)() const) const;

    Cubora::TouchInputController _touch;
    Cubora::StandaloneInputController _standalone;
    // The order counts: touch is updated first and has precedence in FirstFinger. The pointers
    // lead into this very object, so it must not be copied or moved.
    const std::array<IInputController*, 2> _controllers{&_touch, &_standalone};
};

}  // namespace Vantor::Cubora
