#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "tileentities/IBaseTileEntityManager.h"

namespace Vantor::Cubora {

class IPlayerController;

// Beds and who sleeps in them.
class BedManager : public IBaseTileEntityManager {
public:
    // Writes and announces both halves, the foot at the position; false where they don't fit.
    virtual bool BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly) = 0;
    // Why the player may not sleep there now, or None.
    virtual SleepingFail TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos) = 0;
};

}  // namespace Vantor::Cubora
