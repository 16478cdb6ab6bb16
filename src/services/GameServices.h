#pragma once
#include <optional>
#include <string>

namespace Vantor::Cubora {

class LeaderboardController {
public:
    // Posts the scores that have changed.
    void UpdateChangedScores();
    // One more block or kill; nothing in creative worlds.
    void UpdateBuildScore(bool isCreative);
    void UpdateDigScore(bool isCreative);
    void UpdateKillScore(bool isCreative);
    void UpdateExpirience(int level, bool isCreative);
};

enum class AchievementName { CollectWood = 0, CreateCraftTable = 1, CreateAxe = 2, CreatePickaxe = 3, DigDiamond = 4 };

class AchievementsController {
public:
    void UnlockAchievement(AchievementName name, bool isCreative, int increment);
};

enum class NotificationType { DailyReward };

class NotificationController {
public:
    // Replaces a waiting one of that id; -1 is the id of the type. Nothing for a delay under a second.
    void ScheduleNotification(NotificationType type, double delaySeconds, int id, const std::string& messageAddition,
                              std::optional<double> repeatSeconds = {});
};

// The mobile platform's services for games.
class GameServices {
public:
    static GameServices& Instance();

    Cubora::LeaderboardController& LeaderboardController() { return _leaderboards; }
    Cubora::AchievementsController& AchievementsController() { return _achievements; }
    bool ShouldBeSignedIn() const;
    void SignIn();
    Cubora::NotificationController& NotificationController() { return _notifications; }

private:
    Cubora::LeaderboardController _leaderboards;
    Cubora::AchievementsController _achievements;
    Cubora::NotificationController _notifications;
};

}  // namespace Vantor::Cubora
