#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Orbweave {

// SHA-256, fed in as many steps as one likes.
class Sha256Digest {
public:
    static constexpr size_t DigestSize = 32;

    void Update(std::span<const uint8_t> bytes);
    // The digest of everything so far; the next bytes start a new one.
    std::array<uint8_t, DigestSize> DoFinal();

private:
    static constexpr size_t BlockSize = 64;
    static constexpr std::array<uint32_t, 8> Start = {0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a,
                                                      0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19};

    void Process(const uint8_t* block);

    std::array<uint32_t, 8> _state = Start;
    std::array<uint8_t, BlockSize> _pending{};
    uint64_t _length = 0;
};

namespace Hex {
// Lower-case, two digits a byte.
std::string ToHexString(std::span<const uint8_t> bytes);
}  // namespace Hex

namespace Encryption {
std::array<uint8_t, Sha256Digest::DigestSize> GetDigest(std::span<const uint8_t> bytes);
std::array<uint8_t, Sha256Digest::DigestSize> GetDigest(std::string_view text);
// What worlds, blueprints and packs are known by: 64 lower-case digits.
std::string GetDigestAsString(std::span<const uint8_t> bytes);
std::string GetDigestAsString(std::string_view text);

// There is no cipher: both throw NotImplementedError.
std::vector<uint8_t> Encrypt(std::span<const uint8_t> bytes, std::string_view passPhrase);
std::vector<uint8_t> Decrypt(std::span<const uint8_t> bytes, std::string_view passPhrase);
}  // namespace Encryption

}  // namespace Vantor::Orbweave
