/*
 * Turns a finger's place over a rectangle into two axes and moves a stick graphic along with it: a
 * press notes where the stick rests, drags shift it, and release or disabling puts it back.
 */
#include "engine/ui/Joystick.h"

namespace Engine {

REGISTER_COMPONENT(Joystick);

void Joystick::Fields(FieldList& fields) {
    fields("stick", _stick)("reach", _reach);
}

void Joystick::OnDisable() {
    if (_touched && _stick) _stick->SetAnchoredPosition(_rest);
    _touched = false;
    _axes = {};
}

void Joystick::Follow(const PointerEvent& event) {
    auto* rect = GetRectTransform();
    Vector2 local;
    if (!rect || !rect->ScreenToLocal(event.position, local)) return;
    Rect area = rect->GetRect();
    float reach = _reach > 0 ? _reach : std::min(area.width, area.height) / 2;
    _axes = (local - area.Centre()) / std::max(reach, 1.0f);
    if (_axes.SqrLength() > 1) _axes = _axes.Normalised();
    if (_stick) _stick->SetAnchoredPosition(_rest + _axes * reach);
}

void Joystick::OnPointerDown(PointerEvent& event) {
    // A second press while one is held must not take the displaced stick for its place of rest.
    if (!_touched && _stick) _rest = _stick->AnchoredPosition();
    _touched = true;
    Follow(event);
    touchStart.Raise();
}

void Joystick::OnDrag(PointerEvent& event) {
    if (_touched) Follow(event);
}

void Joystick::OnPointerUp(PointerEvent&) {
    if (!_touched) return;
    OnDisable();
    touchEnd.Raise();
}

}  // namespace Engine
