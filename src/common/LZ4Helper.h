#pragma once
#include <cstdint>
#include <iosfwd>
#include <span>
#include <vector>

namespace Vantor::Cubora {

// Raw LZ4 blocks. Any thread.
class LZ4Helper {
public:
    // The room that the worst input needs.
    static constexpr int MaximumOutput(int length) { return length + length / 255 + 16; }
    // Writes one block into `buffer` from `offset` on and returns its length. Throws when the room doesn't do.
    static int EncodeBytes(std::span<uint8_t> buffer, int offset, std::span<const uint8_t> inputBytes);
    // Expands the block at `buffer[offset]` to exactly the size of `outputBytes`. Returns the bytes consumed; throws on
    // damaged blocks.
    static int DecodeBytes(std::span<const uint8_t> buffer, int offset, int inputBytesLength,
                           std::span<uint8_t> outputBytes);
    // The rest of the input, as it is.
    static void CopyStream(std::istream& input, std::ostream& output);  // spare

    // The content of a file that older versions wrote in chunks: each its flags (1: compressed), its length, when
    // compressed the length of its block, and the bytes; the numbers in groups of 7 bits, the least significant first.
    // Throws on damaged files, and when the content would be longer than `limit`.
    static std::vector<uint8_t> DecodeChunks(std::span<const uint8_t> file, size_t limit = 256u << 20);
};

}  // namespace Vantor::Cubora
