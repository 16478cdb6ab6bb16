#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <memory>

#include "frame/tasks/BaseActor.h"
#include "frame/tasks/ThreadTask.h"

namespace Vantor::Cubora {

// A message as a task for the ThreadProcessor.
template <class T>
class ActorMessageCuboraTask : public ThreadTask {
public:
    ActorMessageCuboraTask(ActorMessageTask<T> message, Cubora::Priority priority)
        : ThreadTask(priority), _message(std::move(message)) {}
    void Execute() override { _message.Execute(); }

private:
    ActorMessageTask<T> _message;
};

template <class T>
class IActorCuboraContext {
public:
    virtual ~IActorCuboraContext() = default;
    virtual void Push(std::shared_ptr<ActorMessageCuboraTask<T>> task) = 0;
};

// An actor whose messages become tasks of one priority.
template <IActorMessage T>
class BaseCuboraActor : public ActorBase<T> {
protected:
    BaseCuboraActor(IActorCuboraContext<T>& context, Priority priority) : _context(context), _priority(priority) {}

private:
    void Push(ActorMessageTask<T> task) override {
        _context.Push(std::make_shared<ActorMessageCuboraTask<T>>(std::move(task), _priority));
    }

    IActorCuboraContext<T>& _context;
    const Priority _priority;
};

}  // namespace Vantor::Cubora
