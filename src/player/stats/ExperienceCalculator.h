#pragma once

namespace Vantor::Cubora {

// Between experience and levels. In single precision: at very high levels the two directions differ a little.
class ExperienceCalculator {
public:
    static constexpr int MaxLevel = 21863;
    static constexpr int MaxTotalExperience = 2147408000;
    // The totals from which levels grow faster.
    static constexpr int TotalExp17 = 394, TotalExp32 = 1628;

    static int ExpToLevel(int exp);
    // The total at which a level begins.
    static int LevelToExp(int level);
    // The size of a level.
    static int XpToNextLevelFromLevel(int level);
    // What is missing to the next level.
    static int XpToNextLevelFromExp(int exp);  // spare
    // What was gathered inside the present level.
    static int RequiredLevelToLevelUp(int exp) { return exp - LevelToExp(ExpToLevel(exp)); }
};

}  // namespace Vantor::Cubora
