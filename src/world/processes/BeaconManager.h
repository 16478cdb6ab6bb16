#pragma once

#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Event.h"
#include "world/processes/IBeaconManager.h"
#include "world/processes/beacons/Beacon.h"

namespace Vantor::Cubora {

// The beacons of the loaded chunks. Every four seconds they give their effects, and those around which something has
// changed look at themselves again.
class BeaconManager : public IBeaconManager, public Engine::Subscriber {
public:
    static constexpr int EffectsRefreshInterval = 80;  // ticks

    explicit BeaconManager(IServiceLocator* container);

    std::vector<Vector3iD> GetBeacons() const override;
    std::optional<BeaconInfo> GetBeaconInfo(const Vector3iD& worldPos) const override;
    void RegisterFromSave(Vector3i worldPos, Chunk& chunk, const BlockData& blockData) override;
    bool EnableBeacon(const Vector3iD& worldPos, BeaconEffectType primary, BeaconEffectType secondary) override;
    bool DisableBeacon(const Vector3iD& worldPos) override;

private:
    void OnTick(int64_t tick);
    void AddWaitingBeacons();
    void GiveEffects() const;
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& oldData,
                        const std::vector<BlockData>& newData);
    void OnColumnAwoke(Chunk& chunk);
    void OnChunkDisposed(Chunk* chunk);
    void RemoveBeacon(const Vector3iD& worldPos);

    IServiceLocator& _container;
    mutable std::mutex _syncLock;  // of the two collections
    std::unordered_map<Vector3iD, Beacon> _beacons;
    std::unordered_set<Vector3iD> _addBeacon;  // these wait until all of a pyramid can be seen
    int64_t _nextEffectRefreshTime = 0;
};

}  // namespace Vantor::Cubora
