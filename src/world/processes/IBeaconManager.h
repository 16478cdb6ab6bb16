#pragma once

namespace Vantor::Cubora {

// Beacons and their effects.
class IBeaconManager {
public:
    virtual ~IBeaconManager() = default;
};

}  // namespace Vantor::Cubora
