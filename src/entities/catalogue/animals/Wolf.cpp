/*
 * Makes the wolf a hunter in the wild and a guard once tamed. Hits by its owner and on its owner
 * arrive through ReactOwnerAttack and OnOwnerWasAttacked, which filter them and pass the opponent
 * to Fight. A sitting wolf gets up for that, and _wasSit makes OnTick sit it down again when the
 * chase is over. Anger decides whether it may chase a player.
 */
#include "entities/catalogue/animals/Wolf.h"

#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/UIElement.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {
constexpr float TamedWolfHealth = 20, BoneRefusalChance = 0.66f;
}

bool Wolf::IsFood(ItemId id) const {
    using enum ItemId;
    return IsOneOf(
        id, {Raw_Porkchop, Cooked_Porkchop, Raw_Beef, Steak, Raw_Chicken, Cooked_Chicken, Rotten_Flesh, Raw_Rabbit,
             Cooked_Rabbit, Raw_Salmon, Cooked_Salmon, Raw_Bear, Raw_Lion, Cooked_Bear, Cooked_Lion});
}

float Wolf::MaxHealth() const {
    // Rises with the owner, so the health can only be filled up to 20 after the owner is set.
    return HasOwner() ? TamedWolfHealth : Tameable::MaxHealth();
}

// --- Life

void Wolf::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _wasSit = false;
    Tameable::Init(chunk, entityData, loaded);
    const auto player = Container->LocalPlayer();
    if (!player) return;
    player->PlayerStats()->PlayerDied.Add(this, [this](DamageType) { SetIsAngry(false); });
    // Anger that was stored picks up the chase again on loading.
    if (IsAngry() && !IsCreativeWorld() && !IsOwner(*player)) PlayChaseAndAttackAction(player->PlayerMob(), true);
}

void Wolf::InitOwner() {
    // InitOwner runs from Init and again when the owner changes; removing first keeps a hit from
    // being handled twice.
    GlobalHitEvent.Remove(this, &Wolf::ReactOwnerAttack);
    if (HasOwner()) GlobalHitEvent.Add(this, &Wolf::ReactOwnerAttack);
    Tameable::InitOwner();
}

void Wolf::Dispose() {
    DropSubscriptions();
    Tameable::Dispose();
}

void Wolf::OnTick(int64_t tick) {
    Tameable::OnTick(tick);
    // The exchange comes last in the condition, so the flag isn't used up while the chase still
    // runs.
    if (HasHabits() && !Doing<ChaseAndAttackCreatureAction>() && std::exchange(_wasSit, false)) SetIsSitting(true);
}

void Wolf::PlanAction() {
    if (!HasOwner()) return Tameable::PlanAction();
    if (IsSitting()) return KeepSitting();
    // Without its owner in the world it has no plan.
    Owner() ? RoamAround(Owner()->PlayerMob()) : ReleaseAction();
}

void Wolf::GetUpForAWhile() {
    if (!HasOwner() || !IsSitting()) return;
    SetIsSitting(false);
    // Notes that the sitting was only interrupted.
    _wasSit = true;
}

void Wolf::RaiseInWaterStateChanged(InLiquidState state) {
    GetUpForAWhile();
    Tameable::RaiseInWaterStateChanged(state);
}

void Wolf::RaiseInLavaStateChanged(InLiquidState state) {
    // Unlike GetUpForAWhile this doesn't set _wasSit, so lava alone doesn't make it sit down again
    // later.
    if (state != InLiquidState::None && IsSitting()) SetIsSitting(false);
    Tameable::RaiseInLavaStateChanged(state);
}

// --- Uses

UIElement Wolf::Offer(ItemId held, const IPlayerController& player) const {
    if (Doing<PanicCreatureAction>()) return UIElement::None;
    if (held != ItemId::Air && !IsOwner(player)) {
        if (IsAngry() && !IsCreativeWorld()) return UIElement::None;
        if (held == ItemId::Bone) return UIElement::UseMobTame;
    }
    // A healthy grown wolf that can't love doesn't want meat, so its owner gets the order to sit
    // or follow instead.
    if (IsFood(held) && (HasOwner() || !IsAdult()) && WantsToEat()) return UIElement::UseMobFeed;
    if (held == ItemId::Dye && HasOwner()) return UIElement::UsePaint;
    return IsOwner(player) && SitMode() != SitModeType::Self ? SitOrFollow() : UIElement::None;
}

bool Wolf::GivesIn() const {
    // About one bone in three works.
    return RandomManager::NextFloat() > BoneRefusalChance;
}

void Wolf::OnTamed(IPlayerController&) {
    SetCurHealth(MaxHealth());
    SetIsSitting(true);
}

// --- Fighting

bool Wolf::CanAttackTaget(const LivingCreature& target) {
    return target.Id() != EntityId::Creeper && target.Id() != EntityId::Ghast &&
           !(target.Id() == EntityId::Horse && target.HasOwner());
}

// The order matters: sitting rules out everything, then come natural prey and skeletons, which
// needn't be enemies. All others must be enemies and pass CanAttackTaget, and a tamed wolf goes
// for a player only if WillHitBack allows it.
bool Wolf::WillAttack(const LivingCreature& who) const {
    const EntityId id = who.Id();
    if (IsSitting()) return false;
    if (!HasOwner() && (id == EntityId::Sheep || id == EntityId::Rabbit)) return true;
    if (id == EntityId::Skeleton || id == EntityId::BlackSkeleton) return true;
    if (!CanAttackTaget(who) || !Body().IsEnemy(&who)) return false;
    return !HasOwner() || !PlayerOf(&who) || WillHitBack(*PlayerOf(&who));
}

bool Wolf::WillHitBack(const IPlayerController& who) const {
    return Container->GameSettings()->Difficulty() != LevelDifficulty::Peaceful && !IsOwner(who);
}

void Wolf::PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) {
    if (IsAngry() || target.Id() != EntityId::Player) Tameable::PlayChaseAndAttackAction(target, checkVisibility);
}

void Wolf::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    // Set before the base reacts, because PlayChaseAndAttackAction turns down a player while the
    // wolf isn't angry.
    if (!IsAngry()) SetIsAngry(true);
    Tameable::OnHit(damage, damageType, dir, attacker);
}

void Wolf::ReactOwnerAttack(IPlayerController* player, DamageType, float, LivingCreature& victim) {
    // The event reports hits by anyone, so those not made by its owner are dropped here, as are
    // hits the owner takes from himself.
    if (!player || !IsOwner(*player) || IsDead() || victim.IsDead() || PlayerOf(&victim) == player) return;
    if (&victim == &Body()) GetUpForAWhile();
    const auto* pet = dynamic_cast<const ITameable*>(victim.Controller());
    // Spares pets of the same owner, which includes this wolf when its owner hits it.
    if (!IsSitting() && !(pet && pet->OwnerId() == OwnerId()) && CanAttackTaget(victim)) Fight(victim);
}

void Wolf::OnOwnerWasAttacked(IPlayerController& player, DamageType, float, LivingCreature& attacker) {
    if (!IsOwner(player) || IsDead() || attacker.IsDead() || PlayerOf(&attacker) == &player) return;
    // Up first, since a sitting wolf doesn't teleport; Fight last, since the teleport clears the
    // enemies.
    GetUpForAWhile();
    TryTeleportToOwner();
    Fight(attacker);
}

void Wolf::Fight(LivingCreature& enemy) {
    // WillAttack asks for an enemy, so it is entered before the attack starts.
    Body().AddEnemy(&enemy);
    StartAttack(enemy);
}

}  // namespace Vantor::Cubora
