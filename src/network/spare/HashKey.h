#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <cstdint>
#include <span>
#include <vector>

namespace Vantor::Cubora {

// Bytes as the key of a table.
struct HashKey {
    std::vector<uint8_t> Hash;

    bool operator==(const HashKey&) const = default;
    int32_t GetHashCode() const { return ComputeHash(Hash); }

    // FNV-1a with a mix behind it; 0 for no bytes.
    static int32_t ComputeHash(std::span<const uint8_t> bytes);
    // Of the bytes' MD5 digest.
    static int32_t GetMd5Hash(std::span<const uint8_t> bytes);
};

}  // namespace Vantor::Cubora
