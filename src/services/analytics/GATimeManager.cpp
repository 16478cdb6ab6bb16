/*
 * Adds up the time between Open and Close of nested periods and tells the sums as spans and
 * percentages. Ending an outer period first closes those inside it. Totals count closed periods
 * only, so the getters are for use after the end.
 */
#include "services/analytics/GATimeManager.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "frame/records/Constants.h"

namespace Vantor::Cubora {

static constexpr int64_t TicksOfDaytime = 12000, TicksOfADeathSpan = 500;

void GATimeManager::Periods::Open() {
    if (!_start) _start = Engine::Clock::RealNow();
}

void GATimeManager::Periods::Close() {
    if (_start) _total += Engine::Clock::RealNow() - *_start;
    _start.reset();
}

void GATimeManager::SetDestroyTime() {
    SetEndGameTime();
    _session.Close();
}

void GATimeManager::SetEndGameTime() {
    SetPureEndGameTime();
    _game.Close();
}

void GATimeManager::SetPureEndGameTime() {
    _day.Close();
    _pureGame.Close();
}

void GATimeManager::SetGameTick(int64_t tick) {
    // Ticks outside the play are ignored, so daytime is counted only within it. Repeated ticks do
    // no harm, as Open keeps an earlier start and Close without one adds nothing.
    if (_pureGame.IsOpen()) tick % Constants::DAY_DURATION < TicksOfDaytime ? _day.Open() : _day.Close();
}

void GATimeManager::SetDeath(int64_t tick) {
    _deaths++;
    _deathTick = tick;
}

std::string GATimeManager::GetTime(float seconds) {
    const int minutes = int(seconds) / 60;
    if (minutes >= 60) return "more 60 min";
    // Spans are one minute wide below 15 minutes and five from there on: 200 seconds give "3 - 4
    // min", 1000 seconds give "15 - 20 min".
    const int width = minutes < 15 ? 1 : 5;
    const int from = minutes / width * width;
    return fmt::format("{} - {} min", from, from + width);
}

float GATimeManager::GetMenuTimePercent() const {
    // A session of 600 seconds with 450 in the game gives 25; without any session time the answer
    // is 100.
    return _session.Total() > 0 ? (_session.Total() - _game.Total()) * 100 / _session.Total() : 100;
}

std::optional<float> GATimeManager::GetDayTimeInGame() const {
    if (_pureGame.Total() <= 0) return std::nullopt;
    return _day.Total() * 100 / _pureGame.Total();
}

std::string GATimeManager::GetDeathTime() const {
    // The integer division rounds down to a multiple of 500: a death at 740 in the day gives "500
    // - 1000".
    const int64_t from = _deathTick % Constants::DAY_DURATION / TicksOfADeathSpan * TicksOfADeathSpan;
    return fmt::format("{} - {}", from, from + TicksOfADeathSpan);
}

}  // namespace Vantor::Cubora
