/*
 * Fades scroll bars and snaps scroll positions. Both bar add-ons fill _handles in OnCreate, and
 * the shared base then sets the alpha of all of them together: a value change, a release or
 * enabling starts a fade, which OnUpdate carries on frame by frame. The snapping listens to the
 * scroll view and answers with a position of its own.
 */
#include "ui/spare/ScrollHelpers.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AutoHideScrollBar);
REGISTER_COMPONENT(ScrollViewBarsHider);
REGISTER_COMPONENT(ScrollRectInertiaCorrection);
REGISTER_COMPONENT(DragForwarder);

void FadingScrollBars::StartFade() {
    SetAlpha(1);
    _fading = true;
}

void FadingScrollBars::ShowSteadily() {
    SetAlpha(1);
    _fading = false;
}

void FadingScrollBars::OnUpdate() {
    if (!_fading) return;
    // One second of clock time takes the alpha from 1 to 0; the clamp ends the last step at
    // exactly 0, where the next line stops the fade.
    SetAlpha(std::max(0.0f, _alpha - Engine::Clock::Delta()));
    _fading = _alpha > 0;
}

void FadingScrollBars::SetAlpha(float alpha) {
    _alpha = alpha;
    for (const auto& handle : _handles) handle->SetColor({1, 1, 1, alpha});
}

void AutoHideScrollBar::OnCreate() {
    _handles.push_back(_handle);
    _scrollbar->valueChanged.Add(this, [this](float) { StartFade(); });
}

void ScrollViewBarsHider::OnCreate() {
    auto view = GetComponent<Engine::ScrollView>();
    if (view->Vertical() && view->VerticalBar()) _handles.emplace_back(view->VerticalBar()->TargetGraphic());
    if (view->Horizontal() && view->HorizontalBar()) _handles.emplace_back(view->HorizontalBar()->TargetGraphic());
}

void ScrollRectInertiaCorrection::OnCreate() {
    _scroll = GetComponent<Engine::ScrollView>();
    _scroll->valueChanged.Add(this, &ScrollRectInertiaCorrection::OnScrolled);
}

// With 0.1, a position of 0.07 becomes 0, 0.95 becomes 1 and 0.5 stays, so OnScrolled can tell an
// end by an exact comparison.
float ScrollRectInertiaCorrection::Snapped(float position) const {
    return position <= _forceStopDelta ? 0 : position >= 1 - _forceStopDelta ? 1 : position;
}

void ScrollRectInertiaCorrection::OnScrolled(Engine::Vector2 position) {
    auto atEnd = [](float snapped) { return snapped == 0 || snapped == 1; };
    if (_scroll->Vertical() && atEnd(Snapped(position.y))) {
        _scroll->SetVerticalPosition(Snapped(position.y));
        _scroll->Stop();
    }
    if (_scroll->Horizontal() && atEnd(Snapped(position.x))) {
        _scroll->SetHorizontalPosition(Snapped(position.x));
        _scroll->Stop();
    }
}

void DragForwarder::OnCreate() {
    if (!_parent) _parent = GetObject().ParentObject();
}

}  // namespace Vantor::Cubora
