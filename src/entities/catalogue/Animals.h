#pragma once
#include "engine/core/Event.h"
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// The brains of animals, tame and wild.

class Pig : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    bool IsSaddled() const;
};

class Chicken : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Cow : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Rabbit : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Sheep : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Horse : public CreatureBrains {
public:
    Engine::Event<bool> IsSaddledChanged;
    Engine::Event<float> JumpStrengthChanged;  // 0 to 1

    using CreatureBrains::CreatureBrains;
    bool IsSaddled() const;
};

class Elephant : public Horse {
public:
    using Horse::Horse;
};

class Wolf : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    bool IsOwner(const IPlayerController& player) const;
    void OnOwnerWasAttacked(IPlayerController& player, DamageType damageType, float damage, LivingCreature& attacker);
};

class Ocelot : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Bird : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Eagle : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Fish : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    static bool CanSpawn(const Cubora::Chunk& chunk, Vector3i localPos);
};

class PeacefulFish : public Fish {
public:
    using Fish::Fish;
};

class AggressiveFish : public Fish {
public:
    using Fish::Fish;
};

class Lion : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Scorpion : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class PolarBear : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class GrizzlyBear : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

}  // namespace Vantor::Cubora
