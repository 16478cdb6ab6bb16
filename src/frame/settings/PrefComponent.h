#pragma once
#include <cstdint>
#include <mutex>
#include <string>
#include <type_traits>

#include "common/ThreadProcessorExtentions.h"
#include "engine/core/Event.h"

namespace Vantor::Cubora {

// How a value lies in the engine's store. What can't be read gives the default.
namespace PrefStore {
bool Has(const std::string& key);
void Delete(const std::string& key);
void Save();
void Read(const std::string& key, bool& value);
void Read(const std::string& key, int32_t& value);
void Read(const std::string& key, float& value);
void Read(const std::string& key, std::string& value);
void Read(const std::string& key, int64_t& value);
void Write(const std::string& key, bool value);
void Write(const std::string& key, int32_t value);
void Write(const std::string& key, float value);
void Write(const std::string& key, const std::string& value);
void Write(const std::string& key, int64_t value);
}  // namespace PrefStore

// One kept value, read once. Any thread gets and sets it; it's stored, and ValueChanged is raised, on the main thread.
template <class T>
class PrefComponent {
public:
    PrefComponent(std::string key, T defaultValue)
        : _key(std::move(key)), _default(std::move(defaultValue)), _cache(_default), _saved(PrefStore::Has(_key)) {
        PrefStore::Read(_key, _cache);
    }

    Engine::Event<T> ValueChanged;

    T Get() const {
        std::lock_guard lock(_lock);
        return _cache;
    }
    void Set(T value) {
        {
            std::lock_guard lock(_lock);
            _cache = std::move(value);
        }
        InvokeInMainThread([this] { Store(); });
    }
    void Increment() requires std::is_same_v<T, int32_t> {
        Set(static_cast<int32_t>(static_cast<uint32_t>(Get()) + 1));
    }

    // Back to the default; tells nobody.
    void Delete() {
        PrefStore::Delete(_key);
        std::lock_guard lock(_lock);
        _cache = _default;
        _saved = false;
    }
    // Whether the store holds a value.
    bool HasKey() const {
        std::lock_guard lock(_lock);
        return _saved;
    }
    const std::string& GetKey() const { return _key; }
    const T& GetDefault() const { return _default; }

private:
    void Store() {
        T value = Get();
        PrefStore::Write(_key, value);
        PrefStore::Save();
        {
            std::lock_guard lock(_lock);
            _saved = true;
        }
        ValueChanged.Raise(value);
    }

    const std::string _key;
    const T _default;
    mutable std::mutex _lock;
    T _cache;
    bool _saved;
};

using BoolPrefComponent = PrefComponent<bool>;
using IntPrefComponent = PrefComponent<int32_t>;
using FloatPrefComponent = PrefComponent<float>;
using StringPrefComponent = PrefComponent<std::string>;
// In units of 100 ns since the year 1, kept as a text to the second.
using DatePrefComponent = PrefComponent<int64_t>;

}  // namespace Vantor::Cubora
