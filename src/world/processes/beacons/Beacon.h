#pragma once

#include "shared/types/BlockData.h"
#include "world/processes/BeaconExtraParams.h"
#include "world/processes/beacons/BeaconParameters.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;
class IServiceLocator;

// One beacon block with its pyramid and its beam. What was chosen for it stands in its cell. Main thread.
class Beacon {
public:
    Beacon(IServiceLocator& container, Vector3iD worldPos) : _container(container), _worldPos(worldPos) {}

    BeaconParameters Params() const;
    // Whether the cell is of its pyramid, itself, or anywhere above it. Any thread.
    bool Contains(const Vector3iD& position) const;

    // Both say whether it is as asked afterwards and wasn't before.
    bool Enable(BeaconEffectType primary, BeaconEffectType secondary);
    bool Disable();
    // Looks at sky and pyramid; its cell and its beam follow. To a guest his host tells what they allow.
    void UpdateMultistructure();

    // A cell that it contains has changed since.
    bool IsUpdateRequired = true;

private:
    // Without a column when it isn't there.
    BlockDataPosition Place() const;
    void Write(BeaconParameters params);
    // Empty when the sky is blocked.
    std::vector<BeamData> CheckSight(const Chunk& chunk) const;
    int CountLayers() const;

    IServiceLocator& _container;
    const Vector3iD _worldPos;
    std::vector<BeamData> _beams;
};

}  // namespace Vantor::Cubora
