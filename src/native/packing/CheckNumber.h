#pragma once
#include <bit>
#include <cstdint>
#include <cstring>

namespace Vantor::NativePlugin {

// Covers the unpacked length too, so that data can't be unpacked into another size.
inline uint32_t CheckNumber(const uint8_t* data, uint32_t size, uint32_t length) {
    uint64_t hash = length;
    auto mix = [&](uint64_t part) { hash = std::rotl((hash ^ part) * 0x9E3779B97F4A7C15u, 29); };
    for (; size >= 8; data += 8, size -= 8) {
        uint64_t part;
        std::memcpy(&part, data, sizeof part);
        mix(part);
    }
    uint64_t rest = size;
    for (; size > 0; size--) rest = rest << 8 | *data++;
    mix(rest);
    return uint32_t(hash ^ hash >> 32);
}

}  // namespace Vantor::NativePlugin
