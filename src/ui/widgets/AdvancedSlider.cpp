/*
 * Turns a slider's changes into one event that marks a value as passing or final. A press
 * subscribes to the slider's own changes, which are told as passing; lifting ends that
 * subscription and then tells the final value.
 */
#include "ui/widgets/AdvancedSlider.h"

#include "ui/widgets/AdvancedSliderHelper.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AdvancedSlider);

void AdvancedSlider::SetAdvancedValue(float val, bool tempVal) {
    const float value = Validate(val);
    // A final value is compared with the last final one, so it is still told when the drag has
    // already told the same number as passing.
    if (Engine::Approximately(value, tempVal ? _tempValue : _advancedValue)) return;
    if (!tempVal) _advancedValue = value;
    _tempValue = value;
    OnAdvancedValueChanged.Raise(value, tempVal);
}

float AdvancedSlider::Validate(float val) {
    if (auto helper = GetComponent<AdvancedSliderHelper>(); helper && helper->ShouldValidate()) {
        val = std::trunc(val);
        // Even numbers move up by one: 4.7 becomes 4 and then 5, while 5.9 becomes 5.
        if (std::fmod(val, 2.0f) == 0) val++;
    }
    SetValue(val);
    return Value();
}

void AdvancedSlider::OnPointerDown(Engine::PointerEvent& event) {
    Slider::OnPointerDown(event);
    valueChanged.Add(this, &AdvancedSlider::OnDragged);
}

void AdvancedSlider::OnPointerUp(Engine::PointerEvent& event) {
    Slider::OnPointerUp(event);
    valueChanged.RemoveAllOf(this);
    SetAdvancedValue(Value(), false);
}

}  // namespace Vantor::Cubora
