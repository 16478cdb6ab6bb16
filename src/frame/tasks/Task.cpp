/*
 * Drives a routine on the main thread and tells the listeners when it ends. State is what the
 * copies of a Task share, and Run is one pass through the routine. Start hands the coroutine Steps
 * to the engine; its local Ending posts the end to the main thread, where State::Finish raises
 * Finished and then ends the source, if there is one. Restart and Dispose replace or drop the
 * present Run, which silences the earlier one.
 */
#include "frame/tasks/Task.h"

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "frame/tasks/EnumeratorTask.h"
#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

static bool EngineStops = false;
[[maybe_unused]] static const Engine::HandlerToken OnStopping = Engine::App().stopping.Add([] { EngineStops = true; });
[[maybe_unused]] static const bool TaskRegistered =
    Engine::RegisterSystem({Engine::Phase::Events, 1000, [](const Engine::Options&) { EngineStops = false; }});

struct Task::Run {
    Engine::Routine routine;
    bool started = false;
    bool running = false;
    bool paused = false;
    bool stopped = false;
};

struct Task::State : Engine::KeepWaiting {
    Factory factory;
    std::shared_ptr<EnumeratorTask> source;
    std::shared_ptr<Run> run;  // the present one; earlier ones end unheard
    FinishedEvent finished;

    bool Waiting() const override { return run && run->running; }
    bool Canceled() const { return source && (source->IsCanceled() || source->IsDisposed()); }

    // The outcome and the source are taken before the event, because a handler may restart or
    // dispose the task. Cancel comes before the source's Finish, so that a stopped run leads to
    // OnCanceled instead of the callback.
    void Finish() {
        bool manual = run->stopped || Canceled();
        auto ended = std::exchange(source, nullptr);
        LogErrorsOf([&] { finished.Raise(manual); });
        if (!ended) return;
        if (manual) ended->Cancel();
        ended->Finish();
    }
};

// Reports the end of a run however it comes: when a routine that it waits for fails, the engine just drops it.
struct Task::Ending {
    std::shared_ptr<State> state;
    std::shared_ptr<Run> run;

    ~Ending() {
        run->running = false;
        if (EngineStops) return;
        Engine::RunOnMain([state = state, run = run] {
            // After Restart or Dispose the present run is another one or null, so the old end goes
            // unreported.
            if (state->run == run) state->Finish();
        });
    }
};

Task::Task(Factory factory, bool autoStart) : _state(std::make_shared<State>()) {
    _state->run = std::make_shared<Run>(Run{factory()});
    _state->factory = std::move(factory);
    if (autoStart) Start();
}

Task::Task(Engine::Routine routine, bool autoStart) : Task(Factory([routine] { return routine; }), autoStart) {}

Task::Task(std::shared_ptr<EnumeratorTask> source, bool autoStart) : _state(std::make_shared<State>()) {
    // Throws std::out_of_range when the source has already ended or was disposed, as its stack is
    // empty then. No factory is set, so Restart refuses such a task.
    _state->run = std::make_shared<Run>(Run{source->_stack.at(0)});
    _state->source = std::move(source);
    if (autoStart) Start();
}

void Task::Start() {
    const Run& last = Engine::Need(_state->run.get());
    if (last.running) return;
    // The steps of a stopped run may still be waiting; they must not wake up beside the new ones.
    if (last.started) _state->run = std::make_shared<Run>(Run{last.routine});
    // Set before the first step, so that a second Start in the same frame returns early and
    // waiting routines see the task as running.
    _state->run->started = _state->run->running = true;
    Engine::StartDetached(Steps(_state, _state->run));
}

Engine::Routine Task::Steps(std::shared_ptr<State> state, std::shared_ptr<Run> run) {
    Ending ending{state, run};
    while (run->running && !state->Canceled()) {
        if (run->paused) {
            // A paused run keeps passing frames without stepping its routine, and so still notices
            // Stop and a canceled source.
            co_yield Engine::NextFrame;
            continue;
        }
        if (!StepGuarded([&run] { return run->routine.Step(); })) break;
        std::any value = run->routine.Current();
        co_yield value;
    }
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
    State& state = Engine::Need(_state.get());
    if (!state.factory) throw std::logic_error("This task can't restart");
    // Stop comes before the factory. If the factory throws, the old run is still the present one,
    // and Finished reports it as stopped.
    Stop();
    state.run = std::make_shared<Run>(Run{state.factory()});
    Start();
}

void Task::Dispose() {
    if (!_state) return;
    Stop();
    _state->run = nullptr;
    _state->factory = nullptr;
    _state->finished.Clear();
    // Disposed directly, without Finish, so neither its callback nor OnCanceled is called from
    // here.
    if (auto source = std::exchange(_state->source, nullptr)) source->Dispose();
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
Engine::Routine Task::CurrentRoutine() const {
    return _state && _state->run ? _state->run->routine : Engine::Routine();
}
Task::operator Engine::Waitable() const {
    return _state;
}

}  // namespace Vantor::Cubora
