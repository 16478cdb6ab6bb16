/*
 * Runs the spawn manager's messages one at a time, in the order they were pushed. Push queues a
 * task; then either the context's own thread or, in main thread mode, the pushing call itself
 * takes it from the queue. A single mutex guards the queue and the flags, and _changed wakes the
 * waiting sides when one of them changes in their favour. The actor at the end turns each message
 * into a spawn or a disposal.
 */
#include "entities/ai/SpawnManagerActor.h"

#include <pthread.h>

#include "engine/core/Engine.h"
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

[[maybe_unused]] static const bool SpawnThreadRegistered =
    Engine::RegisterSystem({.phase = Engine::Phase::Pointer, .order = 1001, .start = [](const Engine::Options&) {
                                Engine::AddBusyCheck([] { return SpawnManagerActorContext::Instance().IsBusy(); });
                            }});

SpawnManagerActorContext& SpawnManagerActorContext::Instance() {
    static SpawnManagerActorContext context;
    return context;
}

// The thread starts inside the initializer list and may take the lock at once, so the members that
// Run uses have to be declared before _thread.
SpawnManagerActorContext::SpawnManagerActorContext() : _thread(&SpawnManagerActorContext::Run, this) {
    pthread_setname_np(_thread.native_handle(), "SpawnManager");
}

SpawnManagerActorContext::~SpawnManagerActorContext() {
    {
        std::lock_guard lock(_lock);
        // Set under the lock, so that Run cannot miss it between testing its condition and falling
        // asleep. Tasks still queued are not run.
        _ending = true;
    }
    _changed.notify_all();
    _thread.join();
}

void SpawnManagerActorContext::Push(MessageTask task) {
    std::unique_lock lock(_lock);
    // A task that pushes another finds _executing set and only queues it; the outer loop then
    // picks it up, so tasks do not nest.
    _tasks.push_back(std::move(task));
    while (_useMainThread && MayRun() && !_executing && !_tasks.empty()) ExecuteNext(lock);
    _changed.notify_all();
}

void SpawnManagerActorContext::Run() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock,
                      [this] { return _ending || (!_useMainThread && MayRun() && !_executing && !_tasks.empty()); });
        if (_ending) return;
        ExecuteNext(lock);
    }
}

void SpawnManagerActorContext::ExecuteNext(std::unique_lock<std::mutex>& lock) {
    MessageTask task = std::move(_tasks.front());
    _tasks.pop_front();
    _executing = true;
    // The task runs unlocked, since it may call Push or other methods here that take the same
    // mutex. Meanwhile _executing keeps a second task from starting.
    lock.unlock();
    // An exception that got past this line would leave _executing set: no further task would start
    // and Reset would wait forever.
    LogErrorsOf([&] { task.Execute(); });
    lock.lock();
    _executing = false;
    _changed.notify_all();
}

void SpawnManagerActorContext::Start() {
    std::lock_guard lock(_lock);
    _running = true;
    _changed.notify_all();
}

void SpawnManagerActorContext::Stop() {
    std::lock_guard lock(_lock);
    // Only keeps the next task from starting; one that is running goes on. Nobody waits for this
    // change, so there is no notification.
    _running = false;
}

void SpawnManagerActorContext::Hold() {
    std::lock_guard lock(_lock);
    _holds++;
}

void SpawnManagerActorContext::Release() {
    std::lock_guard lock(_lock);
    _holds--;
    _changed.notify_all();
}

void SpawnManagerActorContext::Reset() {
    std::unique_lock lock(_lock);
    _running = false;
    // Waits out the running task before the queue is emptied, so what that task pushed goes too.
    // Calling Reset from within a task would wait for itself.
    _changed.wait(lock, [this] { return !_executing; });
    _tasks.clear();
}

bool SpawnManagerActorContext::Running() const {
    std::lock_guard lock(_lock);
    return _running;
}

bool SpawnManagerActorContext::Executing() const {
    std::lock_guard lock(_lock);
    return _executing;
}

bool SpawnManagerActorContext::IsBusy() const {
    std::lock_guard lock(_lock);
    // In main thread mode queued tasks do not count, because nothing works on them until the next
    // Push.
    return _executing || (MayRun() && !_useMainThread && !_tasks.empty());
}

bool SpawnManagerActorContext::UseMainThread() const {
    std::lock_guard lock(_lock);
    return _useMainThread;
}

void SpawnManagerActorContext::SetUseMainThread(bool value) {
    std::lock_guard lock(_lock);
    _useMainThread = value;
    _changed.notify_all();
}

SpawnManagerActor::SpawnManagerActor(SpawnManagerBase& spawnManager)
    : BaseActor(SpawnManagerActorContext::Instance()), _spawnManager(spawnManager) {
    RegisterHandler(this);
}

void SpawnManagerActor::HandleMessage(const SpawnEntityMessage& message) {
    if (!message.Dispose)
        return _spawnManager.SpawnMessageHandler(message.Chunk, message.MobType, message.OnGeneration);
    // Captures a copy of the entity pointer and not the message, which is only a reference and
    // need not last until the main thread gets here.
    InvokeInMainThread([entity = message.Entity] {
        if (entity) entity->Dispose();
    });
}

}  // namespace Vantor::Cubora
