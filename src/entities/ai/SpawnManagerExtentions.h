#pragma once
#include <atomic>
#include <cstdint>

#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

// The classes in which creatures are spawned and counted.
enum class MobType : uint8_t {
    None = 0,
    Hostile = 1,
    Animal = 2,
    AggressiveAnimal = 3,
    PeacefulFish = 4,
    AggressiveFish = 5,
    Trader = 6,
    CookieGood = 7,
};

// Fixed knowledge about the kinds of entities. Any thread.
struct SpawnManagerExtentions {
    using EntityId = Orbweave::EntityId;

    // None, with a line in the log, for a kind that nobody has classed.
    static MobType GetMobType(EntityId id);
    // Whether this edition pools and spawns the kind at all.
    static bool IsAllowedEntityId(EntityId id);
    // Lets in the kinds of other editions too. Set before a world is entered.
    static inline std::atomic<bool> AllowAllKinds = false;
    static bool IsInPeacefulDifficulty(EntityId id);
    static bool IsFish(EntityId id);
    static bool IsFlying(EntityId id);
    static bool IsAnimal(EntityId id);
    static bool IsAggressiveAnimal(EntityId id);
    static bool IsHostileMob(EntityId id);
    static bool IsTrader(EntityId id);
    static bool IsDistributor(EntityId id);  // spare
    static bool IsShopkeeper(EntityId id);   // spare
    static bool IsBaby(EntityId id);
    // The undead, who burn in daylight.
    static bool IsFearOfSun(EntityId id);
    // The kind whose pool and view it shares.
    static EntityId GetDefaultID(EntityId id);
};

}  // namespace Vantor::Cubora
