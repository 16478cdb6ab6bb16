/*
 * Shifts a content rectangle behind a window and keeps two optional scroll bars in step with it.
 * Drag, wheel and bar handlers move the content at once, through MoveBy. OnLateUpdate then
 * measures the speed of a drag or, with no finger holding on, lets the content coast and spring
 * back; after that it sets the bars and raises valueChanged. Everything is reckoned from Offset,
 * which turns negative as content disappears at the left or the bottom.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Engine.h"
#include "engine/ui/Slider.h"

namespace Engine {

REGISTER_COMPONENT(ScrollView);

void ScrollView::Fields(FieldList& fields) {
    fields("content", _content)("horizontal", _horizontal)("vertical", _vertical);
    fields("inertia", _inertia)("elastic", _elastic);
    fields.Optional("viewport", _viewport)
        .Optional("horizontalBar", _horizontalBar)
        .Optional("verticalBar", _verticalBar);
}

void ScrollView::OnEnable() {
    auto follow = [this](ScrollBar* bar, bool vertical) {
        if (!bar) return;
        auto moved = vertical ? &ScrollView::OnVerticalBar : &ScrollView::OnHorizontalBar;
        // Taken off before it is added, so that enabling the view again doesn't leave the handler
        // on the bar twice.
        bar->valueChanged.Remove(this, moved);
        bar->valueChanged.Add(this, moved);
    };
    follow(_horizontalBar.Get(), false);
    follow(_verticalBar.Get(), true);
    // Otherwise the first frame of a drag would take a move made while disabled for speed.
    _lastOffset = _content ? Offset() : Vector2();
    ShowBars();
}

void ScrollView::OnDisable() {
    _dragging = false;
    _velocity = {};
}

void ScrollView::OnHorizontalBar(float value) {
    Stop();
    SetHorizontalPosition(value);
}
void ScrollView::OnVerticalBar(float value) {
    Stop();
    SetVerticalPosition(value);
}

RectTransform& ScrollView::Viewport() const {
    return _viewport ? *_viewport : Need(GetRectTransform());
}

Vector2 ScrollView::Offset() const {
    // Offset, Hidden, WayBack and MoveBy use the content unchecked, so callers test for it first.
    Rect window = Viewport().GetRect(), content = _content->GetRect();
    // The content stands directly in the window.
    return _content->LocalPosition().XY() + Vector2(content.x, content.y) - Vector2(window.x, window.y);
}

Vector2 ScrollView::Hidden() const {
    Vector2 rest = _content->Size() - Viewport().Size();
    return {std::max(rest.x, 0.0f), std::max(rest.y, 0.0f)};
}

Vector2 ScrollView::Position() const {
    if (!_content) return {0, 1};
    Vector2 hidden = Hidden(), offset = Offset();
    // With a window 200 high and content of 500, 300 are hidden: offset -300 gives 1, the top, and
    // offset 0 gives 0. An axis with nothing hidden reports its resting end instead of dividing by
    // zero.
    return {hidden.x > 0 ? -offset.x / hidden.x : 0, hidden.y > 0 ? -offset.y / hidden.y : 1};
}

void ScrollView::SetPosition(Vector2 position) {
    if (!_content) return;
    Vector2 hidden = Hidden(), offset = Offset();
    MoveBy(
        {hidden.x > 0 ? -position.x * hidden.x - offset.x : 0, hidden.y > 0 ? -position.y * hidden.y - offset.y : 0});
}

void ScrollView::MoveBy(Vector2 way) {
    _content->SetAnchoredPosition(_content->AnchoredPosition() + way);
}

Vector2 ScrollView::WayBack() const {
    Vector2 offset = Offset(), rest = Viewport().Size() - _content->Size();
    // Offsets between space and 0 leave no gap. With space -300, an offset of 20 gives -20 and one
    // of -320 gives 20.
    auto back = [](float at, float space, bool high) {
        // Content that is smaller than the window stays at the left and at the top.
        if (space >= 0) return (high ? space : 0) - at;
        return at > 0 ? -at : at < space ? space - at : 0;
    };
    return {_horizontal ? back(offset.x, rest.x, false) : 0, _vertical ? back(offset.y, rest.y, true) : 0};
}

void ScrollView::OnMayDrag(PointerEvent&) {
    Stop();
}

bool ScrollView::WantsDrag(const PointerEvent& event) const {
    Vector2 way = event.position - event.pressPosition;
    // Equal ways on both axes count as vertical.
    return std::abs(way.x) > std::abs(way.y) ? _horizontal : _vertical;
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    Vector2 local;
    if (!_content || !Viewport().ScreenToLocal(event.position, local)) return;
    _dragging = true;
    // OnDrag works from this fixed distance, not from steps, so the resistance beyond the ends
    // doesn't add up from event to event.
    _grip = Offset() - local;
}

void ScrollView::OnDrag(PointerEvent& event) {
    Vector2 local;
    if (!_dragging || !Viewport().ScreenToLocal(event.position, local)) return;
    Vector2 way = local + _grip - Offset();
    MoveBy({_horizontal ? way.x : 0, _vertical ? way.y : 0});
    // Beyond the ends it follows more and more slowly, or not at all.
    Vector2 back = WayBack(), size = Viewport().Size();
    // Returns how much of the overshoot to take back. Pulled 100 beyond a window of 200, the
    // content is moved back by about 57 and stays 43 beyond; it never gets a full window length
    // away. Without elasticity all of it is taken back.
    auto give = [&](float beyond, float length) {
        if (!_elastic || length <= 0) return beyond;
        float over = std::abs(beyond);
        return std::copysign(over - (1 - 1 / (over * 0.55f / length + 1)) * length, beyond);
    };
    MoveBy({give(back.x, size.x), give(back.y, size.y)});
}

void ScrollView::OnEndDrag(PointerEvent&) {
    _dragging = false;
}

void ScrollView::OnScroll(PointerEvent& event) {
    constexpr float UnitsPerStep = 90;
    if (!_content) return;
    Stop();
    float way = -event.scroll * UnitsPerStep;
    MoveBy(_vertical ? Vector2(0, way) : Vector2(-way, 0));
    // The wheel stops hard at the ends, even in an elastic view.
    MoveBy(WayBack());
}

void ScrollView::Coast(float seconds) {
    constexpr float SpringSeconds = 0.1f, Slowing = 0.135f, Slowest = 1;
    Vector2 back = WayBack(), way;
    auto step = [&](float back, float& velocity, float& spring) {
        if (back != 0 && _elastic) {
            // A spring of 0 means that none is under way: the first step takes over the coasting
            // speed, so that the content swings on before it returns.
            if (spring == 0) spring = velocity;
            float to = SmoothDamp(0, back, spring, SpringSeconds, seconds);
            velocity = 0;
            // Lands exactly on the end, so that the next frame finds nothing left to do.
            if (std::abs(back - to) < 0.2f) spring = 0, to = back;
            return to;
        }
        spring = 0;
        if (back != 0) return velocity = 0, back;
        if (!_inertia) return velocity = 0, 0.0f;
        // The power makes the slowing independent of the frame rate: 100 units a second become
        // 13.5 after one second, in however many steps.
        velocity *= std::pow(Slowing, seconds);
        if (std::abs(velocity) < Slowest) velocity = 0;
        return velocity * seconds;
    };
    way.x = step(back.x, _velocity.x, _springs.x);
    way.y = step(back.y, _velocity.y, _springs.y);
    MoveBy(way);
}

void ScrollView::OnLateUpdate() {
    if (!_content) return;
    float seconds = Clock::RealDelta();
    if (seconds > 0) {
        if (_dragging) {
            Vector2 speed = (Offset() - _lastOffset) / seconds;
            // Blended over several frames, so that one uneven frame before the release doesn't
            // decide how far it coasts.
            _velocity = Lerp(_velocity, speed, seconds * 20);
        } else {
            Coast(seconds);
        }
        _lastOffset = Offset();
    }
    ShowBars();
    Vector2 position = Position();
    // The last position starts at -1, -1, outside the range, so content at rest is reported once
    // at the start.
    if (position == _lastPosition) return;
    _lastPosition = position;
    valueChanged.Raise(position);
}

void ScrollView::ShowBars() {
    if (!_content) return;
    Vector2 hidden = Hidden(), size = Viewport().Size(), position = Position();
    auto show = [](ScrollBar* bar, float hidden, float size, float position) {
        if (!bar) return;
        bar->GetObject().SetActive(hidden > 0.5f);
        bar->SetSize(size / std::max(size + hidden, 1.0f));
        // Silently, as the bar's event would come back through OnVerticalBar or OnHorizontalBar
        // and stop the coasting.
        bar->SetValueSilently(position);
    };
    show(_horizontalBar.Get(), hidden.x, size.x, position.x);
    show(_verticalBar.Get(), hidden.y, size.y, position.y);
}

}  // namespace Engine
