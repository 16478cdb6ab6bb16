#include "frame/tasks/Task.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

struct Task::Run {
    Engine::Routine routine;
    bool running = false;
    bool paused = false;
    bool stopped = false;

    // False when the routine has ended.
    bool Step() {
        try {
            return routine.Step();
        } catch (const std::exception& error) {
            DebugVantor::LogError(fmt::format("Got exception: {}\n", error.what()));
            return false;
        }
    }
};

struct Task::State : Engine::KeepWaiting {
    Factory factory;
    std::shared_ptr<Run> run;  // the present one; earlier ones end unheard
    FinishedEvent finished;

    bool Waiting() const override { return run && run->running; }
};

Task::Task(Factory factory, bool autoStart) : _state(std::make_shared<State>()) {
    _state->run = std::make_shared<Run>(Run{factory()});
    _state->factory = std::move(factory);
    if (autoStart) Start();
}

Task::Task(Engine::Routine routine, bool autoStart) : _state(std::make_shared<State>()) {
    _state->run = std::make_shared<Run>(Run{std::move(routine)});
    if (autoStart) Start();
}

void Task::Start() {
    Run& run = Engine::Need(_state->run.get());
    if (run.running) return;
    run.running = true;
    Engine::StartDetached(Steps(_state, _state->run));
}

Engine::Routine Task::Steps(std::shared_ptr<State> state, std::shared_ptr<Run> run) {
    while (run->running) {
        if (run->paused) {
            co_yield Engine::NextFrame;
            continue;
        }
        if (!run->Step()) break;
        std::any value = run->routine.Current();
        co_yield value;
    }
    run->running = false;
    Engine::RunOnMain([state, run] {
        if (state->run == run) LogErrorsOf([&] { state->finished.Raise(run->stopped); });
    });
}

void Task::Stop() {
    if (!_state || !_state->run) return;
    _state->run->stopped = true;
    _state->run->running = false;
}

void Task::Pause() {
    if (_state && _state->run) _state->run->paused = true;
}
void Task::Unpause() {
    if (_state && _state->run) _state->run->paused = false;
}

void Task::Restart() {
    Stop();
    State& state = Engine::Need(_state.get());
    if (!state.factory) throw std::logic_error("Only a task with a factory can restart");
    state.run = std::make_shared<Run>(Run{state.factory()});
    Start();
}

void Task::Dispose() {
    if (!_state) return;
    Stop();
    _state->run = nullptr;
    _state->factory = nullptr;
    _state->finished.Clear();
}

bool Task::Running() const {
    return _state && _state->Waiting();
}
bool Task::Paused() const {
    return _state && _state->run && _state->run->paused;
}
Task::FinishedEvent& Task::Finished() const {
    return Engine::Need(_state.get()).finished;
}
Task::operator Engine::Waitable() const {
    return _state;
}

}  // namespace Vantor::Cubora
