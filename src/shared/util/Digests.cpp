/*
 * Computes SHA-256 over input that arrives in pieces of any size. BlockUpdate collects bytes until
 * 64 are together and hands each full block to Process, which mixes it into the running state.
 * DoFinal pads the rest, writes the state out and resets the object for the next digest. The
 * stream buffer at the end passes written characters to a digest, so that code writing to a stream
 * can be hashed without storing its output.
 */
#include "shared/util/Digests.h"

#include <bit>

#include "shared/coding/ByteConverter.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

namespace {

// One for each round, in this order; a changed entry would change the digests.
constexpr std::array<uint32_t, 64> RoundConstants = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2};

}  // namespace

// Reads exactly 64 bytes from block, so the caller must have that many.
void Sha256Digest::Process(const uint8_t* block) {
    std::array<uint32_t, 64> words;
    // SHA-256 takes its words high byte first, which FromByteArray has to deliver.
    for (size_t i = 0; i < 16; ++i)
        ByteConverter::FromByteArray({block, BlockSize}, static_cast<int32_t>(4 * i), words[i]);
    // Each further word builds on those 2, 7, 15 and 16 places back, so they are filled upwards.
    for (size_t i = 16; i < 64; ++i) {
        uint32_t early = words[i - 15], late = words[i - 2];
        words[i] = words[i - 16] + words[i - 7] + (std::rotr(early, 7) ^ std::rotr(early, 18) ^ early >> 3) +
                   (std::rotr(late, 17) ^ std::rotr(late, 19) ^ late >> 10);
    }
    // Works on copies; the old state is still needed for the sum at the end.
    auto [a, b, c, d, e, f, g, h] = _state;
    for (size_t i = 0; i < 64; ++i) {
        uint32_t first = h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) +
                         RoundConstants[i] + words[i];
        uint32_t second = (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
        // Moved from h backwards so that each value is read before it is overwritten.
        h = g;
        g = f;
        f = e;
        e = d + first;
        d = c;
        c = b;
        b = a;
        a = first + second;
    }
    std::array<uint32_t, 8> added = {a, b, c, d, e, f, g, h};
    for (size_t i = 0; i < 8; ++i) _state[i] += added[i];
}

void Sha256Digest::BlockUpdate(std::span<const uint8_t> bytes) {
    // Taken before _length grows, since it tells how much of _pending is in use.
    size_t filled = _length % BlockSize;
    _length += bytes.size();
    if (filled > 0) {
        size_t taken = std::min(bytes.size(), BlockSize - filled);
        std::copy_n(bytes.begin(), taken, _pending.begin() + filled);
        bytes = bytes.subspan(taken);
        // The block is still incomplete and waits for more. With 60 bytes pending and 10 new ones,
        // 4 complete it and the other 6 go on below.
        if (filled + taken < BlockSize) return;
        Process(_pending.data());
    }
    // Full blocks are hashed straight from the input, without a copy.
    for (; bytes.size() >= BlockSize; bytes = bytes.subspan(BlockSize)) Process(bytes.data());
    // Fewer than 64 bytes are left; _length tells the next call how many of them count.
    std::copy(bytes.begin(), bytes.end(), _pending.begin());
}

int32_t Sha256Digest::DoFinal(std::span<uint8_t> output, int32_t offset) {
    // The message length has to be noted before the padding, which BlockUpdate counts as well.
    uint64_t bits = _length * 8;
    size_t filled = _length % BlockSize;
    // The padding needs 1 byte for the marker and 8 for the length, so up to 55 pending bytes fit
    // one block. 3 pending bytes get 61 more; 56 get 72 and spill into a second block.
    std::vector<uint8_t> end((filled < 56 ? 64 : 128) - filled);
    end[0] = 0x80;
    ByteConverter::ToByteArray(bits, end, static_cast<int32_t>(end.size() - 8));
    // Ends exactly on a block border, so nothing stays pending.
    BlockUpdate(end);

    // Takes the finished state and puts a fresh digest in its place, ready for new input.
    const auto state = std::exchange(*this, {})._state;
    // output needs room for 32 bytes from offset on.
    for (uint32_t word : state) offset += ByteConverter::ToByteArray(word, output, offset);
    return GetDigestSize();
}

std::vector<uint8_t> Digests::DoFinal(IDigest& digest) {
    std::vector<uint8_t> result(static_cast<size_t>(digest.GetDigestSize()));
    digest.DoFinal(result, 0);
    return result;
}

std::streamsize DigestBucket::Feed::xsputn(const char* bytes, std::streamsize count) {
    _digest.BlockUpdate(Utils::BytesOf({bytes, static_cast<size_t>(count)}));
    return count;
}

// The buffer has no put area, so single characters arrive here. not_eof keeps the result from
// looking like a failure.
int DigestBucket::Feed::overflow(int byte) {
    if (byte != traits_type::eof()) _digest.Update(static_cast<uint8_t>(byte));
    return traits_type::not_eof(byte);
}

}  // namespace Vantor::Orbweave
