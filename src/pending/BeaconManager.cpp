/*
 * Takes ownership of the constructor component, which is destroyed along with the unnamed
 * parameter.
 */
#include "world/processes/BeaconManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BeaconManager::BeaconManager(IServiceLocator*, std::unique_ptr<BeaconConstructorComponent>) {
    Pending("BeaconManager::BeaconManager");
}

}  // namespace Vantor::Cubora
