#pragma once

#include <condition_variable>
#include <deque>
#include <thread>

#include "common/pools/Pooled.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/tasks/BaseActor.h"

namespace Vantor::Cubora {

class Chunk;
class Entity;
class SpawnManagerBase;

// Asks for a pack of creatures in a chunk, or for an entity to be disposed.
struct SpawnEntityMessage {
    Cubora::Chunk* Chunk = nullptr;
    Cubora::MobType MobType = Cubora::MobType::None;
    // The chunk was just generated.
    bool OnGeneration = false;
    bool Dispose = false;
    Pooled<Cubora::Entity> Entity = nullptr;
    bool IsPoisonPill = false;

    static SpawnEntityMessage PoisonPill() { return {.IsPoisonPill = true}; }  // spare
};

// The thread on which natural spawning runs, one request at a time in the order of their coming. It is kept from world
// to world. Any thread.
class SpawnManagerActorContext : public IActorContext<SpawnEntityMessage> {
public:
    using MessageTask = ActorMessageTask<SpawnEntityMessage>;

    static SpawnManagerActorContext& Instance();
    SpawnManagerActorContext();
    ~SpawnManagerActorContext() override;

    void Push(MessageTask task) override;
    // Requests wait while it is stopped; one that has begun goes on.
    void Start();
    void Stop();
    // The same, counted: they wait until each hold is released.
    void Hold();
    void Release();
    // Drops what waits, stops, and returns once the present request is done.
    void Reset();
    bool Running() const;  // spare
    bool Executing() const;
    // A request runs or is about to.
    bool IsBusy() const;
    // Requests run at once on the thread that pushes them.
    bool UseMainThread() const;         // spare
    void SetUseMainThread(bool value);  // spare

private:
    bool MayRun() const { return _running && _holds == 0; }
    void Run();
    // Without the lock meanwhile.
    void ExecuteNext(std::unique_lock<std::mutex>& lock);

    mutable std::mutex _lock;
    std::condition_variable _changed;
    std::deque<MessageTask> _tasks;
    bool _running = true, _executing = false, _useMainThread = false, _ending = false;
    int _holds = 0;
    std::thread _thread;
};

// Hands a spawn manager's requests to that thread, and there back to the manager.
class SpawnManagerActor : public BaseActor<SpawnEntityMessage>, public IActorMessageHandler<SpawnEntityMessage> {
public:
    explicit SpawnManagerActor(SpawnManagerBase& spawnManager);

    void HandleMessage(const SpawnEntityMessage& message) override;

private:
    SpawnManagerBase& _spawnManager;
};

}  // namespace Vantor::Cubora
