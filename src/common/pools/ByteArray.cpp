/*
 * Makes and deletes the byte buffers of a pool, whose constructor hands the creator to PoolBase.
 */
#include "common/pools/ByteArray.h"

namespace Vantor::Cubora {

namespace {
struct ByteArrayCreator : Pool::ObjectPoolActions {
    int defaultLength;
    explicit ByteArrayCreator(int length) : defaultLength(length) {}
    Pool::IPoolable* Creator(int length) override {
        // Only a negative length means the default; 0 gives an empty buffer.
        return new ByteArray(static_cast<size_t>(length < 0 ? defaultLength : length));
    }
    void Destroyer(Pool::IPoolable* object) override { delete static_cast<ByteArray*>(object); }
};
}  // namespace

ByteArrayPool::ByteArrayPool(int defaultLength, int maxCapacity, bool overflowEnabled)
    : PoolBase(maxCapacity, std::make_unique<ByteArrayCreator>(defaultLength), overflowEnabled) {}

}  // namespace Vantor::Cubora
