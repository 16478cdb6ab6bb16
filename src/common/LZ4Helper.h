#pragma once
#include <cstdint>
#include <span>

namespace Vantor::Cubora {

// Raw LZ4 blocks, without any framing. Any thread.
class LZ4Helper {
public:
    // The room that the worst input needs.
    static constexpr int MaximumOutput(int length) { return length + length / 255 + 16; }
    // Writes one block into `buffer` from `offset` on and returns its length. Throws when the room doesn't do.
    static int EncodeBytes(std::span<uint8_t> buffer, int offset, std::span<const uint8_t> inputBytes);
    // Expands the block at `buffer[offset]` to exactly the size of `outputBytes`. Returns the bytes consumed; throws on
    // damaged blocks.
    static int DecodeBytes(std::span<const uint8_t> buffer, int offset, int inputBytesLength, std::span<uint8_t> outputBytes);
};

}  // namespace Vantor::Cubora
