#pragma once

#include <deque>
#include <mutex>
#include <optional>

#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

// First in, first out, between any number of threads.
template <class T>
class ThreadSafeQueue {
public:
    int32_t Count() const {
        std::lock_guard lock(_lock);
        return static_cast<int32_t>(_queue.size());
    }

    void Enqueue(T element) {
        std::lock_guard lock(_lock);
        _queue.push_back(std::move(element));
    }

    // Throws InvalidOperationError when there is nothing; whoever has rivals calls TryDequeue.
    T Dequeue() {
        std::optional<T> element = Take();
        if (!element) throw InvalidOperationError("Queue empty.");
        return std::move(*element);
    }

    // False when there is nothing; the element is then an empty one.
    bool TryDequeue(T& element) {
        std::optional<T> taken = Take();
        element = taken ? std::move(*taken) : T();
        return taken.has_value();
    }

    // Like TryDequeue, but leaves the element in the queue.
    bool TryPeek(T& element) const {
        std::lock_guard lock(_lock);
        element = _queue.empty() ? T() : _queue.front();
        return !_queue.empty();
    }

    void Clear() {
        std::deque<T> dropped;  // destroyed after the lock is released
        std::lock_guard lock(_lock);
        _queue.swap(dropped);
    }

private:
    std::optional<T> Take() {
        std::lock_guard lock(_lock);
        if (_queue.empty()) return std::nullopt;
        std::optional<T> element(std::move(_queue.front()));
        _queue.pop_front();
        return element;
    }

    mutable std::mutex _lock;
    std::deque<T> _queue;
};

}  // namespace Vantor::Orbweave
