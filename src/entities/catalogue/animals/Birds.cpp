/*
 * Steers winged creatures and lets them fall when they die. Flyer turns a target into input for
 * climbing or sinking, and its DeathRoutine waits out the fall and the corpse before it disposes
 * of the creature. Bird adds an Energy that OnTick moves and frights raise, while Eagle turns
 * flying on in Init and just roams. The behaviour itself lies in the CreatureAction objects that
 * PlanAction and FleeFrom start.
 */
#include "entities/catalogue/animals/Birds.h"

#include "engine/core/Engine.h"
#include "entities/CreatureInfo.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/ai/actions/SoarActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

namespace {
constexpr float SinkInput = -0.75f, ClimbInput = 0.25f;
constexpr float DeathFallSeconds = 3;
constexpr Engine::Seconds CorpseTime{1};
// Each tick, and by a fright.
constexpr int EnergyAccumulationSpeed = 3, EnergyConsumptionSpeed = 5, EnergyBoost = 100;
}  // namespace

void Flyer::EnableFly(bool enable) {
    MovementController().EnableFly(enable);
}

void Flyer::SetMoveOnTargetInput(Vector3 target) {
    const auto height = float(VoxelPosition().y);
    Body().Input = IsDead() ? Vector3::Zero : Vector3(0, 1, 0);
    // The target's exact height is compared with the whole height of the cell: in cell 64 a target
    // at 64.5 means climbing, one at 64 means level flight.
    MoveVertical(IsDead() ? -1 : target.y < height ? SinkInput : target.y > height ? ClimbInput : 0);
}

void Flyer::OnDead() {
    CreatureAction::Get<DeathAction>().Play(*this);
    CreatureBrains::OnDead();
}

void Flyer::PlayDeath() {
    const VoxelPtr feet = MovementController().FeetPtr();
    // A cell below without a value counts as ground too, so no falling is shown there.
    const bool lies = feet.IsCollider() || !feet.GetDown().HasValue() || feet.GetDown().IsCollider();
    AnimatorUser& animator = Body().AnimatorUser;
    animator.SetBool(AnimProp::FlyId, !lies);
    animator.SetBool(AnimProp::Fall, !lies);
    if (lies) PlayAnimation(AnimantionType::Dead);
}

Engine::Routine Flyer::DeathRoutine() {
    // Must be read before flying is switched off. A creature that dies on the ground gets no time
    // to fall.
    const float fallsUntil = Engine::Clock::Now() + (Flying() ? DeathFallSeconds : 0);
    // Named with its class to go past Bird::EnableFly, which would also ask for a walking
    // animation.
    Flyer::EnableFly(false);
    PlayDeath();
    // Runs its full time even after an early landing, which only sets DeathFloor.
    while (Engine::Clock::Now() < fallsUntil) {
        if (!Flying()) Body().AnimatorUser.SetBool(AnimProp::DeathFloor, true);
        co_yield Engine::NextFrame;
    }
    // It stays listed meanwhile, so that it goes with its chunk.
    co_yield CorpseTime;
    Body().RaiseDeathDisposedAction();
    Container->SpawnManager()->DisposeEntity(Chunk(), Creature());
}

// --- The bird

void Bird::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    Flyer::Init(chunk, entityData, loaded);
    // Starts below MaxEnergy, so a new bird on the ground has to rest before CanFlying allows a
    // take-off.
    Energy = RandomManager::Next(MaxEnergy);
    MovementController().EnableStepUp(true);
}

void Bird::OnTick(int64_t tick) {
    Flyer::OnTick(tick);
    // Full strength of 500 lasts 100 ticks in the air; from 0 it takes 167 ticks on the ground to
    // be rested again.
    Energy += Flying() ? -EnergyConsumptionSpeed : EnergyAccumulationSpeed;
}

void Bird::PlanAction() {
    CreatureAction::Get<RoamBirdCreatureAction>().Play(*this);
}

void Bird::EnableFly(bool enable) {
    PlayAnimation(enable ? AnimantionType::Fly : AnimantionType::Walk);
    Flyer::EnableFly(enable);
}

void Bird::OnEntityPositionUpdated(Vector3i, LivingCreature& target) {
    // Only a roaming bird reacts, so one that already flees isn't started anew, nor boosted, by
    // each further update.
    if (IsDead() || target.Id() != EntityId::Player || !Doing<RoamBirdCreatureAction>() ||
        Engine::Distance(Position(), target.Position()) >= float(Info().MaxFollowDistance))
        return;
    // Can make a resting bird fit to fly at once: 400 becomes 500.
    Energy += EnergyBoost;
    FleeFrom(target);
}

bool Bird::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    return damageType != DamageType::Falling && Flyer::ProduceImpact(damage, dir, item, damageType, who);
}

void Bird::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    if (IsDead()) return;
    Flyer::OnHit(damage, damageType, dir, attacker);
    Energy += EnergyBoost;
    if (attacker) FleeFrom(*attacker);
}

void Bird::FleeFrom(const LivingCreature& danger) {
    CreatureAction::Get<RunAwayBirdCreatureAction>().Play(*this, Position() - danger.Position());
}

void Bird::PlayAnimationCore(AnimantionType type) {
    if (IsDead()) return;
    using enum AnimantionType;
    // The ground decides between flying and walking, not the type; a type that isn't a movement
    // clears both.
    const bool moves = type == Walk || type == Fall || type == Fly || type == Run;
    Body().AnimatorUser.SetBool(AnimProp::FlyId, moves && Flying());
    Body().AnimatorUser.SetBool(AnimProp::WalkId, moves && !Flying());
}

// --- The eagle

void Eagle::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    Flyer::Init(chunk, entityData, loaded);
    EnableFly(true);
}

void Eagle::PlanAction() {
    CreatureAction::Get<RoamEagleCreatureAction>().Play(*this);
}

void Eagle::PlayAnimationCore(AnimantionType type) {
    // One animation serves for all that a living eagle does.
    Body().AnimatorUser.SetBool(AnimProp::WalkId, !IsDead());
    if (type == AnimantionType::Dead) Body().AnimatorUser.SetBool(AnimProp::DeathFloor, true);
}

}  // namespace Vantor::Cubora
