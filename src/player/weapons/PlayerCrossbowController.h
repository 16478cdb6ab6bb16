#pragma once

#include <memory>
#include <vector>

#include "player/weapons/PlayerRangedWeaponControllerBase.h"

namespace Vantor::Cubora {

// A long press loads the crossbow, a short one fires it. The load lives in the item, so that it is saved with it.
class PlayerCrossbowController : public PlayerRangedWeaponControllerBase {
public:
    static constexpr float MaxCrossbowHoldDuration = 3.5f;

    PlayerCrossbowController(IServiceLocator& container, ClientPlayerController& player,
                             PlayerShootingController& shootingController);

    bool IsCrossbowArmed() const;
    // How long the one in the hand takes to load.
    float GetMaxCrossbowHoldDuration() const;

    void ShootOnDigBlock(float holdDuration, Vector3 direction);
    void ShootOnBuildBlock(float holdDuration, Vector3 direction);
    void ShootFromWeapon(PlayerShot shot);
    void PointerUp();

private:
    using Stack = std::shared_ptr<Item>;

    void Fire(Vector3 direction);
    void ChargeCrossbow();
    // In the slot of the one that is held.
    void SwapCrossbow(const Stack& crossbow);
    void Discharge(const Stack& load, const PlayerShot& shot);
    // Where the projectiles start: the middle one first, and with multishot one so far to each side.
    std::vector<Vector3> Muzzles(const PlayerShot& shot, float spread) const;
    void ShootArrow(const Stack& arrow, const PlayerShot& shot);
    // False where no chunk is loaded.
    bool ShootRocket(const Stack& rocket, const PlayerShot& shot);

    // This press has fired, and so doesn't load again.
    bool _shooted = false;
};

}  // namespace Vantor::Cubora
