#include "common/LZ4Helper.h"

#include <lz4.h>

namespace Vantor::Cubora {

int LZ4Helper::EncodeBytes(std::span<uint8_t> buffer, int offset, std::span<const uint8_t> inputBytes) {
    auto room = buffer.subspan(static_cast<size_t>(std::clamp<int64_t>(offset, 0, static_cast<int64_t>(buffer.size()))));
    int written = LZ4_compress_default(reinterpret_cast<const char*>(inputBytes.data()), reinterpret_cast<char*>(room.data()),
                                       static_cast<int>(inputBytes.size()), static_cast<int>(room.size()));
    if (written <= 0) throw std::runtime_error("The buffer is too small for the compressed bytes");
    return written;
}

int LZ4Helper::DecodeBytes(std::span<const uint8_t> buffer, int offset, int inputBytesLength, std::span<uint8_t> outputBytes) {
    bool inside = offset >= 0 && inputBytesLength >= 0 && static_cast<size_t>(offset) + static_cast<size_t>(inputBytesLength) <= buffer.size();
    int decoded = inside ? LZ4_decompress_safe(reinterpret_cast<const char*>(buffer.data()) + offset, reinterpret_cast<char*>(outputBytes.data()),
                                               inputBytesLength, static_cast<int>(outputBytes.size()))
                         : -1;
    if (decoded != static_cast<int>(outputBytes.size())) throw std::runtime_error("The compressed bytes are damaged");
    return inputBytesLength;
}

}  // namespace Vantor::Cubora
