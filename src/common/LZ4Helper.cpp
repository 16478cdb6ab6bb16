/*
 * Packs and expands raw LZ4 blocks, and reads whole files made of chunks. A raw block records
 * neither its own length nor that of its content, so callers must keep both; DecodeChunks takes
 * them from each chunk's header and hands them to DecodeBytes. Failed coding and damaged input end
 * in std::runtime_error.
 */
#include "common/LZ4Helper.h"

#include <lz4.h>

#include "shared/coding/ByteConverter.h"

namespace Vantor::Cubora {

int LZ4Helper::EncodeBytes(std::span<uint8_t> buffer, int offset, std::span<const uint8_t> inputBytes) {
    // An offset past the end leaves an empty room, so the encoder fails and the call throws;
    // subspan itself never sees a bad offset.
    auto room =
        buffer.subspan(static_cast<size_t>(std::clamp<int64_t>(offset, 0, static_cast<int64_t>(buffer.size()))));
    int written =
        LZ4_compress_default(reinterpret_cast<const char*>(inputBytes.data()), reinterpret_cast<char*>(room.data()),
                             static_cast<int>(inputBytes.size()), static_cast<int>(room.size()));
    if (written <= 0) throw std::runtime_error("The buffer is too small for the compressed bytes");
    return written;
}

int LZ4Helper::DecodeBytes(std::span<const uint8_t> buffer, int offset, int inputBytesLength,
                           std::span<uint8_t> outputBytes) {
    // Both numbers are widened only after the sign tests, so the sum can't overflow an int.
    // Outside the buffer the result is -1, which matches no output size and throws below.
    bool inside = offset >= 0 && inputBytesLength >= 0 &&
                  static_cast<size_t>(offset) + static_cast<size_t>(inputBytesLength) <= buffer.size();
    int decoded = inside ? LZ4_decompress_safe(reinterpret_cast<const char*>(buffer.data()) + offset,
                                               reinterpret_cast<char*>(outputBytes.data()), inputBytesLength,
                                               static_cast<int>(outputBytes.size()))
                         : -1;
    if (decoded != static_cast<int>(outputBytes.size())) throw std::runtime_error("The compressed bytes are damaged");
    return inputBytesLength;
}

void LZ4Helper::CopyStream(std::istream& input, std::ostream& output) {
    uint8_t buffer[1024];
    Orbweave::ByteConverter::CopyStream(input, output, buffer);
}

std::vector<uint8_t> LZ4Helper::DecodeChunks(std::span<const uint8_t> file, size_t limit) {
    constexpr uint64_t Compressed = 1, KnownFlags = 3;
    constexpr int LongestNumber = 64;
    size_t at = 0;
    auto check = [](bool sound) {
        if (!sound) throw std::runtime_error("The compressed file is damaged");
    };
    auto number = [&] {
        uint64_t value = 0;
        for (int shift = 0; shift < LongestNumber; shift += 7) {
            check(at < file.size());
            const uint8_t group = file[at++];
            // The bytes 172, 2 give 44 + (2 << 7) = 300; a byte below 128 ends the number.
            value |= static_cast<uint64_t>(group & 127) << shift;
            if (group < 128) break;
        }
        return value;
    };
    std::vector<uint8_t> content;
    while (at < file.size()) {
        const uint64_t flags = number(), length = number();
        const bool compressed = flags & Compressed;
        check(!compressed || flags <= KnownFlags);
        const uint64_t stored = compressed ? number() : length;
        // Neither subtraction can wrap: `at` never passes the file's end, and this check keeps the
        // content within `limit`.
        check(stored <= length && stored <= file.size() - at && length <= limit - content.size());
        const auto block = file.subspan(at, stored);
        at += stored;
        const size_t start = content.size();
        if (!compressed) {
            content.insert(content.end(), block.begin(), block.end());
        } else if (length > 0) {
            // A block expands at most 255 times: longer claims are false, and would take memory.
            check(length / 255 <= stored);
            // DecodeBytes wants an output of exactly the expanded size, so the content grows
            // first.
            content.resize(start + length);
            DecodeBytes(block, 0, static_cast<int>(stored), std::span(content).subspan(start));
        }
    }
    return content;
}

}  // namespace Vantor::Cubora
