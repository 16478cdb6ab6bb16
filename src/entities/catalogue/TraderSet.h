#pragma once

#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

struct TraderConfiguration {
    int Tier = 0;  // of offers that a new trader has
};

// What the traders of each trade offer.
class TraderSet {
public:
    static TraderConfiguration GetTraderConfiguration(Orbweave::EntityId id);
};

}  // namespace Vantor::Cubora
