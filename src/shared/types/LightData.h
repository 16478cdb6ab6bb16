#pragma once
#include <atomic>
#include <cstdint>
#include <string>

namespace Vantor::Orbweave {

// The light of one cell: block light in the low nibble, sky light in the high one, 0-15 each.
struct LightData {
    uint8_t _light = 0;

    constexpr LightData() = default;
    constexpr explicit LightData(uint8_t light) : _light(light) {}

    constexpr uint8_t BlockLight() const { return GetBlockLight(_light); }
    constexpr void SetBlockLight(uint8_t value) { _light = uint8_t((_light & 0xF0) | (value & 15)); }
    constexpr uint8_t SkyLight() const { return GetSkyLight(_light); }
    constexpr void SetSkyLight(uint8_t value) { _light = uint8_t((_light & 15) | (value << 4)); }
    constexpr uint8_t AllLight() const { return _light; }
    constexpr void SetAllLight(uint8_t value) { _light = value; }
    constexpr void SetByte(uint8_t value) { _light = value; }
    constexpr uint8_t GetLowLight() const { return _light & 15; }
    // The sky light in its place: 240 for the level 15.
    constexpr uint8_t GetHighLight() const { return _light & 0xF0; }

    static constexpr uint8_t GetBlockLight(uint8_t light) { return light & 15; }
    static constexpr uint8_t GetSkyLight(uint8_t light) { return light >> 4; }

    std::string ToString() const { return std::to_string(GetLowLight()) + "-" + std::to_string(GetHighLight()); }
    constexpr bool operator==(const LightData&) const = default;

    // What a read outside the light array yields: no light.
    static const LightData Undefined;
    // Full sky light and no block light: what fresh light arrays hold.
    static const LightData ResetLight;
};
inline constexpr LightData LightData::Undefined{0};
inline constexpr LightData LightData::ResetLight{0xF0};
static_assert(sizeof(LightData) == 1);

// Light is read while a light pass writes it.
inline LightData LoadLight(const LightData& cell) {
    return std::atomic_ref<LightData>(const_cast<LightData&>(cell)).load(std::memory_order_relaxed);
}

inline void StoreLight(LightData& cell, LightData value) {
    std::atomic_ref<LightData>(cell).store(value, std::memory_order_relaxed);
}

}  // namespace Vantor::Orbweave
