/*
 * Turns a finger's place along a track into a number and shows that number by moving anchors.
 * Slider maps the share of the track onto its range; ScrollBar also has to allow for the length of
 * its handle. In both, a press or drag ends in SetValue, which limits the value, stores it, moves
 * the parts and raises the event last, so listeners already read the new value.
 */
#include "engine/ui/Slider.h"

namespace Engine {

REGISTER_COMPONENT(Slider);
REGISTER_COMPONENT(ScrollBar);

// How far along its parent's rectangle a part lies under the finger.
static float ShareUnder(const RectTransform& track, Vector2 position, bool vertical) {
    Vector2 local;
    if (!track.ScreenToLocal(position, local)) return 0;
    Rect area = track.GetRect();
    float length = vertical ? area.height : area.width;
    // Not limited: a finger before or past the track gives less than 0 or more than 1, and the
    // callers clamp.
    return length > 0 ? (vertical ? local.y - area.y : local.x - area.x) / length : 0;
}

static void SetSpan(RectTransform* part, float from, float to, bool vertical) {
    if (!part) return;
    Vector2 min = part->AnchorMin(), max = part->AnchorMax();
    (vertical ? min.y : min.x) = from;
    (vertical ? max.y : max.x) = to;
    // Only the anchors along the track change; those across it stay as they were.
    part->SetAnchors(min, max);
}

void Slider::Fields(FieldList& fields) {
    Selectable::Fields(fields);
    fields("value", _value)("min", _min)("max", _max)("wholeNumbers", _whole)("vertical", _vertical);
    fields.Optional("fill", _fill).Optional("handle", _handle);
}

void Slider::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void Slider::SetMinValue(float min) {
    _min = min;
    Change(_value, true);
    // Change shows nothing if the value stays, yet its share may differ: 5 of 0 to 10 is the
    // middle, 5 of 0 to 20 a quarter.
    ShowValue();
}
void Slider::SetMaxValue(float max) {
    _max = max;
    Change(_value, true);
    ShowValue();
}
void Slider::SetWholeNumbers(bool whole) {
    _whole = whole;
    Change(_value, true);
}

void Slider::Change(float value, bool tell) {
    value = Clamp(value, _min, _max);
    if (_whole) value = std::nearbyint(value);
    // NaN equals nothing, not even itself, so without its own test it would be stored and
    // reported.
    if (value == _value || std::isnan(value)) return;
    _value = value;
    ShowValue();
    if (tell) valueChanged.Raise(value);
}

void Slider::ShowValue() {
    SetSpan(_fill.Get(), 0, Share(), _vertical);
    SetSpan(_handle.Get(), Share(), Share(), _vertical);
}

void Slider::MoveTo(const PointerEvent& event) {
    // The handle's anchors refer to its parent, so the finger is measured there, too; without a
    // handle the widget itself is the track.
    Transform* track = _handle ? _handle->Parent() : nullptr;
    auto* rect = dynamic_cast<RectTransform*>(track ? track : &GetTransform());
    if (rect) SetValue(_min + (_max - _min) * Clamp01(ShareUnder(*rect, event.position, _vertical)));
}

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!CanInteract()) return;
    if (_whole && _max - _min == 1) {
        // Swaps the two ends wherever the finger is: in a range from 3 to 4, 3 + 4 - 4 gives 3.
        SetValue(_min + _max - _value);
    } else {
        MoveTo(event);
    }
}

void Slider::OnDrag(PointerEvent& event) {
    if (CanInteract()) MoveTo(event);
}

void ScrollBar::Fields(FieldList& fields) {
    Selectable::Fields(fields);
    fields("value", _value)("size", _size)("vertical", _vertical).Optional("handle", _handle);
}

void ScrollBar::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void ScrollBar::SetValueSilently(float value) {
    _value = Clamp01(value);
    ShowValue();
}

void ScrollBar::SetValue(float value) {
    value = Clamp01(value);
    // Compared here because SetValueSilently overwrites the old value.
    if (value == _value) return;
    SetValueSilently(value);
    valueChanged.Raise(value);
}

void ScrollBar::SetSize(float size) {
    size = Clamp(size, SmallestHandle, 1.0f);
    if (_size == size) return;
    _size = size;
    ShowValue();
}

void ScrollBar::ShowValue() {
    // The handle's start can travel only over what its length leaves free: with size 0.2, value 1
    // spans 0.8 to 1 and value 0.5 spans 0.4 to 0.6.
    float start = _value * (1 - _size);
    SetSpan(_handle.Get(), start, start + _size, _vertical);
}

float ScrollBar::ShareAt(const PointerEvent& event) const {
    Transform* track = _handle ? _handle->Parent() : nullptr;
    auto* rect = dynamic_cast<RectTransform*>(track ? track : &GetTransform());
    return rect ? ShareUnder(*rect, event.position, _vertical) : 0;
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    // A handle that fills the track has no way to go, and 1 - _size would be a division by zero
    // below.
    if (!CanInteract() || _size >= 1) return;
    float start = _value * (1 - _size), share = ShareAt(event);
    // Beside the handle it jumps there, held in its middle.
    bool onHandle = share >= start && share <= start + _size;
    _grip = onHandle ? share - start : _size / 2;
    // ShowValue solved for the value. With size 0.2 and a press at 0.3 beside the handle, (0.3 -
    // 0.1) / 0.8 gives 0.25, which puts the handle at 0.2 to 0.4, its middle under the finger.
    if (!onHandle) SetValue((share - _grip) / (1 - _size));
}

void ScrollBar::OnDrag(PointerEvent& event) {
    if (CanInteract() && _size < 1) SetValue((ShareAt(event) - _grip) / (1 - _size));
}

}  // namespace Engine
