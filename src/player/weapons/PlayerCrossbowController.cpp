/*
 * Turns presses with a crossbow in the hand into loading and firing. ShootOnDigBlock serves a
 * press that goes on, ShootOnBuildBlock one that ends, and both first ask IsCrossbowArmed. An
 * unloaded weapon is drawn until ChargeCrossbow swaps it for a loaded one; a loaded one goes
 * through Fire to the shooting controller. ShootFromWeapon takes a finished shot, reads the load
 * out of the item and sends it off as arrows or rockets, while Discharge puts the unloaded
 * crossbow back. The flag _shooted spans one press, so PointerUp or ShootOnBuildBlock has to clear
 * it before loading can begin again.
 */
#include "player/weapons/PlayerCrossbowController.h"

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "frame/services/IServiceLocator.h"
#include "items/projectiles/BaseProjectile.h"
#include "items/projectiles/ProjectileHelper.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerAnimationController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// In seconds of a press: when a held one fires, and when one that ends does.
constexpr float EarliestTrigger = 0.25f, LatestHeldTrigger = 0.5f, LatestReleasedTrigger = 1;
constexpr float LoadingOffEachQuickCharge = 0.25f;
constexpr Engine::Vector3 CrossbowDroop{0, -0.15f, 0};
// For rockets that would else share a cell.
constexpr float WideSpread = 1.5f;

// A nonzero DecorId is what marks a crossbow as loaded. An empty hand counts as not loaded.
bool IsLoadedCrossbow(const Item* item) {
    return item && item->ItemId == ItemId::Crossbow && item->DecorId != 0;
}

// The cross product with Up is level, and normalising takes the pitch out of its length.
// CrossbowDroop runs along Up and so doesn't change it: (1, 0, 0) and (1, -0.15, 0) have the same
// side.
Engine::Vector3 SideOf(const PlayerShot& shot) {
    return Cross(shot.shootDirection, Engine::Vector3::Up).Normalised();
}

}  // namespace

PlayerCrossbowController::PlayerCrossbowController(IServiceLocator& container, ClientPlayerController& player,
                                                   PlayerShootingController& shootingController)
    : PlayerRangedWeaponControllerBase(container, player, shootingController) {
    // Aim is called only while an unloaded crossbow is drawn, so a loaded one gets its crosshair
    // here.
    player.OnItemInHandChange.Add(this, [this](const Stack&, const Stack& current) {
        if (IsLoadedCrossbow(current.get())) _player.SetEnableCrosshair(true);
    });
}

bool PlayerCrossbowController::IsCrossbowArmed() const {
    return IsLoadedCrossbow(_player.ItemInHand().get());
}

// Needs an item in the hand. Quick Charge 3 gives 3.5 - 0.75 = 2.75; from level 14 on the clamp
// holds the result at 0.
float PlayerCrossbowController::GetMaxCrossbowHoldDuration() const {
    const int level = _player.ItemInHand()->ItemProperties.Enchantment.LevelOf(EnchantmentType::QuickCharge);
    return std::clamp(MaxCrossbowHoldDuration - LoadingOffEachQuickCharge * float(level), 0.0f,
                      MaxCrossbowHoldDuration);
}

// --- Presses

void PlayerCrossbowController::ShootOnDigBlock(float holdDuration, Vector3 direction) {
    if (IsCrossbowArmed()) {
        if (holdDuration <= EarliestTrigger || holdDuration >= LatestHeldTrigger) return;
        Fire(direction);
        // Firing leaves the crossbow unloaded, so the next call of this press gets past this
        // branch; the flag stops it before it starts to draw.
        _shooted = true;
        return;
    }
    // Without Quick Charge, `drawn` reaches 3.5 when `held` is 3.6, which is 1.8 seconds of the
    // press. That lies beyond the firing window above, so the press that loads doesn't fire as
    // well.
    const float held = Haste * holdDuration;
    if (held < BowHoldDuration || _shooted) return;
    const float drawn = DrawnFor(held), needed = GetMaxCrossbowHoldDuration();
    if (drawn >= needed) {
        ChargeCrossbow();
        return _player.StopShooting();
    }
    // Where the division is reached, `drawn` lies above 0.25 and below `needed`, so the divisor is
    // positive and the zoom stays under 1. With 3.5 needed, a draw of 1.875 gives 1.625 / 3.25 =
    // 0.5.
    Aim(drawn <= BowHoldDuration ? 0 : (drawn - BowHoldDuration) / (needed - BowHoldDuration));
    _player.Animator().PlayCrossbowAnimation(
        {.isArming = true, .duration = drawn, .projectile = _player.GetShootingItem(ItemId::Arrow, ItemId::Rocket)});
}

// The boat and the camera are released whether or not the crossbow is loaded, since StopAiming
// leaves both alone. A press whose shot went off while held finds the crossbow unloaded here, and
// so doesn't fire twice.
void PlayerCrossbowController::ShootOnBuildBlock(float holdDuration, Vector3 direction) {
    _player.CanDriveBoatVehicle = true;
    _shooted = false;
    if (!IsCrossbowArmed()) {
        StopAiming();
        _player.Animator().PlayCrossbowAnimation({});
    } else if (holdDuration > EarliestTrigger && holdDuration < LatestReleasedTrigger) {
        Fire(direction);
    }
    _player.Camera()->OnBow(false, 1);
}

void PlayerCrossbowController::PointerUp() {
    _shooted = false;
    if (BaseHandController* hand = _player.Hand()) hand->canShowChargeAnim = false;
}

// --- Loading

void PlayerCrossbowController::ChargeCrossbow() {
    const Stack load = _player.GetShootingItem(ItemId::Arrow, ItemId::Rocket);
    if (!load) return;
    // Outside survival, or with infinity, loading costs nothing. `load` keeps the item alive past
    // its removal, as GetArmedCrossbow still needs it.
    if (IsSurvival() && !HasInfinity()) _player.Backpack().RemoveExactItem(*load, 1, false);
    SwapCrossbow(CrossbowHelper::GetArmedCrossbow(_player.ItemInHand().get(), load.get()));
}

// `held` keeps the old item alive while it is taken out, and its slot is noted before that.
// AddItem is told to leave the hotbar alone, so SetItem has to follow.
void PlayerCrossbowController::SwapCrossbow(const Stack& crossbow) {
    const Stack held = _player.ItemInHand();
    const int slot = held->BackpackId;
    _player.Backpack().RemoveItem(*held, 1);
    _player.Backpack().AddItem(crossbow, {.backpackId = slot, .addToHotbar = false});
    _player.Hotbar().SetItem(*crossbow);
}

// --- Firing

void PlayerCrossbowController::Fire(Vector3 direction) {
    _shootingController.ShootFromWeapon(WeaponType::Crossbow, 0, direction);
}

void PlayerCrossbowController::ShootFromWeapon(PlayerShot shot) {
    // `shot` is a copy: the droop reaches the projectiles, the announcement and the peers, but not
    // the caller.
    shot.shootDirection += CrossbowDroop;
    const Stack load = CrossbowHelper::GetProjectile(*_player.ItemInHand());
    // One whose load got lost can be loaded anew.
    if (!load) return SwapCrossbow(CrossbowHelper::GetDisarmedCrossbow(_player.ItemInHand().get()));
    const bool isArrow = load->ItemId == ItemId::Arrow;
    if (isArrow) ShootArrow(load, shot);
    // Whatever isn't an arrow goes off as a rocket. If that returns false, the load stays in the
    // crossbow and the peers hear nothing.
    const bool hasFired = isArrow || ShootRocket(load, shot);
    StopAiming();
    _player.Animator().PlayCrossbowAnimation({.isShooting = true, .projectile = load});
    if (hasFired) _shootingController.TellPeers(ItemId::Arrow, shot);
}

// With a spread of 1, a shot along x from (0, 64, 0) gets muzzles at z 0, 1 and -1.
std::vector<Engine::Vector3> PlayerCrossbowController::Muzzles(const PlayerShot& shot, float spread) const {
    if (!_player.ItemInHand()->ItemProperties.Enchantment.Has(EnchantmentType::Multishot)) return {shot.shootPos};
    return {shot.shootPos, shot.shootPos + SideOf(shot) * spread, shot.shootPos - SideOf(shot) * spread};
}

void PlayerCrossbowController::Discharge(const Stack& load, const PlayerShot& shot) {
    WearWeapon();
    // The hand is read anew, as wear may have emptied it; then there is nothing to unload.
    if (const Stack held = _player.ItemInHand()) SwapCrossbow(CrossbowHelper::GetDisarmedCrossbow(held.get()));
    _player.HandsController()->ShowShieldLeft(true);
    Announce(load, shot);
}

void PlayerCrossbowController::ShootArrow(const Stack& arrow, const PlayerShot& shot) {
    const std::vector<Vector3> muzzles = Muzzles(shot, 1);
    ShotOptions options{
        .firstBlocks = true,
        .canDrop = true,
        .piercing = _player.ItemInHand()->ItemProperties.Enchantment.LevelOf(EnchantmentType::Piercing)};
    // Has to come after the muzzles and the piercing level, which are read from the crossbow that
    // this call replaces.
    Discharge(arrow, shot);
    for (Vector3 muzzle : muzzles) {
        const auto projectile = ProjectileHelper::GetProjectile(*arrow, muzzle, _container);
        // Ahead of Shoot, so that the handlers are in place when the flight begins.
        Arm(*projectile, shot);
        projectile->Shoot(shot.speed, shot.angle, shot.shootDirection, options.From(_player.PlayerMob()));
        // Only one was paid for.
        options.canDrop = false;
    }
}

bool PlayerCrossbowController::ShootRocket(const Stack& rocket, const PlayerShot& shot) {
    IWorld& world = *_container.World();
    // Tested before Discharge, so that a refused rocket costs neither load nor wear.
    if (!world.GetChunk(_player.CurrentPosChunk())) return false;
    // At 45 degrees a side step of 1 moves only 0.71 along each axis and can end in the same cell.
    // A step of 1.5 moves 1.06, more than a cell is wide.
    const bool isCrowded = RoundToV3i(shot.shootPos + SideOf(shot)) == RoundToV3i(shot.shootPos);
    const std::vector<Vector3> muzzles = Muzzles(shot, isCrowded ? WideSpread : 1);
    Discharge(rocket, shot);
    for (Vector3 muzzle : muzzles) {
        // Pos holds only the cell, so the exact muzzle goes along in vectorsData, after the
        // direction.
        const EntityData record{.Id = EntityId::Rocket,
                                .Pos = RoundToV3i(muzzle),
                                .AdditionalData = {rocket->DecorId},
                                .vectorsData = {shot.shootDirection, muzzle}};
        _container.SpawnManager()->ObligateSpawn(world.GetChunk(record.Pos), record);
    }
    return true;
}

}  // namespace Vantor::Cubora
