#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/IComparatorInput.h"

namespace Vantor::Cubora {

// What a comparator reads from a cake: two for each slice that was eaten.
class CakeComparatorInput : public IComparatorInput {
public:
    explicit CakeComparatorInput(const Orbweave::BlockData& data) : _level(static_cast<uint8_t>(2 * data.DecorId())) {}

    uint8_t Level() const override { return _level; }
    void SetLevel(uint8_t level) { _level = level; }

private:
    uint8_t _level;
};

}  // namespace Vantor::Cubora
