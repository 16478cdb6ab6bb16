/*
 * Groups the sign-in service with the methods of its leaderboard, notification and achievement
 * controllers. The service is a function-local singleton whose accessor skips Pending; the other
 * methods name themselves and change no score, schedule or achievement.
 */
#include "services/GameServices.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

GameServices& GameServices::Instance() {
    static GameServices instance;
    return instance;
}
void LeaderboardController::UpdateChangedScores() {
    Pending("LeaderboardController::UpdateChangedScores");
}
// The optional double is not opened, so nullopt is accepted. Code that reads it must test
// has_value first.
void NotificationController::ScheduleNotification(NotificationType, double, int, const std::string&,
                                                  std::optional<double>) {
    Pending("NotificationController::ScheduleNotification");
}

// Answers false, so a caller that signs in only when this is true won't reach SignIn.
bool GameServices::ShouldBeSignedIn() const {
    Pending("GameServices::ShouldBeSignedIn");
    return false;
}

void GameServices::SignIn() {
    Pending("GameServices::SignIn");
}
// The score updates take a flag but no amount, except UpdateExpirience, which also takes an int.
void LeaderboardController::UpdateBuildScore(bool) {
    Pending("LeaderboardController::UpdateBuildScore");
}
void LeaderboardController::UpdateDigScore(bool) {
    Pending("LeaderboardController::UpdateDigScore");
}
void LeaderboardController::UpdateKillScore(bool) {
    Pending("LeaderboardController::UpdateKillScore");
}
void AchievementsController::UnlockAchievement(AchievementName, bool, int) {
    Pending("AchievementsController::UnlockAchievement");
}

// The spelling is part of the declared name and of the Pending text, so changing it means editing
// callers and both places together.
void LeaderboardController::UpdateExpirience(int, bool) {
    Pending("LeaderboardController::UpdateExpirience");
}

}  // namespace Vantor::Cubora
