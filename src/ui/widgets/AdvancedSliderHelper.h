#pragma once
#include "engine/ui/RectTransform.h"

namespace Vantor::Cubora {

// What a slider's template tells beside the slider.
class AdvancedSliderHelper : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;

    Engine::RectTransform* Handler() const { return _handler.Get(); }
    // Whether the slider keeps to odd whole numbers.
    bool ShouldValidate() const { return _shouldValidate; }

private:
    Engine::Ref<Engine::RectTransform> _handler;  // the slider's handle
    bool _shouldValidate = false;
};

}  // namespace Vantor::Cubora
