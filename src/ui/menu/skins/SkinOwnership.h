#pragma once
#include <string>
#include <vector>

#include "network/webapi/records/CoinRecords.h"
#include "player/avatar/SkinsManager.h"

namespace Vantor::Cubora {

// Which skins a player may wear. The server knows; what it once told is remembered for times without it.
namespace SkinOwnership {

// So many of each gender's first skins belong to everybody.
constexpr int DefaultSkins = 6;

inline bool IsOwned(const ShopSkin& skin) {
    return skin.IsPurchased || skin.Price < 1;
}

// "Man3", "Girl0": for the preferences and for analytics.
std::string KeyOf(int gender, int index);
void Remember(const ShopSkin& skin);

// The gender's skins as they are offered: the default ones that the catalogue lacks, then the bought, the free and the
// others, each from the newest on. Remembers those that are owned.
std::vector<ShopSkin> Offered(const SkinsViewModel& catalogue, int gender);
// The default ones, then the remembered ones of the gender's table.
std::vector<ShopSkin> Remembered(const SkinsManager::Table& table, int gender);

}  // namespace SkinOwnership

}  // namespace Vantor::Cubora
