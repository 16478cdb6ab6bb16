#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "frame/tasks/Task.h"
#include "shared/types/SleepingFail.h"

namespace Vantor::Cubora {

class INetworkPlayer;
class IPlayerController;
class IServiceLocator;

// Holds the world's clock while a player falls asleep, and then moves it to the next morning. Main thread.
class SleepManager : public Engine::Subscriber {
public:
    // Seconds from lying down to sleeping, and from then to the morning.
    static constexpr float CanGetUpTime = 2, NightTime = 4;

    explicit SleepManager(IServiceLocator* container) : _container(container) {}
    ~SleepManager() { Dispose(); }
    void Dispose();

    // Throws for what is no refusal.
    static std::string GetTextForSleepFailReason(Orbweave::SleepingFail reason);

    Engine::Event<> OnSleepStart;
    // True when the night was skipped.
    Engine::Event<bool> OnSleepFinish;

    // One sleeper is enough.
    void Sleep(IPlayerController& playerController);
    void FinishSleep();
    void CancelSleep(IPlayerController& playerController);
    bool IsPlayerSleeping(const std::string& playerId) const;  // spare

private:
    void OnPlayerRemoved(INetworkPlayer* player);
    void StopFallingAsleep();
    Engine::Routine FallAsleep();

    IServiceLocator* _container;
    Task _sleepTask;
    int64_t _sleepDuration = 0;  // ticks
    std::vector<IPlayerController*> _sleepingPlayers;
};

}  // namespace Vantor::Cubora
