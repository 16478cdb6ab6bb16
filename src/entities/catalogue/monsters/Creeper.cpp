/*
 * Turns a chase into an explosion by way of a fuse that is counted down in the creature's stored
 * data. A blow sets the fuse to 0 and flint and steel starts it in full; both run FuseActionTick,
 * which explodes or, with no player near and no lighting by hand, puts the fuse out. Ocelots cut
 * in from the tick and from movement, resetting the fuse and making it run. A full fuse stands for
 * one that isn't burning.
 */
#include "entities/catalogue/monsters/Creeper.h"

#include <algorithm>

#include "common/Vector3Extension.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/views/AnimProp.h"
#include "environment/ISoundManager.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"
#include "world/processes/ExplosionManager.h"

namespace Vantor::Cubora {

namespace {

// Positions in the stored data, so their order must stay as it is; the last one is the count.
enum CreeperData { FuseAt, IgnitedAt, CreeperDataSize };

// The countdown skips five ticks, so every sixth one looks.
constexpr int TicksBetweenLooks = 5;

// Gives 1.5 on Easy, 3.99 on Hard and 3 on any other difficulty.
float BlastPower(LevelDifficulty difficulty) {
    switch (difficulty) {
        case LevelDifficulty::Easy: return Creeper::EXPLOSION_POWER * Creeper::EASY_DIF_COEF_EXPLOSION;
        case LevelDifficulty::Hard: return Creeper::EXPLOSION_POWER * Creeper::HARD_DIF_COEF_EXPLOSION;
        default: return Creeper::EXPLOSION_POWER;
    }
}

}  // namespace

void Creeper::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _isFused = false;
    // Both entries have to exist before an override here asks for the fuse or for IsIgnited.
    if (AdditionalData().size() < CreeperDataSize) AdditionalData() = {DEFAULT_FUSE_TIME, 0};
    CreatureBrains::Init(chunk, entityData, loaded);
    // A fuse stored while burning goes on from where it was, say with 12 ticks left, rather than
    // from the start.
    if (FuseTicks() < DEFAULT_FUSE_TIME) Fuse(FuseTicks());
}

void Creeper::OnTick(int64_t tick) {
    CreatureBrains::OnTick(tick);
    // The base tick may have disposed of the body, so this is asked after it.
    if (Body().IsDisposed() || !Rules::CreaturesHaveHabits(*Container->GameData()) || _divTick-- > 0) return;
    _divTick = TicksBetweenLooks;

    // The hiss comes with the attack state, ahead of the blow, since Fuse(0) is silent. The
    // exchange lets it sound once, until FuseActionTick clears the flag.
    const auto* chase = Doing<ChaseAndAttackCreatureAction>();
    if (chase && chase->CreatureState() == ChaseAndAttackCreatureAction::State::Attack &&
        !std::exchange(_isFused, true))
        Body().PlaySound(SoundEntityType::Fuse);
    TryRunAwayFromOcelots();
}

// A fuse lit by hand burns on after the creature has fled from a hazard.
void Creeper::PlanAction() {
    // Nothing more may be started on a disposed body.
    if (Body().IsDisposed()) return;
    if (IsIgnited() && FuseTicks() < DEFAULT_FUSE_TIME) return Fuse(FuseTicks());
    CreatureBrains::PlanAction();
}

void Creeper::Attack(LivingCreature& target) {
    CreatureBrains::Attack(target);
    // With 0 the next fuse tick decides at once: it explodes if a player is still near, and
    // otherwise gives up.
    Fuse(0);
}

void Creeper::OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) {
    // Fear is tested before the base reacts, so that a chase can't take the place of the flight.
    if (!IsIgnited() && !TryRunAwayFromOcelot(entity)) CreatureBrains::OnEntityPositionUpdated(pos, entity);
}

void Creeper::OnVoxelPositionChanged(Vector3i pos) {
    if (!IsIgnited() && !TryRunAwayFromOcelots()) CreatureBrains::OnVoxelPositionChanged(pos);
}

void Creeper::PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) {
    // A new chase would replace the action that counts the fuse down.
    if (!IsIgnited()) CreatureBrains::PlayChaseAndAttackAction(target, checkVisibility);
}

// --- The fuse

int Creeper::FuseTicks() const {
    // Keeps stored values outside the range from upsetting the countdown or the test for a full
    // fuse.
    return std::clamp(AdditionalData().at(FuseAt), 0, DEFAULT_FUSE_TIME);
}

void Creeper::SetFuseTicks(int ticks) {
    AdditionalData().at(FuseAt) = ticks;
    RaiseAdditionalDataChanged();
}

bool Creeper::IsIgnited() const {
    return AdditionalData().at(IgnitedAt) == 1;
}

UIElement Creeper::GetUsableActionCore(Item* item, IPlayerController&) {
    const bool canLight = item && item->ItemId == ItemId::Flint_and_Steel;
    return canLight ? UIElement::UseMobFire : UIElement::None;
}

void Creeper::DoUsableActionCore(Item* item, IPlayerController& playerController) {
    if (GetUsableActionCore(item, playerController) != UIElement::UseMobFire) return;
    Body().AnimatorUser.SetBool(AnimProp::AttackId, true);
    // Must be set before the fuse runs, or its first tick could put it out for want of players. A
    // fuse that already burns keeps its remaining time and just can't be put out that way any
    // more.
    AdditionalData().at(IgnitedAt) = 1;
    RaiseAdditionalDataChanged();
    if (FuseTicks() == DEFAULT_FUSE_TIME) Fuse(DEFAULT_FUSE_TIME);
}

void Creeper::Fuse(int fuseTime) {
    if (fuseTime != 0) Body().PlaySound(SoundEntityType::Fuse);
    SetFuseTicks(fuseTime);
    CreatureActions::PlayDelegateAction(*this, [this] { return FuseActionTick(); }, {});
}

CreatureAction::TickResult Creeper::FuseActionTick() {
    // Counts before it tests: a fuse of 2 yields once and explodes on the second tick, while 1 and
    // 0 both explode on the first.
    SetFuseTicks(std::max(FuseTicks() - 1, 0));
    // Asked in each tick, so players who get away in the middle of the countdown still stop it.
    if (!IsIgnited() && !IsAnyPlayerNear()) {
        _isFused = false;
        SetFuseTicks(DEFAULT_FUSE_TIME);
        return CreatureAction::TickResult::Break;
    }
    if (FuseTicks() > 0) return CreatureAction::TickResult::Yield;
    Explode();
    return CreatureAction::TickResult::Break;
}

bool Creeper::IsAnyPlayerNear() const {
    return std::ranges::any_of(
        Container->Network()->PlayerManager()->GetPlayersHere(), [this](const INetworkPlayer* player) {
            // Strictly less: a player exactly 7 blocks away is already out of range.
            return SquareDistanceTo(player->TrPosition(), Position()) < WAITING_RANGE * WAITING_RANGE;
        });
}

void Creeper::Explode() {
    // Read before Vanish, because the blast needs it afterwards.
    const Vector3 position = Position();
    Body().RaiseDeathDisposedAction();
    Vanish();
    Container->ExplosionManager()->ActivateController().Explosion(
        position, BlastPower(Container->GameSettings()->Difficulty()), {.Source = &Body()});
}

// --- Ocelots

bool Creeper::TryRunAwayFromOcelots() {
    if (Doing<RunAwayCreatureAction>()) return true;
    // At the lowest performance setting the scan of all entities is left out; an ocelot that moves
    // nearby is still noticed through TryRunAwayFromOcelot.
    if (int(Container->GameSettings()->Performance()) <= 0) return false;
    for (const Entity* other : Container->SpawnManager()->Entities())
        if (IsScaredBy(*other)) RunAwayFrom(*other);
    // Answers by the action now running, so callers know whether to hold back the base behaviour.
    return Doing<RunAwayCreatureAction>();
}

bool Creeper::TryRunAwayFromOcelot(const Entity& other) {
    if (!Doing<RunAwayCreatureAction>() && IsScaredBy(other)) RunAwayFrom(other);
    return Doing<RunAwayCreatureAction>();
}

bool Creeper::IsScaredBy(const Entity& other) const {
    return other.Id() == EntityId::Ocelot &&
           SquareDistanceTo(other.Position(), Position()) <= OCELOT_SCARE_DIST * OCELOT_SCARE_DIST;
}

void Creeper::RunAwayFrom(const Entity& ocelot) {
    Body().AnimatorUser.SetBool(AnimProp::AttackId, false);
    // A full fuse counts as not burning, so PlanAction won't take it up again after the flight.
    SetFuseTicks(DEFAULT_FUSE_TIME);
    CreatureAction::Get<RunAwayCreatureAction>().Play(*this, (Position() - ocelot.Position()).Normalised(),
                                                      OCELOT_SCARE_DIST);
}

}  // namespace Vantor::Cubora
