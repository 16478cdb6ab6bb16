#pragma once

#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Comes in the sizes 1, 2 and 4, and splits into halves when it dies.
class Slime : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    int Size() const { return _size; }
    float MaxHealth() const override { return float(_size * _size); }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void InitView() override;
    void Attack(LivingCreature& target) override;
    void DoDeathDrop(bool isBurning) override;

protected:
    bool WillAttack(const LivingCreature& who) const override;

private:
    int _size = 1;
};

}  // namespace Vantor::Cubora
