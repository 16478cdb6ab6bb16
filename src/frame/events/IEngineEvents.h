#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

template <class... Args>
class Signal;

// The clock of the world being played: 20 game ticks a second, a day has 24,000. Handlers run on the main thread; of
// the frame's handlers the last subscriber comes first. Whoever fails is logged, and the others still run.
//
//     locator->EngineEvents()->OnTick().Subscribe(this, &Furnace::OnTick);     // void OnTick(int64_t time)
//     locator->EngineEvents()->OnUpdate().Add(this, &Minimap::OnUpdate);
class IEngineEvents {
public:
    static constexpr int TicksInSeconds = 20;
    static constexpr float TickInterval = 0.05f;

    virtual ~IEngineEvents() = default;

    virtual Engine::Event<>& OnUpdate() = 0;
    virtual Engine::Event<>& OnLateUpdate() = 0;
    // Gets the tick counter's new value.
    virtual Signal<int64_t>& OnTick() = 0;
    // The tick counter jumped by so much.
    virtual Engine::Event<int64_t>& OnTimeShift() = 0;  // for tests
    virtual Engine::Event<>& OnStopEvents() = 0;
    virtual Engine::Event<>& ApplicationQuit() = 0;

    // The game's tick counter. Any thread.
    virtual int64_t Time() const = 0;
    // Seconds at the frame's start, and the last frame's duration; they go on while paused.
    virtual float EngineTime() const = 0;
    virtual float EngineDeltaTime() const = 0;

    // Suspends ticks and frame handlers.
    virtual void Pause(bool pause) = 0;
    virtual bool Paused() const = 0;
    // Moves the tick counter on, ends a pause, and returns the new value.
    virtual int64_t AddTime(int64_t span) = 0;
    virtual void SetTime(int64_t value) = 0;

    // Of worlds hosted by players: the host's counter on a client, the one last sent on the host.
    virtual int64_t ServerTime() const = 0;  // for tests
    virtual void SetServerTime(int64_t value) = 0;

    // The world is being left: no handler runs any more.
    virtual void StopEvents() = 0;
};

}  // namespace Vantor::Cubora
