/*
 * Asks the spawn manager for a mob of a random type for each chunk offered, and now and then for
 * an animal too. Animals get one pass per period of 2400 ticks, recognised by the calls sharing
 * one time value. The start of that pass is remembered between calls, and its period is saved once
 * a later time shows that it is over.
 */
#include "world/processes/evolution/SpawnRouter.h"

#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/processes/CollectionsExtension.h"

namespace Vantor::Cubora {

void SpawnRouter::Offer(Chunk& chunk, int64_t time) {
    // Repeated entries are weights: two animals to one aggressive one, and below, hostile mobs in
    // half of the draws.
    static constexpr std::array Animals{MobType::Animal, MobType::Animal, MobType::AggressiveAnimal};
    static constexpr std::array Others{MobType::Hostile, MobType::Hostile, MobType::PeacefulFish,
                                       MobType::AggressiveFish};
    SpawnManagerBase& spawner = *_container.SpawnManager();
    // A busy spawner is skipped, not waited for. The period stays open then, because the animal
    // check comes after the lock.
    const std::unique_lock lock(spawner.TickLocker, std::try_to_lock);
    if (!lock) return;
    if (CheckAnimalsSpawn(time)) spawner.Spawn(&chunk, GetRandom(Animals), false);
    spawner.Spawn(&chunk, GetRandom(Others), false);
}

bool SpawnRouter::CheckAnimalsSpawn(int64_t time) {
    const int64_t period = time / AnimalRespawnRate;
    if (_lastPeriod >= period) return false;
    // With _lastPeriod 1, a call at time 4800 sets the end to 4801. Further calls at 4800 return
    // true; the first at 4801 or later closes period 2.
    if (_animalsSpawnEndTick == 0) _animalsSpawnEndTick = time + 1;
    if (time < _animalsSpawnEndTick) return true;

    _animalsSpawnEndTick = 0;
    _lastPeriod = period;
    ScheduleToMainThread([&container = _container, period] {
        if (container.World()) container.GameData()->WorldData.LastAnimalsSpawnPerion = period;
    });
    return false;
}

}  // namespace Vantor::Cubora
