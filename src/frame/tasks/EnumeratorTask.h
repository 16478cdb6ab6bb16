#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Routine.h"
#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

// A routine that is stepped on a worker, in turn with the others of its priority, such as a download that polls its
// transfer. What it waits for isn't honoured there, but for other routines: those run to their end first.
// Callbacks come on the worker's thread; with a main-thread priority everything happens on the main thread.
class EnumeratorTask {
public:
    EnumeratorTask(Cubora::Priority priority, Engine::Routine enumerator, std::function<void()> callback = {});
    virtual ~EnumeratorTask();

    // May change at any time: a task raised to High goes before the others of the queue it stands in.
    std::atomic<Cubora::Priority> Priority;

    bool IsCanceled() const { return _canceled.load(std::memory_order_acquire); }
    bool IsDisposed() const { return _disposed.load(std::memory_order_acquire); }
    // The routine ends at its next step. Any thread.
    void Cancel();

    // In place of the callback.
    virtual void OnCanceled() {}
    // After the callback or OnCanceled.
    virtual void Dispose();

private:
    friend class EnumeratorTaskProcessor;
    friend class Task;
    // False once the routine has ended, by itself, by an error or by Cancel.
    bool Step();
    // The callback or OnCanceled, then Dispose.
    void Finish();

    std::vector<Engine::Routine> _stack;  // the innermost runs
    std::function<void()> _callback;
    std::atomic<bool> _canceled{false};
    std::atomic<bool> _disposed{false};
};

}  // namespace Vantor::Cubora
