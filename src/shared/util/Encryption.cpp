/*
 * Turns bytes into lower-case hex and into SHA-256 digests, raw or as hex text. The text overloads
 * view their characters as bytes and go on to the byte overloads, so a text and its bytes give the
 * same digest. Encrypt and Decrypt do no work and throw.
 */
#include "shared/util/Encryption.h"

#include "shared/coding/ByteConverter.h"
#include "shared/util/Digests.h"
#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

std::string Hex::ToHexString(std::span<const uint8_t> bytes) {
    std::string text;
    text.reserve(2 * bytes.size());
    for (uint8_t byte : bytes) {
        // The high half comes first: 0xAF gives 10 and 15, so "af".
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::vector<uint8_t> Hex::Encode(std::span<const uint8_t> bytes) {
    return Utils::UTF8Encode(ToHexString(bytes));
}

int32_t HexEncoder::Encode(std::span<const uint8_t> bytes, std::ostream& output) {
    const std::vector<uint8_t> digits = Hex::Encode(bytes);
    // Two digits a byte, so 32 bytes write 64 digits to the stream.
    return ByteConverter::ToByteArray(digits, 0, static_cast<int32_t>(digits.size()), output);
}

std::vector<uint8_t> Encryption::GetDigest(std::span<const uint8_t> bytes) {
    // A new digest for each call, so no state is shared between calls.
    Sha256Digest digest;
    digest.BlockUpdate(bytes);
    return Digests::DoFinal(digest);
}

std::vector<uint8_t> Encryption::GetDigest(std::string_view text) {
    return GetDigest(Utils::BytesOf(text));
}

std::string Encryption::GetDigestAsString(std::span<const uint8_t> bytes) {
    return Hex::ToHexString(GetDigest(bytes));
}

std::string Encryption::GetDigestAsString(std::string_view text) {
    return GetDigestAsString(Utils::BytesOf(text));
}

std::vector<uint8_t> Encryption::Encrypt(std::span<const uint8_t>, std::string_view) {
    // Thrown whatever the arguments, so callers never get unencrypted bytes back as a result.
    throw NotImplementedError("There is no cipher");
}

std::vector<uint8_t> Encryption::Decrypt(std::span<const uint8_t>, std::string_view) {
    throw NotImplementedError("There is no cipher");
}

}  // namespace Vantor::Orbweave
