/*
 * Hands reminders to the device's notification service and works out how long to wait for a wanted
 * local hour. The constructor clears what was waiting before, and each new reminder first cancels
 * the one with its id. The delay functions are pure arithmetic on the given moment.
 */
#include "services/platform/NotificationController.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/platform/Device.h"
#include "frame/records/FixedConstants.h"
#include "frame/texts/Localized.h"
#include "frame/texts/UIElement.h"
#include "services/outside/PlatformServices.h"
#include "shared/util/Ticks.h"

namespace Vantor::Cubora {

static NotificationController::Moment TodayAt(double hour, NotificationController::Moment now) {
    // Cuts the moment down to midnight and adds the hour, which may have a fraction: 18.5 becomes
    // 66600 seconds.
    return std::chrono::floor<std::chrono::days>(now) + std::chrono::seconds(std::lround(hour * 3600));
}

NotificationController::NotificationController() {
    NotificationService::Get().CancelAll();
}

void NotificationController::ScheduleNotification(NotificationType type, double delaySeconds, int id,
                                                  const std::string& messageAddition,
                                                  std::optional<double> repeatSeconds) {
    // Written as a negation so that NaN is turned away too; a plain "less than 1" would let it
    // through.
    if (!(delaySeconds >= 1)) return;
    const bool daily = type == NotificationType::DailyReward;
    // DailyReward is 0, so the numbered types begin at 1 and the - 1 lines them up:
    // PushNotification3 takes the text two after the first. Those UIElement values must stay
    // consecutive, in the same order.
    const UIElement body =
        daily ? UIElement::DailyRewardMessage : UIElement(int(UIElement::PushNotification1) + int(type) - 1);
    const LocalNotification notification{.Id = id == -1 ? int(type) : id,
                                         .DelaySeconds = delaySeconds,
                                         .RepeatSeconds = repeatSeconds,
                                         .Title = daily ? Localized(UIElement::DailyRewardTitle) : Constants::GAME_NAME,
                                         .Message = Localized(body) + messageAddition,
                                         .CallbackData = std::to_string(int(type)),
                                         .ChannelId = Engine::Device::ApplicationId(),
                                         .ChannelName = Constants::GAME_NAME};
    NotificationService::Get().Cancel(notification.Id);
    NotificationService::Get().Schedule(notification);
}

NotificationController::Moment NotificationController::LocalNow() {
    // The ticks count from the first day of year 1, but chrono's local time from 1970, so that day
    // is the base to add to.
    constexpr std::chrono::local_days FirstDay(std::chrono::year(1) / 1 / 1);
    return FirstDay + std::chrono::seconds(Engine::Clock::LocalTicks() / Orbweave::TicksPerSecond);
}

std::chrono::seconds NotificationController::GetDelayUntilNextDay(std::chrono::weekday day, double hour, Moment now) {
    Moment moment = TodayAt(hour, now);
    // A difference of weekdays is 0 to 6 days, so this never moves back. From a Wednesday to
    // Monday it is 5.
    moment += day - std::chrono::weekday(std::chrono::floor<std::chrono::days>(moment));
    // On the wanted day with the hour past or just reached, a week is added: 18:00 asked at 20:00
    // gives 6 days and 22 hours. The result is never zero.
    return (moment > now ? moment : moment + std::chrono::weeks(1)) - now;
}

std::chrono::seconds NotificationController::GetDelayAfterDays(int days, double hour,
                                                               std::optional<std::chrono::weekday> day, Moment now) {
    if (!day) return TodayAt(hour, now) + std::chrono::days(days) - now;
    const std::chrono::seconds span = GetDelayUntilNextDay(*day, hour, now);
    // With 3 days the limit is 60 hours: a span of 50 becomes 218, while one of 62 stays.
    return span < std::chrono::days(days) - std::chrono::hours(12) ? span + std::chrono::weeks(1) : span;
}

}  // namespace Vantor::Cubora
