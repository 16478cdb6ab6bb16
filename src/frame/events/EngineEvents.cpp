/*
 * Runs the world's clock on the engine's frames. A component on a scene object passes each frame
 * to Frame, which raises the update handlers, checks whether a tick is due, brings guest and host
 * closer together and lets Tick advance the counter. A pause holds back handlers and ticks while
 * the frame clock goes on. _serverTime is the target to approach on a guest, but the value last
 * sent on a host.
 */
#include "frame/events/EngineEvents.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

// Ticks by which a client and its host may differ before they are brought together.
constexpr int64_t TicksToSync = 100;

class EngineEvents::Driver : public Engine::Component {
public:
    EngineEvents* events = nullptr;

    void OnUpdate() override {
        if (events) events->Frame();
    }
    void OnLateUpdate() override {
        if (events) events->LateFrame();
    }
    void OnQuit() override {
        if (events) events->_applicationQuit.Raise();
    }
};

static void LogError() {
    DebugVantor::LogException();
}

EngineEvents::EngineEvents(IServiceLocator* container)
    : _container(container), _time(container->GameData()->WorldData.Time), _serverTime(_time.load()) {
    _object = Engine::SceneObject::Create("EngineEvents");
    _object->AddComponent<Driver>()->events = this;
}

EngineEvents::~EngineEvents() {
    if (!_object) return;
    // Cut loose first: Driver tests this pointer, so a later callback does nothing.
    _object->GetComponent<Driver>()->events = nullptr;
    Engine::Destroy(_object.Get());
}

void EngineEvents::Frame() {
    _engineTime = Engine::Clock::Now();
    _engineDeltaTime = Engine::Clock::Delta();
    _clock += Engine::Clock::Delta();
    if (_paused) return;
    _update.RaiseGuardedBackwards(LogError);
    // Asked again, since an update handler may have paused the game or stopped the events.
    if (_paused || _clock < _nextTick) return;

    // What slow frames and pauses missed stays missed; but frames up to about a tick's length keep the average.
    constexpr double Jitter = 0.2;
    double interval = Interval();
    bool slow = _engineDeltaTime > interval * (1 + Jitter);
    // At 0.05 s, a tick due at 1.00 but run at 1.03 puts the next at 1.05, not 1.08. After a long
    // pause the maximum drops the backlog, which would otherwise bring a tick in every frame.
    _nextTick = slow ? _clock + interval : std::max(_nextTick + interval, _clock);

    const GameData& data = *_container->GameData();
    if (Rules::IsGuest(data)) CatchUpWithHost();
    if (Rules::IsHost(data)) TellClients();
    Tick();
}

void EngineEvents::Tick() {
    int64_t time = ++_time;
    try {
        GameAnalyticsController::Instance().SetGameTick(time);
        _tick.Fire(time);
    } catch (...) {
        DebugVantor::LogException();
    }
}

// A client that is ahead of the host ticks more slowly.
float EngineEvents::Interval() const {
    int64_t lead = _time - _serverTime;
    if (!Rules::IsGuest(*_container->GameData()) || lead <= TicksToSync / 2) return TickInterval;
    // A lead of 51 to 100 still gives 0.05 s, 300 gives 0.15 s, and from 1000 on it stays at 0.5
    // s.
    return TickInterval * static_cast<float>(std::clamp(lead, TicksToSync, 10 * TicksToSync)) / TicksToSync;
}

// One that is behind jumps.
void EngineEvents::CatchUpWithHost() {
    int64_t lag = _serverTime - _time;
    if (lag <= TicksToSync / 2) return;
    // A lag of 250 gives a jump of 3, and from 900 on it is 10, so a wide gap closes over several
    // ticks.
    int64_t jump = std::min<int64_t>(lag / TicksToSync + 1, 10);
    _time += jump;
    TimeShift(jump);
}

void EngineEvents::TellClients() {
    if (std::abs(_time - _serverTime) < TicksToSync) return;
    _serverTime = _time.load();
    _container->Network()->Peer2PeerManager()->ServerRpc().SendSyncTime(_time);
}

void EngineEvents::LateFrame() {
    if (!_paused) _lateUpdate.RaiseGuardedBackwards(LogError);
}

void EngineEvents::Pause(bool pause) {
    _paused = pause && Rules::ClockMayStop(*_container->GameData());
}

int64_t EngineEvents::AddTime(int64_t span) {
    _paused = false;
    _time += span;
    TimeShift(span);
    return _time;
}

void EngineEvents::SetTime(int64_t value) {
    // The exchange yields the old value in the same step, so the reported shift matches what was
    // replaced.
    TimeShift(value - _time.exchange(value));
}

void EngineEvents::TimeShift(int64_t step) {
    if (step) _timeShift.Raise(step);
}

void EngineEvents::StopEvents() {
    _paused = true;
    _stopEvents.Raise();
    _stopEvents.Clear();
    _update.Clear();
    _lateUpdate.Clear();
    _tick.Clear();
}

}  // namespace Vantor::Cubora
