#pragma once
#include <array>
#include <atomic>
#include <string>

#include "engine/core/Engine.h"
#include "services/analytics/Classifiers.h"
#include "services/analytics/Tally.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

// What the mobile analytics count from one event to the next. Nothing of it is stored.
struct AnalyticsCounters {
    // In real seconds.
    class Measurement {
    public:
        // One that runs keeps its start.
        void Start() {
            if (_start < 0) _start = Engine::Clock::RealNow();
        }
        // 0 for one that didn't run.
        float Stop() {
            const float start = _start.exchange(-1);
            return start < 0 ? 0 : Engine::Clock::RealNow() - start;
        }

    private:
        std::atomic<float> _start = -1;
    };
    using Count = std::atomic<int>;

    // --- Of the whole run
    Count loadingId = 0, lastLoadingStartTime = 0, promos = 0;
    Count banners = 0, interstitials = 0, rewardedVideos = 0;  // showings and clicks together
    Count snowballStarts = 0, eggWarsStarts = 0, bedWarsStarts = 0;
    Tally<std::string> deaths;

    // --- Of the present run of failures
    Count fishingAttempts = 0, tameAttempts = 0;

    // --- Of the team match
    Count allPotions = 0;
    Tally<std::string> potions;
    Tally<Orbweave::ItemId> traderUpgrades;

    // --- Since they were last reported
    std::array<Tally<Orbweave::ItemId>, 3> pickedItems;  // by ItemSource
    Tally<Orbweave::EntityId> spawns;

    Measurement worldLoading, blueprintMaking;
};

}  // namespace Vantor::Cubora
