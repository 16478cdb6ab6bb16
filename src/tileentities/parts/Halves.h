#pragma once

#include "shared/types/Vector3iD.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IWorld;

// Turns both cells of a bed or a door into air and announces that, as far as their columns are loaded.
void RemoveHalves(IWorld& world, Vector3i first, Vector3i second, int16_t dimension);

}  // namespace Vantor::Cubora
