#pragma once
#include <cstdint>

namespace Vantor::Cubora {

// Quarter turns about the vertical axis, clockwise seen from above.
enum class BlueprintRotation : uint8_t { Degree0 = 0, Degree90 = 1, Degree180 = 2, Degree270 = 3 };

}  // namespace Vantor::Cubora
