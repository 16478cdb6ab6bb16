#pragma once
#include <concepts>
#include <deque>
#include <mutex>

#include "engine/core/Diagnostics.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

template <class T>
class IActorMessageHandler {
public:
    virtual ~IActorMessageHandler() = default;
    virtual void HandleMessage(const T& message) = 0;
};

// A message on its way to its handler.
template <class T>
class ActorMessageTask {
public:
    ActorMessageTask() = default;
    ActorMessageTask(IActorMessageHandler<T>* handler, T message) : _handler(handler), _message(std::move(message)) {}
    void Execute() { _handler->HandleMessage(_message); }

private:
    IActorMessageHandler<T>* _handler = nullptr;
    T _message{};
};

// Decides where and when messages are handled; it runs each task once.
template <class T>
class IActorContext {
public:
    virtual ~IActorContext() = default;
    virtual void Push(ActorMessageTask<T> task) = 0;
};

template <class T>
concept IActorMessage = requires(const T& message) {
    { message.IsPoisonPill } -> std::convertible_to<bool>;
};

// Takes messages from any thread and passes them on in the order told. Messages that come before there is a handler
// wait for it; a message whose IsPoisonPill is true ends the actor, and what comes after it is dropped.
template <IActorMessage T>
class ActorBase {
public:
    virtual ~ActorBase() = default;

    void Tell(T message) {
        std::unique_lock lock(_lock);
        if (_stopped) return DebugVantor::Log("Dead message at " + Engine::StackTrace());
        _mailbox.push_back(std::move(message));
        Deliver(lock);
    }
    void Kill() {
        std::lock_guard lock(_lock);
        _stopped = true;
        _mailbox.clear();
    }

protected:
    void RegisterHandler(IActorMessageHandler<T>* handler) {
        std::unique_lock lock(_lock);
        if (!handler || _stopped) return;
        _handler = handler;
        Deliver(lock);
    }

private:
    virtual void Push(ActorMessageTask<T> task) = 0;

    // One thread at a time delivers, without the lock: a context may tell the actor more.
    void Deliver(std::unique_lock<std::mutex>& lock) {
        if (!_handler || _delivering) return;
        _delivering = true;
        while (!_mailbox.empty()) {
            T message = std::move(_mailbox.front());
            _mailbox.pop_front();
            if (message.IsPoisonPill) {
                _stopped = true;
                _mailbox.clear();
                break;
            }
            ActorMessageTask<T> task(_handler, std::move(message));
            lock.unlock();
            try {
                Push(std::move(task));
            } catch (...) {
                lock.lock();
                _delivering = false;
                throw;
            }
            lock.lock();
        }
        _delivering = false;
    }

    std::mutex _lock;
    std::deque<T> _mailbox;
    IActorMessageHandler<T>* _handler = nullptr;
    bool _stopped = false;
    bool _delivering = false;
};

// An actor whose context runs the messages in a way of its own.
template <IActorMessage T>
class BaseActor : public ActorBase<T> {
protected:
    explicit BaseActor(IActorContext<T>& context) : _context(context) {}

private:
    void Push(ActorMessageTask<T> task) override { _context.Push(std::move(task)); }

    IActorContext<T>& _context;
};

}  // namespace Vantor::Cubora
