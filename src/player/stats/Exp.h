#pragma once

#include <algorithm>
#include <cstdint>

#include "player/stats/ExperienceCalculator.h"

namespace Vantor::Cubora {

// A player's experience: one total, from which level and progress follow.
class Exp {
public:
    Exp() = default;
    explicit Exp(int64_t total)
        : _totalExp(static_cast<int>(std::clamp<int64_t>(total, 0, ExperienceCalculator::MaxTotalExperience))) {}

    int TotalExperience() const { return _totalExp; }
    int Level() const { return ExperienceCalculator::ExpToLevel(_totalExp); }
    // Gathered inside the present level, and that level's size.
    float LevelExperience() const {
        return static_cast<float>(ExperienceCalculator::RequiredLevelToLevelUp(_totalExp));
    }
    float ExpToLvlUp() const { return static_cast<float>(ExperienceCalculator::XpToNextLevelFromLevel(Level())); }

    friend bool operator==(const Exp&, const Exp&) = default;

private:
    int _totalExp = 0;
};

}  // namespace Vantor::Cubora
