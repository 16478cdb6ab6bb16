#pragma once

#include <span>

#include "entities/catalogue/trading/Bargain.h"
#include "shared/types/EntityId.h"
#include "shared/types/SeasonEventType.h"

namespace Vantor::Cubora {

struct TraderConfiguration {
    Orbweave::EntityId TraderId = Orbweave::EntityId::NotSet;
    // At first, and at most.
    int Tier = 0, MaxTraderTier = 0;
    int Reputation = 0;
    // In the order in which they are shown. Each trader draws the goods of copies of its own.
    std::span<const Bargain> Bargains;
};

// What the traders of each trade offer. For anybody else there are no offers, and a line in the log.
class TraderSet {
public:
    static TraderConfiguration GetTraderConfiguration(Orbweave::EntityId id);
    static TraderConfiguration GetEventTraderConfiguration(Orbweave::SeasonEventType eventType);
};

}  // namespace Vantor::Cubora
