#pragma once

namespace Vantor::Cubora {

// Credits coins that were found or bought in the world, once it is saved without them.
void EarnCoins(int count);
// The same for those that an earlier visit left open. The server knows each by its id, and pays it once.
void ClaimEarnedCoins();

}  // namespace Vantor::Cubora
