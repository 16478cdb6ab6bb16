/*
 * Declares the brains types for hostile creatures, which inherit their constructors and so can all
 * be made from a container by the same factory template. Four of them add a check of a place:
 * Skeleton on an instance, Enderman, Witch and Ghast as static functions.
 */
#pragma once
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// The brains of hostile creatures.

class Zombie : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

// Derives from Zombie, so a cast to Zombie matches it too, and whatever is added there reaches it.
class ZombieTrader : public Zombie {
public:
    using Zombie::Zombie;
};

class Skeleton : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    // Whether it is safe from the sun there.
    bool CheckPosition(Vector3i pos) const;
};

// Not a Skeleton by type: it has no CheckPosition, and a cast to Skeleton fails.
class BlackSkeleton : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Mummy : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Spider : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Mantis : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Creeper : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Creebez : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Enderman : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    // Static, so a place can be tested before any creature exists; being non-virtual, it must be
    // called by class name.
    static bool CanSpawn(Cubora::Chunk& chunk, Vector3i localPos);
};

class Witch : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    static bool CanSpawn(Cubora::Chunk& chunk, Vector3i localPos);
};

class Ghast : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    static bool CanSpawn(Cubora::Chunk& chunk, Vector3i localPos);
};

class CursedFrank : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Ghost : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class PumpkinJack : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class CookieAngry : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

}  // namespace Vantor::Cubora
