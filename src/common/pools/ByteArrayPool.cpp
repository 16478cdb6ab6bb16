/*
 * Lends byte buffers by size, with a creator that makes a new one when the pool asks for it.
 */
#include "common/pools/ByteArrayPool.h"

namespace Vantor::Cubora {

namespace {

class ByteArrayCreator : public Pool::ObjectPoolActions {
public:
    explicit ByteArrayCreator(int length) : _length(length) {}
    Pool::IPoolable* Creator(int length) override {
        return new ByteArray(static_cast<size_t>(length < 0 ? _length : length));
    }
    void Destroyer(Pool::IPoolable* object) override { delete object; }

private:
    int _length;
};

}  // namespace

ByteArrayPool::ByteArrayPool(int startCapacity, int defaultLength)
    : PoolBase(startCapacity, startCapacity, std::make_unique<ByteArrayCreator>(defaultLength), true) {}

ByteArray* ByteArrayPool::Get(int size) {
    auto fits = [size](const Pool::IPoolable& idle) {
        // The signed size keeps this right for a negative request, which fits any idle buffer;
        // only a newly made one takes the default length.
        return std::ssize(static_cast<const ByteArray&>(idle).Array) >= size;
    };
    return static_cast<ByteArray*>(GetFirst(fits, size));
}

}  // namespace Vantor::Cubora
