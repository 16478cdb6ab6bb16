#pragma once
#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace Vantor::Cubora {

class EnumeratorTask;

// A handle on a routine that runs once a frame on the main thread, from the next frame on. Copies mean the same run,
// which goes on when all of them are gone. Main thread only. A routine can wait for a task: `co_yield task;`
class Task {
public:
    // Whether the run was stopped, instead of ending by itself or by an error. Raised in a frame after the end.
    using FinishedEvent = Engine::Event<bool>;
    using Factory = std::function<Engine::Routine()>;

    Task() = default;
    // Each restart asks the factory for a new routine; a task without one goes on where its routine stands.
    explicit Task(Factory factory, bool autoStart = true);
    explicit Task(Engine::Routine routine, bool autoStart = true);
    // Runs its routine and, after Finished, ends it. Cancelling the one stops the other; it can't restart.
    explicit Task(std::shared_ptr<EnumeratorTask> source, bool autoStart = true);

    void Start();
    // Takes effect at the run's next step.
    void Stop();
    void Pause();    // spare
    void Unpause();  // spare
    // Ends the present run, of which nobody hears, and begins a new one.
    void Restart();  // spare
    // Ends the run without telling anybody.
    void Dispose();

    bool Running() const;
    bool Paused() const;  // spare
    FinishedEvent& Finished() const;
    // Empty once disposed.
    Engine::Routine CurrentRoutine() const;  // spare

    explicit operator bool() const { return _state != nullptr; }
    bool operator==(const Task& other) const { return _state == other._state; }
    operator Engine::Waitable() const;

private:
    struct State;
    struct Run;
    struct Ending;
    static Engine::Routine Steps(std::shared_ptr<State> state, std::shared_ptr<Run> run);
    std::shared_ptr<State> _state;
};

}  // namespace Vantor::Cubora
