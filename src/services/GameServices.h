#pragma once
#include <string>
#include <optional>

namespace Vantor::Cubora {

class LeaderboardController {
public:
    // Posts the scores that have changed.
    void UpdateChangedScores();
};

enum class NotificationType { DailyReward };

class NotificationController {
public:

    // Replaces a waiting one of that id; -1 is the id of the type. Nothing for a delay under a second.
    void ScheduleNotification(NotificationType type, double delaySeconds, int id, const std::string& messageAddition, std::optional<double> repeatSeconds = {});
};

// The mobile platform's services for games.
class GameServices {
public:
    static GameServices& Instance();

    Cubora::LeaderboardController& LeaderboardController() { return _leaderboards; }
    bool ShouldBeSignedIn() const;
    void SignIn();
    Cubora::NotificationController& NotificationController() { return _notifications; }

private:
    Cubora::LeaderboardController _leaderboards;
    Cubora::NotificationController _notifications;
};

}  // namespace Vantor::Cubora
