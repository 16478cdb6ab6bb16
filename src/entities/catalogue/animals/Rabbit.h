#pragma once

#include "entities/catalogue/animals/Animal.h"

namespace Vantor::Cubora {

// Flees from wolves and from players, unless it is offered food.
class Rabbit : public Animal {
public:
    static constexpr float MinPlayerDistance = 8, MinWolfDistance = 10;

    using Animal::Animal;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void Dispose() override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& target) override;

protected:
    bool IsFood(ItemId id) const override;

private:
    bool Fears(const LivingCreature& target) const;
};

}  // namespace Vantor::Cubora
