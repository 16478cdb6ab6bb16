/*
 * Keeps a creature's destination and, once one is found, a route to it, and tells the caller where
 * to steer next. A search clears the old route, marks the block as waiting and hands the work to
 * Pathfinder; OnCalcPathFinished stores the answer or searches again. One-point goals need no
 * search and drop those under way. With no route points left GetFollowPoint returns the
 * destination, so the creature has a goal even after a failed search. While the route is not empty
 * the index is at least 1, because point 0 only begins the first leg.
 */
#include "entities/ai/actions/CreatureActionPathBlock.h"

#include "common/Utils.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/ai/paths/Pathfinder.h"
#include "entities/catalogue/animals/Tameable.h"
#include "entities/catalogue/humans/Villager.h"
#include "entities/catalogue/monsters/Zombie.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

using Pathfinding::Pathfinder;
using Pathfinding::PathfindingSettings;

namespace {

constexpr int MostSearchesInARow = 6, FishStepUp = 100;
// The share of a leg after which the next point is steered for.
constexpr float LegDone = 0.8f;
constexpr float FarAbove = 1.51f;

bool Swims(const LivingCreature& creature) {
    return SpawnManagerExtentions::IsFish(creature.Id());
}

// The height is rounded up to whole blocks, so a body 1.2 high asks for 2. Should Controller() be
// null, both casts give null and the list keeps its default.
PathfindingSettings WalkTo(Vector3i end, const LivingCreature& creature) {
    PathfindingSettings settings{creature.VoxelPosition(), end, int(std::ceil(creature.BoundBox().Size().y))};
    const ICreatureController* brains = creature.Controller();
    if (dynamic_cast<const Villager*>(brains) || dynamic_cast<const Zombie*>(brains))
        settings.ExcludeList = {ItemId::Wooden_door};
    return settings;
}

}  // namespace

// Travels with a search and tells the answer which cell becomes the destination and which search
// to repeat. A null target, as for ToPlace, means no repetition.
struct CreatureActionPathBlock::Request {
    enum Kind { ToPlace, ToCreature, FishToCreature } kind;
    Vector3i destination;
    Pooled<LivingCreature> target = nullptr;
};

// --- With a route

void CreatureActionPathBlock::CreateNewPathAsync(LivingCreature& creature, Vector3i target) {
    Search(creature, WalkTo(target, creature), {Request::ToPlace, target});
}

void CreatureActionPathBlock::CreateNewPathAsync(LivingCreature& creature, LivingCreature& target, bool tempTarget) {
    // The search ends above the target's ground, while the destination kept for steering is the
    // target's own cell; the two can differ when it is off the ground.
    PathfindingSettings settings = WalkTo(target.MovementController().GroundPtr().WorldPos() + Vector3i::Up, creature);
    settings.IsFish = Swims(creature);
    if (settings.IsFish) settings.StepUp = FishStepUp;
    Search(creature, std::move(settings), {Request::ToCreature, target.VoxelPosition(), &target});
    if (!tempTarget) return;
    // Search has just set the waiting flag. Clearing it lets the creature move at once, and
    // without a route it steers for this cell until the answer comes.
    _finalPosition = target.VoxelPosition();
    _waitingForPath = false;
}

void CreatureActionPathBlock::CreateNewFishPathAsync(LivingCreature& creature, LivingCreature& target) {
    const VoxelPtr cell(*creature.Container, target.VoxelPosition());
    Vector3i end = creature.VoxelPosition();
    // The later match wins: the target's own cell if that is flowing water, else the one below. If
    // neither is, the end stays at the fish's own cell.
    for (const VoxelPtr& place : {cell.GetDown(), cell})
        if (place.BlockData().ItemId() == ItemId::Flowing_Water) end = place.WorldPos();
    Search(creature, {.Start = creature.VoxelPosition(), .End = end, .StepUp = FishStepUp, .IsFish = true},
           {Request::FishToCreature, end, &target});
}

void CreatureActionPathBlock::Search(LivingCreature& creature, PathfindingSettings settings, Request request) {
    _creature = &creature;
    _waitingForPath = true;
    _currentPathPoint = NoPoint;
    _path.clear();
    if (!_receiver) _receiver = std::make_shared<CreatureActionPathBlock*>(this);
    // Only a weak pointer goes along with the search. Once Reset or the destructor frees the
    // receiver, lock() gives null and a late answer is dropped instead of reaching a block that is
    // gone or has another goal.
    auto deliver = [receiver = std::weak_ptr(_receiver), request](Route path) {
        if (const auto block = receiver.lock()) (*block)->OnCalcPathFinished(request, std::move(path));
    };
    Pathfinder::CalculatePathAsync(std::move(settings), std::move(deliver), *creature.Container);
}

void CreatureActionPathBlock::OnCalcPathFinished(const Request& request, Route path) {
    LivingCreature* target = request.target.Get();
    // A target may have moved during the search, so its present cell is taken; the other kinds,
    // and a target that is gone, keep the cell from the request.
    _finalPosition = request.kind == Request::ToCreature && target ? target->VoxelPosition() : request.destination;
    _waitingForPath = false;
    _path = std::move(path);
    // A search for a place accepts an empty route. For a live target it is repeated: the first
    // search and five more make six, then the count starts anew and the index stays at NoPoint.
    if (!target || !_creature || HasPath()) {
        _failedPathCount = 0;
        _currentPathPoint = 1;
    } else if (++_failedPathCount >= MostSearchesInARow) {
        _failedPathCount = 0;
    } else if (request.kind == Request::FishToCreature) {
        CreateNewFishPathAsync(*_creature, *target);
    } else {
        CreateNewPathAsync(*_creature, *target, false);
    }
}

// Leaves the creature and the destination alone, so both must be set before, for instance by
// SetOnePointPath. After the last reversed point the creature steers for that destination.
void CreatureActionPathBlock::SetReversePath(const Route& path) {
    _path.assign(path.rbegin(), path.rend());
    _currentPathPoint = 1;
}

// --- Without

void CreatureActionPathBlock::SetOnePointPath(LivingCreature& creature, Vector3i position) {
    // Comes first, so that a search still running cannot overwrite the new goal.
    Reset();
    _creature = &creature;
    _currentPathPoint = NoPoint;
    _finalPosition = position;
}

void CreatureActionPathBlock::CreateNewRandomNearTarget(LivingCreature& creature) {
    if (!Swims(creature)) return CreateNewRandomNearTarget(creature, nullptr);
    IWorld& world = *creature.Container->World();
    SetOnePointPath(creature, Pathfinder::GetRandomNearFishTarget(creature.VoxelPosition(), world));
    ConstrainFinalPosition();
}

void CreatureActionPathBlock::CreateNewRandomNearTarget(LivingCreature& creature, const LivingCreature* owner) {
    const Vector3i origin = (owner ? *owner : creature).VoxelPosition();
    SetOnePointPath(creature, Pathfinder::GetRandomNearTarget(origin, *creature.Container->World(), creature));
    ConstrainFinalPosition();
}

void CreatureActionPathBlock::CreateValidTarget(LivingCreature& creature) {
    CreateNewRandomNearTarget(creature);
    // The reference cast throws std::bad_cast for brains that are not Tameable.
    const auto& brains = dynamic_cast<const Tameable&>(*creature.Controller());
    VoxelPtr cell = creature.MovementController().FeetPtr();
    const auto steps = Pathfinder::CalculatePathRelative(creature.VoxelPosition(), _finalPosition);
    // Each step starts from the cell before it, so the pointer moves along the line and stops at
    // the first hazard. No steps at all count as valid.
    IsValid = std::ranges::none_of(steps, [&](Vector3i step) {
        cell.GoToDirection(step);
        return brains.NeedCorrectPathAtHazard(cell);
    });
}

// Not through a wall that stands right beside the creature.
void CreatureActionPathBlock::ConstrainFinalPosition() {
    const VoxelPtr feet = _creature->MovementController().FeetPtr(), head = _creature->MovementController().HeadPtr();
    if (!feet.HasValue()) return;
    // Each axis is judged alone, so movement along a wall remains possible. With feet at x = 4, a
    // goal at x = 9 and both cells at x = 5 solid, the goal moves to x = 4 and keeps its z.
    for (int32_t Vector3i::*axis : {&Vector3i::x, &Vector3i::z}) {
        const int own = feet.WorldPos().*axis;
        if (_finalPosition.*axis == own) continue;
        Vector3i step;
        step.*axis = _finalPosition.*axis > own ? 1 : -1;
        // What is one cell high has its head in the cell of its feet, and still steps up.
        const VoxelPtr upper = head == feet ? feet.GetUp() : head;
        if (feet.GetToDirection(step).IsCollider() && upper.GetToDirection(step).IsCollider())
            _finalPosition.*axis = own;
    }
}

void CreatureActionPathBlock::Reset() {
    // Freeing the receiver is what cancels searches. The index may stay as it is, since with an
    // empty route NoNextPoint holds for every value.
    _receiver = nullptr;
    _waitingForPath = false;
    _failedPathCount = 0;
    _path.clear();
}

Vector3i CreatureActionPathBlock::GetFollowPoint() {
    if (NoNextPoint()) return _finalPosition;
    const Engine::Vector3 from = Utils::ToV3(_path[_currentPathPoint - 1]), to = Utils::ToV3(_path[_currentPathPoint]);
    Engine::Vector3 position = _creature->MovementController().ColliderPosition();
    // A point this far above counts as reached in height, so the climb does not hold back the
    // progress measured below.
    if (to.y - position.y >= FarAbove) position.y = to.y;
    // Projects the position onto the leg, so passing beside the point is enough. On a leg of 5
    // blocks the product must reach 0.8 * 25 = 20, which is 4 blocks along. One call advances by
    // one point at most.
    if (Engine::Dot(position - from, to - from) >= LegDone * (to - from).SqrLength()) _currentPathPoint++;
    return NoNextPoint() ? _finalPosition : _path[_currentPathPoint];
}

}  // namespace Vantor::Cubora
