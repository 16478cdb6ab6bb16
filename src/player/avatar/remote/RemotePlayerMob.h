#pragma once
#include <functional>

#include "entities/LivingCreature.h"

namespace Vantor::Cubora {

class INetworkPlayer;

// What the creatures, shots and blasts of this device meet of a player on another one. It stands where he stands, and
// passes on to him what hits it; of all else that his surroundings do to him his own device takes care. Main thread.
class RemotePlayerMob : public LivingCreature {
public:
    using Vector3 = Engine::Vector3;
    // The damage, its direction and its kind.
    using HitHandler = std::function<void(float, Vector3, DamageType)>;

    // The player outlives it.
    RemotePlayerMob(INetworkPlayer& player, IServiceLocator* container, HitHandler hit);
    ~RemotePlayerMob() override;

    // As his device last told; he is never hurt here.
    float CurHealth() const override;
    void SetCurHealth(float) override {}
    float MaxHealth() const override { return 20; }
    // Always false.
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void Propel(Vector3, float) override {}

    Engine::Box RealBoundBox() const override { return BoxWhereDrawn(Position()); }

private:
    void Follow();

    INetworkPlayer& _player;
    const HitHandler _hit;
};

}  // namespace Vantor::Cubora
