#pragma once

#include <cstdint>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class IPlayerController;
class IServiceLocator;

// Takes a player's oxygen while the head is in a liquid, and gives it back in the air. Drowning is the stats' matter.
class BreatheController : public Engine::Subscriber {
public:
    BreatheController(IServiceLocator& container, IPlayerController& player);

private:
    static constexpr int64_t NotCounting = -1;

    void OnStartWorldBuilded();
    void DetachWorldEvents();
    void OnEjectedGame() { DropSubscriptions(); }
    void BreathInWater();

    IServiceLocator& _container;
    IPlayerController& _playerController;
    int64_t _underwaterLostBreatheTick = NotCounting;  // from which the next step is counted
};

}  // namespace Vantor::Cubora
