#pragma once
#include <memory>

#include "world/processes/BeaconConstructorComponent.h"
#include "world/processes/IBeaconManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class BeaconManager : public IBeaconManager {
public:
    BeaconManager(IServiceLocator* container, std::unique_ptr<BeaconConstructorComponent> constructor);
};

}  // namespace Vantor::Cubora
