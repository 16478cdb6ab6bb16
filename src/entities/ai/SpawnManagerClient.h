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
    // How far a creature of these cells has to move to be clear of the face.
    Vector3i ClearanceFromFace(const std::vector<Vector3i>& offsets, Vector3i position, Vector3i normal) const;
};

}  // namespace Vantor::Cubora
