#pragma once

#include <utility>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// Notices that a creature doesn't get out of its cell.
class StuckCheck {
public:
    explicit constexpr StuckCheck(int maxStuckTicks) : _limit(maxStuckTicks) {}

    // Once a tick. True after more than the limit in one cell; then it counts anew.
    bool Update(Orbweave::Vector3i cell) {
        _samePositionCount = cell == std::exchange(_prevPosition, cell) ? _samePositionCount + 1 : 0;
        if (_samePositionCount <= _limit) return false;
        Reset();
        return true;
    }
    void Reset() { _samePositionCount = 0; }
    // So many ticks in this cell are counted already.
    void Start(Orbweave::Vector3i cell, int count) {
        _prevPosition = cell;
        _samePositionCount = count;
    }

private:
    int _limit, _samePositionCount = 0;
    Orbweave::Vector3i _prevPosition;
};

}  // namespace Vantor::Cubora
