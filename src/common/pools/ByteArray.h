#pragma once
#include <cstdint>
#include <vector>

#include "common/pools/IPoolable.h"

namespace Vantor::Cubora {

// A buffer for records on their way to or from the disk. `Array` may be longer than asked for, and still holds what its
// last user left in it.
class ByteArray : public Pool::IPoolable {
public:
    explicit ByteArray(size_t length) : Array(length) {}

    std::vector<uint8_t> Array;
    size_t Length() const { return Array.size(); }  // spare
    // Gives the memory back.
    void Clear() { Array = std::vector<uint8_t>(); }  // spare
    // By length: -1, 0 or 1.
    int CompareTo(const ByteArray& other) const { return (Length() > other.Length()) - (Length() < other.Length()); }
};

}  // namespace Vantor::Cubora
