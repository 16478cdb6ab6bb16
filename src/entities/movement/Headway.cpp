/*
 * Measures the straight distance to the goal and restarts the halt clock whenever small gains have
 * added up to more than the smallest step.
 */
#include "entities/movement/Headway.h"

#include <utility>

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

bool Headway::IsHeldUp(Engine::Vector3 place, Engine::Vector3 goal) {
    const float now = Engine::Clock::Now(), way = Distance(goal, place);
    if (std::exchange(_goal, goal) != goal || way < _nearest - _smallestStep) {
        _nearest = way;
        _nearestSince = now;
    }
    return now - _nearestSince > _longestHalt;
}

}  // namespace Vantor::Cubora
