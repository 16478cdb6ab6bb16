#pragma once

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;

// Tripwires between their hooks.
class TripwireHookManager {
public:
    TripwireHookManager(IServiceLocator* container, bool isTest);

    // Cuts every line between two hooks that passes there.
    void CutWire(Vector3i worldPos);
};

}  // namespace Vantor::Cubora
