/*
 * Drives a creature through one active action at a time. OnTick plans an action when there is
 * none, ticks it and plans again when it breaks off; PlanAction picks between idling, following a
 * parent and roaming. Events such as a player coming near, a hazard or a panic put another action
 * in its place, and SetActiveAction ends the old one. An attack goes through StartAttack to a
 * chase, while AttackBegin starts the routine that strikes in the middle of the animation.
 */
#include "entities/ai/CreatureBrains.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/CreatureInfo.h"
#include "entities/EntityData.h"
#include "entities/IVehicle.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/EntityRaycastHelper.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/effects/IEffectManager.h"
#include "entities/views/AnimProp.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "items/potions/Potion.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/util/Errors.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// In blocks.
constexpr float ParentSightDistance = 7, MatingDistance = 8;
constexpr int CallForHelpDistance = 64, ParentFollowDistance = 1;

// Only players can be unseen; invisibility doesn't hide other creatures.
bool IsUnseen(const LivingCreature& creature) {
    return creature.Id() == EntityId::Player && creature.Effects() && creature.Effects()->IsInvisible();
}

}  // namespace

// Both tasks capture `this`, so Dispose has to stop them.
CreatureBrains::CreatureBrains(IServiceLocator* container)
    : Container(container),
      DeathTask([this] { return DeathRoutine(); }),
      AttackBeginTask([this](Pooled<LivingCreature> target) { return AttackBeginRoutine(std::move(target)); }) {}

CreatureBrains::~CreatureBrains() {
    // Exit isn't called here; the return to the pool clears the action's link to these brains.
    if (_activeAction) CreatureAction::Release(*_activeAction);
}

CreatureBrains* CreatureBrains::Of(const Entity* entity) {
    // Null for a null entity, for one that is no creature, and for a creature whose controller
    // isn't a brain.
    const auto* creature = dynamic_cast<const LivingCreature*>(entity);
    return creature ? dynamic_cast<CreatureBrains*>(creature->Controller()) : nullptr;
}

IPlayerController* CreatureBrains::PlayerOf(const Entity* entity) {
    const auto* body = dynamic_cast<const PlayerMob*>(entity);
    return body ? body->PlayerController : nullptr;
}

float CreatureBrains::MaxHealth() const {
    return Info().MaxHealth;
}

int CreatureBrains::GetArmor() const {
    return Info().Armor;
}

bool CreatureBrains::IsInNether() const {
    // Without a chunk the answer is false, so callers for whom that matters ask for the chunk
    // themselves.
    return Chunk() && Chunk()->WorldPos().Dimension == static_cast<int16_t>(DimensionType::Nether);
}

bool CreatureBrains::IsCreativeWorld() const {
    return Container->GameData()->WorldData.GameType == GameType::Creative;
}

int64_t CreatureBrains::Now() const {
    return Container->EngineEvents()->Time();
}

bool CreatureBrains::IsWithin(int distance, Vector3 position) const {
    // Compares squares to spare the root. The bound itself is outside: for a distance of 8, a
    // square of 63 is within and 64 isn't.
    return SquareDistanceTo(position, Position()) < static_cast<float>(distance * distance);
}

bool CreatureBrains::HasPotion(const LivingCreature& creature, PotionType type) {
    return creature.Effects() && std::ranges::count(creature.Effects()->Potions(), type, &Potion::PotionType) > 0;
}

bool CreatureBrains::IsInBoat() const {
    return Vehicle() && Vehicle()->Entity().Id() == EntityId::Boat;
}

bool CreatureBrains::IsBoatPassenger() const {
    // IsInBoat comes first because the reference cast would throw for another kind of vehicle.
    return IsInBoat() && dynamic_cast<const Boat&>(Vehicle()->Entity()).Passenger() == _creature;
}

// --- Life

void CreatureBrains::SpawnNearby(const EntityData& record) {
    Container->SpawnManager()->ObligateSpawn(Container->World()->GetChunk(record.Pos), record);
}

void CreatureBrains::Vanish() {
    Container->SpawnManager()->DisposeEntity(Chunk(), _creature);
}

void CreatureBrains::Init(Cubora::Chunk*, const EntityData& entityData, bool) {
    // Clears what an earlier life may have left, such as an attack that Dispose cut short.
    Attacking = false;
    _player = nullptr;
    Container->SpawnManager()->EntityPositionChanged(entityData.Pos, Body());
    // Goes through the players who are here already, so that the creature reacts to them without
    // waiting for them to move.
    for (const INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayersHere())
        if (LivingCreature* body = player->Creature()) OnEntityPositionUpdated(body->VoxelPosition(), *body);
}

void CreatureBrains::InitView() {
    // AgeLove below AdultDelimiter marks a young one, the same bound by which TrySetFollowAction
    // looks for a parent.
    if (View()) View()->SetScale(AgeLove() < AdultDelimiter);
}

void CreatureBrains::Dispose() {
    ReleaseAction();
    DeathTask.Stop();
    AttackBeginTask.Stop();
}

void CreatureBrains::SetActiveAction(CreatureAction* action) {
    // Playing the active action again neither ends nor enters it; StartAttack relies on this when
    // it gives a chase a new target.
    if (action == _activeAction) return;
    // The field is empty while the old action exits, so the brains show no active action then.
    // Exit must come before Release, which lets the pool reset the action's fields.
    if (CreatureAction* old = std::exchange(_activeAction, nullptr)) {
        old->Exit();
        CreatureAction::Release(*old);
    }
    _activeAction = action;
    if (action) action->Enter();
}

void CreatureBrains::OnTick(int64_t) {
    if (!_activeAction) PlanAction();
    // The handle shows whether the action went back to its pool during its own tick. If a tick
    // starts a chase and returns Break, the old action is released, the handle is empty, and the
    // chase isn't replaced by a new plan.
    const Pooled<CreatureAction> action = _activeAction;
    // What an action started during its last tick goes on.
    if (!action || action->Tick() == CreatureAction::TickResult::Yield || !action) return;
    ReleaseAction();
    PlanAction();
}

void CreatureBrains::UpdateCreature() {
    if (_activeAction) _activeAction->Update();
}

void CreatureBrains::PlanAction() {
    // A boat's passenger stays idle, as it can't walk anywhere.
    if (IsBoatPassenger()) return CreatureActions::PlayIdle(*this);
    if (!TrySetFollowAction()) CreatureActions::PlayRoam(*this);
}

void CreatureBrains::VehicleChanged() {
    // A chase survives getting in or out; other actions are planned anew, so a new passenger turns
    // idle at once.
    if (!Doing<ChaseAndAttackCreatureAction>()) PlanAction();
}

bool CreatureBrains::TrySetFollowAction() {
    if (AgeLove() >= AdultDelimiter || Doing<FollowOwnerCreatureAction>()) return false;
    LivingCreature* parent = nullptr;
    // Starts at the square of the sight distance, 49, and shrinks with each better find. Adults at
    // 5 and then 3 blocks bring it to 25 and to 9, and the second becomes the parent; one at
    // exactly 7 blocks isn't seen.
    float nearest = ParentSightDistance * ParentSightDistance;
    for (Entity* entity : Container->SpawnManager()->Entities()) {
        auto* other = entity->Id() == Id() ? dynamic_cast<LivingCreature*>(entity) : nullptr;
        if (!other || other->IsDead() || !other->IsAdult()) continue;
        if (const float distance = SquareDistanceTo(other->Position(), Position()); distance < nearest) {
            nearest = distance;
            parent = other;
        }
    }
    if (parent) CreatureActions::PlayFollowOwner(*this, *parent, ParentFollowDistance);
    return parent;
}

bool CreatureBrains::ForceMoveTo(Vector3i& pos, bool) {
    // No move is forced. The position is overwritten too, so a caller that needs it must keep its
    // own copy.
    pos = Vector3i::Zero;
    return false;
}

bool CreatureBrains::ConfirmMove(bool, Vector3) {
    throw NotImplementedError("These brains confirm no moves");
}

// --- What happens around it

void CreatureBrains::OnEntityPositionUpdated(Vector3i, LivingCreature& entity) {
    // Breeding goes before attacking, and attacking before following. TryAttack is also true for a
    // target out of reach, so a creature that would attack a player isn't lured by what that
    // player holds.
    const bool isMate = entity.Id() == Id() && IsInLove() && entity.IsInLove() &&
                        SquareDistanceTo(entity.Position(), Position()) <= MatingDistance * MatingDistance;
    if (isMate && TryBreed(entity)) return;
    if (!TryAttack(entity)) TryFollow(entity);
}

bool CreatureBrains::TryBreed(LivingCreature& entity) {
    // Throws if the other creature has no brains. Both sides get their action here, with exactly
    // one leading, so the partner needn't notice the match itself.
    CreatureBrains& partner = Engine::Need(Of(&entity));
    CreatureActions::PlayStartBreeding(*this, partner, true);
    CreatureActions::PlayStartBreeding(partner, *this, false);
    return true;
}

// Whom it runs after.
LivingCreature* CreatureBrains::Prey() const {
    const auto* chase = Doing<ChaseAndAttackCreatureAction>();
    return chase ? chase->Target() : nullptr;
}

// True for whom it would attack, also out of reach.
bool CreatureBrains::TryAttack(LivingCreature& target) {
    // False here lets the caller try following instead, as for a player in a creative world or an
    // invisible one.
    if (!Info().CanAttack() || (target.Id() == EntityId::Player && IsCreativeWorld()) || IsUnseen(target) ||
        !WillAttack(target))
        return false;
    // Of two players it keeps to the nearer one, or it would turn back and forth between them.
    const LivingCreature* prey = Prey();
    // With the prey at 5 blocks and another player at 6, 25 <= 36 keeps the prey. Equal distances
    // keep it too.
    if (prey && prey->Id() == EntityId::Player && target.Id() == EntityId::Player &&
        SquareDistanceTo(prey->Position(), Position()) <= SquareDistanceTo(target.Position(), Position()))
        return true;
    // A target that is too far away or can't be reached starts no chase, but the answer stays
    // true.
    if (IsWithin(Info().MaxChaseDistance, target.Position()) && Body().CanReachTarget(target))
        PlayChaseAndAttackAction(target, true);
    return true;
}

void CreatureBrains::TryFollow(LivingCreature& target) {
    if (target.Id() != EntityId::Player || !Rules::CreaturesHaveHabits(*Container->GameData())) return;
    const auto* escape = Doing<GoFromHazardCreatureAction>();
    // Only roaming and an escape from water give way to an attractive item; other actions go on.
    if (!Doing<RoamCreatureAction>() && !(escape && escape->HazardKind() == HazardKind::Water)) return;

    IPlayerController* player = PlayerOf(&target);
    const auto held = player ? player->ItemInHand() : nullptr;
    // A player who rides this creature doesn't lure it, or it would run after its own rider.
    const bool isRider = target.Vehicle() && &target.Vehicle()->Entity() == _creature;
    if (!held || isRider || !IsWithin(Info().MaxFollowDistance, target.Position()) ||
        !IsItemAttracted(*player, held->ItemId))
        return;
    // The action also gets the check itself, bound to these brains, which must therefore outlive
    // its use.
    CreatureAction::Get<FollowItemCreatureAction>().Play(*this, *player, Info().MaxFollowDistance,
                                                         std::bind_front(&CreatureBrains::IsItemAttracted, this));
}

void CreatureBrains::OnVoxelPositionChanged(Vector3i) {
    for (const INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayersHere()) {
        // Asked again for each player, because TryAttack may just have started a chase. A creature
        // that already has prey looks at nobody.
        if (Prey()) return;
        if (LivingCreature* body = player->Creature()) TryAttack(*body);
    }
}

void CreatureBrains::RaiseInWaterStateChanged(InLiquidState state) {
    // A creature that follows an item may enter water without turning back.
    if (state != InLiquidState::None && !Doing<FollowItemCreatureAction>())
        CreatureActions::PlayGoFromHazard(*this, HazardKind::Water);
}

void CreatureBrains::RaiseFireStateChangedEvent(FireState state) {
    // In the Nether neither fire nor lava starts an escape.
    if (state != FireState::None && !IsInNether()) CreatureActions::PlayGoFromHazard(*this, HazardKind::Fire);
}

void CreatureBrains::RaiseInLavaStateChanged(InLiquidState state) {
    // The chunk is asked for separately because IsInNether is false without one, which would start
    // an escape.
    if (state != InLiquidState::None && Chunk() && !IsInNether())
        CreatureActions::PlayGoFromHazard(*this, HazardKind::Lava);
}

void CreatureBrains::RaiseNearCactusStateChanged(bool state) {
    if (state) CreatureActions::PlayGoFromHazard(*this, HazardKind::Cactus);
}

void CreatureBrains::RaiseSuffocatingStateChanged(bool state) {
    // The damage controller hears of both the start and the end; only the start can set off an
    // escape.
    Body().DamageController().OnSuffocatingStateChanged(state);
    if (state && !Doing<FollowItemCreatureAction>()) CreatureActions::PlayGoFromHazard(*this, HazardKind::Suffocating);
}

void CreatureBrains::StartPanic(Vector3 dir) {
    // Breeding isn't broken off by a panic; PlayPanic adds the same for an escape.
    if (!Doing<BreedingCreatureAction>()) CreatureActions::PlayPanic(*this, dir);
}

// --- Attacking

bool CreatureBrains::WillAttack(const LivingCreature& who) const {
    return Info().CanAttack() && (who.Id() == EntityId::Player || Body().IsEnemy(&who));
}

bool CreatureBrains::WillHitBack(const IPlayerController&) const {
    return Info().CanAttack();
}

bool CreatureBrains::TargetInNativeEnvironment(const LivingCreature& target) const {
    // Both sides must agree: a water creature goes for targets in liquid, a land creature for
    // those outside it. A target that is swimming is thus no prey for a land creature.
    return (NativeBlock() == ItemId::Flowing_Water) == target.InLiquid();
}

void CreatureBrains::PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) {
    if (!TargetInNativeEnvironment(target)) return;
    // Only players can hide behind something, so the ray is cast for them alone, and only if the
    // caller wants it.
    const bool mayHide = checkVisibility && target.Id() == EntityId::Player;
    if (!mayHide || EntityRaycastHelper::IsTargetVisible(*this, target, *Container)) StartAttack(target);
}

void CreatureBrains::StartAttack(LivingCreature& target) {
    auto* chase = Doing<ChaseAndAttackCreatureAction>();
    // Starting again on the same target would throw away the progress of the chase.
    if (chase && chase->Target() == &target) return;
    // A plain chase goes on with the new target; any other action gives way.
    if (chase && typeid(*chase) == typeid(ChaseAndAttackCreatureAction)) {
        // The action stays active while its fields are cleared, so playing it again causes no Exit
        // and no Enter.
        chase->DoReset();
    } else {
        chase = &CreatureAction::Get<ChaseAndAttackCreatureAction>();
    }
    chase->Play(*this, target, Info().MaxChaseDistance);
}

void CreatureBrains::InformNerebyCreatures(LivingCreature& target) {
    for (Entity* entity : Container->SpawnManager()->Entities()) {
        // Helpers are of the same kind and within 64 blocks. StartAttack is called directly, so
        // they needn't see the target or share its surroundings.
        if (entity->Id() != Id() || !IsWithin(CallForHelpDistance, entity->Position())) continue;
        if (CreatureBrains* brains = Of(entity)) brains->StartAttack(target);
    }
}

bool CreatureBrains::IsInAttackRange(Vector3 point) const {
    return SquareDistanceTo(point, Position()) < Info().AttackRange * Info().AttackRange;
}

bool CreatureBrains::IsInAttackRange(const LivingCreature& target) const {
    // A target taller than one block also counts by the point one block above its position. With a
    // range of 2 and the target 2 blocks below, 4 < 4 fails, but the upper point gives 1 < 4.
    return IsInAttackRange(target.Position()) ||
           (target.Info().BoundBox.Size().y > 1 && IsInAttackRange(target.Position() + Vector3::Up));
}

bool CreatureBrains::CanAttack(const LivingCreature& target) const {
    // The cooldown runs from the start of the last attack, where AttackBegin sets the time, not
    // from the blow.
    return Now() - _lastAtackTime >= Info().AttackCooldown && IsInAttackRange(target) && Body().CanReachTarget(target);
}

int CreatureBrains::AttackDamage() const {
    return Info().AttackDamageIn(Container->GameSettings()->Difficulty());
}

void CreatureBrains::AttackBegin(LivingCreature& target) {
    Attacking = true;
    LookAtTarget(target.Position());
    _lastAtackTime = Now();
    // The routine waits over several frames, and the handle lets it notice that the target has
    // gone back to its pool meanwhile.
    AttackBeginTask.Start(Pooled(&target));
}

Engine::Routine CreatureBrains::AttackBeginRoutine(Pooled<LivingCreature> target) {
    // The animator is looked up at each call, since the view may go while the routine waits; an
    // empty state stands in for it then.
    auto state = [this] { return Animator() ? Animator()->State() : Engine::AnimatorState(); };
    PlayAnimation(AnimantionType::Attack);
    co_yield Engine::EndOfFrame;
    // Waits until the animator has really entered the attack, because the length read below is
    // that of the current state. The timeout keeps an attack that never shows from holding the
    // routine forever.
    for (const float start = Engine::Clock::Now(); View() && state().name != AnimProp::AttackId;) {
        if (Engine::Clock::Now() - start > AttackTimeTimeout) {
            Body().AnimatorUser.SetBool(AnimProp::AttackId, false);
            Attacking = false;
            break;
        }
        co_yield Engine::NextFrame;
    }
    if (View()) {
        // The blow falls halfway through: with a state of 1.2 seconds, after 0.6.
        co_yield Engine::Seconds{state().length / 2};
        Body().AnimatorUser.SetBool(AnimProp::AttackId, false);
        // Everything is checked again after the wait, as the target may have gone or moved off.
        // For a player the range isn't asked again, only whether the creature can reach him.
        const bool isNear = target && (target->Id() == EntityId::Player || IsInAttackRange(*target));
        if (isNear && !IsDead() && Body().CanReachTarget(*target)) Attack(*target);
    }
    // A stopped routine doesn't get here; Init clears the flag in that case.
    Attacking = false;
}

void CreatureBrains::Attack(LivingCreature& target) {
    // The target may have moved since AttackBegin, so the creature turns to it once more.
    LookAtTarget(target.Position());
    Body().PlaySound(SoundEntityType::Hurt);
}

}  // namespace Vantor::Cubora
