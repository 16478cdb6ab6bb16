#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <thread>
#include <utility>

namespace Vantor::Pool {

// Parks pooled objects that come back on a foreign thread until the thread that took them collects them. It owns none
// of them. Any thread.
template <class T>
class PoolBuffer {
public:
    explicit PoolBuffer(std::function<void(T*)> extractor) : _extractor(std::move(extractor)) {}

    // False when there is no need: the object was taken on the pool's thread or on none, or the extractor itself asks.
    bool InsertToBuffer(std::thread::id currentPoolId, T* object) {
        std::lock_guard lock(_lock);
        if (_extracting || object->PoolThread == std::thread::id() || object->PoolThread == currentPoolId) return false;
        _buffer[object->PoolThread].insert(object);
        return true;
    }

    // Hands the extractor what waits for that thread. When it throws, the rest is forgotten.
    void ExtractFromBuffer(std::thread::id id) {
        std::lock_guard lock(_lock);
        if (std::exchange(_extracting, true)) return;
        try {
            for (T* object : std::exchange(_buffer[id], {})) _extractor(object);
        } catch (...) {
            _extracting = false;
            throw;
        }
        _extracting = false;
    }

    void Dispose() {
        std::lock_guard lock(_lock);
        _buffer.clear();
    }

private:
    std::function<void(T*)> _extractor;
    std::recursive_mutex _lock;
    bool _extracting = false;  // only the thread that extracts ever finds it set
    std::map<std::thread::id, std::set<T*>> _buffer;
};

}  // namespace Vantor::Pool
