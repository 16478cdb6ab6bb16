#pragma once

#include <vector>

#include "common/LockExtensions.h"

namespace Vantor::Cubora {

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
};

}  // namespace Vantor::Cubora
