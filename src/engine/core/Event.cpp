/*
 * Keeps the handlers of events so that threads may add and remove them while an event is being
 * raised. A raise takes a Snapshot, which holds the current list and counts itself in `raises`; a
 * change during that time goes into a fresh copy of the list. Subscribers remember weakly the
 * lists they are in and leave them when they are destroyed, so either side may go first.
 */
#include "engine/core/Event.h"

namespace Engine {

HandlerToken NewHandlerToken() {
    // The first token is 1, which leaves 0 for none.
    static std::atomic<HandlerToken> next{0};
    return ++next;
}

EventBase::Handler::~Handler() = default;

struct EventBase::Handlers {
    std::vector<std::shared_ptr<Handler>> all;
    int raises = 0;  // that walk it right now
};

struct HandlerList {
    using Handler = EventBase::Handler;
    using Handlers = EventBase::Handlers;

    std::mutex mutex;
    std::shared_ptr<Handlers> handlers = std::make_shared<Handlers>();

    // Under the lock. Only a list at rest is changed in place.
    std::vector<std::shared_ptr<Handler>>& ToChange() {
        // The copy starts with no raises and becomes the current list, so further changes go
        // straight into it. Snapshots keep the old one alive until they are done.
        if (handlers->raises) handlers = std::make_shared<Handlers>(Handlers{handlers->all});
        return handlers->all;
    }
    // From the latest on.
    template <class Matches>
    void Remove(size_t most, Matches matches) {
        std::vector<std::shared_ptr<Handler>> gone;  // freed after the lock: a handler may own anything
        std::lock_guard lock(mutex);
        // Walks backwards, so erasing never shifts what is still to be visited. With handlers A,
        // B, A and `most` at 1, the last A goes.
        for (size_t i = handlers->all.size(); i-- > 0 && gone.size() < most;) {
            if (!matches(*handlers->all[i])) continue;
            auto& all = ToChange();
            // A running snapshot still has the handler in its old list; the flag makes At pass
            // over it.
            all[i]->removed.store(true, std::memory_order_release);
            gone.push_back(std::move(all[i]));
            all.erase(all.begin() + static_cast<ptrdiff_t>(i));
        }
    }
    void RemoveOwner(const void* owner) {
        Remove(SIZE_MAX, [&](const Handler& h) { return h.key.object == owner || h.subscriber == owner; });
    }
};

// --- Events

EventBase::EventBase() : _list(std::make_shared<HandlerList>()) {}
EventBase::~EventBase() = default;

void EventBase::Insert(Handler* handler, const Key& key, Subscriber* subscriber) {
    // Ownership is taken first, and key and subscriber are set before other threads can see the
    // handler.
    std::shared_ptr<Handler> added(handler);
    added->key = key;
    added->subscriber = subscriber;
    {
        std::lock_guard lock(_list->mutex);
        _list->ToChange().push_back(std::move(added));
    }
    // After the list's lock is released: the subscriber has a mutex of its own, and the two are
    // never held together.
    if (subscriber) subscriber->NoteSubscription(_list);
}

void EventBase::RemoveLatest(const Key& key) {
    _list->Remove(1, [&](const Handler& handler) { return handler.key == key; });
}

void EventBase::RemoveOwner(const void* owner) {
    _list->RemoveOwner(owner);
}

void EventBase::Clear() {
    _list->Remove(SIZE_MAX, [](const Handler&) { return true; });
}

size_t EventBase::Count() const {
    std::lock_guard lock(_list->mutex);
    return _list->handlers->all.size();
}

EventBase::Snapshot::Snapshot(const std::shared_ptr<HandlerList>& list) {
    if (!list) return;
    std::lock_guard lock(list->mutex);
    // The count is fixed here, so handlers added during a raise wait for the next one. An empty
    // list leaves _list null, and the destructor then has nothing to count down.
    _count = list->handlers->all.size();
    if (_count == 0) return;
    _list = list;
    _handlers = list->handlers;
    _handlers->raises++;
}

EventBase::Snapshot::Snapshot(const std::weak_ptr<HandlerList>& list) : Snapshot(list.lock()) {}

EventBase::Snapshot::~Snapshot() {
    if (!_list) return;
    std::lock_guard lock(_list->mutex);
    _handlers->raises--;
}

const EventBase::Handler* EventBase::Snapshot::At(size_t index) const {
    // Null stands for a handler removed since the snapshot was taken, so the caller has to check
    // each one.
    const Handler* handler = _handlers->all[index].get();
    return handler->removed.load(std::memory_order_acquire) ? nullptr : handler;
}

// --- Subscribers

Subscriber::Subscriber() = default;

Subscriber::~Subscriber() {
    DropSubscriptions();
}

void Subscriber::NoteSubscription(const std::shared_ptr<HandlerList>& list) {
    std::lock_guard lock(_mutex);
    // Lists of events that are gone are dropped here, so a long-lived subscriber doesn't gather
    // them. Each list is noted once, since RemoveOwner takes out all its handlers together.
    std::erase_if(_lists, [&](const auto& known) { return known.expired(); });
    for (const auto& known : _lists) {
        if (known.lock() == list) return;
    }
    _lists.push_back(list);
}

void Subscriber::DropSubscriptions() {
    std::vector<std::weak_ptr<HandlerList>> lists;
    {
        std::lock_guard lock(_mutex);
        // The lists are taken out under the lock and worked through after it, because RemoveOwner
        // locks each list and may free handlers.
        lists.swap(_lists);
    }
    for (const auto& known : lists) {
        if (auto list = known.lock()) list->RemoveOwner(this);
    }
}

}  // namespace Engine
