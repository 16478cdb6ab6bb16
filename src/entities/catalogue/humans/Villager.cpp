/*
 * Gives a trader its village life: where the rules allow habits, a tick handles doors, food, love
 * and crops, then picks an action, before the common trader tick runs. Creatures that move nearby
 * come in through OnEntityPositionUpdated, which may start sharing, breeding or flight. A
 * remembered zombie links the parts, since it sends the villager indoors just as night does.
 * _isFollowingToDoor marks a walk to or through a door, during which neither ChooseWhatToDo nor
 * the zombie check replaces the action.
 */
#include "entities/catalogue/humans/Villager.h"

#include <algorithm>

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/catalogue/WoodenDoors.h"
#include "entities/catalogue/humans/Houses.h"
#include "entities/catalogue/monsters/Zombie.h"
#include "entities/movement/MovementController.h"
#include "environment/DayNightTimeManager.h"
#include "environment/WeatherController.h"
#include "frame/RandomManager.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/IClientPlayerController.h"
#include "tileentities/DoorManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr float FarthestDoorSqr = 16 * 16, ZombieSafetyDistance = 10;
// A crop search may read 32 x 32 columns of three cells, 3072 in all, so a farmer makes it on one
// ask in four.
constexpr unsigned AsksPerCropSearch = 4;
constexpr int LoveAfterTradePercent = 20;

}  // namespace

void Villager::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _doors.clear();
    _isFollowingToDoor = false;
    _nearestZombie = _targetVillager = nullptr;
    _lastFoodShareTime.reset();
    Trader::Init(chunk, entityData, loaded);
}

float Villager::SqrDistanceTo(const Entity& other) const {
    return SquareDistanceTo(other.Position(), Position());
}

void Villager::OnTick(int64_t tick) {
    if (Rules::CreaturesHaveHabits(*Container->GameData())) {
        TryOpenCloseDoor();
        // A stale target goes before TryShareFood reads it, and food just picked up is in the
        // backpack before love is decided.
        UpdateTargetVillager();
        TryPickUpItems();
        TryEnableLoveMode(false);
        TryShareFood();
        // Reaping leaves air above the farmland, so the same cell can be sown again within this
        // tick.
        if (Id() == EntityId::Farmer) {
            TryGetCrop();
            TryPutCrop();
        }
        ChooseWhatToDo();
    }
    Trader::OnTick(tick);
}

// Flight and the walk to a door go undisturbed. A customer comes next; after that, whatever isn't
// roaming, breeding or following is planned anew, which is how idling ends once a trade or the
// need for shelter is over.
void Villager::ChooseWhatToDo() {
    if (_isFollowingToDoor || Doing<RunAwayCreatureAction>() || Doing<PanicCreatureAction>() || IsDead()) return;
    const auto player = Container->LocalPlayer();
    if (player && (IsTrading || IsOpenTo(*player))) {
        LookAtTarget(player->TrPosition());
        if (!Doing<IdleCreatureAction>()) CreatureActions::PlayIdle(*this);
    } else if (ActiveAction() && !Doing<RoamCreatureActionExt>() && !Doing<BreedingCreatureAction>() &&
               !Doing<FollowOwnerCreatureAction>()) {
        PlanAction();
    }
}

void Villager::PlanAction() {
    _isFollowingToDoor = false;
    // A doorway doesn't count as indoors here, so it won't settle down in one.
    if (NeedToMoveInHouse() && InHouse(false)) return CreatureActions::PlayIdle(*this);
    CreatureAction::Get<RoamCreatureActionExt>().Play(*this, nullptr);
}

bool Villager::CheckChunkForPath(Cubora::Chunk* chunk, bool need) {
    return need || (chunk && chunk->HasVillage() > 0);
}

bool Villager::ForceMoveTo(Vector3i& pos, bool) {
    // InHouse gets the answer that makes a doorway the wrong side both ways: !false when it needs
    // shelter, true when it wants out. So it walks on through instead of stopping between the door
    // posts.
    const bool isOnWrongSide = NeedToMoveInHouse() ? !InHouse(false) : InHouse(true);
    std::optional<Vector3i> goal;
    if (isOnWrongSide)
        goal = FindWayThroughDoor();
    else if (Id() == EntityId::Farmer && _div++ % AsksPerCropSearch == 0)
        goal = TryFindCropPos();
    // Set only with a goal, or a villager without a door in reach would ignore zombies. Without
    // one, `pos` is zero and the result false, so the result has to be checked first.
    _isFollowingToDoor = isOnWrongSide && goal;
    pos = goal.value_or(Vector3i::Zero);
    return goal.has_value();
}

void Villager::OnEntityPositionUpdated(Vector3i, LivingCreature& entity) {
    if (auto* neighbour = dynamic_cast<Villager*>(entity.Controller())) Meet(*neighbour);
    if (dynamic_cast<Zombie*>(entity.Controller())) CheckZombiesAndTryAway(&entity);
}

void Villager::OnVoxelPositionChanged(Vector3i pos) {
    Trader::OnVoxelPositionChanged(pos);
    CheckZombiesAndTryAway(nullptr);
}

bool Villager::Trade(IPlayerController& playerController, int id) {
    if (!Trader::Trade(playerController, id)) return false;
    // The first tier is sure of it, later ones have a chance of 20 in 100. Being forced skips the
    // need for food, not the one for doors.
    if (TraderTier() == 1 || RandomManager::Next(0, 100) < LoveAfterTradePercent) TryEnableLoveMode(true);
    return true;
}

// --- Shelter

bool Villager::NeedToMoveInHouse() const {
    const WeatherType weather = Container->WeatherController()->WeatherType();
    return Container->DayNightTime()->IsNight() || weather == WeatherType::Rain || weather == WeatherType::Snow ||
           _nearestZombie;
}

bool Villager::InHouse(bool door) const {
    // The head's cell decides about doorways; elsewhere feet and head are both handed to Houses.
    const VoxelPtr head = MovementController().HeadPtr();
    const ItemId atHead = head.BlockData().ItemId();
    if (atHead == ItemId::Wooden_door || atHead == ItemId::Iron_Door) return door;
    return Houses::Encloses(MovementController().FeetPtr(), head);
}

// The nearest door, and from there one step on.
std::optional<Vector3i> Villager::FindWayThroughDoor() const {
    // From within a door the nearest one would be that same door, at distance 0. So the goal is
    // the floor one step ahead: facing (0.9, 0, 0.3) rounds to (1, 0, 0).
    const VoxelPtr feet = MovementController().FeetPtr();
    if (feet.BlockData().ItemId() == ItemId::Wooden_door)
        return BlockHelper::FindNearestFloor(feet.WorldPos() + RoundToV3i(Body().Forward()), *Container);

    const auto doors = Container->TileEntityManager()->DoorManager()->All();
    auto distance = [own = VoxelPosition()](const auto& door) { return Vector3i::SqrDistance(door->WorldPos(), own); };
    const auto nearest = std::ranges::min_element(doors, {}, distance);
    // The end check must come first, as there may be no doors. Sixteen blocks straight away give
    // 256 and still count; 257 doesn't.
    if (nearest == doors.end() || distance(*nearest) > FarthestDoorSqr) return {};
    return (*nearest)->WorldPos();
}

void Villager::TryOpenCloseDoor() {
    const Vector3i ahead = WoodenDoors::CellAhead(Body());
    std::optional<Vector3i> entering;
    if (OpenDoorAt(ahead))
        entering = ahead;
    else if (OpenDoorAt(ahead + Vector3i::Up))
        entering = ahead + Vector3i::Up;
    else
        OpenDoorAt(MovementController().FeetPtr().WorldPos());

    // Shuts what it opened once it is neither in the door nor about to enter it. An empty
    // `entering` equals no position, and doors that no longer exist drop out of the list.
    std::erase_if(_doors, [&](const std::weak_ptr<Door>& opened) {
        const auto door = opened.lock();
        if (!door) return true;
        if (door->IsClosed() || door->WorldPos() == VoxelPosition() || door->WorldPos() == entering) return false;
        door->TryOpenCloseDoor();
        return true;
    });
}

// True means that a door is there, opened or not, which ends the caller's search. The weak
// pointers in _doors don't keep a removed door alive.
bool Villager::OpenDoorAt(Vector3i cell) {
    const auto door = WoodenDoors::At(*Container, cell);
    if (!door) return false;
    // One that stands open already was opened by somebody who may want it so.
    if (door->IsClosed() && door->TryOpenCloseDoor() &&
        std::ranges::none_of(_doors, [&](const auto& known) { return known.lock() == door; }))
        _doors.push_back(door);
    return true;
}

void Villager::CheckZombiesAndTryAway(LivingCreature* zombie) {
    // Forgetting comes first, so that a zombie out of sight can't set the mark for a new one. With
    // one remembered at 6 blocks, another at 5 replaces it (25 < 36) and one at 7 doesn't.
    if (_nearestZombie && SqrDistanceTo(*_nearestZombie) >= SqrSightDistance) _nearestZombie = nullptr;
    const bool isNearer =
        zombie && SqrDistanceTo(*zombie) < (_nearestZombie ? SqrDistanceTo(*_nearestZombie) : SqrSightDistance);
    if (isNearer) _nearestZombie = zombie;

    if (!_nearestZombie || IsDead() || _isFollowingToDoor || InHouse(false)) return;
    // Already running, it changes course only for a nearer zombie; the same one coming closer
    // doesn't restart the run.
    if (Doing<RunAwayCreatureAction>() && !isNearer) return;
    CreatureAction::Get<RunAwayCreatureAction>().Play(*this, (Position() - _nearestZombie->Position()).Normalised(),
                                                      ZombieSafetyDistance);
}

// --- Dying

Engine::Routine Villager::DeathRoutine() {
    const DamageType cause = Body().LastHitType;
    return cause == DamageType::Zombie || cause == DamageType::ZombieTrader ? SuccumbRoutine() : Trader::DeathRoutine();
}

Engine::Routine Villager::SuccumbRoutine() {
    const LevelDifficulty difficulty = Container->GameSettings()->Difficulty();
    // Hard turns it for certain, Normal in one draw of two, and any other difficulty just lets it
    // vanish.
    if (difficulty == LevelDifficulty::Hard || (difficulty == LevelDifficulty::Normal && RandomManager::Next(2) == 0)) {
        // Has to precede Vanish, as it reads place, age and Id from the dying villager. The Id
        // goes along in the second data entry.
        SpawnNearby({.Id = IsAdult() ? EntityId::ZombieTrader : EntityId::ZombieTraderBaby,
                     .Pos = VoxelPosition(),
                     .AdditionalData = {0, int(Id())},
                     .AgeLove = AgeLove()});
    }
    Body().RaiseDeathDisposedAction();
    Vanish();
    co_return;
}

}  // namespace Vantor::Cubora
