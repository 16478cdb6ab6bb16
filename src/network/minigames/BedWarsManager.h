#pragma once
#include "network/minigames/MinigameManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The bed wars.
class BedWarsManager : public MinigameManager {
public:
    explicit BedWarsManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
