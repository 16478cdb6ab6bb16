#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Tripwires between their hooks.
class TripwireHookManager {
public:
    TripwireHookManager(IServiceLocator* container, bool isTest);
};

}  // namespace Vantor::Cubora
