#include "native/NativePlugin.h"

// Packing isn't written yet: a plain copy.
namespace Vantor::NativePlugin {

uint32_t PackBlockData(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                       uint32_t length, uint8_t*) {
    std::memcpy(destination + destOffset, source + sourceOffset, length);
    return length;
}
uint32_t PackBytes(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                   uint32_t length, uint8_t* work) {
    return PackBlockData(source, sourceOffset, destination, destOffset, length, work);
}
int32_t UnpackBlockData(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                        int32_t destOffset, uint32_t destSize, uint8_t*) {
    if (sourceSize != destSize) return -1;
    std::memcpy(destination + destOffset, source + sourceOffset, sourceSize);
    return 0;
}
int32_t UnpackBytes(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                    int32_t destOffset, uint32_t destSize, uint8_t* work) {
    return UnpackBlockData(source, sourceOffset, sourceSize, destination, destOffset, destSize, work);
}

}  // namespace Vantor::NativePlugin
