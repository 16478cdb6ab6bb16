#pragma once
#include <span>

#include "common/nbt/NbtTag.h"

namespace Vantor::Cubora {

// A document of named binary tags: one named compound, all numbers high byte first. Any thread.
struct NbtFile {
    // What a stranger's document may cost.
    static constexpr int MaxDepth = 64;
    static constexpr int MaxTags = 1 << 20;
    static constexpr size_t MaxBytes = 64u << 20;

    std::string RootName;
    NbtCompound Root;

    // Plain, gzip or zlib, told by the first byte. Throws on anything but a whole document within the limits.
    static NbtFile Load(std::span<const uint8_t> bytes);
    static NbtFile LoadFromFile(const std::string& path);

    // Not compressed. Throws on a name or text of more than 65,535 bytes.
    std::vector<uint8_t> Save() const;
    void SaveToFile(const std::string& path) const;

    bool operator==(const NbtFile&) const = default;
};

}  // namespace Vantor::Cubora
