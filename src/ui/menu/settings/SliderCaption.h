#pragma once
#include <optional>

#include "engine/core/Component.h"
#include "engine/ui/Slider.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

// Has the text on its object tell a slider's value: by the name of its step, or as a number with a unit.
class SliderCaption : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnEnable() override { _told.reset(); }
    void OnLateUpdate() override;

private:
    Engine::Ref<Engine::Slider> _slider;
    std::vector<UIElement> _steps;  // from its least value on
    float _factor = 100;
    std::string _unit = "%";
    std::optional<float> _told;
};

}  // namespace Vantor::Cubora
