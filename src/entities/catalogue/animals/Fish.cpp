/*
 * Keeps fish in their native block and lets aggressive ones bite. OnTick turns swimming, which is
 * flying to the controller, on or off by the block at the head. Moved puts back a fish that left
 * the water, using the cell it noted in _prev after the move before. AggressiveFish chooses its
 * victims in WillAttack and deals the damage in Attack.
 */
#include "entities/catalogue/animals/Fish.h"

#include "common/Utils.h"
#include "entities/ai/actions/SoarActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr float FishTurn = 0.8f;  // of the way to its target, each frame
constexpr Engine::AnimationId FishIdleId{"Idle"};
}  // namespace

bool Fish::CanSpawn(const Cubora::Chunk& chunk, Vector3i localPos) {
    return chunk.GetBlockId(localPos) == ItemId::Flowing_Water;
}

bool Fish::NeedGoFromHazard(HazardKind kind) const {
    return kind != HazardKind::Water && kind != HazardKind::Suffocating;
}

void Fish::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // Forgets the cell of an earlier life, to which Moved could otherwise return the fish.
    _prev.reset();
    if (AdditionalData().empty()) AdditionalData() = {0};
    CreatureBrains::Init(chunk, entityData, loaded);
    EnableFly(true);
}

void Fish::OnTick(int64_t tick) {
    CreatureBrains::OnTick(tick);
    EnableFly(MovementController().HeadPtr().BlockData().ItemId() == NativeBlock());
}

void Fish::PlanAction() {
    CreatureAction::Get<RoamFishCreatureAction>().Play(*this);
}

void Fish::EnableFly(bool enable) {
    MovementController().EnableFly(enable);
}

void Fish::SetMoveOnTargetInput(Vector3 target) {
    // At its target there is no direction to look in. Otherwise a fifth of the turn is left each
    // frame: 90 degrees become about 18, then about 4.
    if (target != Position())
        Body().SetRotation(Lerp(Body().Rotation(), Engine::Quat::LookRotation(target - Position()), FishTurn));
    CreatureBrains::SetMoveOnTargetInput(target);
}

void Fish::Moved(Vector3 pos, bool) {
    const bool isOut = MovementController().HeadPtr().BlockData().ItemId() != NativeBlock();
    // Goes back only if the old cell still holds water; a fish whose water is gone stays where it
    // went.
    if (isOut && _prev && Container->World()->GetBlockData(*_prev).ItemId() == NativeBlock()) {
        pos = Utils::ToV3(*_prev);
        SetPosition(pos);
        // Has to follow SetPosition, so that the head read below is the one at the restored place.
        MovementController().UpdateInPlace();
    }
    // An empty _prev differs from any cell, so the first move counts as one into a new cell.
    CreatureBrains::Moved(pos, Utils::ToV3i(pos) != _prev);
    _prev = MovementController().HeadPtr().WorldPos();
}

void Fish::StartPanic(Vector3 dir) {
    if (MovementController().FeetPtr().BlockData().ItemId() == NativeBlock()) CreatureBrains::StartPanic(dir);
}

bool Fish::ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    return damageType != DamageType::Drowning && CreatureBrains::ProduceImpact(damage, dir, item, damageType, who);
}

void Fish::PlayAnimationCore(AnimantionType type) {
    // Other types leave the animator as it is.
    if (type == AnimantionType::Dead || type == AnimantionType::Idle || type == AnimantionType::Walk)
        Body().AnimatorUser.SetBool(FishIdleId, type == AnimantionType::Idle);
}

bool AggressiveFish::WillAttack(const LivingCreature& who) const {
    if (!who.InLiquid()) return false;
    // A player in a vehicle is spared until his head is in liquid too.
    if (who.Id() == EntityId::Player) return !who.Vehicle() || who.MovementController().IsHeadInLiquid();
    return who.Id() == EntityId::IronGolem || Fish::WillAttack(who);
}

bool AggressiveFish::WillHitBack(const IPlayerController& who) const {
    return WillAttack(who.PlayerMob());
}

void AggressiveFish::Attack(LivingCreature& target) {
    Fish::Attack(target);
    // The direction points from the fish to its victim, and the fish is named as the one who did
    // it.
    target.ProduceImpact(float(AttackDamage()), target.Position() - Position(), nullptr, DamageType::AggressiveFish,
                         &Body());
}

}  // namespace Vantor::Cubora
