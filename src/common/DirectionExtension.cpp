/*
 * Answers dot and cross products of directions by turning them into unit vectors. Cross products
 * are worked out at compile time into a table, so Cross at run time is one lookup.
 */
#include "common/DirectionExtension.h"

#include "common/Utils.h"

namespace Vantor::Cubora {

namespace {

constexpr Direction CrossCalculation(Direction a, Direction b) {
    Vector3i product = Cross(Utils::ToV3i(a), Utils::ToV3i(b));
    for (Direction direction : All6())
        if (Utils::ToV3i(direction) == product) return direction;
    return Direction::None;
}

// Entry a * 8 + b holds a × b, so direction values must stay below 8. East (1) and Up (4) meet at
// 12, which holds South.
constexpr std::array<Direction, 64> Cache = [] {
    std::array<Direction, 64> cache{};
    for (size_t i = 0; i < cache.size(); ++i)
        cache[i] = CrossCalculation(static_cast<Direction>(i / 8), static_cast<Direction>(i % 8));
    return cache;
}();

}  // namespace

int32_t Dot(Direction a, Direction b) {
    return Dot(Utils::ToV3i(a), Utils::ToV3i(b));
}

Direction Cross(Direction a, Direction b) {
    return Cache.at(static_cast<size_t>(a) * 8 + static_cast<size_t>(b));
}

}  // namespace Vantor::Cubora
