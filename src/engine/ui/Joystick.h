/*
 * Declares a component that gives a held finger's offset as two axes and raises events as the
 * touch begins and ends.
 */
#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

// A stick under the thumb.
class Joystick final : public Component, public IPointerDownHandler, public IPointerUpHandler, public IDragHandler {
public:
    void Fields(FieldList& fields) override;
    void OnDisable() override;

    // -1 to 1.
    float Horizontal() const { return _axes.x; }
    float Vertical() const { return _axes.y; }
    bool Touched() const { return _touched; }
    Event<> touchStart, touchEnd;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    void Follow(const PointerEvent& event);
    Ref<RectTransform> _stick;
    float _reach = 0;  // of the stick; 0: half the rectangle
    // The axes together have a length of at most 1; _rest is the stick's anchored position before
    // the press.
    Vector2 _axes, _rest;
    bool _touched = false;
};

}  // namespace Engine
