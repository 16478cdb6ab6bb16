#pragma once

#include <cstdint>

namespace Vantor::Cubora {

// What a comparator can read.
class IComparatorInput {
public:
    virtual ~IComparatorInput() = default;

    // 0 to 15.
    virtual uint8_t Level() const = 0;
};

}  // namespace Vantor::Cubora
