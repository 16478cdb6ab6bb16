#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

// Objects by name, without keeping any of them alive. One thread.
template <class T>
class WeakRefCache {
public:
    using Value = std::shared_ptr<T>;

    // Throws for a key that is there.
    void Add(const std::string& key, const Value& value) {
        if (!_cache.emplace(key, value).second) throw std::invalid_argument("The key is in the cache already: " + key);
    }
    void Set(const std::string& key, const Value& value) { _cache[key] = value; }
    bool Remove(const std::string& key) { return _cache.erase(key) > 0; }
    // Only where the key means that very object.
    bool Remove(const std::string& key, const Value& value) { return Contains(key, value) && Remove(key); }
    void Clear() { _cache.clear(); }

    // Null without a living object. Whoever asks for a key whose object is gone drops the key.
    Value TryGetValue(const std::string& key) {
        const auto found = _cache.find(key);
        if (found == _cache.end()) return nullptr;
        if (Value value = found->second.lock()) return value;
        _cache.erase(found);
        DebugVantor::LogError("Isnt alive anymore.");
        return nullptr;
    }
    Value operator[](const std::string& key) {
        if (Value value = TryGetValue(key)) return value;
        throw std::out_of_range("The key isn't in the cache: " + key);
    }
    bool ContainsKey(const std::string& key) { return TryGetValue(key) != nullptr; }
    bool Contains(const std::string& key, const Value& value) { return value && TryGetValue(key) == value; }

    // Of the objects that live.
    std::map<std::string, Value> Entries() const {
        std::map<std::string, Value> alive;
        for (const auto& [key, weak] : _cache)
            if (Value value = weak.lock()) alive.emplace(key, std::move(value));
        return alive;
    }
    std::vector<std::string> Keys() const {
        std::vector<std::string> keys;
        for (const auto& [key, value] : Entries()) keys.push_back(key);
        return keys;
    }
    std::vector<Value> Values() const {
        std::vector<Value> values;
        for (const auto& [key, value] : Entries()) values.push_back(value);
        return values;
    }
    int Count() const { return static_cast<int>(Entries().size()); }

private:
    std::map<std::string, std::weak_ptr<T>> _cache;
};

}  // namespace Vantor::Cubora
