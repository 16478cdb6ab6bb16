#pragma once

#include "entities/catalogue/animals/Animal.h"

namespace Vantor::Cubora {

// Lays eggs, and flutters down unhurt.
class Chicken : public Animal {
public:
    using Animal::Animal;

    // Ticks until the next egg.
    int EggLay() const { return Data(0); }
    void SetEggLay(int ticks) { SetData(0, ticks); }
    void LayEgg();

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void PlayAnimationCore(AnimantionType type) override;

protected:
    bool IsFood(ItemId id) const override;
};

}  // namespace Vantor::Cubora
