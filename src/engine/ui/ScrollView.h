#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

class ScrollBar;

// Moves its content behind a window, by finger, wheel or scroll bar. Positions run from 0 (left, bottom) to 1 (right,
// top).
class ScrollView : public Component,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;  // call these from overrides
    void OnDisable() override;
    void OnLateUpdate() override;

    Vector2 Position() const;
    void SetPosition(Vector2 position);
    float HorizontalPosition() const { return Position().x; }
    void SetHorizontalPosition(float position) { SetPosition({position, Position().y}); }
    float VerticalPosition() const { return Position().y; }
    void SetVerticalPosition(float position) { SetPosition({Position().x, position}); }
    // After a movement, once the layout is settled.
    Event<Vector2> valueChanged;

    // In units a second.
    Vector2 Velocity() const { return _velocity; }
    void Stop() { _velocity = {}; }
    bool Horizontal() const { return _horizontal; }
    bool Vertical() const { return _vertical; }
    ScrollBar* HorizontalBar() const { return _horizontalBar.Get(); }
    ScrollBar* VerticalBar() const { return _verticalBar.Get(); }

    RectTransform& Content() const { return *_content; }
    RectTransform& Viewport() const;
    // How much of the content lies outside of the window.
    Vector2 Hidden() const;

    void OnMayDrag(PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    Vector2 Offset() const;  // of the content's lower left corner from the window's
    void MoveBy(Vector2 way);
    // How far the content has to move until it covers the window again.
    Vector2 WayBack() const;
    void Coast(float seconds);
    void ShowBars();
    void OnHorizontalBar(float value);
    void OnVerticalBar(float value);

    Ref<RectTransform> _content, _viewport;
    Ref<ScrollBar> _horizontalBar, _verticalBar;
    bool _horizontal = false, _vertical = true, _inertia = true, _elastic = true;

    Vector2 _velocity, _grip, _lastOffset, _lastPosition{-1, -1}, _springs;
    bool _dragging = false;
};

}  // namespace Engine
