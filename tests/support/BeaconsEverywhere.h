#pragma once

#include "world/processes/IBeaconManager.h"

namespace Vantor::Cubora {

// Every cell is a beacon on a whole pyramid that can't be switched.
class BeaconsEverywhere : public IBeaconManager {
public:
    std::vector<Vector3iD> GetBeacons() const override { return {}; }
    std::optional<BeaconInfo> GetBeaconInfo(const Vector3iD& worldPos) const override {
        return BeaconInfo{{.Assembled = true, .Level = BeaconParameters::MaxLevel}, worldPos};
    }
    void RegisterFromSave(Vector3i, Chunk&, const BlockData&) override {}
    bool EnableBeacon(const Vector3iD&, BeaconEffectType, BeaconEffectType) override { return false; }
    bool DisableBeacon(const Vector3iD&) override { return false; }
};

}  // namespace Vantor::Cubora
