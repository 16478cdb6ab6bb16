/*
 * Lets a fighter roam, carry blocks and teleport, and turn on players once it is angry. A tick
 * checks the looks of players, then water and rain, and passes the time if it still roams. Damage
 * goes through ProduceImpact, which decides whether it dodges and whether the hit counts; wetness
 * takes the same road and so drives it away. All teleports look for ground with FindFooting and
 * move with JumpTo. Anger from _temper opens the gate in PlayChaseAndAttackAction.
 */
#include "entities/catalogue/monsters/Enderman.h"

#include <algorithm>

#include "common/Vector3Extension.h"
#include "engine/graphics/Renderer.h"
#include "entities/IVehicle.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "environment/DayNightTimeManager.h"
#include "environment/ISoundManager.h"
#include "environment/WeatherController.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// In each tick of roaming, by one draw.
constexpr float WanderTeleportChance = 0.002f, TakeChance = 0.1f, PutChance = 0.02f;
// In each tick of a chase.
constexpr float AmbushChance = 0.03f;
constexpr float AmbushDistance = 2;
// With footing ending at 125, the test for headroom reads up to 127.
constexpr int TeleportTries = 3, TeleportReach = 32, HighestFooting = 125, HighestRoof = 124;

// These are let through to take effect; a shot without an item isn't among them and is dodged.
bool IsWelcomePotion(const Item* item) {
    if (!item) return false;
    switch (item->ItemProperties.Potion.PotionType) {
        case PotionType::Regeneration:
        case PotionType::FireResistance:
        case PotionType::Poison:
        case PotionType::Healing:
        case PotionType::Strength: return true;
        default: return false;
    }
}

bool IsStoodUpTo(DamageType type) {
    return type == DamageType::Spider || type == DamageType::Scorpion || type == DamageType::Wolf ||
           type == DamageType::IronGolem;
}

}  // namespace

// The routine is bound to this very object, which is why Dispose stops it before the base cleans
// up.
Enderman::Enderman(IServiceLocator* container)
    : Fighter(container, DamageType::Enderman), _putGetBlock(std::bind_front(&Enderman::PutGetBlockRoutine, this)) {}

void Enderman::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _temper.Begin();
    _wetSpell = {};
    _catchedBlock.reset();
    Fighter::Init(chunk, entityData, loaded);
    // Anger that is already there after the base Init leads straight to a chase, except in a
    // creative world.
    if (IsAngry() && !IsCreativeWorld()) PlayChaseAndAttackAction(Container->LocalPlayer()->PlayerMob(), true);
    UpdateHandItem();
}

void Enderman::Dispose() {
    _putGetBlock.Stop();
    Fighter::Dispose();
}

void Enderman::OnTick(int64_t tick) {
    Fighter::OnTick(tick);
    if (!Rules::CreaturesHaveHabits(*Container->GameData()) || IsDead()) return;
    _temper.CheckPlayersLookAtHead();
    SetItemLigth();
    CheckWaterOrRain(tick);
    // The wet damage just before may have killed it, so death is asked about again.
    if (Doing<RoamCreatureAction>() && !IsDead()) PassTheTime();
}

void Enderman::PassTheTime() {
    // One draw serves all three: 0.001 teleports, 0.05 takes a block with empty hands and does
    // nothing with full ones, 0.01 puts a block down. Taking thus has 9.8 percent and putting 1.8.
    // While a block is being handled, teleporting alone is left.
    const float draw = Engine::Random::Range(0.0f, 1.0f);
    if (draw < WanderTeleportChance) return TryTeleport(false);
    if (_putGetBlock.IsRunning()) return;
    if (!_catchedBlock && draw < TakeChance) return TryGetBlock();
    if (_catchedBlock && draw < PutChance) TryPutBlock();
}

// --- Anger

bool Enderman::WillAttack(const LivingCreature& who) const {
    return who.Id() == EntityId::IronGolem || Body().IsEnemy(&who);
}

void Enderman::PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) {
    // Players are left alone until it is angry; other targets need no anger.
    if (target.Id() != EntityId::Player || IsAngry()) Fighter::PlayChaseAndAttackAction(target, checkVisibility);
}

void Enderman::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    // Set first, so that a chase begun by the base in answer to the hit passes the test for anger.
    _temper.SetIsAngry(true);
    Fighter::OnHit(damage, damageType, dir, attacker);
}

// An arrow makes it teleport and does no harm, even if no place was found. A player's blow makes
// it teleport but still hurts, a wolf's hurts without a teleport, and a welcome potion works as
// usual.
bool Enderman::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    const bool isShot = damageType == DamageType::PlayerProjectile;
    const bool dodges = isShot ? !IsWelcomePotion(item) : !IsStoodUpTo(damageType);
    if (dodges && !IsDead()) TryTeleport(true);
    return !(isShot && dodges) && Fighter::ProduceImpact(damage, dir, item, damageType, who);
}

// --- Water

void Enderman::CheckWaterOrRain(int64_t tick) {
    const bool isRainedOn = IsUnderRain();
    // Stings is asked before the boat, so the wet spell is kept up to date aboard too. A boat
    // keeps off the water below, not the rain.
    if (_wetSpell.Stings(isRainedOn || Body().InWater(), tick) && (isRainedOn || !IsInBoat()))
        ProduceImpact(WetSpell::Damage, {}, nullptr, DamageType::Natural, nullptr);
}

bool Enderman::IsUnderRain() const {
    const WeatherType weather = Container->WeatherController()->WeatherType();
    if (weather != WeatherType::Rain && weather != WeatherType::Snow) return false;
    // Climbs from the cell above its feet to 124; any collider on the way is a roof. Snow counts
    // like rain.
    for (VoxelPtr cell(*Container, VoxelPosition()); cell.HasValue() && cell.LocalY() < HighestRoof;) {
        cell.GoUp();
        if (cell.IsCollider()) return false;
    }
    return true;
}

// --- Teleporting

void Enderman::TryTeleport(bool damaged) {
    // Of its own accord it stays aboard; when hurt it gets out first, even if something then keeps
    // it from teleporting.
    if (Vehicle() && !damaged) return;
    if (Vehicle()) Vehicle()->RemoveCreature(Body());
    // Soul sand underfoot holds it by day.
    const bool isHeld = MovementController().GroundPtr().BlockData().ItemId() == ItemId::Soul_Sand_Block &&
                        !Container->DayNightTime()->IsNight();
    if (Attacking || isHeld) return;

    // Not reset between tries, so they add up: up to 32 blocks per axis on the first, up to 96 on
    // the third. If all fail, it stays where it is without a sound.
    Vector3 candidate = Position();
    for (int i = 0; i < TeleportTries; i++) {
        for (float* axis : {&candidate.x, &candidate.z, &candidate.y})
            *axis += float(Engine::Random::Range(-TeleportReach, TeleportReach));
        const std::optional<Vector3i> footing = FindFooting(candidate);
        if (!footing) continue;
        // Sounds at the old place, and after the jump again at the new one.
        Container->SoundsManager()->PlayEndermanTp(Position());
        JumpTo(*footing);
        Container->SoundsManager()->PlayEndermanTp(Position());
        return StartOver();
    }
}

// Its route is of no use from the new place, but it keeps its prey.
void Enderman::StartOver() {
    const auto* chase = Doing<ChaseAndAttackCreatureAction>();
    // Must be read before DoReset, which ends the chase that holds it.
    LivingCreature* prey = chase ? chase->Target() : nullptr;
    if (ActiveAction()) ActiveAction()->DoReset();
    if (prey) StartAttack(*prey);
}

void Enderman::ChaseTick(LivingCreature& target) {
    if (Engine::Random::Range(0.0f, 1.0f) < AmbushChance) TryTeleportBehindPlayer(target);
}

void Enderman::TryTeleportBehindPlayer(const LivingCreature& target) {
    // Works on players alone, and not in the middle of a blow.
    if (Vehicle() || Attacking || !PlayerOf(&target)) return;
    // Two blocks behind its back: a target at x = 10 that faces +x gets it at x = 8. The chase
    // goes on, so no StartOver is needed.
    if (const auto footing = FindFooting(target.Position() - target.Forward() * AmbushDistance)) JumpTo(*footing);
}

// The ground above or below the point, if there is room for its height.
std::optional<Vector3i> Enderman::FindFooting(Vector3 near) const {
    VoxelPtr cell(*Container, RoundToV3i(near));
    // Ground in a chunk that isn't stable can't be relied on, so the point is refused.
    if (!IsStable(cell.Chunk())) return {};
    // With ground up to 63, a point at 60 climbs to 64 and one at 70 sinks to 64.
    if (cell.IsCollider()) {
        while (cell.IsCollider() && cell.LocalY() < HighestFooting) cell.GoUp();
    } else {
        while (!cell.GetDown().IsCollider()) cell.GoDown();
    }
    // Three free cells are needed for its height. This also turns down a climb that ended at 125
    // still inside a block.
    if (cell.IsCollider() || cell.GetUp().IsCollider() || cell.GetUp().GetUp().IsCollider()) return {};
    return cell.WorldPos();
}

void Enderman::JumpTo(Vector3i cell) {
    SetPosition(Utils::ToV3(cell));
    // Comes after SetPosition, so that feet and ground are read at the new place from here on.
    MovementController().UpdateInPlace();
    if (View()) View()->JumpToPosition();
    // Only so that the new column lists and stores it.
    Body().Entity::OnVoxelPositionChanged(cell);
}

}  // namespace Vantor::Cubora
