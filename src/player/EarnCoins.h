#pragma once

namespace Vantor::Cubora {

class CoinsController;

// Credits coins that were found or bought in a world.
void EarnCoins(CoinsController& coins, int count);

}  // namespace Vantor::Cubora
