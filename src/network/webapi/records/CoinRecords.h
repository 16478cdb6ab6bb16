#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "network/webapi/ShopItem.h"
#include "network/webapi/Transaction.h"

// The web API's records of coins, rewards and shops. An …EditModel is a request, a …ViewModel an answer.
namespace Vantor::Cubora {

// The balance after an operation.
struct CoinsViewModel {
    int32_t Coins = 0;
};

struct CoinsEditModel {
    std::string TransactionId;
    TransactionType Type = TransactionType::RequestCoinsForVideoAds;
    int32_t Coins = 0;  // to add
};

struct DailyRewardViewModel {
    bool CanClaim = false;
    int32_t CurrentDay = 0;        // of the streak, from 1
    double TimeLeft = 0;           // seconds until the next reward
    std::vector<int32_t> Rewards;  // coins, day by day
};

struct ClaimDailyRewardViewModel {
    int32_t Coins = 0;
};

struct QuestRewardsEditModel {
    std::vector<int32_t> QuestIds;
};

struct QuestRewardsViewModel {
    int32_t Coins = 0;
};

struct QuestRewardRecord {
    int32_t QuestId = 0, ExperienceAmount = 0, GoldAmount = 0;
};

struct ItemsShopViewModel {
    std::vector<ShopItem> Items;
};

struct ItemsShopBuyEditModel {
    int64_t Id = 0;  // of the offer
};

// Known by gender and index, not by name.
struct ShopSkin {
    std::string Name;
    int32_t Price = 0, Gender = 0, SkinIndex = 0;
    bool IsPurchased = false;
};

struct SkinsViewModel {
    std::vector<ShopSkin> Skins;
};

struct SkinsBuyEditModel {
    ShopSkin Item;
};

}  // namespace Vantor::Cubora
