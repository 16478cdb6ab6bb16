#pragma once
#include "network/minigames/MinigameManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The snowball fight.
class SnowballFightManager : public MinigameManager {
public:
    explicit SnowballFightManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
