#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class ClientPlayerController;
class IServiceLocator;
class Entity;
class Item;
class LivingCreature;

// What a hit does to the local player: shield, armour and effects have their say, then health and knock-back follow.
class PlayerDamageController {
public:
    PlayerDamageController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    struct Hit {
        float Value = 0;
        Engine::Vector3 Direction;  // from the attacker to the player
        Item* Weapon = nullptr;
        DamageType Type = DamageType::None;
        Entity* Attacker = nullptr;
    };

    void ProduceImpact(const Hit& hit);
    // Of the last hit in a minigame.
    DamageType LastDamageType() const { return _miniGamesDamageType; }
    // Whether such a hit wears armour, and lets thorns answer.
    static bool DecreaseArmor(DamageType type);
    static float KnockBackForce(float damage);
    static constexpr float UpPropelForce = 0.6666667f;

private:
    bool IsCushionedByVehicle(const Hit& hit) const;
    bool IsBlockedByShield(const Hit& hit) const;
    void AlertWolves(const Hit& hit, LivingCreature& attacker) const;
    void CatchFire(const Hit& hit) const;
    void AnswerWithThorns(const Hit& hit) const;
    void KnockBack(const Hit& hit, float damage);

    IServiceLocator& _container;
    ClientPlayerController& _player;
    DamageType _miniGamesDamageType = DamageType::None;
    float _lastUpPropelTime = 0;
};

}  // namespace Vantor::Cubora
