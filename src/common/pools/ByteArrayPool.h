#pragma once
#include "common/pools/ByteArray.h"
#include "common/pools/PoolBase.h"

namespace Vantor::Cubora {

// Buffers of every length. It keeps all that come back.
class ByteArrayPool : public Pool::PoolBase {
public:
    // `defaultLength` serves requests for a negative size.
    ByteArrayPool(int startCapacity, int defaultLength);
    // The oldest idle buffer that is long enough, else a new one of just that length.
    ByteArray* Get(int size);
};

}  // namespace Vantor::Cubora
