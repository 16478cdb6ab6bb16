#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "tileentities/IBaseTileEntityManager.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
class IPlayerController;
class IServiceLocator;

// Beds and who sleeps in them.
class BedManager : public IBaseTileEntityManager {
public:
    // Writes and announces both halves, given either; false where they don't fit.
    static bool BuildBed(const BlockDataPosition& place, const BlockData& blockData, IServiceLocator& container,
                         bool checkOnly);
    // Why the player may not sleep there now, or None.
    virtual SleepingFail TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos) = 0;
};

}  // namespace Vantor::Cubora
