#pragma once
#include <string>

#include "services/analytics/ReportNames.h"
#include "shared/types/DamageType.h"

namespace Vantor::Orbweave {
struct WorldData;
}

namespace Vantor::Cubora {
class Item;
struct GameData;
}  // namespace Vantor::Cubora

// How reports name what they tell of.
namespace Vantor::Cubora::Reported {

NAMED_ENUM(GameType, int32_t, None, Creative, Survival, Shared_World, Spectator, Snowball_Fight, Egg_Wars, Peer_To_Peer,
           Bed_Wars)
NAMED_ENUM(ItemType, int32_t, Block, Weapon, Armor, Tool, Potion, Food, Other)
NAMED_ENUM(ItemSource, int32_t, Mining, Hunting, Other)

GameType GetGameType(const Orbweave::WorldData& world);
ItemType GetItemType(const Item& item);
ItemSource GetItemSource(const Item& item);
DeathType DamageTypeToDeathType(Orbweave::DamageType damageType, const std::string& actualReason);
inline const char* Gender(bool isGirl) {
    return isGirl ? "Female" : "Male";
}

// That of the locator, which in the menu is the next or the last one; null without any.
const GameData* CurrentGame();
// Null outside a world.
const GameData* PlayedGame();

}  // namespace Vantor::Cubora::Reported
