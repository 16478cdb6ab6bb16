#pragma once

#include "shared/types/BlockData.h"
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

// A cell, and what stood in it before a change.
struct BlockDataExt {
    Orbweave::BlockData BlockData;
    Vector3i Pos;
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
    // The one that the cell belonged to. Any thread.
    void DestroyPortal(const BlockDataExt& pos);
    // Whether a change of a cell breaks a portal, and whether it may light one.
    static bool PortalIsRemovedCondition(const BlockData& oldBlock, const BlockData& newBlock);
    static bool PortalIsCreatedCondition(const BlockData& oldBlock, const BlockData& newBlock);
};

}  // namespace Vantor::Cubora
