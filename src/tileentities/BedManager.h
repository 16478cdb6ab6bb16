#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "tileentities/Bed.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class IPlayerController;

// Beds and who sleeps in them.
class BedManager : public KindManager<Bed> {
public:
    using KindManager::KindManager;

    // All players have fallen asleep.
    Engine::Event<> OnSleepStart;

    // Writes and announces both halves, given either; false where they don't fit.
    bool BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly);
    // Removes both halves and their tile entity, given either.
    void DestroyBed(Vector3iD worldPos);
    // Why the player may not sleep there now, or None.
    virtual SleepingFail TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos);

protected:
    std::shared_ptr<Bed> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
