#pragma once
#include <cstdint>
#include <functional>
#include <vector>

// The web API's answers to the menu.
namespace Vantor::Cubora {

// Both are told the status.
template <class ViewModel>
using WebAnswer = std::function<void(int, const ViewModel&)>;
using WebFailure = std::function<void(int)>;

struct NewsViewModel {
    int32_t Id = 0;
};

struct CoinsViewModel {
    int32_t Coins = 0;
};

struct DailyRewardViewModel {
    bool CanClaim = false;
    int32_t CurrentDay = 0;
    double TimeLeft = 0;  // seconds
    std::vector<int32_t> Rewards;
};

struct WorldOnline {
    int64_t WorldId = 0;
    int32_t Online = 0;
};

struct MultiplayerOnlineViewModel {
    std::vector<WorldOnline> Onlines;
};

}  // namespace Vantor::Cubora
