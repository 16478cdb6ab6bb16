#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <cstdint>
#include <functional>

namespace Vantor::Cubora {

// A value and the time it had it.
template <class T>
struct TimestampObject {
    const int64_t Timestamp;
    const T Obj;

    bool operator==(const TimestampObject&) const = default;
    int32_t GetHashCode() const {
        const auto time = static_cast<uint64_t>(Timestamp);
        return static_cast<int32_t>(std::hash<T>()(Obj) ^ (time ^ time >> 32) * 397);
    }
};

}  // namespace Vantor::Cubora
