#pragma once
#include "engine/ui/Slider.h"

namespace Vantor::Cubora {

// A slider that tells the values on the way apart from the one at which the finger lifts. With an AdvancedSliderHelper
// beside it that says so, it keeps to odd whole numbers.
class AdvancedSlider : public Engine::Slider {
public:
    Engine::Event<float, bool> OnAdvancedValueChanged;  // the value, and whether it is one on the way

    void SetAdvancedValue(float val, bool tempVal);
    // Moves the slider there, as far as its rules allow, and returns where it stands.
    float Validate(float val);

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;

private:
    void OnDragged(float value) { SetAdvancedValue(value, true); }

    float _advancedValue = -1, _tempValue = -1;  // the last final one that was told, and the last of any kind
};

}  // namespace Vantor::Cubora
