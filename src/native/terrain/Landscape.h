#pragma once
#include "native/terrain/Noise.h"
#include "shared/types/BiomeId.h"

namespace Vantor::NativePlugin::Terrain {

using Orbweave::BiomeId;

inline constexpr int SeaLevel = 62;                         ///< the highest cell of the sea
inline constexpr float SnowBelow = 0.15f, DryFrom = 0.95f;  ///< temperatures at which it snows, and no longer rains

/// Rises from 0 at `from` to 1 at `to`, smoothly.
constexpr float Ramp(float from, float to, float at) {
    const float t = (at - from) / (to - from);
    return t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t);
}
constexpr float Mix(float a, float b, float t) {
    return a + (b - a) * t;
}

/// The slow tides under the land. They may be mixed between places a few blocks apart.
struct Fields {
    float continent;    ///< sea below 0
    float relief;       ///< plains below 0, mountains from 0.15
    float peaks;        ///< 1 along a ridge
    float river;        ///< 0 along a river
    float temperature;  ///< as the game's weather counts it
    float humidity;
    float variety;  ///< chooses between lands of the same climate
    float hills;

    static Fields Between(const Fields& a, const Fields& b, float t);
};

/// What the land is like in one column, before cliffs and caves.
struct Site {
    float height;  ///< of the highest solid cell, to be rounded
    float cliffs;  ///< how far rocks stand out, in blocks
    float temperature;
    BiomeId biome;
    float river;  ///< 1 in a river, 0 far from any
};

class Landscape {
public:
    Landscape(uint64_t seed, bool isFlat);

    Fields FieldsAt(int x, int z) const;
    Site SiteOf(const Fields& fields) const;
    Site SiteAt(int x, int z) const { return SiteOf(FieldsAt(x, z)); }

    static constexpr int FlatHeight = 6;

private:
    bool _isFlat;
    Noise _warp, _continent, _relief, _peaks, _river, _temperature, _humidity, _variety, _hills, _fringe;
};

}  // namespace Vantor::NativePlugin::Terrain
