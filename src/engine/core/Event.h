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
class HandlerListBase {
public:
    virtual ~HandlerListBase() = default;
    virtual void RemoveAllOf(const void* owner) = 0;
};

// Drops all of an object's subscriptions when it dies. Objects that listen to events raised on other threads must
// outlive the raise all the same.
class Subscriber {
public:
    Subscriber() = default;
    Subscriber(const Subscriber&) {}
    Subscriber& operator=(const Subscriber&) { return *this; }
    ~Subscriber() { DropSubscriptions(); }
    void DropSubscriptions();
    void NoteSubscription(const std::shared_ptr<HandlerListBase>& list);

private:
    std::mutex _mutex;
    std::vector<std::weak_ptr<HandlerListBase>> _lists;
};

// Who to remove again: a number for functions; objects are removed by object and member function.
using HandlerToken = uint64_t;
HandlerToken NewHandlerToken();

// A list of handlers. A raise walks a snapshot, in the order of subscribing, and skips what was removed meanwhile.
// Adding, removing and raising are safe from any thread. An exception ends the raise and reaches the raiser.
template <class... Args>
class Event {
public:
    Event() : _list(std::make_shared<List>()) {}
    Event(const Event&) : Event() {}  // handlers stay with their event
    Event& operator=(const Event&) { return *this; }

    template <class T, class Base, class R>
    void Add(T* object, R (Base::*function)(Args...)) {
        const void* subscriber = nullptr;
        if constexpr (std::is_base_of_v<Subscriber, T>) subscriber = static_cast<Subscriber*>(object);
        _list->Add({Identity(object), subscriber, Bytes(function), 0, [object, function](Args... args) {
                        (static_cast<Base*>(object)->*function)(static_cast<Args>(args)...);
                    }});
        if constexpr (std::is_base_of_v<Subscriber, T>) static_cast<Subscriber*>(object)->NoteSubscription(_list);
    }
    // The function goes when its owner does, or through RemoveAllOf(owner).
    HandlerToken Add(Subscriber* owner, std::function<void(Args...)> function) {
        HandlerToken token = NewHandlerToken();
        _list->Add({nullptr, owner, {}, token, std::move(function)});
        owner->NoteSubscription(_list);
        return token;
    }
    // The function stays until it is removed by its token: for those that hold nothing that can end.
    HandlerToken Add(std::function<void(Args...)> function) {
        HandlerToken token = NewHandlerToken();
        _list->Add({nullptr, nullptr, {}, token, std::move(function)});
        return token;
    }
    // The most recent equal handler goes; removing an absent one does nothing.
    template <class T, class Base, class R>
    void Remove(T* object, R (Base::*function)(Args...)) {
        _list->Remove(Identity(object), Bytes(function), 0);
    }
    void Remove(HandlerToken token) { _list->Remove(nullptr, {}, token); }
    template <class T>
    void RemoveAllOf(const T* object) {
        _list->RemoveAllOf(Identity(object));
        if constexpr (std::is_base_of_v<Subscriber, T>) _list->RemoveAllOf(static_cast<const Subscriber*>(object));
    }
    void Clear() { _list->Clear(); }

    bool Empty() const { return Count() == 0; }
    size_t Count() const {
        std::lock_guard lock(_list->mutex);
        return _list->handlers->all.size();
    }

    void Raise(Args... args) const { Prepare().RaiseWith(nullptr, args...); }
    // Raises it later and elsewhere; does nothing once the event is gone.
    std::function<void(Args...)> Weak() const {
        return [list = std::weak_ptr<List>(_list)](Args... args) {
            if (auto alive = list.lock()) Prepared(std::move(alive)).RaiseWith(nullptr, args...);
        };
    }
    // Raises with each handler guarded: `onError` is called inside the catch block, and the raise goes on.
    void RaiseGuarded(void (*onError)(), Args... args) const { Prepare().RaiseWith(onError, args...); }
    // The same from the last subscriber to the first.
    void RaiseGuardedBackwards(void (*onError)(), Args... args) const {
        Prepared handlers = Prepare();
        for (size_t i = handlers._handlers->all.size(); i-- > 0;) handlers.Call(i, onError, args...);
    }

private:
    struct Method {
        unsigned char bytes[2 * sizeof(void*)] = {};
        bool operator==(const Method& other) const { return !std::memcmp(bytes, other.bytes, sizeof bytes); }
    };
    struct Handler {
        const void* object;
        const void* subscriber;
        Method method;
        HandlerToken token;
        std::function<void(Args...)> call;
        std::atomic<bool> removed{false};
        Handler(const void* object, const void* subscriber, Method method, HandlerToken token,
                std::function<void(Args...)> call)
            : object(object), subscriber(subscriber), method(method), token(token), call(std::move(call)) {}
        Handler(Handler&& o) : Handler(o.object, o.subscriber, o.method, o.token, std::move(o.call)) {}
    };
    struct Handlers {
        std::vector<std::shared_ptr<Handler>> all;
        int raises = 0;  // that walk it right now; only a list at rest is changed in place
    };

    struct List : HandlerListBase {
        mutable std::mutex mutex;
        std::shared_ptr<Handlers> handlers = std::make_shared<Handlers>();

        void Add(Handler handler) {
            auto added = std::make_shared<Handler>(std::move(handler));
            std::lock_guard lock(mutex);
            if (handlers->raises) {
                auto copy = std::make_shared<Handlers>();
                copy->all = handlers->all;
                handlers = std::move(copy);
            }
            handlers->all.push_back(std::move(added));
        }
        void Remove(const void* object, Method method, HandlerToken token) {
            RemoveWhere(true,
                        [&](const Handler& h) { return h.object == object && h.method == method && h.token == token; });
        }
        void RemoveAllOf(const void* object) override {
            RemoveWhere(false, [&](const Handler& h) { return h.object == object || h.subscriber == object; });
        }
        void Clear() {
            RemoveWhere(false, [](const Handler&) { return true; });
        }
        template <class Matches>
        void RemoveWhere(bool onlyOne, Matches matches) {
            std::vector<std::shared_ptr<Handler>> gone;  // freed after the lock: a handler may own anything
            std::lock_guard lock(mutex);
            for (size_t i = handlers->all.size(); i-- > 0 && !(onlyOne && !gone.empty());) {
                if (!matches(*handlers->all[i])) continue;
                if (handlers->raises) {
                    auto copy = std::make_shared<Handlers>();
                    copy->all = handlers->all;
                    handlers = std::move(copy);
                }
                auto place = handlers->all.begin() + static_cast<ptrdiff_t>(i);
                (*place)->removed.store(true, std::memory_order_release);
                gone.push_back(std::move(*place));
                handlers->all.erase(place);
            }
        }
    };

public:
    // The handlers as they are now, to be called later: for owners that settle under a lock of their own who is called.
    class Prepared {
    public:
        explicit Prepared(std::shared_ptr<List> list) : _list(std::move(list)) {
            std::lock_guard lock(_list->mutex);
            _handlers = _list->handlers;
            _handlers->raises++;
        }
        Prepared(const Prepared&) = delete;
        ~Prepared() {
            std::lock_guard lock(_list->mutex);
            _handlers->raises--;
        }
        void Raise(Args... args) const { RaiseWith(nullptr, args...); }
        void RaiseGuarded(void (*onError)(), Args... args) const { RaiseWith(onError, args...); }

    private:
        friend class Event;
        void RaiseWith(void (*onError)(), Args&... args) const {
            for (size_t i = 0; i < _handlers->all.size(); i++) Call(i, onError, args...);
        }
        void Call(size_t index, void (*onError)(), Args&... args) const {
            const Handler& handler = *_handlers->all[index];
            if (handler.removed.load(std::memory_order_acquire)) return;
            if (!onError) return handler.call(args...);
            try {
                handler.call(args...);
            } catch (...) {
                onError();
            }
        }
        std::shared_ptr<List> _list;  // a handler may destroy the event
        std::shared_ptr<Handlers> _handlers;
    };
    Prepared Prepare() const { return Prepared(_list); }

private:
    template <class T>
    static const void* Identity(const T* object) {
        if constexpr (std::is_polymorphic_v<T>) {
            return dynamic_cast<const void*>(object);
        } else {
            return object;
        }
    }
    template <class Function>
    static Method Bytes(Function function) {
        static_assert(sizeof function <= sizeof(Method));
        Method method;
        std::memcpy(method.bytes, &function, sizeof function);
        return method;
    }

    std::shared_ptr<List> _list;
};

}  // namespace Engine
