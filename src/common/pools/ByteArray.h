#pragma once
#include <cstdint>
#include <vector>

#include "common/pools/PoolBase.h"

namespace Vantor::Cubora {

// A buffer for records on their way to or from the disk. `Array` may be longer than asked for, and still holds what its
// last user left in it.
class ByteArray : public Pool::IPoolable {
public:
    explicit ByteArray(size_t length) : Array(length) {}
    std::vector<uint8_t> Array;
    size_t Length() const { return Array.size(); }
    void Clear() { Array = {}; }
};

// Hands out the oldest idle buffer that is long enough, else a new one of just that length.
class ByteArrayPool : public Pool::PoolBase {
public:
    ByteArrayPool(int defaultLength, int maxCapacity, bool overflowEnabled);
    ByteArray* Get(int size) {
        auto fits = [&](const IPoolable& idle) {
            return static_cast<int64_t>(static_cast<const ByteArray&>(idle).Length()) >= size;
        };
        return static_cast<ByteArray*>(GetFirst(fits, size));
    }

private:
    using IPoolable = Pool::IPoolable;
};

}  // namespace Vantor::Cubora
