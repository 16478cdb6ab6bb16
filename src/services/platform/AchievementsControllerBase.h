#pragma once
#include <string>

namespace Vantor::Cubora {

enum class AchievementName { CollectWood, CreateCraftTable, CreateAxe, CreatePickaxe, DigDiamond };

struct Achievement {
    bool Incremental = false;
    std::string AndroidId, AppleId;
};

// Unlocks achievements while the player is signed in; what is earned at other times is dropped. Main thread.
class AchievementsControllerBase {
public:
    virtual ~AchievementsControllerBase() = default;

    // The connection begins and ends.
    virtual void Init() = 0;
    void Reset() { _initialized = false; }
    bool Initialized() const { return _initialized; }

    // The platform's screen.
    virtual void Show() = 0;
    // Nothing in a world that was ever creative.
    void UnlockAchievement(AchievementName name, bool isCreative, int increment);

protected:
    virtual void Unlock(const Achievement& achievement, int increment) = 0;

    bool _initialized = false;
};

}  // namespace Vantor::Cubora
