#pragma once
#include <atomic>

#include "engine/core/Object.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"

namespace Engine {
class SceneObject;
}

namespace Vantor::Cubora {

class IServiceLocator;

// Turns the engine's frames into the game's: handlers, then at most one tick, then late handlers. An object of the
// scene called "EngineEvents" drives it.
class EngineEvents : public IEngineEvents {
public:
    // The tick counter goes on where the world's record stopped.
    explicit EngineEvents(IServiceLocator* container);
    ~EngineEvents() override;

    Engine::Event<>& OnUpdate() override { return _update; }
    Engine::Event<>& OnLateUpdate() override { return _lateUpdate; }
    Signal<int64_t>& OnTick() override { return _tick; }
    Engine::Event<int64_t>& OnTimeShift() override { return _timeShift; }
    Engine::Event<>& OnStopEvents() override { return _stopEvents; }
    Engine::Event<>& ApplicationQuit() override { return _applicationQuit; }

    int64_t Time() const override { return _time; }
    float EngineTime() const override { return _engineTime; }
    float EngineDeltaTime() const override { return _engineDeltaTime; }
    void Pause(bool pause) override;
    bool Paused() const override { return _paused; }
    int64_t AddTime(int64_t span) override;
    void SetTime(int64_t value) override;
    int64_t ServerTime() const override { return _serverTime; }
    void SetServerTime(int64_t value) override { _serverTime = value; }
    void StopEvents() override;

private:
    class Driver;
    void Frame();
    void LateFrame();
    void Tick();
    float Interval() const;
    void CatchUpWithHost();
    void TellClients();
    void TimeShift(int64_t step);

    IServiceLocator* const _container;
    Engine::Ref<Engine::SceneObject> _object;
    std::atomic<int64_t> _time, _serverTime;
    std::atomic<float> _engineTime{0}, _engineDeltaTime{0};
    std::atomic<bool> _paused{false};
    double _clock = 0, _nextTick = TickInterval;  // seconds since the start, finer than a float tells after hours
    Engine::Event<> _update, _lateUpdate, _stopEvents, _applicationQuit;
    Engine::Event<int64_t> _timeShift;
    Signal<int64_t> _tick;
};

}  // namespace Vantor::Cubora
