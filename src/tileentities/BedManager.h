#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "tileentities/BaseTileEntityManager.h"

namespace Vantor::Cubora {

class IPlayerController;

// Beds and who sleeps in them.
class BedManager : public BaseTileEntityManager {
public:
    using BaseTileEntityManager::BaseTileEntityManager;

    // Writes and announces both halves, given either; false where they don't fit.
    bool BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly);
    using BaseTileEntityManager::RegisterEntity;
    bool RegisterEntity(Vector3i worldPos, const std::string& blockName) override;
    // Why the player may not sleep there now, or None.
    virtual SleepingFail TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos);
};

}  // namespace Vantor::Cubora
