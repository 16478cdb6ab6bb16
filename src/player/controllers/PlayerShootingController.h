#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class BaseProjectile;
class ClientPlayerController;
class Entity;
class IServiceLocator;
class Item;
class PlayerBowTridentController;
class PlayerCrossbowController;

// A shot as it leaves the player.
struct PlayerShot {
    Engine::Vector3 shootPos;
    float speed = 0;
    Engine::Vector3 angle;  // of the camera, in degrees
    int damage = 0;
    Engine::Vector3 shootDirection;
    // Through the point of the screen that was pressed.
    Engine::Vector3 damageDirection{};
};

// Bows, crossbows, tridents and what is thrown: what a press does with them, and what their hits do.
class PlayerShootingController {
public:
    using Vector3 = Engine::Vector3;

    static constexpr int BowMinDamage = 1, BowMaxDamage = 9, BowCritDamage = 10;
    static constexpr int TridentMinDamage = 1, TridentMaxDamage = 8, CrossbowDamage = 9;

    PlayerShootingController(IServiceLocator& container, ClientPlayerController& player);
    ~PlayerShootingController();

    // A press ends.
    void ShootOnBuildBlock(float holdDuration, Vector3 direction);
    // A press goes on; true when it belongs to a weapon.
    bool TryShootOnDigBlock(float holdDuration, Vector3 direction);
    // True also when it is too soon for another throw.
    bool TryToThrow();
    void PointerUp();

    bool CanShootFromBow() const;
    bool CanThrowTrident() const;
    bool CanShootFromCrossbow() const;
    bool CanThrow() const;

    // What still flies and can be picked up again: until it lands it is in no column, and belongs to its shooter.
    std::vector<std::shared_ptr<Item>> StacksInFlight() const;
    // The player has them again.
    void EndShots();

    // --- For the weapons
    void Follow(BaseProjectile& projectile);
    // Aims along the camera, the harder the longer the weapon was drawn.
    void ShootFromWeapon(WeaponType weapon, float holdDuration, Vector3 damageDirection);
    // True when it knocked a painting down or struck a fence.
    bool OnFlyFinish(bool reachDestination, BaseProjectile& projectile, Entity* entity, float damage,
                     Vector3 impactDirection, Vector3i blockWorldPos);
    void OnEntityHit(BaseProjectile& projectile, Entity& entity, float damage);
    // Nothing but in hosted worlds.
    void TellPeers(ItemId projectileId, const PlayerShot& shot) const;

private:
    bool Holds(ItemId id) const;
    bool MayShoot(ItemId weapon) const;
    bool HasAmmunition(ItemId id) const;
    bool CameraFacesPlayer() const;
    void Throw(const PlayerShot& shot);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    std::unique_ptr<PlayerBowTridentController> _bowTrident;
    std::unique_ptr<PlayerCrossbowController> _crossbow;
    std::vector<std::weak_ptr<BaseProjectile>> _shots;
    float _lastTimeShoted = 0;  // of the last throw
};

}  // namespace Vantor::Cubora
