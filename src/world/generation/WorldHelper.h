#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Set-up of a world before it is entered.
class WorldHelper {
public:
    static void PrepareLoadWorld();
    // The native library's, at the greatest height.
    static void GetSpawnPosition(Vector3i& position);
};

}  // namespace Vantor::Cubora
