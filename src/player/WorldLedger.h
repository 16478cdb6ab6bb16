#pragma once
#include <vector>

#include "network/webapi/Transaction.h"

namespace Vantor::Cubora {

// What passed between a world and the player's account on the server. It lies with the world and is saved in the same
// moments, so what a kill leaves of both fits together. Main thread.
struct WorldLedger {
    std::vector<Transaction> Earned;       // coins from here that the server may not have credited yet
    std::vector<Orbweave::Guid> Received;  // purchases that were handed over here

    // Its id.
    static int CurrentWorld();
    // Empty for a world that has none.
    static WorldLedger Of(int worldId);
    // With the next save of the world that is being played.
    void Write() const;
};

}  // namespace Vantor::Cubora
