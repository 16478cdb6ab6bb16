#pragma once
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class IServiceLocator;

// Pressure plates.
class PressurePlateManager {
public:
    explicit PressurePlateManager(IServiceLocator* container);
    // A released plate, unless there is one already.
    void RegisterPressurePlate(Vector3i worldPos, ItemId itemId);
};

}  // namespace Vantor::Cubora
