/*
 * Handles bow and trident from the draw to the shot. While the press lasts, ShootOnDigBlock turns
 * the holding time into aim and animation; at its end ShootOnBuildBlock either passes a shot to
 * _shootingController or lowers the weapon. ShootFromWeapon then picks one of three ways: an arrow
 * from the backpack, a thrown trident, or a riptide trident that carries the player and stays in
 * the hand. Each way announces the item, arms a projectile and only then shoots it.
 */
#include "player/weapons/PlayerBowTridentController.h"

#include <limits>
#include <stdexcept>

#include "environment/WeatherController.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/projectiles/Arrow.h"
#include "items/projectiles/ProjectileHelper.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerAnimationController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora {

namespace {

// A shorter draw is taken back.
constexpr float ShortestDraw = 0.7f;
// Charge grows by 4 a second from 1 to 9. One second of drawing gives 4, so the aim stands at (4 -
// 1) / 8 = 0.375 and the bow animation at 4 / 9.
constexpr float LeastDrawCharge = 1, FullDrawCharge = 9, DrawChargePerSecond = 4;
constexpr float MostRiptideSpeed = 15;

}  // namespace

bool PlayerBowTridentController::IsRiptide(const Item& trident) {
    return trident.ItemProperties.Enchantment.Has(EnchantmentType::Riptide);
}

// Asked anew at each call, so the same trident may be thrown now and ride a moment later when rain
// begins.
bool PlayerBowTridentController::IsRiptideCanBeActivated() const {
    return Trident::IsRainy(_container) || _player.PlayerMob().InLiquid();
}

void PlayerBowTridentController::ShootOnDigBlock(float holdDuration) {
    const float held = Haste * holdDuration;
    // Until BowHoldDuration is reached nothing shows, so a brief press starts no aiming.
    if (held < BowHoldDuration) return;
    const float charge = std::clamp(DrawnFor(held) * DrawChargePerSecond, LeastDrawCharge, FullDrawCharge);
    Aim((charge - LeastDrawCharge) / (FullDrawCharge - LeastDrawCharge));
    if (_player.ItemInHand()->ItemId == ItemId::Trident)
        _player.Animator().PlayTridentAnimation(true);
    else
        _player.Animator().PlayBowAnimation(true, charge / FullDrawCharge);
}

// The boat may be driven again and the camera let go whether or not a shot follows. Haste scales
// the time as it does while drawing: at Haste 1, half a second is below 0.7 and only lowers the
// weapon.
void PlayerBowTridentController::ShootOnBuildBlock(float holdDuration, Vector3 direction) {
    _player.CanDriveBoatVehicle = true;
    if (const float held = Haste * holdDuration; held >= ShortestDraw) {
        _shootingController.ShootFromWeapon(_player.ItemInHand()->ItemProperties.Weapon.WeaponType,
                                            GetNormalizedDurationForShooting(held), direction);
    } else {
        Lower();
    }
    _player.Camera()->OnBow(false, 1);
}

// Stops both animations, so it need not know which weapon was drawn.
void PlayerBowTridentController::Lower() {
    StopAiming();
    _player.Animator().PlayBowAnimation(false, 0);
    _player.Animator().PlayTridentAnimation(false);
}

// The shot is taken by value because a riptide ride caps its speed at 15, and the peers must be
// told the capped speed. The weapon is checked before anything is changed.
void PlayerBowTridentController::ShootFromWeapon(WeaponType weapon, PlayerShot shot) {
    if (weapon != WeaponType::Bow && weapon != WeaponType::Trident) throw std::out_of_range("weapon");
    if (weapon == WeaponType::Bow) {
        ShootArrow(shot);
    } else if (IsRiptideActive(*_player.ItemInHand())) {
        shot.speed = std::min(shot.speed, MostRiptideSpeed);
        RideTrident(shot);
    } else {
        ThrowTrident(shot);
    }
    Lower();
    _shootingController.TellPeers(ItemId::Arrow, shot);
}

void PlayerBowTridentController::ShootArrow(const PlayerShot& shot) {
    const auto arrow = _player.GetShootingItem(ItemId::Arrow, ItemId::Void);
    if (!arrow) return;
    // Asked before the bow may break.
    const bool isEndless = HasInfinity();
    WearWeapon();
    // Infinity spares only arrows with DecorId 0; others are used up even then. Outside survival
    // nothing is taken.
    if (IsSurvival() && (!isEndless || arrow->DecorId != 0)) _player.Backpack().RemoveExactItem(*arrow, 1, true);
    Announce(arrow, shot);

    const auto projectile = ProjectileHelper::GetProjectile(*arrow, shot.shootPos, _container);
    Arm(*projectile, shot);
    const ShotOptions options{
        .firstBlocks = true, .canDrop = true, .canBeAddedToInventory = IsSurvival() && !isEndless};
    projectile->Shoot(shot.speed, shot.angle, shot.shootDirection, options.From(_player.PlayerMob()));
}

void PlayerBowTridentController::ThrowTrident(const PlayerShot& shot) {
    // Cloned before the backpack gives one up, so the projectile has its own single trident with
    // all its properties.
    const auto held = _player.ItemInHand(), trident = held->Clone();
    trident->SetStackCount(1);
    if (IsSurvival()) _player.Backpack().RemoveExactItem(*held, 1, true);
    Announce(trident, shot);

    const auto projectile = ProjectileHelper::GetProjectile(*trident, shot.shootPos, _container);
    // Rain is checked at the throw and the answer kept, so weather that changes in flight makes no
    // difference.
    const bool channels =
        trident->ItemProperties.Enchantment.Has(EnchantmentType::Channeling) && Trident::IsRainy(_container);
    Arm(*projectile, shot);
    // Added before Shoot, so that even a flight that ends at once is noticed. The projectile is
    // captured by reference, since a shared pointer in its own handler would keep it alive for
    // good.
    projectile->OnFlyFinish.Add(this, [this, &flying = *projectile, channels](bool, Entity* entity, Vector3i) {
        if (entity && channels)
            _container.WeatherController()->ShowLighting(LightningType::LinkToBlock, entity->VoxelPosition(), true);
        flying.Use(ItemAction::Firing, BlockDatas::AirBlock, _container.GameData()->WorldData.GameType);
    });
    const ShotOptions options{.firstBlocks = true, .canDrop = true, .canBeAddedToInventory = IsSurvival()};
    projectile->Shoot(shot.speed, shot.angle, shot.shootDirection, options.From(_player.PlayerMob()));
}

// The trident stays in the hand, so its carrier must leave none behind.
void PlayerBowTridentController::RideTrident(const PlayerShot& shot) {
    // The link is weak: a carrier that is already gone yields null and needs no disposal.
    if (const auto earlier = _cannonriderProjectile.lock()) earlier->Dispose();
    const auto trident = _player.ItemInHand()->Clone();
    Announce(trident, shot);

    const auto carrier = ProjectileHelper::GetProjectile(*trident, shot.shootPos, _container, true);
    _cannonriderProjectile = carrier;
    Arm(*carrier, shot);
    // Unlike a throw, nothing leaves the backpack, and piercing is set to the largest int.
    carrier->Shoot(shot.speed, shot.angle, shot.shootDirection,
                   ShotOptions{.piercing = std::numeric_limits<int>::max()}.From(_player.PlayerMob()));
}

}  // namespace Vantor::Cubora
