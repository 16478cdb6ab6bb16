/*
 * Runs one countdown for the players in bed and moves the clock ahead when it ends. Sleep starts
 * it for the first sleeper; FallAsleep then pauses the clock, notes how far the morning is, waits
 * out both delays and calls FinishSleep. CancelSleep breaks it off without moving the time. Either
 * way the subscription and the task are dropped before the clock runs on and OnSleepFinish tells
 * the outcome.
 */
#include "tileentities/parts/SleepManager.h"

#include <algorithm>
#include <stdexcept>

#include "environment/DayNightTimeManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/Localized.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"

namespace Vantor::Cubora {

using Orbweave::SleepingFail;

void SleepManager::Dispose() {
    StopFallingAsleep();
    _sleepingPlayers.clear();
}

std::string SleepManager::GetTextForSleepFailReason(SleepingFail reason) {
    constexpr std::pair<SleepingFail, UIElement> Texts[] = {
        {SleepingFail::Time, UIElement::CantSleepTime},         {SleepingFail::Enemies, UIElement::CantSleepEnemies},
        {SleepingFail::Position, UIElement::CantSleepPosition}, {SleepingFail::Fire, UIElement::CantSleepFire},
        {SleepingFail::Busy, UIElement::CantSleepBusy},
    };
    for (const auto& [fail, text] : Texts)
        if (fail == reason) return Localized(text);
    throw std::out_of_range("fail");
}

void SleepManager::Sleep(IPlayerController& playerController) {
    _sleepingPlayers.push_back(&playerController);
    // A later sleeper joins the countdown under way, so the removal event is subscribed to once
    // per countdown.
    if (_sleepTask) return;
    _container->Network()->PlayerManager()->OnPlayerRemoved.Add(this, &SleepManager::OnPlayerRemoved);
    _sleepTask = Task(FallAsleep());
}

Engine::Routine SleepManager::FallAsleep() {
    IEngineEvents& clock = *_container->EngineEvents();
    clock.Pause(true);
    // Measured once the clock stands still, from the tick within the current day, so the waits
    // below don't make it stale.
    _sleepDuration = DayNightTimeManager::IntervalLength(clock.Time() % Constants::DAY_DURATION, 0);
    co_yield Engine::Seconds{CanGetUpTime};
    OnSleepStart.Raise();
    co_yield Engine::Seconds{NightTime};
    FinishSleep();
}

void SleepManager::FinishSleep() {
    StopFallingAsleep();
    _sleepingPlayers.clear();
    // The exchange leaves 0 behind, so finishing again wouldn't add the night twice.
    _container->EngineEvents()->AddTime(std::exchange(_sleepDuration, 0));
    _container->EngineEvents()->Pause(false);
    OnSleepFinish.Raise(true);
}

void SleepManager::CancelSleep(IPlayerController& playerController) {
    StopFallingAsleep();
    _container->EngineEvents()->Pause(false);
    std::erase(_sleepingPlayers, &playerController);
    OnSleepFinish.Raise(false);
}

bool SleepManager::IsPlayerSleeping(const std::string& playerId) const {
    return std::ranges::any_of(_sleepingPlayers, [&](const auto* player) { return player->PlayerId() == playerId; });
}

void SleepManager::OnPlayerRemoved(INetworkPlayer* player) {
    std::erase(_sleepingPlayers, player);
}

void SleepManager::StopFallingAsleep() {
    DropSubscriptions();
    // Emptied by the exchange, the member lets the next Sleep start a countdown.
    if (_sleepTask) std::exchange(_sleepTask, {}).Dispose();
}

}  // namespace Vantor::Cubora
