#include "entities/views/EntityDummyBehaviour.h"

#include <utility>

#include "engine/core/Engine.h"
#include "entities/LivingCreature.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// --- Blocks
constexpr float ArrivedWithin = 0.3f, SmallestStep = 0.1f;

constexpr float LongestHalt = 3;  // seconds

}  // namespace

void EntityDummyBehaviour::DummyTick() {
    _entity.CheckVisibility();
    _entity.ShowTick();
}

void EntityDummyBehaviour::DummyUpdate() {
    auto* creature = dynamic_cast<LivingCreature*>(&_entity);
    if (!IsStable(_entity.Chunk()) || (creature && creature->IsDead())) return;
    const Engine::Vector3 goal = _entity.NetTrPosition;
    const float way = Distance(goal, _entity.Position());
    if (!creature || _entity.NetIsPose || way > FarthestWalk || IsHeldUp(way))
        TakeHostsPose();
    else if (way > ArrivedWithin)
        creature->MoveOnTarget(goal, {.needRun = creature->NetNeedRun});
    else
        creature->MoveIdle();
}

// The host's found another way.
bool EntityDummyBehaviour::IsHeldUp(float way) {
    const float now = Engine::Clock::Now();
    if (std::exchange(_goal, _entity.NetTrPosition) != _goal || way < _nearest - SmallestStep) {
        _nearest = way;
        _nearestSince = now;
    }
    return way > ArrivedWithin && now - _nearestSince > LongestHalt;
}

void EntityDummyBehaviour::TakeHostsPose() {
    if (_entity.NetIsPose) _entity.SetLook(_entity.NetRotY);
    const Engine::Vector3 place = _entity.NetTrPosition, before = _entity.Position();
    if (place == before) return;
    const Vector3i cell = _entity.VoxelPosition();
    _entity.SetPosition(place);
    _entity.MovementController().UpdateInPlace();
    // Only so that its column lists it.
    if (_entity.VoxelPosition() != cell) _entity.Entity::OnVoxelPositionChanged(_entity.VoxelPosition());
    if (Distance(place, before) > FarthestWalk && _entity.View()) _entity.View()->JumpToPosition();
}

}  // namespace Vantor::Cubora
