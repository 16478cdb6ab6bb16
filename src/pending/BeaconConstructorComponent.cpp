/*
 * Constructs the component with its members' default values and passes the constructor's name to
 * Pending.
 */
#include "world/processes/BeaconConstructorComponent.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BeaconConstructorComponent::BeaconConstructorComponent() {
    Pending("BeaconConstructorComponent::BeaconConstructorComponent");
}

}  // namespace Vantor::Cubora
