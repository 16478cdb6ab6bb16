/*
 * Turns a number into visible marks: of five, SetCount(2) shows the first two and hides three.
 */
#include "ui/spare/SliderMarkContainer.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SliderMarkContainer);

void SliderMarkContainer::SetCount(int count) {
    for (int i = 0; i < std::ssize(_marks); i++) _marks[size_t(i)]->SetActive(i < count);
}

}  // namespace Vantor::Cubora
