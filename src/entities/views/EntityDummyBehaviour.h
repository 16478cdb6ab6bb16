#pragma once

#include "entities/movement/Headway.h"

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

    Entity& _entity;
    Headway _headway{0.1f, 3};
};

}  // namespace Vantor::Cubora
