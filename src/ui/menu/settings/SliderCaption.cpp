/*
 * Keeps a text in step with a slider by checking its value at each late update.
 */
#include "ui/menu/settings/SliderCaption.h"

#include "engine/ui/Text.h"
#include "frame/texts/Localized.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SliderCaption);

void SliderCaption::Fields(Engine::FieldList& fields) {
    fields("slider", _slider)("steps", _steps)("factor", _factor)("unit", _unit);
}

void SliderCaption::OnLateUpdate() {
    const float value = _slider->Value();
    // After OnEnable _told is empty and equals no value, so the text is set at least once.
    if (std::exchange(_told, value) == value) return;
    // With a least value of 1, a value of 3 takes step 2; without steps, 0.75 times 100 gives
    // "75%".
    GetComponent<Engine::Text>()->SetText(_steps.empty() ? std::to_string(Engine::RoundToInt(value * _factor)) + _unit
                                                         : Localized(_steps.at(size_t(value - _slider->MinValue()))));
}

}  // namespace Vantor::Cubora
