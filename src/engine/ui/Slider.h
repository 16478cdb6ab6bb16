#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// A number picked along a track. With two whole numbers it is a switch: a press changes it.
class Slider : public Selectable, public IDragHandler, public IBeginDragHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;

    float Value() const { return _value; }
    // Held in the range; the event comes only when the value changes.
    void SetValue(float value) { Change(value, true); }
    void SetValueSilently(float value) { Change(value, false); }
    float MinValue() const { return _min; }
    float MaxValue() const { return _max; }
    void SetMinValue(float min);
    void SetMaxValue(float max);
    void SetWholeNumbers(bool whole);
    // 0 to 1.
    float Share() const { return _max > _min ? Clamp01((_value - _min) / (_max - _min)) : 0; }

    Event<float> valueChanged;

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override {}
    void OnDrag(PointerEvent& event) override;

private:
    void Change(float value, bool tell);
    void MoveTo(const PointerEvent& event);
    void ShowValue();

    float _value = 0, _min = 0, _max = 1;
    bool _whole = false, _vertical = false;
    Ref<RectTransform> _fill, _handle;  // their anchors follow the value
};

// Shows and moves the part of something longer. 1 is the top or the right end.
class ScrollBar final : public Selectable, public IDragHandler, public IBeginDragHandler {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override;

    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueSilently(float value);
    // How much of the whole is seen, 0 to 1.
    float Size() const { return _size; }
    void SetSize(float size);
    RectTransform* Handle() const { return _handle.Get(); }

    Event<float> valueChanged;

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override {}
    void OnDrag(PointerEvent& event) override;

private:
    float ShareAt(const PointerEvent& event) const;
    void ShowValue();
    static constexpr float SmallestHandle = 0.08f;

    float _value = 1, _size = 0.2f, _grip = 0;  // where on the handle the finger holds it
    bool _vertical = true;
    Ref<RectTransform> _handle;
};

}  // namespace Engine
