#include "entities/views/EntityDummyBehaviour.h"

#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "entities/LivingCreature.h"
#include "entities/views/CellLight.h"
#include "entities/views/EntityGo.h"
#include "world/blocks/Is.h"
#include "world/storage/Chunk.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

EntityDummyBehaviour::EntityDummyBehaviour(Entity& entity, IServiceLocator* container)
    : _entity(entity), _container(container) {
    entity.IsDummy = true;
}

void EntityDummyBehaviour::DummyUpdate() {
    constexpr float SqrArrivedDistance = 0.1f;
    const Engine::Vector3 target = _entity.NetTrPosition;
    auto* creature = dynamic_cast<LivingCreature*>(&_entity);
    if (!creature || creature->IsDead())
        TakeHostsPose();
    else if ((target - creature->Position()).SqrLength() > SqrArrivedDistance)
        creature->MoveOnTarget(target, {.needRun = creature->NetNeedRun});
    else
        creature->LookAtTarget(target, 1);
    if (_entity.IsVisible()) SetLight();
}

void EntityDummyBehaviour::TakeHostsPose() {
    _entity.SetPosition(_entity.NetTrPosition);
    if (!_entity.View()) return;
    Engine::Transform& view = _entity.View()->GetTransform();
    const Engine::Vector3 angles = view.EulerAngles();
    view.SetEulerAngles({angles.x, _entity.NetRotY, angles.z});
    _entity.SetRotation(view.Rotation());
}

void EntityDummyBehaviour::SetLight() {
    const Vector3i position = Utils::ToV3i(_entity.NetTrPosition);
    if (position.y < 0 || position.y >= Chunk::SIZE_Y) return;
    VoxelPtr cell(*_container, position);
    if (Is::Liquid(cell.BlockData().ItemId())) cell.GoUp();
    if (cell.HasValue()) _entity.SetLight(VisualLightOf(cell, *_container));
}

}  // namespace Vantor::Cubora
