#pragma once

#include <optional>

#include "shared/types/BlockData.h"
#include "world/processes/beacons/BeaconParameters.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;

// Beacons and their effects. Main thread, unless said.
class IBeaconManager {
public:
    virtual ~IBeaconManager() = default;

    virtual std::vector<Vector3iD> GetBeacons() const = 0;
    // Nothing where no beacon is.
    virtual std::optional<BeaconInfo> GetBeaconInfo(const Vector3iD& worldPos) const = 0;
    // A beacon cell of a chunk that was just read. Any thread.
    virtual void RegisterFromSave(Vector3i worldPos, Chunk& chunk, const BlockData& blockData) = 0;
    // Only one that is assembled and off; effects beyond its level are left out.
    virtual bool EnableBeacon(const Vector3iD& worldPos, BeaconEffectType primary, BeaconEffectType secondary) = 0;
    virtual bool DisableBeacon(const Vector3iD& worldPos) = 0;
};

}  // namespace Vantor::Cubora
