#pragma once
#include <atomic>
#include <exception>
#include <memory>

#include "frame/tasks/Priority.h"

namespace Vantor::Cubora {

class ThreadTaskPoolBase;

// A piece of background work: Execute, then Complete (or OnCanceled), then Dispose.
//
// With a worker priority Execute runs on a worker, and so does the rest, for one task after the other; a kind whose
// completion needs the main thread says so through CompletesOnMainThread. With a main-thread priority everything runs
// on the main thread.
//
// Kinds in steady use are pooled:
//
//     auto* task = ThreadTaskPool<RenderChunkletTask>::Get(Priority::High);
//     task->Chunklet = chunklet;
//     ThreadProcessor::Instance().AddTask(task);
class ThreadTask {
public:
    explicit ThreadTask(Cubora::Priority priority = Cubora::Priority::Medium) : Priority(priority) {}
    virtual ~ThreadTask() = default;
    ThreadTask(const ThreadTask&) = delete;
    ThreadTask& operator=(const ThreadTask&) = delete;

    Cubora::Priority Priority;
    // The processor leaves the task alone from Execute on; its own code calls Dispose in the end. Set before AddTask.
    bool CompleteManually = false;
    // Set by HandleError when it has dealt with what Execute threw.
    bool ErrorHandled = false;

    bool IsCanceled() const { return _canceled.load(std::memory_order_relaxed); }
    bool IsDisposed() const { return _disposed.load(std::memory_order_relaxed); }
    // What already runs goes on, but completes as cancelled. Any thread.
    void Cancel();

    virtual void Execute() = 0;
    virtual bool SkipExecute() { return false; }  // asked on workers only; the task still completes
    virtual void Complete() {}
    virtual void OnCanceled() {}
    virtual void HandleError(const std::exception& error) {}
    virtual bool CompletesOnMainThread() const { return false; }

    // Ends the task: back into its pool, or out of memory. Nobody may touch it afterwards.
    void Dispose();

protected:
    // Drops what the task refers to.
    virtual void OnDispose() {}
    virtual void OnGetFromPool() {}

private:
    friend class ThreadTaskPoolBase;
    friend class TaskProcessor;
    friend class ThreadProcessor;
    friend class ThreadProcessorNull;
    void LetGo();
    // Frees a task that will never run, without a call to it.
    void Discard();

    std::atomic<bool> _canceled{false};
    std::atomic<bool> _disposed{false};
    ThreadTaskPoolBase* _pool = nullptr;
    std::shared_ptr<ThreadTask> _self;  // of tasks without a pool, from AddTask to Dispose
};

}  // namespace Vantor::Cubora
