#pragma once
#include <algorithm>
#include <mutex>
#include <utility>
#include <vector>

namespace Vantor::Cubora {

// Counts by key, in the order in which the keys were first counted. Any thread.
template <class Key>
class Tally {
public:
    using Counts = std::vector<std::pair<Key, int>>;

    // Returns the key's new count.
    int Add(const Key& key, int amount = 1) {
        std::lock_guard lock(_lock);
        auto entry = std::ranges::find(_counts, key, &Counts::value_type::first);
        if (entry == _counts.end()) return _counts.emplace_back(key, amount).second;
        return entry->second += amount;
    }

    // The counts that aren't 0; all are 0 afterwards.
    Counts Take() {
        std::lock_guard lock(_lock);
        Counts taken;
        for (auto& [key, count] : _counts) {
            if (count != 0) taken.emplace_back(key, std::exchange(count, 0));
        }
        return taken;
    }
    void Reset() { Take(); }

private:
    std::mutex _lock;
    Counts _counts;
};

}  // namespace Vantor::Cubora
