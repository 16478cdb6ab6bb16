#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <map>

namespace Vantor::Cubora {

// Finds values by keys, and removes either by the other. What a key or a value was paired with before stays behind.
template <class Key, class Value>
class TwoWayDictionary {
public:
    void Update(const Key& key, const Value& value) {
        _direct.insert_or_assign(key, value);
        _inverse.insert_or_assign(value, key);
    }
    const Value* TryGetValue(const Key& key) const {
        const auto found = _direct.find(key);
        return found == _direct.end() ? nullptr : &found->second;
    }
    void RemoveKey(const Key& key) { Remove(_direct, _inverse, key); }
    void RemoveValue(const Value& value) { Remove(_inverse, _direct, value); }

private:
    static void Remove(auto& from, auto& other, const auto& key) {
        const auto found = from.find(key);
        if (found == from.end()) return;
        other.erase(found->second);
        from.erase(found);
    }

    std::map<Key, Value> _direct;
    std::map<Value, Key> _inverse;
};

}  // namespace Vantor::Cubora
