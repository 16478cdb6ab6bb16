#pragma once
#include <algorithm>
#include <mutex>
#include <vector>

namespace Vantor::Cubora {

// What lies or moves in a column. Any thread; whoever walks it walks a copy.
template <class T>
class VantorList {
public:
    int Count() const {
        std::lock_guard lock(_lock);
        return static_cast<int>(_items.size());
    }
    bool Contains(const T& item) const {
        std::lock_guard lock(_lock);
        return std::find(_items.begin(), _items.end(), item) != _items.end();
    }
    std::vector<T> Items() const {
        std::lock_guard lock(_lock);
        return _items;
    }
    // False when the item is listed already.
    bool Add(T item) {
        std::lock_guard lock(_lock);
        if (std::find(_items.begin(), _items.end(), item) != _items.end()) return false;
        _items.push_back(std::move(item));
        return true;
    }
    bool Remove(const T& item) {
        std::lock_guard lock(_lock);
        auto found = std::find(_items.begin(), _items.end(), item);
        if (found == _items.end()) return false;
        _items.erase(found);
        return true;
    }
    // Empties the list and returns what was in it.
    std::vector<T> Clear() {
        std::lock_guard lock(_lock);
        return std::exchange(_items, {});
    }

private:
    mutable std::mutex _lock;
    std::vector<T> _items;
};

}  // namespace Vantor::Cubora
