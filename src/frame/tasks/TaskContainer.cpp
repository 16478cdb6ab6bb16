/*
 * Keeps at most one routine running in a slot and queues at most one successor. Start either
 * begins at once or stops the present run and stores the new routine; the task's Finished event
 * then leads to End, which tells the handlers and begins the stored one. All state lives in Slot
 * and is changed on the main thread, so StartWith sends calls from other threads there. The slot
 * is shared, since a waiting routine may hold it longer than the container lives.
 */
#include "frame/tasks/TaskContainer.h"

#include "engine/core/Object.h"
#include "frame/tasks/ThreadProcessor.h"

namespace Vantor::Cubora {

struct TaskContainerBase::Slot : Engine::KeepWaiting, std::enable_shared_from_this<Slot> {
    using State = TaskContainerState;
    State state = State::CanStart;
    TaskContainerStartResult startResult = TaskContainerStartResult::None;
    Task task;
    std::function<Engine::Routine()> next;  // of a pending restart
    std::unique_ptr<Engine::Event<Task>> started = std::make_unique<Engine::Event<Task>>();
    std::unique_ptr<Engine::Event<Task, State>> finished = std::make_unique<Engine::Event<Task, State>>();

    // Stopping counts as free, though the old run may not have ended yet. Restarting counts as
    // busy, so a waiting routine also waits for the successor.
    bool Waiting() const override { return state == State::Running || state == State::Restarting; }

    void Start(std::function<Engine::Routine()> routine) {
        // If A runs, Start(B) stops A and stores B with the result Wait; Start(C) before A has
        // ended gives Ignore, and B still follows.
        switch (state) {
            case State::CanStart: return StartNow(routine);
            case State::Running: task.Stop(); [[fallthrough]];
            case State::Stopping:
                next = std::move(routine);
                state = State::Restarting;
                startResult = TaskContainerStartResult::Wait;
                return;
            case State::Restarting: startResult = TaskContainerStartResult::Ignore; return;
            case State::None: throw std::out_of_range("A disposed task container can't start");
        }
    }

    void StartNow(const std::function<Engine::Routine()>& routine) {
        state = State::CanStart;  // if the routine can't be made
        task = Task(routine());
        // A weak pointer, because the slot owns the task and the task its handlers: a strong one
        // would close a circle and keep the slot alive.
        task.Finished().Add([slot = std::weak_ptr(shared_from_this())](bool) {
            if (auto self = slot.lock()) self->End();
        });
        state = State::Running;
        startResult = TaskContainerStartResult::Started;
        // Swapped before raising, so a handler added during the call waits for the next start.
        auto handlers = std::exchange(started, std::make_unique<Engine::Event<Task>>());
        handlers->Raise(task);
    }

    void End() {
        Task ended = std::exchange(task, {});
        State how = state;
        auto restart = std::exchange(next, nullptr);
        auto handlers = std::exchange(finished, std::make_unique<Engine::Event<Task, State>>());
        // A pending restart stays Restarting while the handlers run, so a Start from one of them
        // is ignored. A handler that disposes the container sets None, which calls the restart
        // off.
        if (how != State::Restarting) state = State::CanStart;
        try {
            handlers->Raise(ended, how);
        } catch (...) {
            if (state == State::Restarting) StartNow(restart);
            throw;
        }
        if (state == State::Restarting) StartNow(restart);
    }
};

TaskContainerBase::TaskContainerBase() : _slot(std::make_shared<Slot>()) {}
TaskContainerBase::~TaskContainerBase() {
    Dispose();
}

void TaskContainerBase::StartWith(std::function<Engine::Routine()> routine) {
    if (ThreadProcessor::IsInMainThread()) return _slot->Start(std::move(routine));
    auto start = [slot = std::weak_ptr(_slot), routine = std::move(routine)] {
        // The container may be gone or disposed by the time this runs; Start would throw on a
        // disposed slot.
        if (auto self = slot.lock(); self && self->state != TaskContainerState::None) self->Start(routine);
    };
    ThreadProcessor::Instance().AddTask(std::move(start), Priority::MainThread);
}

void TaskContainerBase::Stop() {
    if (!_slot->Waiting()) return;
    _slot->task.Stop();
    // Also calls off a pending restart.
    _slot->next = nullptr;
    _slot->state = TaskContainerState::Stopping;
}

void TaskContainerBase::Dispose() {
    _slot->state = TaskContainerState::None;
    _slot->startResult = TaskContainerStartResult::None;
    _slot->next = nullptr;
    // Clears the task's Finished handlers too, so End doesn't follow for this run.
    _slot->task.Dispose();
}

bool TaskContainerBase::IsRunning() const {
    return _slot->Waiting();
}
TaskContainerStartResult TaskContainerBase::StartResult() const {
    return _slot->startResult;
}
Engine::Event<Task>& TaskContainerBase::Started() {
    return *_slot->started;
}
Engine::Event<Task, TaskContainerState>& TaskContainerBase::Finished() {
    return *_slot->finished;
}
TaskContainerBase::operator Engine::Waitable() const {
    return _slot;
}

}  // namespace Vantor::Cubora
