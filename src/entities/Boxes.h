#pragma once
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace Helper {

// Every cell of a box, x outermost.
std::vector<Vector3i> GetBox(Vector3i center, Vector3i size);

}  // namespace Helper

}  // namespace Vantor::Cubora
