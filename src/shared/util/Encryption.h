#pragma once

#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Orbweave {

// Lower-case, two digits a byte.
namespace Hex {
std::string ToHexString(std::span<const uint8_t> bytes);
std::vector<uint8_t> Encode(std::span<const uint8_t> bytes);
}  // namespace Hex

namespace HexEncoder {
// Returns the number of digits.
int32_t Encode(std::span<const uint8_t> bytes, std::ostream& output);
}  // namespace HexEncoder

namespace Encryption {
// SHA-256: 32 bytes.
std::vector<uint8_t> GetDigest(std::span<const uint8_t> bytes);
std::vector<uint8_t> GetDigest(std::string_view text);
// What worlds, blueprints and packs are known by: 64 lower-case digits.
std::string GetDigestAsString(std::span<const uint8_t> bytes);
std::string GetDigestAsString(std::string_view text);

// There is no cipher: both throw NotImplementedError.
std::vector<uint8_t> Encrypt(std::span<const uint8_t> bytes, std::string_view passPhrase);
std::vector<uint8_t> Decrypt(std::span<const uint8_t> bytes, std::string_view passPhrase);
}  // namespace Encryption

}  // namespace Vantor::Orbweave
