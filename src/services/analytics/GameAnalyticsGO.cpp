/*
 * Starts the analytics session once per run, sends the reports that belong to a start, and tells
 * the controller when the main scene is entered or left. OnStart decides which instance is the
 * main one, and only that one goes on to report and subscribe. Retention and weekly activity keep
 * their last state in the preferences, so they carry on across runs.
 */
#include "services/analytics/GameAnalyticsGO.h"

#include <fmt/format.h>
#include <chrono>

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/settings/PrefsManager.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/CommonParameters.h"
#include "shared/util/Ticks.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(GameAnalyticsGO);

namespace {
using CalendarDay = std::chrono::sys_days;
constexpr int64_t DateTicksOfADay = 24LL * 3600 * Orbweave::TicksPerSecond;

CalendarDay LocalToday() {
    constexpr CalendarDay First = std::chrono::year(1) / 1 / 1;
    // Whole days since 1 January of the year 1; the division drops the time of day.
    return First + std::chrono::days(Engine::Clock::LocalTicks() / DateTicksOfADay);
}

std::string WriteDay(std::chrono::year_month_day day) {
    return fmt::format("{:04}{:02}{:02}", int(day.year()), unsigned(day.month()), unsigned(day.day()));
}

std::optional<CalendarDay> ReadDay(const std::string& text) {
    // A text of another length, or one that is no number, becomes 0, whose month 0 is not ok(), so
    // the result is empty. "20240315" gives 2024, 3 and 15.
    const int digits = text.size() == 8 ? int(CommonParameters::ParseId(text).value_or(0)) : 0;
    const std::chrono::year_month_day day = std::chrono::year(digits / 10000) / (digits / 100 % 100) / (digits % 100);
    return day.ok() ? std::optional<CalendarDay>(day) : std::nullopt;
}
}  // namespace

void GameAnalyticsGO::OnCreate() {
    GetObject().KeepAcrossScenes();
}

void GameAnalyticsGO::OnStart() {
    for (const auto& other : Engine::Scenes::FindAll<GameAnalyticsGO>()) {
        // This instance's own _isMain is still false here, so only an earlier one can match, and
        // the later one leaves before it reports anything.
        if (other->_isMain) return Engine::Destroy(&GetObject());
    }
    _isMain = true;

    GameAnalyticsController& analytics = GameAnalyticsController::Instance();
    analytics.SetStartTime();
    // The presence of the key marks an earlier session, whatever its value. SetFirstSession has to
    // come before the IsFirstSession test below.
    if (BoolPrefComponent& first = PrefsManager::I().FirstSession; !first.HasKey()) {
        first.Set(true);
        analytics.SetFirstSession();
    }
    ReportRetention();
    ReportWeeklyActivity();
    if (analytics.IsFirstSession()) ReportMemoryClass();

    Engine::Scenes::Loaded().Add(this, [this](const std::string& scene, Engine::LoadMode) { OnSceneLoaded(scene); });
    if (IServiceLocator* locator = IServiceLocator::Instance()) {
        locator->ApplicationClosed().Subscribe(this, &GameAnalyticsGO::OnApplicationClosed);
    }
}

void GameAnalyticsGO::OnSceneLoaded(const std::string& scene) {
    if (std::exchange(_currentLevel, scene) == scene) return;
    GameAnalyticsController& analytics = GameAnalyticsController::Instance();
    scene == Constants::SCENE_MAIN ? analytics.SetStartGameTime() : analytics.SetEndGameTime();
}

void GameAnalyticsGO::OnApplicationClosed() {
    GameAnalyticsController::Instance().EndSession();
}

// Every day since the installation is reported once, also those without a start.
void GameAnalyticsGO::ReportRetention() {
    PrefsManager& prefs = PrefsManager::I();
    const int reported = prefs.RetentionDay.Get();
    if (reported >= MaxRollingRetention) return;
    const std::optional<CalendarDay> last = ReadDay(prefs.RollingRetentionDate.Get());
    const CalendarDay today = LocalToday();
    // Without an earlier report or a readable date the count begins with day 0, today.
    const bool goesOn = reported >= 0 && last;
    const int first = goesOn ? reported + 1 : 0;
    const int present = goesOn ? reported + int((today - *last).count()) : 0;
    // True for a second start on the same day or when the date went back; the stored state then
    // stays as it is.
    if (present < first) return;
    // With day 3 reported and two days gone by, present is 5, and days 4 and 5 are sent.
    for (int day = first; day <= std::min(present, MaxRollingRetention); day++) {
        GameAnalyticsController::Instance().SendRollingRetention(day);
    }
    prefs.RollingRetentionDate.Set(WriteDay(today));
    // This may pass the maximum, as 93 does after 88 and five days; the test at the top then ends
    // these reports.
    prefs.RetentionDay.Set(present);
}

void GameAnalyticsGO::ReportWeeklyActivity() {
    constexpr const char* Key = "AnalyticsLastWAUTime";
    const int64_t now = Engine::Clock::LocalTicks();
    const int64_t last = CommonParameters::ParseId(Engine::Preferences::GetText(Key, "")).value_or(0);
    // Sent again only after more than seven full days; a missing or unreadable time counts as 0
    // and sends at once.
    if (last >= 1 && now - last <= 7 * DateTicksOfADay) return;
    GameAnalyticsController::Instance().SendWAU();
    Engine::Preferences::SetText(Key, std::to_string(now));
}

void GameAnalyticsGO::ReportMemoryClass() {
    const int megabytes = DeviceAnalyzer::Instance().SystemMemorySize();
    int segment = 1;
    // Each limit exceeded adds one, for a segment from 1 to 5: 2000 megabytes exceed 900 and 1600
    // and give 3.
    for (int limit : {900, 1600, 2100, 3100}) segment += megabytes > limit;
    GameAnalyticsController::Instance().SendRAM(segment);
}

}  // namespace Vantor::Cubora
