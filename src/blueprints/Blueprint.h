#pragma once

#include <cstdint>

namespace Vantor::Cubora {

// A stored structure.
class Blueprint {
public:
    // Quarter turns about the vertical axis.
    enum class Rotation : uint8_t { Degree0 = 0, Degree90 = 1, Degree180 = 2, Degree270 = 3 };
};

}  // namespace Vantor::Cubora
