/*
 * Copies arrays into byte buffers and back with memcpy, after a check of the bounds. The bytes
 * follow the layout of the element types in memory, so a change to BlockData or LightData also
 * changes what such bytes mean.
 */
#pragma once
#include <cstring>
#include <span>

#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"

// Arrays as the bytes that they are in memory, and back. Offsets and lengths count bytes; what doesn't fit throws
// std::out_of_range before anything is copied.
namespace Vantor::Cubora::UnsafeSerializerExtensions {
using namespace Orbweave;

constexpr size_t GetBlocksArraySize(size_t count) {
    return count * sizeof(BlockData);
}
constexpr size_t GetLightsArraySize(size_t count) {
    return count * sizeof(LightData);
}

void ValidateCopyFromArray(std::span<const uint8_t> destination, size_t destOffset, size_t length);
void ValidateCopyToArray(std::span<const uint8_t> source, size_t destinationBytes, size_t sourceOffset, size_t length);

// Copies the whole source; the offset counts bytes, not elements. An empty source skips memcpy,
// which must not get a null pointer even for length 0, but its offset is still checked.
template <class T>
void CopyFrom(std::span<const T> source, std::span<uint8_t> destination, size_t destOffset) {
    ValidateCopyFromArray(destination, destOffset, source.size_bytes());
    if (!source.empty()) std::memcpy(destination.data() + destOffset, source.data(), source.size_bytes());
}
// Naming the type here lets callers pass a vector or an array, from which the template couldn't
// deduce T.
inline constexpr auto CopyFromBlocksArray = CopyFrom<BlockData>;
inline constexpr auto CopyFromLightsArray = CopyFrom<LightData>;  // spare
inline constexpr auto CopyFromInt16Array = CopyFrom<int16_t>;     // spare
inline constexpr auto CopyFromInt32ToArray = CopyFrom<int32_t>;   // spare

// Copies `length` bytes, which may be fewer than the destination holds; the rest of it stays as it
// was. A length that isn't a multiple of sizeof(T) would leave the last element half overwritten.
template <class T>
void CopyArrayTo(std::span<const uint8_t> source, std::span<T> destination, size_t sourceOffset, size_t length) {
    ValidateCopyToArray(source, destination.size_bytes(), sourceOffset, length);
    if (length) std::memcpy(static_cast<void*>(destination.data()), source.data() + sourceOffset, length);
}
inline constexpr auto CopyArrayToBlocks = CopyArrayTo<BlockData>;  // spare
inline constexpr auto CopyArrayToLights = CopyArrayTo<LightData>;
inline constexpr auto CopyArrayToInt16 = CopyArrayTo<int16_t>;  // spare
inline constexpr auto CopyArrayToInt32 = CopyArrayTo<int32_t>;  // spare

}  // namespace Vantor::Cubora::UnsafeSerializerExtensions
