#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <unordered_map>

namespace Vantor::Cubora {

// Values by two keys. `table[first][second]` makes the inner table when it is missing; the questions below never do.
template <class Key1, class Key2, class Value>
class MultiKeyDictionary : public std::unordered_map<Key1, std::unordered_map<Key2, Value>> {
public:
    // Null without it.
    const Value* TryGetValue(const Key1& key1, const Key2& key2) const {
        const auto inner = this->find(key1);
        if (inner == this->end()) return nullptr;
        const auto found = inner->second.find(key2);
        return found == inner->second.end() ? nullptr : &found->second;
    }
    bool ContainsKey(const Key1& key1, const Key2& key2) const { return TryGetValue(key1, key2) != nullptr; }
};

}  // namespace Vantor::Cubora
