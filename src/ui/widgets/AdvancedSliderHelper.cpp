/*
 * Binds a slider's handle and its odd-number switch to named fields of the template.
 */
#include "ui/widgets/AdvancedSliderHelper.h"

#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(AdvancedSliderHelper);

void AdvancedSliderHelper::Fields(Engine::FieldList& fields) {
    fields("Handler", _handler)("ShouldValidate", _shouldValidate);
}

}  // namespace Vantor::Cubora
