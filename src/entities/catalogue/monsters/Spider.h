#pragma once

#include "entities/catalogue/monsters/Fighter.h"
#include "entities/catalogue/monsters/Temper.h"

namespace Vantor::Cubora {

// Hunts only in the dark, unless a player has hurt it: then it follows that player anywhere.
class Spider : public Fighter {
public:
    static constexpr uint8_t LIGHTING_LEVEL_FOR_ATTACK = 187;

    explicit Spider(IServiceLocator* container) : Fighter(container, DamageType::Spider) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void OnPutToPool() override { _temper.End(); }

    bool IsAngry() const { return _temper.IsAngry(); }

protected:
    bool WillAttack(const LivingCreature& who) const override;

private:
    Temper _temper{*this, Temper::Enemies::AreKept};
};

}  // namespace Vantor::Cubora
