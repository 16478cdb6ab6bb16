/*
 * Sends a creature after an owner, after a player who holds an attractive item, or to a mate. Tick
 * decides whether the action goes on, and Update steers. An owner is followed in a straight line
 * until the creature is stuck and asks for a route; an item is followed without one. Breeding
 * takes two actions that refer to each other: the leading one finds the route, passes it on
 * reversed and starts the waiting phase for both, and whichever has waited long enough first ends
 * both.
 */
#include "entities/ai/actions/FollowActions.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/IVehicle.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/humans/Villager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "services/FirebaseAnalyticsController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float DistToStartRun = 10, TimeBetweenRunActivations = 3;
constexpr int ArmsLengthSqr = 2;
constexpr float MeetingSqrDistance = 3;
constexpr int BreedTicks = 50, MostBreedingExperience = 7;

bool HasVillagerBrains(const CreatureBrains& brains) {
    return dynamic_cast<const Villager*>(&brains);
}

}  // namespace

// --- An owner

void FollowOwnerCreatureAction::Play(CreatureBrains& brain, LivingCreature& owner, int followDistance) {
    _owner = &owner;
    _followDistance = followDistance;
    PlayOnCreature(brain);
}

void FollowOwnerCreatureAction::HeadForOwner() {
    Path.SetOnePointPath(Creature(), _owner->VoxelPosition());
}

bool FollowOwnerCreatureAction::IsCloseEnough() const {
    // The follow distance is compared unchanged with a squared one, so 9 stands for 3 blocks.
    return SquareDistanceTo(Creature().Position(), _owner->Position()) <= float(_followDistance);
}

CreatureAction::TickResult FollowOwnerCreatureAction::Tick() {
    if (!_owner || _owner->IsDead()) return TickResult::Break;
    // The waiting test must come before HeadForOwner, whose one-point path would drop the search
    // under way.
    if (Path.WaitingForPath() || IsCloseEnough() || IsInMidAir()) return TickResult::Yield;
    // With no route points left the goal is renewed in each tick that gets here, and so keeps up
    // with a moving owner. A route is walked to its end first, unless the creature gets stuck on
    // it.
    if (Path.NoNextPoint()) HeadForOwner();
    if (_stuck.Update(Creature().VoxelPosition())) Path.CreateNewPathAsync(Creature(), *_owner, false);
    return TickResult::Yield;
}

void FollowOwnerCreatureAction::Update() {
    if (!_owner || CorrectPathAtHazard()) return;
    if (IsCloseEnough()) return StandFacing(_owner->Position());
    const Engine::Vector3 point = Utils::ToV3(Path.GetFollowPoint());
    // Measured to the next point, not to the owner, so a route with close points is walked. A run
    // starts beyond 10 blocks if the last one is long enough ago, and lasts while the point stays
    // that far. Each running update renews the time, so the pause counts from the end of the run.
    const bool isFar = SquareDistanceTo(point, Creature().Position()) > DistToStartRun * DistToStartRun;
    const bool mayRun = Creature().IsRunning() || Engine::Clock::Now() - _lastRunActiveTime > TimeBetweenRunActivations;
    const bool runs = (isFar && mayRun) || HasVillagerBrains(Brains());
    if (runs) _lastRunActiveTime = Engine::Clock::Now();
    MoveAroundOthers(point, runs);
}

// --- An item

void FollowItemCreatureAction::Play(CreatureBrains& brain, IPlayerController& player, int maxFollowDistance,
                                    Attraction isItemAttracted) {
    _player = &player;
    _body = &player.PlayerMob();
    _maxFollowDistance = maxFollowDistance;
    _isItemAttracted = std::move(isItemAttracted);
    PlayOnCreature(brain);
}

CreatureAction::TickResult FollowItemCreatureAction::Tick() {
    // The body is tested before _player is used: _player is a bare pointer, and it is _body that
    // turns null when the player goes.
    if (!_body || _body->IsDead()) return TickResult::Break;
    const auto held = _player->ItemInHand();
    // Unlike the owner's distance this one is given in blocks and squared here, so 8 becomes 64.
    const bool isNear =
        SquareDistanceTo(_body->Position(), Creature().Position()) < float(_maxFollowDistance * _maxFollowDistance);
    const bool isRider = _body->Vehicle() && &_body->Vehicle()->Entity() == &Creature();
    // The order matters: an empty hand fails the test before held is read. A player who rides this
    // very creature ends the action too.
    return isNear && held && !isRider && _isItemAttracted(*_player, held->ItemId) ? TickResult::Yield
                                                                                  : TickResult::Break;
}

void FollowItemCreatureAction::Update() {
    if (!_body || CorrectPathAtHazard()) return;
    const Engine::Vector3 way = _body->Position() - Creature().Position();
    // Height is left out and fractions are cut off. An offset of 1.9 on both axes becomes 1 and 1
    // with a sum of 2, so the creature stands; 2 and 0 give 4, so it walks.
    if (Vector3i(int(way.x), int(way.z)).sqrMagnitude() > ArmsLengthSqr)
        MoveAroundOthers(_body->Position(), false);
    else
        StandFacing(_body->Position());
}

// --- Breeding

void BreedingCreatureAction::Play(CreatureBrains& brain, CreatureBrains& partner, bool leading) {
    _partner = partner.Creature();
    _leading = leading;
    PlayOnCreature(brain);
}

void BreedingCreatureAction::Reset() {
    _state = State::WalkToPartner;
    _ticksToWait = 0;
    _stuck.Reset();
    _partner = nullptr;
}

BreedingCreatureAction* BreedingCreatureAction::PartnersAction() const {
    const CreatureBrains* partner = CreatureBrains::Of(_partner.Get());
    auto* action = partner ? partner->Doing<BreedingCreatureAction>() : nullptr;
    // The link must be mutual, so a partner that breeds with another creature does not count. Both
    // actions have to be played before either ticks, since null here ends the action.
    return action && action->_partner == &Creature() ? action : nullptr;
}

CreatureAction::TickResult BreedingCreatureAction::Tick() {
    BreedingCreatureAction* other = PartnersAction();
    // Two whom a fence keeps apart give up when their love is over.
    if (!other || (_state == State::WalkToPartner && !Creature().IsInLove())) return TickResult::Break;
    _state == State::WalkToPartner ? WalkTick(*other) : BreedTick(*other);
    return TickResult::Yield;
}

void BreedingCreatureAction::Update() {
    if (_state == State::WalkToPartner)
        Creature().MoveOnTarget(Path.GetFollowPoint(), {});
    else
        Creature().PlayAnimation(AnimantionType::Stop);
}

void BreedingCreatureAction::OnDead() {
    // Frees the survivor at once, so that it does not go on with a dead partner.
    if (BreedingCreatureAction* other = PartnersAction()) other->Brains().ReleaseAction();
}

void BreedingCreatureAction::StartWalk() {
    _state = State::WalkToPartner;
    // Cleared so that a route found after getting stuck is handed to the partner as well. The
    // follower's one-point path also sets the creature and destination that SetReversePath leaves
    // alone.
    _pathFinded = false;
    if (_leading)
        Path.CreateNewPathAsync(Creature(), *_partner, true);
    else
        Path.SetOnePointPath(Creature(), _partner->VoxelPosition());
}

void BreedingCreatureAction::WalkTick(BreedingCreatureAction& other) {
    // The follower does nothing here. The leader starts the next phase for both, so their waits
    // begin in the same tick.
    if (!_leading || IsInMidAir()) return;
    if (_stuck.Update(Creature().VoxelPosition())) StartWalk();
    // A new search empties the path, so HasPath turns true only when a route has arrived.
    if (!_pathFinded && Path.HasPath()) {
        _pathFinded = true;
        other.Path.SetReversePath(Path.Path());
    }
    if (SquareDistanceTo(Creature().Position(), _partner->Position()) > MeetingSqrDistance) return;
    other.StartBreed();
    StartBreed();
}

void BreedingCreatureAction::StartBreed() {
    _state = State::MakeBreed;
    _ticksToWait = BreedTicks;
}

void BreedingCreatureAction::BreedTick(BreedingCreatureAction& other) {
    // Both count down from 50, and the first to reach 0 finishes for the pair. It releases the
    // other's action through MakeChild and then its own, which keeps it to one child.
    if (--_ticksToWait > 0) return;
    CreatureBrains& brains = Brains();
    brains.Body().DisableLoveMode();
    other.MakeChild();
    brains.ReleaseAction();
    brains.Container->DropManager()->DropItem(
        brains.VoxelPosition(), ItemSet::GetXpOrbItem(RandomManager::Next(1, MostBreedingExperience + 1)));
}

void BreedingCreatureAction::MakeChild() {
    // The partner's brains are fetched before ReleaseAction, because Reset clears _partner.
    CreatureBrains &parent = Brains(), &partner = Engine::Need(CreatureBrains::Of(_partner.Get()));
    parent.Body().DisableLoveMode();
    parent.ReleaseAction();
    parent.Body().MakeBreeded();
    partner.Body().MakeBreeded();
    Chunk* chunk = parent.Container->World()->GetChunk(parent.VoxelPosition());
    // Without a chunk no child appears, though love mode is off and both are marked as bred by
    // now; BreedTick still drops the experience orb.
    if (!chunk) return;

    EntityData child{.Id = HasVillagerBrains(parent) ? SpawnEgg::GetRandomTrader() : parent.Id(),
                     .Pos = parent.VoxelPosition(),
                     .TemplateVariant = (RandomManager::Next(2) == 0 ? parent : partner).Body().TemplateVariant};
    // Both calls work on the data before anything is spawned, so the spawned entity and the
    // reported id include their changes.
    parent.TuneChildData(partner, child);
    SpawnManagerBase::TransformEntityToChild(child);
    parent.Container->SpawnManager()->SpawnEntity(chunk, child);
    FirebaseAnalyticsController::Instance().SendMobBreeding(child.Id);
}

std::string BreedingCreatureAction::ToString() const {
    return CreatureAction::ToString() + (_state == State::MakeBreed ? " - MakeBreed" : " - WalkToPartner");
}

}  // namespace Vantor::Cubora
