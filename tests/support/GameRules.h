#pragma once
#include "shared/messages/MinigameRecords.h"
#include "shared/types/DistributorData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// What a game server decides: numbers and goods. Times are in seconds.
struct GameRules {
    uint8_t RoomSize = 4;      // players, in all teams together
    float LongestWait = 60;    // for further players, once two teams have somebody
    uint8_t Silence = 6;       // of the server, after which players connect anew
    float KeptPlace = 300;     // of who lost his connection in mid-game
    uint8_t Resurrection = 5;  // from a death until the return
    float Health = 20;
    float SnowballDamage = 4;      // where nothing else is thrown
    float WeakSnowballDamage = 1;  // elsewhere
    float HardestHit = 20;
    float SnowballInterval = 10;  // of a drop point
    int32_t WinnersReward = 50, LosersReward = 10;

    std::vector<MinigameShopItem> Goods = DefaultGoods();
    std::vector<MinigameItem> Snowballs = {Stack(ItemId::Snowball, 16)};  // what each has at the start of a fight

    static std::vector<MinigameShopItem> DefaultGoods();
    static MinigameItem Stack(ItemId item, int32_t count);
    // Fills in what a distributor of that kind does on its tier.
    static void SetTier(DistributorData& distributor, uint8_t tier);
};

}  // namespace Vantor::Cubora
