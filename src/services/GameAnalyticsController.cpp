/*
 * Starts the game-analytics service and reports on the session as a whole. During play the setters
 * feed a timer and the spawn counter fills a tally, both kept in State. EndSession then sets the
 * end time and lets the private Send methods turn the timer's figures into reports, which go
 * through SendOfSession. What happens in the play must therefore have reached the timer before
 * EndSession, as the reports aren't sent again.
 */
#include "services/GameAnalyticsController.h"

#include <atomic>

#include "frame/tasks/ThreadProcessorExtentions.h"
#include "services/OncePerRun.h"
#include "services/analytics/Classifiers.h"
#include "services/analytics/GATimeManager.h"
#include "services/analytics/Tally.h"
#include "services/outside/AnalyticsServices.h"
#include "services/outside/ServiceKeys.h"

// The reports that are neither rows of the header nor of the session stand in analytics/ComposedReports.cpp.
namespace Vantor::Cubora {

// Complete only in this file, so methods defined elsewhere can't reach the timer or the tally. The
// three flags turn from false to true and never back; being atomic, they can be set and read from
// different threads.
struct GameAnalyticsController::State {
    GATimeManager timer;
    Tally<EntityId> spawns;
    std::atomic<bool> isFirstSession = false, locationStatusSent = false, sessionReported = false;
};

GameAnalyticsController& GameAnalyticsController::Instance() {
    return OncePerRun::Get<GameAnalyticsController>();
}

GameAnalyticsController::GameAnalyticsController() : _state(std::make_unique<State>()) {
    if (!GameAnalyticsService::Exists()) return;
    // The first use of the controller may be on another thread, so the start of the service is
    // handed to the main one. The lambda captures nothing and thus doesn't depend on the
    // controller's lifetime.
    InvokeInMainThread([] {
        const ServiceKeys& keys = ServiceKeys::Get();
        GameAnalyticsService::Get().Initialize(keys.GameKey, keys.SecretKey);
    });
}

GameAnalyticsController::~GameAnalyticsController() = default;

void GameAnalyticsController::SendLocationServiceStatus(bool enabled) {
    // exchange returns the former value, so of several threads calling at once just one finds
    // false and sends.
    if (!_state->locationStatusSent.exchange(true)) Plain<bool>{"Location Service enabled : {0}"}(enabled);
}

// --- Spawning

void GameAnalyticsController::UpdateSpawnCounter(EntityId id) {
    _state->spawns.Add(id);
}

void GameAnalyticsController::ResetSpawnCounters() {
    _state->spawns.Reset();
}

void GameAnalyticsController::SendSpawnEntities() {
    constexpr Plain<GameData, EntityId, int> Spawned{"Spawn mob : {0} : {1} : {2}"};
    const GameData* game = Reported::PlayedGame();
    // Leaves before Take, so without a played game the tally keeps what it has counted.
    if (!game) return;
    for (const auto& [kind, count] : _state->spawns.Take()) Spawned(*game, kind, count);
}

// --- The session

// clang-format off
void GameAnalyticsController::SetFirstSession() { _state->isFirstSession = true; }
bool GameAnalyticsController::IsFirstSession() const { return _state->isFirstSession; }
void GameAnalyticsController::SetStartTime() { _state->timer.SetStartTime(); }
void GameAnalyticsController::SetEndTime() { _state->timer.SetDestroyTime(); }
void GameAnalyticsController::SetStartGameTime() { _state->timer.SetStartGameTime(); }
void GameAnalyticsController::SetEndGameTime() { _state->timer.SetEndGameTime(); }
void GameAnalyticsController::SetPureStartGameTime() { _state->timer.SetPureStartGameTime(); }
void GameAnalyticsController::SetPureEndGameTime() { _state->timer.SetPureEndGameTime(); }
void GameAnalyticsController::SetGameTick(int64_t tick) { _state->timer.SetGameTick(tick); }
void GameAnalyticsController::SetPlayerDeath(int64_t tick) { _state->timer.SetDeath(tick); }
void GameAnalyticsController::SetPlayAfterDeath() { _state->timer.SetPlayAfterDeath(); }
void GameAnalyticsController::OnAdShowed() { _state->timer.SetAdShowed(); }
// clang-format on

void GameAnalyticsController::EndSession() {
    SetEndTime();
    // The end time is set above this check: the reports below read the timer, and a repeated call
    // still moves the end though it sends nothing.
    if (_state->sessionReported.exchange(true)) return;
    SendAdInSessions();
    SendTimeInMenu();
    SendDayTimeInGame();
    SendPlayAfterDeath();
    SendPureGameTime();
    SendDeathTime();
}

void GameAnalyticsController::SendOfSession(const Text& id, const Text& word, std::optional<float> value) {
    DesignReports::Send(id, {word}, value);
    // In the first session each report goes out twice, for example as "Death info : Death time:
    // {0}" and as "First session : Death info : Death time: {0}", with the same word and value.
    if (IsFirstSession()) DesignReports::Send("First session : " + id, {word}, value);
}

void GameAnalyticsController::SendAdInSessions() {
    const GATimeManager& timer = _state->timer;
    SendOfSession("Session metrics : Session time : {0} : AdShowsCount", timer.GetSessionTime(),
                  timer.GetAdInSessions());
}

void GameAnalyticsController::SendTimeInMenu() {
    const GATimeManager& timer = _state->timer;
    SendOfSession("Session time: {0} : MenuTimePercent", timer.GetSessionTime(), timer.GetMenuTimePercent());
}

void GameAnalyticsController::SendDayTimeInGame() {
    const std::optional<float> percent = _state->timer.GetDayTimeInGame();
    // Passing the empty value on would send an event without a number, so the report is left out
    // instead.
    if (!percent) return;
    SendOfSession("Session metrics : Session game time: {0} : DayTimePercent", _state->timer.GetGameSessionTime(),
                  percent);
}

void GameAnalyticsController::SendPlayAfterDeath() {
    constexpr const char* Id = "Death info : Play after death: {0}";
    const int deaths = _state->timer.Deaths(), plays = _state->timer.PlaysAfterDeath();
    // With 5 deaths and 2 plays after them, "Yes" is sent with 2 and "No" with 3. "Yes" is left
    // out when there are none, while "No" goes out even with 0.
    if (deaths == 0) return;
    if (plays > 0) SendOfSession(Id, "Yes", plays);
    SendOfSession(Id, "No", deaths - plays);
}

void GameAnalyticsController::SendPureGameTime() {
    SendOfSession("Session metrics : Session pure game time : {0}", _state->timer.GetPureGameTime());
}

void GameAnalyticsController::SendDeathTime() {
    if (_state->timer.Deaths() > 0) SendOfSession("Death info : Death time: {0}", _state->timer.GetDeathTime());
}

}  // namespace Vantor::Cubora
