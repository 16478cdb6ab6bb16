/*
 * Turns bytes, or their MD5 digest, into a signed 32-bit hash for tables.
 */
#include "network/spare/HashKey.h"

#include <openssl/evp.h>

#include <array>
#include <stdexcept>

namespace Vantor::Cubora {

int32_t HashKey::ComputeHash(std::span<const uint8_t> bytes) {
    if (bytes.empty()) return 0;
    // Unsigned, because the products and sums below rely on wrapping at 32 bits.
    uint32_t hash = 2166136261;
    for (const uint8_t byte : bytes) hash = (hash ^ byte) * 16777619;
    // Shifts to the right keep the sign.
    const auto shifted = [&](int places) { return uint32_t(int32_t(hash) >> places); };
    hash += hash << 13;
    // A set top bit is copied down: 0x80000000 gives 0xFF000000 here, where an unsigned shift
    // would give 0x01000000.
    hash ^= shifted(7);
    hash += hash << 3;
    hash ^= shifted(17);
    hash += hash << 5;
    return int32_t(hash);
}

int32_t HashKey::GetMd5Hash(std::span<const uint8_t> bytes) {
    std::array<uint8_t, 16> digest;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("There is no MD5 here");
    // Empty input doesn't take the shortcut to 0, since sixteen digest bytes are hashed.
    return ComputeHash(digest);
}

}  // namespace Vantor::Cubora
