#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "player/controllers/PlayerShootingController.h"

namespace Vantor::Cubora {

class Item;

// What the controllers of bow, trident and crossbow share.
class PlayerRangedWeaponControllerBase : public Engine::Subscriber {
public:
    using Vector3 = Engine::Vector3;

    PlayerRangedWeaponControllerBase(IServiceLocator& container, ClientPlayerController& player,
                                     PlayerShootingController& shootingController)
        : _container(container), _player(player), _shootingController(shootingController) {}

protected:
    // Weapons count time twice as fast as it passes; these are in their seconds.
    static constexpr float Haste = 2;
    static constexpr float BowHoldDuration = 0.25f, ReleaseDelay = 0.15f;
    static constexpr float GetNormalizedDurationForShooting(float held) {
        return held - BowHoldDuration - ReleaseDelay;
    }
    static constexpr float DrawnFor(float held) { return std::max(held - (BowHoldDuration - ReleaseDelay), 0.0f); }

    // The player slows down and gets a crosshair; `zoom` from 0 to 1.
    void Aim(float zoom);
    void StopAiming();
    void WearWeapon();
    bool IsSurvival() const;
    bool HasInfinity() const;
    // Tells of the shot, and makes its sound.
    void Announce(const std::shared_ptr<Item>& item, const PlayerShot& shot);
    // From here on the projectile does the shot's damage to whatever it hits.
    void Arm(BaseProjectile& projectile, const PlayerShot& shot);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    PlayerShootingController& _shootingController;

private:
    // With the weapon's enchantments; `entity` may be null.
    float HitDamage(int damage, const Entity* entity) const;
};

}  // namespace Vantor::Cubora
