#pragma once
#include <cstdint>
#include <mutex>
#include <string>
#include <type_traits>

#include "engine/core/Event.h"
#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

// An unsigned number as the store keeps it: with its top bit flipped, so that the order stays.
namespace PrefsManagerExtentions {
constexpr int32_t ToInt(uint32_t value) {
    return static_cast<int32_t>(value ^ 0x8000'0000u);
}
constexpr uint32_t ToUint(int32_t value) {
    return static_cast<uint32_t>(value) ^ 0x8000'0000u;
}
}  // namespace PrefsManagerExtentions

// How a value lies in the engine's store. Read is handed the default, and leaves it for what can't be read.
struct PrefStore {
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static void Save();
    static void Read(const std::string& key, bool& value);
    static void Read(const std::string& key, int32_t& value);
    static void Read(const std::string& key, uint32_t& value);
    static void Read(const std::string& key, float& value);
    static void Read(const std::string& key, std::string& value);
    static void Write(const std::string& key, bool value);
    static void Write(const std::string& key, int32_t value);
    static void Write(const std::string& key, uint32_t value);  // spare
    static void Write(const std::string& key, float value);
    static void Write(const std::string& key, const std::string& value);
};

// Units of 100 ns since the year 1, as a text to the second.
struct DatePrefStore : PrefStore {
    static void Read(const std::string& key, int64_t& value);
    static void Write(const std::string& key, int64_t value);
};

// One kept value, read once. Any thread gets and sets it; it's stored, and ValueChanged is raised, on the main thread.
template <class T, class Form = PrefStore>
class PrefComponent {
public:
    PrefComponent(std::string key, T defaultValue)
        : _key(std::move(key)), _default(std::move(defaultValue)), _cache(_default), _saved(Form::Has(_key)) {
        Form::Read(_key, _cache);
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
    void Increment() requires std::is_same_v<T, int32_t> || std::is_same_v<T, uint32_t> {
        Set(static_cast<T>(static_cast<uint32_t>(Get()) + 1));
    }

    // Back to the default; tells nobody.
    void Delete() {
        Form::Delete(_key);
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
        Form::Write(_key, value);  // on the disk at the end of the frame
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
using UintPrefComponent = PrefComponent<uint32_t>;
using FloatPrefComponent = PrefComponent<float>;
using StringPrefComponent = PrefComponent<std::string>;
using DatePrefComponent = PrefComponent<int64_t, DatePrefStore>;

}  // namespace Vantor::Cubora
