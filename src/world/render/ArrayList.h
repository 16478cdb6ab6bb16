#pragma once
#include <span>
#include <utility>
#include <vector>

#include "common/pools/IPoolable.h"

namespace Vantor::Cubora {

// A list whose elements are written in bulk: SetCount makes room, GetArray is where they go. What it held before stays
// until it is overwritten.
template <class T>
class ArrayList : public Pool::IConditionalObject {
public:
    explicit ArrayList(int capacity = 0) : _storage(size_t(capacity)) {}

    int Count() const { return _count; }
    int Capacity() const { return static_cast<int>(_storage.size()); }
    // Grows with some room to spare; that moves the array.
    void SetCount(int count) {
        if (Capacity() < count) ResizeArray(int(count * 1.2));
        _count = count;
    }
    void ResizeArray(int capacity) {
        _storage.reserve(size_t(capacity));  // exactly
        _storage.resize(size_t(capacity));
    }
    void Add(const T& value) {
        SetCount(_count + 1);
        _storage[size_t(_count - 1)] = value;
    }
    void Clear() { _count = 0; }
    // The elements, in memory that holds no more than them.
    std::vector<T> Take() {
        _storage.resize(size_t(std::exchange(_count, 0)));
        _storage.shrink_to_fit();
        return std::exchange(_storage, {});
    }

    T* GetArray() { return _storage.data(); }
    // The elements, as the engine's meshes take them.
    std::span<const T> GetList() const { return {_storage.data(), size_t(_count)}; }

    // Lists of numbers and of positions have pools; they go back there.
    void Dispose();
    int GetConditionalValue() const override { return Capacity(); }

private:
    std::vector<T> _storage;
    int _count = 0;
};

}  // namespace Vantor::Cubora
