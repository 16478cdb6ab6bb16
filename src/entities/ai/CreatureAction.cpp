/*
 * Pools actions by their exact class and gives them common helpers for steering a creature. Take
 * draws an action from its pool, PlayOnCreature ties it to its brains and makes it the active one,
 * and Release returns it, which clears the brains, the path and the action's own fields. The
 * helpers reach the creature through the brains, so they work only while the action is played.
 */
#include "entities/ai/CreatureAction.h"

#include <typeindex>
#include <unordered_map>

#include "common/TypeName.h"
#include "common/Vector3Extension.h"
#include "common/pools/PoolActions.h"
#include "entities/IVehicle.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/catalogue/Vehicles.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

constexpr float StrandingDamage = 100500;
// Obstacles are looked for so many blocks ahead.
constexpr int AvoidanceReach = 2;

using ActionPool = Pool::ObjectPool<CreatureAction>;

std::unordered_map<std::type_index, std::unique_ptr<ActionPool>>& ActionPools() {
    static std::unordered_map<std::type_index, std::unique_ptr<ActionPool>> pools;
    return pools;
}

// Without this a rider would try to steer around its own vehicle, or around the passenger of the
// boat it sits in.
bool TravelsWith(const Entity& other, const LivingCreature& creature) {
    IVehicle* vehicle = creature.Vehicle();
    if (!vehicle) return false;
    const auto* boat = dynamic_cast<const Boat*>(&vehicle->Entity());
    return &other == &vehicle->Entity() || (boat && &other == boat->Passenger());
}

}  // namespace

CreatureAction& CreatureAction::Take(const std::type_info& type, CreatureAction* (*create)()) {
    // The first request for a class makes its pool, with the create function of that request.
    auto& pool = ActionPools()[type];
    if (!pool) pool = std::make_unique<ActionPool>(0, 0, std::make_unique<NonGOActions<CreatureAction>>(create), true);
    return *pool->Get();
}

void CreatureAction::Release(CreatureAction& action) {
    // The lambda holds only a reference, so the caller must neither delete the action nor use it
    // after this call.
    InvokeInMainThread([&action] {
        // typeid of the reference gives the real class, the same key that Get used. After
        // ClearPool there may be no such entry.
        const auto pool = ActionPools().find(typeid(action));
        if (pool != ActionPools().end()) return pool->second->Put(&action);
        delete &action;  // it has outlived its world
    });
}

void CreatureAction::ClearPool() {
    ActionPools().clear();
}

void CreatureAction::OnPutToPool() {
    _controller = nullptr;
    Path.Reset();
    Reset();
}

void CreatureAction::PlayOnCreature(CreatureBrains& controller) {
    InvokeInMainThread([this, &controller] {
        // The brains must be set first, because SetActiveAction calls Enter, which may already ask
        // for them.
        _controller = &controller;
        controller.SetActiveAction(this);
    });
}

CreatureBrains& CreatureAction::Brains() const {
    return Engine::Need(_controller);
}

LivingCreature& CreatureAction::Creature() const {
    return Engine::Need(Brains().Creature());
}

bool CreatureAction::IsPathTargetReached() const {
    return Utils::ToV2(Utils::ToV3(Path.FinalPosition()) - Creature().Position()).SqrLength() <= 1;
}

Engine::Vector3 CreatureAction::CorrectVelocityWithLocalAvoidance(Engine::Vector3 rdir) const {
    const LivingCreature& creature = Creature();
    if (!creature.Chunk()) return rdir;
    const Engine::Vector3 start = creature.Position(), heading = rdir.Normalised();
    auto isInTheWay = [&](Engine::Vector3 position) {
        // Tests the points 0, 1 and 2 blocks along the heading; an entity within one block of one
        // of them is in the way.
        for (int ahead = 0; ahead <= AvoidanceReach; ahead++)
            if (SquareDistanceTo(position, start + heading * static_cast<float>(ahead)) <= 1) return true;
        return false;
    };
    const Entity* obstacle = nullptr;
    // Only entities of the creature's own chunk count, and the nearest of those in the way wins.
    for (const Entity* other : creature.Chunk()->Entities().Items()) {
        if (other == &creature || TravelsWith(*other, creature) || !isInTheWay(other->Position())) continue;
        if (!obstacle || SquareDistanceTo(other->Position(), start) < SquareDistanceTo(obstacle->Position(), start))
            obstacle = other;
    }
    if (!obstacle) return rdir;

    // Takes the part of the way to the obstacle that is square to the heading, and pushes to the
    // other side by the obstacle's width. From the origin with rdir (3, 0, 0) and an obstacle of
    // width 1 at (2, 0, 0.5), across is (0, 0, 0.5), and the result is (3, 0, -1).
    const Engine::Vector3 way = obstacle->Position() - start, size = obstacle->BoundBox().Size();
    const Engine::Vector3 across = way - heading * Engine::Dot(way, heading);
    return rdir - across.Normalised() * std::max(size.x, size.z);
}

void CreatureAction::MoveAroundOthers(Engine::Vector3 point, bool needRun) {
    const Engine::Vector3 position = Creature().Position();
    // The whole offset to the point is bent, not a unit vector, so the same obstacle turns the
    // creature less while the point is far away.
    Creature().MoveOnTarget(position + CorrectVelocityWithLocalAvoidance(point - position), {.needRun = needRun});
}

void CreatureAction::StandFacing(Engine::Vector3 point) {
    Creature().LookAtTarget(point, 1);
    Creature().PlayAnimation(AnimantionType::Idle);
}

bool CreatureAction::IsInMidAir() const {
    return !Creature().IsGrounded() && !Creature().InLiquid();
}

bool CreatureAction::IsFinalColumn(Vector3i cell) const {
    return cell.x == Path.FinalPosition().x && cell.z == Path.FinalPosition().z;
}

bool CreatureAction::CheckFishInWater() const {
    if (Creature().InWater()) return true;
    Creature().ProduceImpact(StrandingDamage, Engine::Vector3::Up, nullptr, DamageType::Suffocation, nullptr);
    return false;
}

std::string CreatureAction::ToString() const {
    const std::string name = TypeName(typeid(*this));
    // Drops the namespaces. Without a colon rfind gives npos, and npos + 1 wraps to 0, which keeps
    // the whole name.
    return name.substr(name.rfind(':') + 1);
}

}  // namespace Vantor::Cubora
