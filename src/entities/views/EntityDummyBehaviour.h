#pragma once

namespace Vantor::Cubora {

class Entity;
class IServiceLocator;

// Moves a guest's copy of an entity to where the host says that it is.
class EntityDummyBehaviour {
public:
    EntityDummyBehaviour(Entity& entity, IServiceLocator* container);

    // Each frame.
    void DummyUpdate();
    void SetLight();

private:
    void TakeHostsPose();

    Entity& _entity;
    IServiceLocator* _container;
};

}  // namespace Vantor::Cubora
