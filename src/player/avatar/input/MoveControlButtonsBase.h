#pragma once
#include <functional>
#include "engine/ui/Selectable.h"

namespace Vantor::Cubora {

// Buttons for eight directions, up and down. Each needs a PointerEventsHandler; any may be left out. Their events
// come when one goes down, in every frame while it is held, and when it is let go or hidden.
class MoveControlButtonsBase : public Engine::Component {
public:
    using ButtonRef = Engine::Ref<Engine::Button>;

    ButtonRef Forward, Back, Left, Right, UpRight, UpLeft, DownRight, DownLeft, Down, Up;
    Engine::Event<Engine::Vector2> MoveButtonDown, MoveButtonUp, MoveButtonPressed;
    Engine::Event<int> VerticalButtonDown, VerticalButtonUp, VerticalButtonPressed;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnFocus(bool focused) override;

    // Nothing is held any more, and nobody is told.
    virtual void ResetButtonsState();

    void RaiseMoveButtonDown(Engine::Vector2 dir) { MoveButtonDown.Raise(dir); }        // spare
    void RaiseMoveButtonUp(Engine::Vector2 dir) { MoveButtonUp.Raise(dir); }            // spare
    void RaiseMoveButtonPressed(Engine::Vector2 dir) { MoveButtonPressed.Raise(dir); }  // spare

protected:
    void Wire(const ButtonRef& button, std::function<void()> down, std::function<void()> up);

private:
    struct Control {
        ButtonRef button;
        Engine::Vector2 move;
        int vertical = 0;
        bool pressed = false;
    };
    void SetPressed(Control& control, bool pressed);

    bool _diagonalButtonsDisabled = false;
    std::vector<Control> _controls;
};

}  // namespace Vantor::Cubora
