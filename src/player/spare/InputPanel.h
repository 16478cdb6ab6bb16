#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/ui/Pointer.h"

namespace Vantor::Cubora {

// An area that tells taps, long presses and drags apart. Positions are pixels of the screen.
class InputPanel : public Engine::Component,
                   public Engine::IPointerDownHandler,
                   public Engine::IPointerUpHandler,
                   public Engine::IDragHandler {
public:
    Engine::Event<Engine::Vector2> PointerDown;
    // At every release, and after it for a short press that stayed in its place.
    Engine::Event<Engine::Vector2> PointerUpWithoutAction, PointerUpWithAction;
    Engine::Event<Engine::Vector2, Engine::Vector2> Drag;  // position, movement
    // In every frame of a long press.
    Engine::Event<Engine::Vector2> LongTap;

    void Fields(Engine::FieldList& fields) override { fields("PressTime", _pressTime); }
    void OnUpdate() override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;

private:
    static bool CheckShift(Engine::Vector2 diff);

    float _pressTime = 0.25f, _startPress = 0;
    Engine::Vector2 _lastPos, _tapPos;
    bool _isPressed = false, _isDrag = false, _longPress = false;
};

}  // namespace Vantor::Cubora
