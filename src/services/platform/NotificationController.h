#pragma once
#include <chrono>
#include <optional>
#include <string>

namespace Vantor::Cubora {

enum class NotificationType {
    DailyReward,
    PushNotification1,
    PushNotification2,
    PushNotification3,
    PushNotification4,
    PushNotification5,
    PushNotification6,
    PushNotification7
};

// Reminders that the device shows later, while the game may be closed. Main thread.
class NotificationController {
public:
    using Moment = std::chrono::local_seconds;

    // Takes back those of earlier runs.
    NotificationController();

    // Replaces a waiting one of that id; -1 is the id of the type. Nothing for a delay under a second.
    void ScheduleNotification(NotificationType type, double delaySeconds, int id, const std::string& messageAddition,
                              std::optional<double> repeatSeconds = {});

    static Moment LocalNow();  // spare
    // Until that hour of that day next comes.
    static std::chrono::seconds GetDelayUntilNextDay(std::chrono::weekday day, double hour,
                                                     Moment now = LocalNow());  // spare
    // Until that hour in so many days, which may be past. With a day of the week, until its next such hour, or a week
    // more when that would come over half a day too early.
    static std::chrono::seconds GetDelayAfterDays(int days, double hour, std::optional<std::chrono::weekday> day = {},
                                                  Moment now = LocalNow());  // spare
};

}  // namespace Vantor::Cubora
