/*
 * Moves a guest's copy towards the position the host last sent. Creatures walk there while the way
 * is short and open; otherwise the copy is put straight into place.
 */
#include "entities/views/EntityDummyBehaviour.h"

#include "entities/LivingCreature.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

constexpr float ArrivedWithin = 0.3f;  // blocks

void EntityDummyBehaviour::DummyTick() {
    _entity.CheckVisibility();
    _entity.ShowTick();
}

void EntityDummyBehaviour::DummyUpdate() {
    auto* creature = dynamic_cast<LivingCreature*>(&_entity);
    if (!IsStable(_entity.Chunk()) || (creature && creature->IsDead())) return;
    const Engine::Vector3 goal = _entity.NetTrPosition;
    const float way = Distance(goal, _entity.Position());
    // IsHeldUp stands first so that it is asked on each update that gets here, even close to the
    // goal.
    const bool isHeldUp = _headway.IsHeldUp(_entity.Position(), goal) && way > ArrivedWithin;
    // A creature 5 blocks away walks, one 9 blocks away is moved at once, and one within 0.3
    // idles.
    if (!creature || _entity.NetIsPose || way > FarthestWalk || isHeldUp)  // the host's found another way
        TakeHostsPose();
    else if (way > ArrivedWithin)
        creature->MoveOnTarget(goal, {.needRun = creature->NetNeedRun});
    else
        creature->MoveIdle();
}

void EntityDummyBehaviour::TakeHostsPose() {
    // The look comes before the early return, so an entity that turns on the spot is still shown
    // turning.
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
