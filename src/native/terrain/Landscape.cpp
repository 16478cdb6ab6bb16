/*
 * Turns a seed and a column's position into the height and biome of its ground. FieldsAt does the
 * sampling and packs the noises into a Fields; SiteOf decides from that alone and asks for no
 * position, so fields blended by Between serve it as well as sampled ones. Inside SiteOf the
 * height passes through coast, mountains, tables, swamp, river and wear in turn, and the biome
 * comes last because it depends on the finished height.
 */
#include "native/terrain/Landscape.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

/// The ground's height over the continent's value, between points.
float CoastHeight(float continent) {
    // Must ascend, since the loop takes the first point beyond the value. For 0.2 that is 0.4:
    // 0.13 of the 0.33 between the points is 0.39, so the height is 65 + 5 * 0.39, about 67.
    static constexpr struct {
        float continent, height;
    } Points[] = {{-0.95f, 26}, {-0.50f, 34}, {-0.22f, 49}, {-0.07f, 59}, {0, 63}, {0.07f, 65}, {0.4f, 70}, {0.9f, 77}};
    if (continent <= Points[0].continent) return Points[0].height;
    for (size_t i = 1; i < std::size(Points); i++) {
        const auto &a = Points[i - 1], &b = Points[i];
        if (continent < b.continent)
            return Mix(a.height, b.height, (continent - a.continent) / (b.continent - a.continent));
    }
    return Points[std::size(Points) - 1].height;
}

float Magnitude(float value) {
    return value < 0 ? -value : value;
}

BiomeId SeaBiome(const Fields& f, float height, float river) {
    const bool isCold = f.temperature <= SnowBelow;
    // A river counts only on the land side of the coast. Cold is asked before depth, so a frozen
    // ocean has no deep form.
    if (river > 0.5f && f.continent > 0) return isCold ? BiomeId::frozen_river : BiomeId::river;
    return isCold ? BiomeId::frozen_ocean : height < 42 ? BiomeId::deep_ocean : BiomeId::ocean;
}

BiomeId MountainBiome(const Fields& f) {
    if (f.temperature <= SnowBelow) return BiomeId::ice_mountains;
    if (f.temperature >= DryFrom) return f.humidity < 0 ? BiomeId::mesa_rock : BiomeId::savanna_rock;
    return f.humidity > 0.1f ? BiomeId::extreme_hills_with_trees : BiomeId::extreme_hills;
}

// Climbs from cold to hot, so each block relies on the lower temperatures being ruled out. With t
// = 0.6, h = 0.2 and v = 0 no exception of the third block applies, and hilly ground becomes
// forest_hills.
BiomeId LandBiome(const Fields& f, bool isHilly) {
    using enum BiomeId;
    const float t = f.temperature, h = f.humidity, v = f.variety;
    if (t <= SnowBelow) {
        if (h > 0.05f) return isHilly ? taiga_cold_hills : taiga_cold;
        return v > 0.42f ? mutated_ice_flats : v < -0.2f ? Tundra : ice_flats;
    }
    if (t < 0.42f) {
        if (h < -0.3f) return plains;
        if (h > 0.3f) return isHilly ? redwood_taiga_hills : redwood_taiga;
        return isHilly ? taiga_hills : Taiga;
    }
    if (t < 0.8f) {
        if (h < -0.12f) return v > 0.35f ? mutated_plains : plains;
        if (h > 0.38f) return roofed_forest;
        if (v > 0.3f) return isHilly ? birch_forest_hills : birch_forest;
        if (v < -0.42f) return mutated_forest;
        return isHilly ? forest_hills : Forest;
    }
    if (t < DryFrom) {
        if (h < 0) return Savanna;
        if (h < 0.22f) return plains;
        return h < 0.3f ? jungle_edge : isHilly ? jungle_hills : jungle;
    }
    if (h > 0.26f) return isHilly ? jungle_hills : jungle;
    if (h > 0.08f) return Savanna;
    return v > 0.2f ? mesa : isHilly ? desert_hills : Desert;
}

}  // namespace

// Follows the order in which Fields declares its members; one left out at the end would silently
// become 0.
Fields Fields::Between(const Fields& a, const Fields& b, float t) {
    return {Mix(a.continent, b.continent, t),
            Mix(a.relief, b.relief, t),
            Mix(a.peaks, b.peaks, t),
            Mix(a.river, b.river, t),
            Mix(a.temperature, b.temperature, t),
            Mix(a.humidity, b.humidity, t),
            Mix(a.variety, b.variety, t),
            Mix(a.hills, b.hills, t)};
}

Landscape::Landscape(uint64_t seed, bool isFlat)
    : _isFlat(isFlat),
      _warp(seed, 1, 90),
      _continent(seed, 2, 760),
      _relief(seed, 3, 430),
      _peaks(seed, 4, 190),
      _river(seed, 5, 420),
      _temperature(seed, 6, 900),
      _humidity(seed, 7, 620),
      _variety(seed, 8, 480),
      _hills(seed, 9, 78),
      _fringe(seed, 10, 15) {}

Fields Landscape::FieldsAt(int x, int z) const {
    if (_isFlat) return {};
    // Bends every border, so that no land ends in a plain arc.
    const double wx = x + 22.0 * _warp.At(x, z), wz = z + 22.0 * _warp.At(x + 5000.0, z);
    Fields f;
    f.continent = 0.27f + 1.15f * _continent.Octaves(4, wx, wz);
    f.relief = 1.1f * _relief.Octaves(2, wx, wz);
    // Highest where the noise crosses zero, and 0 from about 0.53 on either side; a noise of 0.2
    // gives 0.62.
    const float ridge = 1 - 1.9f * Magnitude(_peaks.Octaves(3, wx, wz));
    f.peaks = ridge < 0 ? 0 : ridge;
    f.river = _river.Octaves(2, wx, wz);
    // Neighbouring lands reach into each other.
    const float fringe = 0.035f * _fringe.Octaves(2, x, z);
    f.temperature = 0.58f + 0.95f * _temperature.Octaves(2, wx, wz) + fringe;
    f.humidity = _humidity.Octaves(2, wx, wz) + fringe;
    f.variety = _variety.Octaves(2, wx, wz) - fringe;
    f.hills = _hills.Octaves(3, x, z);
    return f;
}

Site Landscape::SiteOf(const Fields& f) const {
    if (_isFlat) return {float(FlatHeight), 0, 0.6f, BiomeId::Flat, 0};

    const float inland = Ramp(0, 0.16f, f.continent);
    const float mountains = Ramp(0.16f, 0.62f, f.relief) * inland;
    const float rolling = Ramp(-0.4f, 0.25f, f.relief);
    float height = CoastHeight(f.continent) + f.hills * Mix(1.5f, 2.2f + 6 * rolling, inland);
    height += mountains * (6 + 50 * f.peaks * f.peaks);
    float cliffs = 13 * Ramp(0.15f, 0.6f, mountains);

    // Table mountains of the hot dry lands.
    const float mesa = Ramp(0.93f, 0.99f, f.temperature) * Ramp(0.1f, 0.02f, f.humidity) * inland;
    if (mesa > 0) {
        // Each ramp is a steep step with level ground up to the next: a table of 0.45 has passed
        // the first two and stands 10 + 9 blocks higher.
        const float table = f.variety + 0.25f * f.hills;
        height +=
            mesa * (10 * Ramp(0.24f, 0.28f, table) + 9 * Ramp(0.36f, 0.40f, table) + 8 * Ramp(0.5f, 0.54f, table));
    }
    // Swamps lie flat at the water's level.
    const float swamp = Ramp(0.2f, 0.3f, f.humidity) * Ramp(0.02f, -0.1f, f.relief) * Ramp(0.4f, 0.47f, f.temperature) *
                        Ramp(0.9f, 0.84f, f.temperature) * Ramp(0.02f, 0.1f, f.continent);
    height = Mix(height, float(SeaLevel) - 0.1f + 2.2f * f.hills, swamp);

    // Rivers cut their valleys into everything.
    const float away = Magnitude(f.river) * (1 + 0.45f * f.hills);
    // With f.river = 0.03 and no hills this is about 0.70, which draws a height of 70 down to
    // about 61.
    const float river = 1 - Ramp(0.004f, 0.075f, away);
    const float bed = float(SeaLevel) - 5;
    // Ground already deeper than the bed stays, or a river would raise the sea floor.
    if (height > bed) height = Mix(height, bed, river);
    cliffs *= 1 - river;
    // The higher a summit, the more of it is worn off, so that none meets the world's top.
    constexpr float Worn = 94, Most = 32;
    // Joins without a step at 94 and stays below 126: a height of 126 becomes 94 + 32 * 32 / 64 =
    // 110.
    if (height > Worn) height = Worn + Most * (height - Worn) / (height - Worn + Most);

    Site site{height, cliffs, f.temperature, BiomeId::Default, river};
    // Sand lies in the bays; elsewhere the grass reaches the water.
    const float sand = 1.2f + 2.4f * Ramp(-0.35f, 0.2f, f.variety + 0.5f * f.hills);
    const bool isShore = f.continent < 0.06f && height < SeaLevel + sand;
    // Below this the rounded ground leaves the cell at SeaLevel free. Swamps are excepted, so
    // their pools, and rivers cut through them, remain Swamp.
    if (height < SeaLevel - 0.5f && swamp <= 0.5f)
        site.biome = SeaBiome(f, height, river);
    else if (isShore)
        site.biome = f.temperature <= SnowBelow ? BiomeId::cold_beach : BiomeId::beaches;
    else if (swamp > 0.5f)
        site.biome = BiomeId::Swamp;
    else if (mountains > 0.32f && height > 78)
        site.biome = MountainBiome(f);
    else
        site.biome = LandBiome(f, height > 79);
    return site;
}

}  // namespace Vantor::NativePlugin::Terrain
