/*
 * Decides what the held item may shoot or throw and carries it from press to impact. Presses go to
 * the bow and trident controller first and then to the crossbow's. ShootFromWeapon turns the hold
 * time into a PlayerShot and passes it to one of these two, while TryToThrow launches thrown items
 * itself and tells the peers. Landings come to OnFlyFinish, which deals with an entity or else
 * with the struck block. `_shots` follows projectiles weakly, so that they can be listed or ended
 * in flight without being kept alive.
 */
#include "player/controllers/PlayerShootingController.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "environment/ISoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/projectiles/Arrow.h"
#include "items/projectiles/ProjectileHelper.h"
#include "items/projectiles/ThrownItems.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/weapons/PlayerBowTridentController.h"
#include "player/weapons/PlayerCrossbowController.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/FenceBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float SecondsBetweenThrows = 0.25f;
constexpr float ChargePerSecond = 4;
constexpr int CritPercent = 11;

}  // namespace

// Both helpers receive `*this` while it is still being built, so their constructors may keep the
// reference but must not call through it.
PlayerShootingController::PlayerShootingController(IServiceLocator& container, ClientPlayerController& player)
    : _container(container),
      _player(player),
      _bowTrident(std::make_unique<PlayerBowTridentController>(container, player, *this)),
      _crossbow(std::make_unique<PlayerCrossbowController>(container, player, *this)) {}

// Defined here, where the helpers are complete types, as unique_ptr needs that to delete them.
PlayerShootingController::~PlayerShootingController() = default;

// --- What the player may do

bool PlayerShootingController::Holds(ItemId id) const {
    const auto held = _player.ItemInHand();
    return held && held->ItemId == id;
}

bool PlayerShootingController::MayShoot(ItemId weapon) const {
    return Holds(weapon) && !_player.PlayerMob().IsBoatDriving() && !_player.IsShootFromBowBlockedByUi;
}

// The backpack is counted in Survival only; in other game types an empty one will do.
bool PlayerShootingController::HasAmmunition(ItemId id) const {
    return _container.GameData()->WorldData.GameType != GameType::Survival || _player.Backpack().ItemAvailable(id) > 0;
}

bool PlayerShootingController::CanShootFromBow() const {
    return MayShoot(ItemId::Bow) && HasAmmunition(ItemId::Arrow);
}

// MayShoot comes first because it proves that the hand is not empty before the item is
// dereferenced.
bool PlayerShootingController::CanThrowTrident() const {
    return MayShoot(ItemId::Trident) &&
           (!PlayerBowTridentController::IsRiptide(*_player.ItemInHand()) || _bowTrident->IsRiptideCanBeActivated());
}

// A crossbow that is already armed may shoot with no ammunition left.
bool PlayerShootingController::CanShootFromCrossbow() const {
    return MayShoot(ItemId::Crossbow) &&
           (_crossbow->IsCrossbowArmed() || HasAmmunition(ItemId::Arrow) || HasAmmunition(ItemId::Rocket));
}

// Says nothing of the pause between throws; TryToThrow checks that.
bool PlayerShootingController::CanThrow() const {
    return (Holds(ItemId::Snowball) || Holds(ItemId::Egg) || Holds(ItemId::Splash_Potion) ||
            Holds(ItemId::Ender_Pearl)) &&
           !_player.PlayerMob().IsBoatDriving();
}

// --- What flies

void PlayerShootingController::Follow(BaseProjectile& projectile) {
    // Drops the entries of projectiles that are gone, so the list doesn't grow with every shot.
    std::erase_if(_shots, [](const auto& shot) { return shot.expired(); });
    // The projectile must already be owned by a shared_ptr, or shared_from_this throws.
    _shots.push_back(std::static_pointer_cast<BaseProjectile>(projectile.shared_from_this()));
    projectile.IsFromBackpack = true;
}

// Lists what is still in the air and could come back to the inventory, one piece per projectile.
// The stacks are clones, so setting their count leaves the projectile's own alone.
std::vector<std::shared_ptr<Item>> PlayerShootingController::StacksInFlight() const {
    std::vector<std::shared_ptr<Item>> stacks;
    for (const auto& followed : _shots) {
        const auto shot = followed.lock();
        if (!shot || !shot->IsFlying() || !shot->CanDrop || !shot->CanBeAddedToInventory()) continue;
        stacks.push_back(shot->Clone());
        stacks.back()->SetStackCount(1);
    }
    return stacks;
}

// The list is emptied before the first Dispose, so a call that comes back here or to Follow
// doesn't disturb the loop.
void PlayerShootingController::EndShots() {
    for (const auto& followed : std::exchange(_shots, {}))
        if (const auto shot = followed.lock(); shot && shot->IsFlying()) shot->Dispose();
}

// --- Presses

bool PlayerShootingController::TryShootOnDigBlock(float holdDuration, Vector3 direction) {
    // True tells the caller that a weapon took the press, even if the hold has been too short for
    // a shot.
    if (CanShootFromBow() || CanThrowTrident()) {
        _bowTrident->ShootOnDigBlock(holdDuration);
        return true;
    }
    if (!CanShootFromCrossbow()) return false;
    _crossbow->ShootOnDigBlock(holdDuration, direction);
    return true;
}

void PlayerShootingController::ShootOnBuildBlock(float holdDuration, Vector3 direction) {
    if (CanShootFromBow() || CanThrowTrident())
        _bowTrident->ShootOnBuildBlock(holdDuration, direction);
    else if (CanShootFromCrossbow())
        _crossbow->ShootOnBuildBlock(holdDuration, direction);
}

// Sets `CanDriveBoatVehicle` back to true and calls StopShooting only if it was false. The
// crossbow is told of every release.
void PlayerShootingController::PointerUp() {
    // A weapon is drawn as long as the press lasts, also when it left the hand meanwhile.
    if (!std::exchange(_player.CanDriveBoatVehicle, true)) _player.StopShooting();
    _crossbow->PointerUp();
}

// --- Shots and throws

bool PlayerShootingController::CameraFacesPlayer() const {
    return _player.Camera()->CamType() == CamType::SC;
}

// One charge sets both damage and speed. It grows by 4 per second of holding, is cut to a whole
// number and then clamped: 0.6 s gives 2.4, so 2, raised to the weapon's least if that is higher.
// The crossbow takes its upper bound from the bow, so CrossbowDamage must not exceed BowMaxDamage,
// as std::clamp requires.
void PlayerShootingController::ShootFromWeapon(WeaponType weapon, float holdDuration, Vector3 damageDirection) {
    const int least = weapon == WeaponType::Crossbow  ? CrossbowDamage
                      : weapon == WeaponType::Trident ? TridentMinDamage
                                                      : BowMinDamage;
    const int most = weapon == WeaponType::Trident ? TridentMaxDamage : BowMaxDamage;
    const int charge = std::clamp(int(holdDuration * ChargePerSecond), least, most);
    // A fully drawn bow has 11 chances in 100. The speed stays that of the plain charge; only the
    // damage changes.
    const bool isCrit = weapon == WeaponType::Bow && charge == most && RandomManager::Next(100) < CritPercent;

    const Engine::Transform& camera = _player.Camera()->GetTransform();
    // In the other views the camera stands away from the body, so the shot starts at the head.
    // When the camera faces the player, its direction is reversed and its yaw turned by 180
    // degrees, so that the shot goes where the player looks.
    const bool isFirstPerson = _player.Camera()->CamType() == CamType::FPC;
    const PlayerShot shot{
        .shootPos = isFirstPerson ? camera.Position() : _player.PlayerMob().PlayerGo()->Head()->Position(),
        .speed = float(charge) / float(most) * Constants::PLAYER_PROJECTILE_SPEED,
        .angle = camera.LocalEulerAngles() - Vector3(0, CameraFacesPlayer() ? 180 : 0, 0),
        .damage = isCrit ? BowCritDamage : charge,
        .shootDirection = CameraFacesPlayer() ? -camera.Forward() : camera.Forward(),
        .damageDirection = damageDirection};
    if (weapon == WeaponType::Crossbow) return _crossbow->ShootFromWeapon(shot);
    _bowTrident->ShootFromWeapon(weapon, shot);
}

// Returns false only when the hand holds nothing to throw or the player drives a boat. A throw
// refused for coming too soon still returns true, so the press counts as taken.
bool PlayerShootingController::TryToThrow() {
    if (!CanThrow()) return false;
    // Read before Throw, which may take the last piece out of the hand, and needed again for the
    // peers.
    const ItemId id = _player.ItemInHand()->ItemId;
    // One clock serves all thrown items, so a snowball thrown just now holds back a pearl for the
    // pearl's own cooldown too.
    const float rest = Engine::Clock::Now() - _lastTimeShoted;
    const bool isPearl = id == ItemId::Ender_Pearl;
    if (rest < SecondsBetweenThrows) return true;
    if (isPearl && (rest <= EnderPearl::COOL_DOWN || !_player.Teleportation().CanTeleport)) return true;
    _lastTimeShoted = Engine::Clock::Now();

    const Engine::Transform& camera = _player.Camera()->GetTransform();
    const PlayerShot shot{.shootPos = _player.TrPosition() + camera.Forward() + Vector3::Up,
                          .speed = isPearl                       ? Constants::ENDER_PEARL_SPEED
                                   : id == ItemId::Splash_Potion ? Constants::SPLASH_POTION_PROJECTILE_SPEED
                                                                 : Constants::PLAYER_PROJECTILE_SPEED,
                          .angle = camera.LocalEulerAngles(),
                          .shootDirection = CameraFacesPlayer() ? -camera.Forward() : camera.Forward()};
    Throw(shot);
    TellPeers(id, shot);
    return true;
}

// Expects a throwable item in the hand, as TryToThrow has checked. The projectile is made from a
// copy with a count of one, so it doesn't depend on the stack that shrinks below.
void PlayerShootingController::Throw(const PlayerShot& shot) {
    const auto held = _player.ItemInHand(), piece = held->Clone();
    piece->SetStackCount(1);
    const auto projectile = ProjectileHelper::GetProjectile(*piece, shot.shootPos, _container);
    if (_player.SpendResources()) _player.Backpack().RemoveItem(*held, 1);
    _player.RaiseShooted(piece, shot.shootPos, shot.angle, shot.shootDirection);
    _container.SoundsManager()->PlayProjectileShoot(shot.shootPos, piece->ItemId);

    // The projectile keeps this handler, so it captures a plain reference: a shared pointer would
    // keep the projectile alive through its own event. It is added before Shoot, so that even an
    // immediate hit is heard. Thrown items pass 0 as damage.
    projectile->OnFlyFinish.Add([this, &flying = *projectile](bool reached, Entity* entity, Vector3i cell) {
        OnFlyFinish(reached, flying, entity, 0, flying.LastDirection, cell);
    });
    projectile->Shoot(shot.speed, shot.angle, shot.shootDirection,
                      ShotOptions{.firstBlocks = true, .canDrop = true}.From(_player.PlayerMob()));
}

// Sends the same start, speed, angle and direction that Throw used, and nothing at all in a world
// that isn't shared.
void PlayerShootingController::TellPeers(ItemId projectileId, const PlayerShot& shot) const {
    if (!Rules::IsShared(*_container.GameData())) return;
    _container.Network()->Peer2PeerManager()->EntityRpc().SendShoot(projectileId, shot.shootPos, shot.speed, shot.angle,
                                                                    shot.shootDirection);
}

// --- Hits

bool PlayerShootingController::OnFlyFinish(bool reachDestination, BaseProjectile& projectile, Entity* entity,
                                           float damage, Vector3 impactDirection, Vector3i blockWorldPos) {
    if (reachDestination) _container.SoundsManager()->PlayProjectileHit(Utils::ToV3(blockWorldPos), projectile.ItemId);
    if (entity) OnEntityHit(projectile, *entity, damage);
    const auto held = _player.ItemInHand();
    // Blocks are left alone after a hit on an entity, and also when the hand is empty at the
    // moment of landing.
    if (entity || !held) return false;

    const Vector3i cell = ProjectileHelper::StruckCell(_container, blockWorldPos, impactDirection);
    // A fence is used instead of struck and counts as handled, so StrikeBlock is not reached.
    if (Is::Fence(_container.World()->GetBlockData(cell).ItemId())) {
        BlockFence::UseStatic(nullptr, cell, {}, _container);
        return true;
    }
    const auto* arrow = dynamic_cast<const Arrow*>(&projectile);
    // Fire comes from a flaming arrow or from what the hand holds at landing.
    const bool withFire = (arrow && arrow->IsFlaming()) || ProjectileHelper::SetsOnFire(held.get());
    return ProjectileHelper::StrikeBlock(_container, cell, withFire, &_player);
}

// For a guest's hit on a creature the message goes out in addition to the impact below, not in its
// place.
void PlayerShootingController::OnEntityHit(BaseProjectile& projectile, Entity& entity, float damage) {
    DebugVantor::Log("OnEntityHit " + ToString(entity.Id()));
    // Creatures are the host's.
    if (Rules::IsGuest(*_container.GameData()) && entity.Id() != EntityId::Player)
        _container.Network()->Peer2PeerManager()->EntityRpc().SendHit(
            entity, damage, projectile.LastDirection, &projectile, DamageType::PlayerProjectile, _player.PlayerId());
    PlayerMob& body = _player.PlayerMob();
    // Another player's body takes ServerPlayer damage; creatures and the shooter's own body take
    // PlayerProjectile.
    const bool isRival = &entity != &body && entity.Id() == EntityId::Player;
    entity.ProduceImpact(damage, projectile.LastDirection, &projectile,
                         isRival ? DamageType::ServerPlayer : DamageType::PlayerProjectile, &body);
    ProjectileHelper::ApplyTip(projectile, entity);
}

}  // namespace Vantor::Cubora
