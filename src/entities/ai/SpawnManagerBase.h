#pragma once

#include <vector>

#include "common/LockExtensions.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class Entity;
struct EntityData;

// All entities of the world being played.
class SpawnManagerBase {
public:
    virtual ~SpawnManagerBase() = default;

    // Guards Entities.
    TimedLock EntitiesLock;
    virtual const std::vector<Entity*>& Entities() const = 0;

    virtual bool SpawnEntity(Chunk* chunk, const EntityData& entityData, bool dummy, bool repeatableMode, bool forced,
                             bool sendAnalytics) = 0;
    // The same without asking whether the kind may spawn there, in a while.
    virtual void ObligateSpawn(Chunk* chunk, const EntityData& entityData, bool dummy, bool sendAnalytics);
    virtual std::vector<EntityId> GetAgressiveNightMobs();
    // Takes the entity out of the world; with `saving` it will come back.
    virtual void DisposeEntity(Chunk* chunk, Entity* entity, bool needRemoving, bool saving);

    // Both return whether they changed anything.
    virtual bool Start();
    virtual bool Stop();
    // Whether a spawn request is being worked on right now.
    virtual bool Executing() const;

    // What a spawner block may hold.
    static std::vector<EntityId> GetAllowedMobsForMobSpawner() {
        using enum EntityId;
        return {Zombie, Pig, Chicken, Cow, Sheep, Spider, Skeleton, Creeper, Lion, Scorpion, PolarBear, GrizzlyBear};
    }
};

}  // namespace Vantor::Cubora
