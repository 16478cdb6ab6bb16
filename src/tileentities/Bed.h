#pragma once

#include "shared/types/SleepingFail.h"
#include "tileentities/parts/FixedTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

// A bed and who lies on it. Its place is that of its foot.
class Bed : public FixedTileEntity {
public:
    // The decor of its cells.
    static constexpr uint8_t Foot = 0, Head = 1;
    // Monsters within so many blocks keep a player awake.
    static constexpr int SafeSleepDistance = 8, SafeSleepHeight = 5;

    Bed() = default;
    Bed(IServiceLocator& container, Vector3i worldPosFoot, Vector3i worldPosHead);

    Vector3i WorldPosHead() const { return _worldPosHead; }
    // From the foot to the head.
    Direction WorlDirection() const;
    // Where its owner comes back to life.
    Vector3i RespawnPosition() const;

    // What is wrong with the room above it, or None.
    SleepingFail CheckSleepingPosition() const;
    bool EnemiesTooClose(const IPlayerController& playerController) const;

    void PutPlayer(IPlayerController& playerController);
    void GetUpPlayer();
    void UpdateData(const BlockData& cell) override;
    void Dispose() override;

private:
    IServiceLocator* _container = nullptr;
    Vector3i _worldPosHead;
};

}  // namespace Vantor::Cubora
