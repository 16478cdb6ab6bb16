#pragma once

#include "entities/IVantorComponent.h"

namespace Engine {
class ParticleSystem;
}

namespace Vantor::Cubora {

class Entity;
class IServiceLocator;

enum class EntityFireParticleSystemType { Default = 0, Disable = 1 };

// The flames on a burning entity. They belong to its view; without one nothing happens.
class FireParticleSystemComponent : public IVantorComponent {
public:
    FireParticleSystemComponent(IServiceLocator* container, Entity& entity,
                                EntityFireParticleSystemType mode = EntityFireParticleSystemType::Default);

    // For a new view, or one of a new size.
    virtual void InitParticle();
    virtual void UpdateFireState(bool isFire);
    virtual void SetVisibility(bool visible);
    void Stop();
    void StopAndClear();
    void Dispose() override { _entity = nullptr; }

protected:
    Engine::ParticleSystem* Flames() const;

    IServiceLocator* const _container;

private:
    bool Burns() const;

    Entity* _entity;
    EntityFireParticleSystemType _mode;
};

// Players don't see the flames on their own body from within.
class PlayerFireParticleSystemComponent : public FireParticleSystemComponent {
public:
    PlayerFireParticleSystemComponent(IServiceLocator* container, Entity& playerMob)
        : FireParticleSystemComponent(container, playerMob) {}

    void InitParticle() override;
    void UpdateFireState(bool isFire) override;
};

}  // namespace Vantor::Cubora
