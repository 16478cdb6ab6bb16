#pragma once
#include "engine/core/Event.h"

namespace Vantor::Cubora {

// The player's coins.
class CoinsController {
public:
    CoinsController();

    int Coins() const;
    // Takes the balance that the server told.
    void SyncCoinsAmount(int coins);
    Engine::Event<int, int> OnCoinsCountChanged;  // old, new
};

}  // namespace Vantor::Cubora
