/*
 * Checks the bounds of the copies in the header and throws before a byte is moved.
 */
#include "world/persistence/UnsafeSerializerExtensions.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora::UnsafeSerializerExtensions {

constexpr const char* NoRoom = "destination: Not enough size for copying data";

static bool Holds(size_t size, size_t offset, size_t length) {
    // The offset is tested first because the subtraction is unsigned: with size 10 and offset 12
    // it would wrap to a huge number and let any length pass. Adding offset and length instead
    // could overflow.
    return offset <= size && length <= size - offset;
}

void ValidateCopyFromArray(std::span<const uint8_t> destination, size_t destOffset, size_t length) {
    if (Holds(destination.size(), destOffset, length)) return;
    DebugVantor::LogError(fmt::format("{0} - {1} < {2}", destination.size(), destOffset, length));
    throw std::out_of_range(NoRoom);
}

void ValidateCopyToArray(std::span<const uint8_t> source, size_t destinationBytes, size_t sourceOffset, size_t length) {
    if (!Holds(source.size(), sourceOffset, length)) throw std::out_of_range("source: Not enough size of source array");
    if (destinationBytes < length) throw std::out_of_range(NoRoom);
}

}  // namespace Vantor::Cubora::UnsafeSerializerExtensions
