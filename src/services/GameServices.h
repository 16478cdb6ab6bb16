#pragma once

namespace Vantor::Cubora {

class LeaderboardController {
public:
    // Posts the scores that have changed.
    void UpdateChangedScores();
    // One more block or kill; nothing in creative worlds.
    void UpdateBuildScore(bool isCreative);
    void UpdateDigScore(bool isCreative);
    void UpdateKillScore(bool isCreative);
};

enum class AchievementName { CollectWood = 0, CreateCraftTable = 1, CreateAxe = 2, CreatePickaxe = 3, DigDiamond = 4 };

class AchievementsController {
public:
    void UnlockAchievement(AchievementName name, bool isCreative, int increment);
};

// The mobile platform's services for games.
class GameServices {
public:
    static GameServices& Instance();

    Cubora::LeaderboardController& LeaderboardController() { return _leaderboards; }
    Cubora::AchievementsController& AchievementsController() { return _achievements; }
    bool ShouldBeSignedIn() const;
    void SignIn();

private:
    Cubora::LeaderboardController _leaderboards;
    Cubora::AchievementsController _achievements;
};

}  // namespace Vantor::Cubora
