#pragma once

#include <cstdint>

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;

// Offers chunks to the spawn manager: for monsters or fish in every pass, for animals in one pass of each period.
class SpawnRouter {
public:
    static constexpr int64_t AnimalRespawnRate = 2400;  // ticks

    SpawnRouter(IServiceLocator& container, int64_t lastPeriod) : _container(container), _lastPeriod(lastPeriod) {}

    void Offer(Chunk& chunk, int64_t time);

private:
    bool CheckAnimalsSpawn(int64_t time);

    IServiceLocator& _container;
    int64_t _lastPeriod;               // in which animals were offered
    int64_t _animalsSpawnEndTick = 0;  // 0 outside of the animals' pass
};

}  // namespace Vantor::Cubora
