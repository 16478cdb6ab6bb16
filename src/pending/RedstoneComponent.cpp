/*
 * Reports a power level of zero, since empty braces value-initialize the uint8_t.
 */
#include "redstone/RedstoneComponent.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

uint8_t RedstoneComponent::PowerLevel() const {
    Pending("RedstoneComponent::PowerLevel");
    return {};
}

}  // namespace Vantor::Cubora
