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
void NotificationController::ScheduleNotification(NotificationType, double, int, const std::string&, std::optional<double>) {
    Pending("NotificationController::ScheduleNotification");
}

}  // namespace Vantor::Cubora
