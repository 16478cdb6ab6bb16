#include "shared/util/Encryption.h"

#include <bit>

#include "shared/coding/ByteConverter.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

constexpr std::array<uint32_t, 64> RoundConstants = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2};

std::span<const uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

}  // namespace

void Sha256Digest::Process(const uint8_t* block) {
    std::array<uint32_t, 64> words;
    for (size_t i = 0; i < 16; ++i)
        ByteConverter::FromByteArray({block, BlockSize}, static_cast<int32_t>(4 * i), words[i]);
    for (size_t i = 16; i < 64; ++i) {
        uint32_t early = words[i - 15], late = words[i - 2];
        words[i] = words[i - 16] + words[i - 7] + (std::rotr(early, 7) ^ std::rotr(early, 18) ^ early >> 3) +
                   (std::rotr(late, 17) ^ std::rotr(late, 19) ^ late >> 10);
    }
    auto [a, b, c, d, e, f, g, h] = _state;
    for (size_t i = 0; i < 64; ++i) {
        uint32_t first = h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) +
                         RoundConstants[i] + words[i];
        uint32_t second = (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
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

void Sha256Digest::Update(std::span<const uint8_t> bytes) {
    size_t filled = _length % BlockSize;
    _length += bytes.size();
    if (filled > 0) {
        size_t taken = std::min(bytes.size(), BlockSize - filled);
        std::copy_n(bytes.begin(), taken, _pending.begin() + filled);
        bytes = bytes.subspan(taken);
        if (filled + taken < BlockSize) return;
        Process(_pending.data());
    }
    for (; bytes.size() >= BlockSize; bytes = bytes.subspan(BlockSize)) Process(bytes.data());
    std::copy(bytes.begin(), bytes.end(), _pending.begin());
}

std::array<uint8_t, Sha256Digest::DigestSize> Sha256Digest::DoFinal() {
    uint64_t bits = _length * 8;
    size_t filled = _length % BlockSize;
    std::vector<uint8_t> end((filled < 56 ? 64 : 128) - filled);
    end[0] = 0x80;
    ByteConverter::ToByteArray(bits, end, static_cast<int32_t>(end.size() - 8));
    Update(end);

    std::array<uint8_t, DigestSize> digest;
    for (size_t i = 0; i < 8; ++i) ByteConverter::ToByteArray(_state[i], digest, static_cast<int32_t>(4 * i));
    *this = {};
    return digest;
}

std::string Hex::ToHexString(std::span<const uint8_t> bytes) {
    std::string text;
    text.reserve(2 * bytes.size());
    for (uint8_t byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::array<uint8_t, Sha256Digest::DigestSize> Encryption::GetDigest(std::span<const uint8_t> bytes) {
    Sha256Digest digest;
    digest.Update(bytes);
    return digest.DoFinal();
}

std::array<uint8_t, Sha256Digest::DigestSize> Encryption::GetDigest(std::string_view text) {
    return GetDigest(BytesOf(text));
}

std::string Encryption::GetDigestAsString(std::span<const uint8_t> bytes) {
    return Hex::ToHexString(GetDigest(bytes));
}

std::string Encryption::GetDigestAsString(std::string_view text) {
    return GetDigestAsString(BytesOf(text));
}

std::vector<uint8_t> Encryption::Encrypt(std::span<const uint8_t>, std::string_view) {
    throw NotImplementedError("There is no cipher");
}

std::vector<uint8_t> Encryption::Decrypt(std::span<const uint8_t>, std::string_view) {
    throw NotImplementedError("There is no cipher");
}

}  // namespace Vantor::Orbweave
