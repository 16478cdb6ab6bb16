#pragma once

#include "engine/core/Object.h"
#include "shared/types/EntityId.h"
#include "tileentities/parts/ShownTileEntity.h"
#include "tileentities/parts/TickHook.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
class EntityGo;

// Brings forth creatures of one kind while a player is near, and shows a small one in its cage. Any thread starts it
// and reads what is stored of it.
class MobSpawner : public ShownTileEntity {
public:
    static constexpr int MinTicksCountsForPause = 200, MaxTicksCountsForPause = 799, RandomPause = -1;

    MobSpawner();
    // For the kind that the cell names.
    MobSpawner(IServiceLocator& container, Vector3i position, const BlockData& cell);
    MobSpawner(IServiceLocator& container, Vector3i position, Orbweave::EntityId entityToSpawn);
    ~MobSpawner() override;

    Orbweave::EntityId EntityId() const { return _entityId; }
    // Until its next try; they pass only while a player is near.
    int TicksLeft() const { return _ticksLeft; }

    // Nothing happens without a kind.
    void InitSpawner(Orbweave::EntityId entityToSpawn, int tics);
    // Spawns this kind of creature from now on.
    virtual void ReplaceMob(Orbweave::EntityId id, bool sendToNetwork);
    void OnTick(int64_t tick);
    void Dispose() override;

    bool IsAnyPlayerInRange() const;
    // False in a crowd.
    bool CanSpawnAnyEntity() const;
    // Whether one could stand on top of that cell.
    bool CanEntitySpawn(Orbweave::EntityId id, const BlockDataPosition& ground) const;

protected:
    void ShowView() override;
    void HideView() override;

private:
    void SpawnEntity();

    std::atomic<Orbweave::EntityId> _entityId{Orbweave::EntityId::NotSet};
    std::atomic<int> _ticksLeft{0};
    TickHook _ticks;
    Engine::Ref<EntityGo> _entityGo;
};

}  // namespace Vantor::Cubora
