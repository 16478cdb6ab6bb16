#pragma once

#include "common/pools/Pooled.h"
#include "entities/Entity.h"

namespace Vantor::Cubora {

// Flies straight on and explodes at whatever it touches; a blow turns it. It ends with the ghast that shot it.
class Fireball : public Entity {
public:
    static constexpr float Speed = 10, LIFE_TIME = 10, AttackDamage = 6;
    // Ticks in which its ghast is looked for, who may be loaded after it.
    static constexpr int ResolveOwnerTimeout = 100;

    explicit Fireball(IServiceLocator* container);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) override;
    void GetEntityData(EntityData& entityData) const override;
    using Entity::GetEntityData;
    void OnTick(int64_t tick) override;
    void OnUpdate() override;
    Engine::Box BoundBox() const override { return {{}, {0.25f, 0.25f, 0.25f}}; }
    // What nobody sees stands still.
    bool IsAlwaysVisible() const override { return true; }
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;

    void Explode();

private:
    // Null while it touches nobody.
    Entity* FindVictim() const;
    void FlyTo(Engine::Vector3 position);

    Engine::Vector3 _dir;
    Orbweave::Guid _ownerGuid;
    Pooled<LivingCreature> _owner;
    int64_t _stopOwnerResolveTime = 0;
    float _timeToDispose = 0;
};

}  // namespace Vantor::Cubora
