/*
 * Holds the steps that ranged weapons share around a shot: aiming, wear, the announcement and the
 * damage. Aim and StopAiming switch the player's state, while Arm ties a projectile's events to
 * the shooting controller. HitDamage is worked out when a hit or the end of a flight is reported,
 * so it uses the effects the player has at that moment.
 */
#include "player/weapons/PlayerRangedWeaponControllerBase.h"

#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/ISoundManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/projectiles/BaseProjectile.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

void PlayerRangedWeaponControllerBase::Aim(float zoom) {
    _player.CanDriveBoatVehicle = false;
    _player.PlayerMob().MovementController().EnableShoot(true);
    _player.SetEnableCrosshair(true);
    _player.Camera()->OnBow(true, zoom);
}

// Undoes only part of Aim: the camera's zoom and CanDriveBoatVehicle remain for the caller to
// reset.
void PlayerRangedWeaponControllerBase::StopAiming() {
    _player.SetEnableCrosshair(false);
    _player.PlayerMob().MovementController().EnableShoot(false);
}

void PlayerRangedWeaponControllerBase::WearWeapon() {
    _player.UseItemInHand(false, ItemAction::Firing, BlockDatas::AirBlock);
}

bool PlayerRangedWeaponControllerBase::IsSurvival() const {
    return _container.GameData()->WorldData.GameType == GameType::Survival;
}

bool PlayerRangedWeaponControllerBase::HasInfinity() const {
    return Engine::Need(_player.PlayerMob().Effects()).InfinityEnabled();
}

void PlayerRangedWeaponControllerBase::Announce(const std::shared_ptr<Item>& item, const PlayerShot& shot) {
    _player.RaiseShooted(item, shot.shootPos, shot.angle, shot.shootDirection);
    _container.SoundsManager()->PlayProjectileShoot(shot.shootPos, ItemId::Arrow);
}

// The handlers copy `shot`, since they run after the shooting call may have returned. The
// projectile is captured by reference, as they hang on its own events.
void PlayerRangedWeaponControllerBase::Arm(BaseProjectile& projectile, const PlayerShot& shot) {
    _shootingController.Follow(projectile);
    projectile.OnEntityHit.Add(this, [this, &projectile, shot](Entity& entity) {
        _shootingController.OnEntityHit(projectile, entity, HitDamage(shot.damage, &entity));
    });
    projectile.OnFlyFinish.Add(this, [this, &projectile, shot](bool reached, Entity* entity, Vector3i cell) {
        const bool isSpent = _shootingController.OnFlyFinish(
            reached, projectile, entity, HitDamage(shot.damage, entity), shot.damageDirection, cell);
        // Only arrows are disposed of here; another projectile stays, even when spent.
        if (isSpent && projectile.ItemId == ItemId::Arrow) projectile.Dispose();
    });
}

// Both bonuses start from the plain damage, and only the bow's is rounded. Damage 6 with BowDamage
// 0.5 and ImpalerDamage 2.5 gives 6 + 3 = 9, and 9 + 15 = 24 against a creature native to water. A
// null entity fails the cast and gets no water bonus.
float PlayerRangedWeaponControllerBase::HitDamage(int damage, const Entity* entity) const {
    const IEffectManager& effects = Engine::Need(_player.PlayerMob().Effects());
    const auto* creature = dynamic_cast<const LivingCreature*>(entity);
    const bool livesInWater = creature && creature->Controller()->NativeBlock() == ItemId::Flowing_Water;
    return float(damage + Engine::RoundToInt(float(damage) * effects.BowDamage())) +
           (livesInWater ? effects.ImpalerDamage() * float(damage) : 0);
}

}  // namespace Vantor::Cubora
