#pragma once

#include "entities/ai/SpawnManagerBase.h"

namespace Vantor::Cubora {

// The spawn manager of every world: decides who is admitted, and where what a player spawns is put.
class SpawnManagerClient : public SpawnManagerBase {
public:
    explicit SpawnManagerClient(IServiceLocator* container);

    using SpawnManagerBase::SpawnEntity;
    bool SpawnEntity(Chunk* chunk, const EntityData& entityData, SpawnFlags flags = {}) override;
    void SpawnEntityByPlayer(Chunk* chunk, EntityData entityData, Vector3i normal,
                             const std::function<void()>& callback, PlayerSpawnFlags flags) override;
    bool TrySpawnEntity(Chunk* chunk, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                        bool sendAnalytics) override;

private:
    void SpawnDeferred();

    std::mutex _deferredLock;
    // Spawns that wait for the templates of the entities.
    std::vector<std::function<void()>> _deferred;
};

}  // namespace Vantor::Cubora
