#pragma once

#include <cstdint>

namespace Vantor::Cubora {

// Something whose state a comparator behind it reads as a signal.
class IComparatorInput {
public:
    virtual ~IComparatorInput() = default;

    // 0 to 15.
    virtual uint8_t Level() const = 0;
};

}  // namespace Vantor::Cubora
