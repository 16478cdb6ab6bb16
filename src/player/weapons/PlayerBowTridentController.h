#pragma once

#include <memory>

#include "player/weapons/PlayerRangedWeaponControllerBase.h"

namespace Vantor::Cubora {

// Drawn while the press lasts, and let go at its end.
class PlayerBowTridentController : public PlayerRangedWeaponControllerBase {
public:
    using PlayerRangedWeaponControllerBase::PlayerRangedWeaponControllerBase;

    void ShootOnDigBlock(float holdDuration);
    void ShootOnBuildBlock(float holdDuration, Vector3 direction);
    // Throws std::out_of_range for another weapon.
    void ShootFromWeapon(WeaponType weapon, PlayerShot shot);

    // Such a trident takes its thrower along, but only in rain or in a liquid.
    static bool IsRiptide(const Item& trident);
    bool IsRiptideCanBeActivated() const;
    bool IsRiptideActive(const Item& trident) const { return IsRiptide(trident) && IsRiptideCanBeActivated(); }

private:
    void ShootArrow(const PlayerShot& shot);
    void ThrowTrident(const PlayerShot& shot);
    void RideTrident(const PlayerShot& shot);
    void Lower();

    std::weak_ptr<BaseProjectile> _cannonriderProjectile;
};

}  // namespace Vantor::Cubora
