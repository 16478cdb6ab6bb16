#pragma once

#include "shared/types/Vector3i.h"
#include "world/processes/PortalData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IPlayerController;
class IServiceLocator;

// What a search for a portal found.
struct PortalResult {
    bool PortalIsFound = false;
    Orbweave::PortalData PortalData;
    int Index = 0;
};

class PortalManager {
public:
    explicit PortalManager(IServiceLocator* container = nullptr);

    // Fills the obsidian frame around the cell, if there is one. The player may be missing.
    bool ActivatePortal(IPlayerController* playerController, Vector3i blockWorldPos);
    // The portal that holds the cell.
    PortalResult Find(Vector3i worldPos) const;
    // The matching place in the other dimension.
    PortalData TranslateCoordinates(Vector3i position, DimensionType dimension) const;
    // The creature will come out of the portal's partner. False for an unknown portal.
    bool AddPortalEntity(const PortalData& portal, const EntityData& entityData);
};

}  // namespace Vantor::Cubora
