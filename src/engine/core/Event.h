#pragma once
#include <algorithm>
#include <atomic>
#include <cstring>
#include <functional>
#include <memory>
#include <mutex>
#include <type_traits>
#include <vector>

namespace Engine {

// What every event keeps of its handlers; shared, so that subscribers can leave after the event is gone.
struct HandlerList;

// Drops all of an object's subscriptions when it dies. Objects that listen to events raised on other threads must
// outlive the raise all the same.
class Subscriber {
public:
    Subscriber();
    Subscriber(const Subscriber&) : Subscriber() {}
    Subscriber& operator=(const Subscriber&) { return *this; }
    ~Subscriber();
    void DropSubscriptions();

private:
    friend class EventBase;
    void NoteSubscription(const std::shared_ptr<HandlerList>& list);

    std::mutex _mutex;
    std::vector<std::weak_ptr<HandlerList>> _lists;
};

// Who to remove again: a number for functions; objects are removed by object and member function.
using HandlerToken = uint64_t;
HandlerToken NewHandlerToken();

// All of an event that doesn't depend on its arguments, compiled once: the game has hundreds of kinds of event.
class EventBase {
public:
    EventBase();
    EventBase(const EventBase&) : EventBase() {}  // handlers stay with their event
    EventBase& operator=(const EventBase&) { return *this; }
    ~EventBase();

    void Remove(HandlerToken token) { RemoveLatest({.token = token}); }
    template <class T>
    void RemoveAllOf(const T* object) {
        RemoveOwner(Identity(object));
        if constexpr (std::is_base_of_v<Subscriber, T>) RemoveOwner(static_cast<const Subscriber*>(object));
    }
    void Clear();

    bool Empty() const { return Count() == 0; }
    size_t Count() const;

protected:
    friend struct HandlerList;

    // What makes two handlers equal.
    struct Key {
        const void* object = nullptr;
        unsigned char method[2 * sizeof(void*)] = {};
        HandlerToken token = 0;
        bool operator==(const Key&) const = default;
    };
    struct Handler {
        virtual ~Handler();
        Key key;
        const Subscriber* subscriber = nullptr;
        std::atomic<bool> removed{false};
    };
    struct Handlers;

    // The handlers as they are now.
    class Snapshot {
    public:
        explicit Snapshot(const std::shared_ptr<HandlerList>& list);
        explicit Snapshot(const std::weak_ptr<HandlerList>& list);  // empty once the event is gone
        Snapshot(const Snapshot&) = delete;
        ~Snapshot();
        size_t Count() const { return _count; }
        // Null for one that was removed meanwhile.
        const Handler* At(size_t index) const;

    private:
        std::shared_ptr<HandlerList> _list;  // a handler may destroy the event
        std::shared_ptr<Handlers> _handlers;
        size_t _count = 0;
    };

    template <class T>
    static const void* Identity(const T* object) {
        if constexpr (std::is_polymorphic_v<T>) {
            return dynamic_cast<const void*>(object);
        } else {
            return object;
        }
    }
    template <class T, class Function>
    static Key KeyOf(const T* object, Function function) {
        static_assert(sizeof function <= sizeof(Key::method));
        Key key{.object = Identity(object)};
        std::memcpy(key.method, &function, sizeof function);
        return key;
    }
    // Takes the handler over.
    void Insert(Handler* handler, const Key& key, Subscriber* subscriber);
    void RemoveLatest(const Key& key);
    void RemoveOwner(const void* owner);

    std::shared_ptr<HandlerList> _list;
};

// A list of handlers. A raise walks a snapshot, in the order of subscribing, and skips what was removed meanwhile.
// Adding, removing and raising are safe from any thread. An exception ends the raise and reaches the raiser.
template <class... Args>
class Event : public EventBase {
public:
    template <class T, class Base, class R>
    void Add(T* object, R (Base::*function)(Args...)) {
        Subscriber* subscriber = nullptr;
        if constexpr (std::is_base_of_v<Subscriber, T>) subscriber = object;
        Insert(new Member<Base, R>(object, function), KeyOf(object, function), subscriber);
    }
    // The function goes when its owner does, or through RemoveAllOf(owner).
    HandlerToken Add(Subscriber* owner, std::function<void(Args...)> function) {
        HandlerToken token = NewHandlerToken();
        Insert(new Function(std::move(function)), {.token = token}, owner);
        return token;
    }
    // The function stays until it is removed by its token: for those that hold nothing that can end.
    HandlerToken Add(std::function<void(Args...)> function) { return Add(nullptr, std::move(function)); }

    using EventBase::Remove;
    // The most recent equal handler goes; removing an absent one does nothing.
    template <class T, class Base, class R>
    void Remove(T* object, R (Base::*function)(Args...)) {
        RemoveLatest(KeyOf(object, function));
    }

    void Raise(Args... args) const { Prepare().RaiseWith(nullptr, args...); }
    // Raises it later and elsewhere; does nothing once the event is gone.
    std::function<void(Args...)> Weak() const {
        return [list = std::weak_ptr<HandlerList>(_list)](Args... args) { Prepared(list).RaiseWith(nullptr, args...); };
    }
    // Raises with each handler guarded: `onError` is called inside the catch block, and the raise goes on.
    void RaiseGuarded(void (*onError)(), Args... args) const { Prepare().RaiseWith(onError, args...); }
    // The same from the last subscriber to the first.
    void RaiseGuardedBackwards(void (*onError)(), Args... args) const {
        Prepared handlers = Prepare();
        for (size_t i = handlers.Count(); i-- > 0;) handlers.Call(i, onError, args...);
    }

    // The handlers as they are now, to be called later: for owners that settle under a lock of their own who is called.
    class Prepared : Snapshot {
    public:
        void Raise(Args... args) const { RaiseWith(nullptr, args...); }
        void RaiseGuarded(void (*onError)(), Args... args) const { RaiseWith(onError, args...); }

    private:
        friend class Event;
        explicit Prepared(const auto& list) : Snapshot(list) {}
        void RaiseWith(void (*onError)(), Args&... args) const {
            for (size_t i = 0; i < Count(); i++) Call(i, onError, args...);
        }
        void Call(size_t index, void (*onError)(), Args&... args) const {
            const auto* handler = static_cast<const Callable*>(At(index));
            if (!handler) return;
            if (!onError) return handler->Call(args...);
            try {
                handler->Call(args...);
            } catch (...) {
                onError();
            }
        }
    };
    Prepared Prepare() const { return Prepared(_list); }

private:
    struct Callable : Handler {
        virtual void Call(Args&... args) const = 0;
    };
    template <class Base, class R>
    struct Member final : Callable {
        Member(Base* object, R (Base::*function)(Args...)) : object(object), function(function) {}
        void Call(Args&... args) const override { (object->*function)(args...); }
        Base* object;
        R (Base::*function)(Args...);
    };
    struct Function final : Callable {
        explicit Function(std::function<void(Args...)> function) : function(std::move(function)) {}
        void Call(Args&... args) const override { function(args...); }
        std::function<void(Args...)> function;
    };
};

}  // namespace Engine
