#pragma once

#include "shared/types/BlockData.h"
#include "world/processes/BeaconExtraParams.h"
#include "world/processes/beacons/BeaconParameters.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// One beacon block with its pyramid and its beam. Main thread.
class Beacon {
public:
    Beacon(IServiceLocator& container, Vector3iD worldPos, const BlockData& cell);

    const BeaconParameters& Params() const { return _params; }
    // Whether the cell is of its pyramid, itself, or anywhere above it. Any thread.
    bool Contains(const Vector3iD& position) const;

    // Both say whether it is as asked afterwards and wasn't before.
    bool Enable(BeaconEffectType primary, BeaconEffectType secondary);
    bool Disable();
    // Looks at sky and pyramid; its cell and its beam follow.
    void UpdateMultistructure();

    // A cell that it contains has changed since.
    bool IsUpdateRequired = true;

private:
    // Empty when the sky is blocked.
    std::vector<BeamData> CheckSight(const Chunk& chunk) const;
    int CountLayers() const;

    IServiceLocator& _container;
    const Vector3iD _worldPos;
    BeaconParameters _params;
    std::vector<BeamData> _beams;
};

}  // namespace Vantor::Cubora
