#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/SleepingFail.h"
#include "tileentities/Bed.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class IPlayerController;
class SleepManager;

// Beds and who sleeps in them. Either half finds a bed.
class BedManager : public KindManager<Bed> {
public:
    explicit BedManager(IServiceLocator* container);
    ~BedManager() override;

    // The players have fallen asleep.
    Engine::Event<> OnSleepStart;
    // True when the night is over, false when somebody got up.
    Engine::Event<bool> OnSleepFinish;

    std::shared_ptr<ITileEntity> GetEntity(Vector3iD worldPos) override;
    void Dispose() override;

    // --- Building

    // Both begin as the place of `block`; the other half's is put right. Throws for a cell that faces no side.
    static void CorrectPosition(const BlockData& block, Vector3i& worldPosHead, Vector3i& worldPosFoot);
    // Writes and announces both halves, given either; false where they don't fit.
    bool BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly);
    // Removes both halves and their tile entity, given either.
    void DestroyBed(Vector3iD worldPos);

    // --- Sleeping

    static bool IsSleepingTime(int64_t time);
    // Why the player may not sleep there now, or None.
    virtual SleepingFail TryToLieOnBed(IPlayerController& playerController, Vector3i bedWorldPos);
    void Sleep(IPlayerController& playerController);
    void FinishSleep();  // spare
    void CancelSleep(IPlayerController* playerController);
    bool IsPlayerSleeping(const std::string& playerId) const;  // spare

protected:
    std::shared_ptr<Bed> Create(const NewEntity& wanted) override;

private:
    void ForgetRespawnPosition(const Bed& bed) const;
    void OnSleepFinished(bool success);

    std::unique_ptr<SleepManager> _sleepManager;
};

}  // namespace Vantor::Cubora
