#pragma once
#include "entities/ai/CreatureBrains.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// The brains of those who trade, and of the guard of their villages.

class Villager : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class CookieGood : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Shopkeeper : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class Distributor : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

class IronGolem : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
    static bool CanSpawn(IServiceLocator& container, const Cubora::Chunk& chunk, Vector3i localPos);
    // Comes to life when the new block completes its figure. Any thread.
    static bool CheckAndSpawn(IServiceLocator& container, Vector3i position, const BlockData& block);
};

}  // namespace Vantor::Cubora
