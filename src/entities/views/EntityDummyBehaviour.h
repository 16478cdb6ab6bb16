#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Entity;

// A guest's copy of an entity has no life of its own. In place of all that its kind does each tick and each frame, this
// shows what the host tells of it.
class EntityDummyBehaviour {
public:
    // In blocks: what is farther from where the host has it is put there.
    static constexpr float FarthestWalk = 8;

    explicit EntityDummyBehaviour(Entity& entity) : _entity(entity) {}

    void DummyTick();
    // Each frame.
    void DummyUpdate();

private:
    void TakeHostsPose();
    bool IsHeldUp(float way);

    Entity& _entity;
    Engine::Vector3 _goal;
    float _nearest = 0, _nearestSince = 0;  // how near it has come to its goal, and when
};

}  // namespace Vantor::Cubora
