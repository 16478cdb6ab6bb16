#pragma once
#include "engine/core/Event.h"
#include "network/minigames/MinigameManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The egg wars.
class EggWarsManager : public MinigameManager {
public:
    // That of the local player's team.
    Engine::Event<> EggBroken;

    explicit EggWarsManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
