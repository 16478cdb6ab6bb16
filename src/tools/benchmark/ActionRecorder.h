#pragma once
#include "engine/core/Event.h"
#include "frame/tasks/Task.h"
#include "tools/benchmark/WalkRecording.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// Leads the local player along a recorded walk, five times, and tells how many frames a second the device managed. It
// also records such a walk. Main thread.
class ActionRecorder : public Engine::Subscriber {
public:
    static constexpr int TestsCount = 5;
    enum class State { Standby = 0, Record = 1, Replay = 2 };

    ~ActionRecorder() { _wait.Dispose(); }

    // With each world that was built: takes the walk that it brings, if any.
    void Init(IClientPlayerController* player);
    // The world is being left.
    void Release();

    // What the player does from here on becomes the world's walk.
    void StartRecord();
    void RecordAction(ActionType action, std::optional<Engine::Vector3> direction = {});
    void StopRecord();

    // Shows the result at its end, and offers to repeat it.
    void ReplayRecord();
    Engine::Event<> BenchmarkFinished;

    const WalkRecording& Walk() const { return _walk; }
    // One frame of the smoothed frame rate.
    void CalcFPS();

private:
    // Of one time along the walk.
    struct Lap {
        float Fps;
        double Seconds;
        int Spikes5, Spikes10, Spikes15;  // samples that are so far below the mean
    };

    void LoadWalk();
    void OnUpdate();
    void RecordFrame();
    void ReplayFrame();
    void StartLap();
    static Engine::Routine SetOffSoon(ActionRecorder* self);
    void SetOff();
    void Apply(const RecordedAction& action);
    void FinishLap();
    void FinishRun();
    void SetInput(bool on);
    std::string Report() const;

    IClientPlayerController* _player = nullptr;
    State _state = State::Standby;
    WalkRecording _walk;
    Engine::Vector2 _dragged;  // since the last frame

    size_t _index = 0;  // of the next action
    Task _wait;
    double _lapStart = 0;
    float _deltaTime = 0, _fps = 0;  // smoothed, over all runs of the program
    std::vector<float> _fpsValues;
    std::vector<Lap> _laps;
};

}  // namespace Vantor::Cubora
