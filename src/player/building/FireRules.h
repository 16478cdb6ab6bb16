#pragma once

namespace Vantor::Cubora {

struct BlockDataPosition;

namespace FireRules {

// Puts out the fires around the cell that neither stand on something nor touch anything that burns.
void CheckAndRemoveFire(const BlockDataPosition& position);

}  // namespace FireRules

}  // namespace Vantor::Cubora
