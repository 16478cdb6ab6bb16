/*
 * Picks random places around a point and tests them against a circle. GetRandomPosition draws a
 * distance and a direction without asking whether the place is inside. GetNearRandomPosition
 * repeats that draw until the distances and Check both hold, or throws.
 */
#include "world/spare/Boundaries.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "frame/RandomManager.h"

namespace Vantor::Cubora {

bool CircleBoundaries::Check(Vector2i pos) const {
    return pos != Vector2i::Undefined && (pos - _center).magnitude() <= _radius;
}

Vector2i CircleBoundaries::GetRandomPosition(Vector2i center, float maxDist, float minDist) const {
    float furthest = std::max(maxDist, 0.0f);
    const float nearest = std::clamp(minDist, 0.0f, furthest);
    // From a place far out, no way through the whole circle is longer than this.
    const float fromCentre = (center - _center).magnitude();
    if (fromCentre >= furthest) furthest = std::clamp(fromCentre + _radius, nearest, furthest);
    const float distance = nearest + (furthest - nearest) * RandomManager::NextFloat();
    const float x = distance * (1 - 2 * RandomManager::NextFloat());
    // Distance 10 with x = 5 leaves z at about 8.66; the max keeps rounding from putting a
    // negative number under the root.
    const float z = std::sqrt(std::max(distance * distance - x * x, 0.0f));
    return center + Vector2i(x, RandomManager::Next(2) ? z : -z);
}

Vector2i CircleBoundaries::GetNearRandomPosition(Vector2i pos, float maxDist, float minDist) const {
    constexpr int Tries = 101;
    Vector2i shift;
    for (int i = 0; i < Tries; i++) {
        shift = GetRandomPosition(pos, maxDist, minDist) - pos;
        const float distance = shift.magnitude();
        // Measured again on the finished offset, against limits that aren't clamped: a minDist
        // above maxDist uses up the tries and throws.
        if (minDist <= distance && distance <= maxDist && Check(pos + shift)) return pos + shift;
    }
    throw BoundariesException(fmt::format("counter > 100\n{0} minDist={1} maxDist={2} pos={3} shift={4}", ToString(),
                                          minDist, maxDist, pos.ToString(), shift.ToString()));
}

std::string CircleBoundaries::ToString() const {
    return fmt::format("c={0} r={1}", _center.ToString(), _radius);
}

}  // namespace Vantor::Cubora
