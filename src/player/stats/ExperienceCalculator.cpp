/*
 * Converts between total experience and level by three quadratic pieces that meet at levels 17 and
 * 32, each direction undoing the other up to rounding.
 */
#include "player/stats/ExperienceCalculator.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Vantor::Cubora {

int ExperienceCalculator::ExpToLevel(int exp) {
    auto whole = [](float level) { return static_cast<int>(std::floor(level)); };
    if (exp < TotalExp17) return std::clamp(whole(std::sqrt(static_cast<float>(std::max(exp, 0) + 9)) - 3), 0, 16);
    // At 394: sqrt(3940 - 1959.75) = 44.5 and (44.5 + 40.5) / 5 = 17, and LevelToExp(17) gives 394
    // back.
    if (exp < TotalExp32)
        return std::clamp(whole((std::sqrt(static_cast<float>(10 * exp) - 1959.75f) + 40.5f) / 5), 17, 31);
    // Multiplied in 64 bits, as 18 * exp leaves int above about 119 million.
    return whole((std::sqrt(static_cast<float>(int64_t{18} * exp) - 13553.75f) + 162.5f) / 9);
}

int ExperienceCalculator::LevelToExp(int level) {
    if (level < 17) return level * (level + 6);
    const auto l = static_cast<float>(level);
    const float total = level < 32 ? 2.5f * l * l - 40.5f * l + 360 : 4.5f * l * l - 162.5f * l + 2220;
    // Capped as a double, which holds INT32_MAX exactly; casting a larger float to int would be
    // undefined.
    return static_cast<int>(std::min<double>(std::nearbyint(total), INT32_MAX));
}

int ExperienceCalculator::XpToNextLevelFromLevel(int level) {
    return level <= 15 ? 2 * level + 7 : level <= 30 ? 5 * level - 38 : 9 * level - 158;
}

int ExperienceCalculator::XpToNextLevelFromExp(int exp) {
    return LevelToExp(ExpToLevel(exp) + 1) - exp;
}

}  // namespace Vantor::Cubora
