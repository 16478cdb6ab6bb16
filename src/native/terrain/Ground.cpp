#include "native/terrain/Ground.h"

#include <algorithm>

namespace Vantor::NativePlugin::Terrain {

namespace {

constexpr int Step = 4;    ///< the slow fields are computed every fourth block
constexpr int Margin = 8;  ///< and this far around the column

}  // namespace

/// The sites of a column and of a border around it.
struct GroundMaker::Columns {
    static constexpr int GridSize = (16 + 2 * Margin) / Step + 1, Side = 18;

    std::array<Site, Side * Side> sites;  ///< with a border of one cell
    std::array<float, 16> lowest;         ///< of the land around each square of 4 by 4 cells
    std::array<bool, 256> isBuilt{};
    int x, z;

    const Site& At(int x, int z) const { return sites[size_t((x + 1) * Side + z + 1)]; }

    Columns(const Landscape& landscape, int x, int z, const std::vector<Lot>& lots) : x(x), z(z) {
        std::array<Fields, GridSize * GridSize> grid;
        std::array<float, GridSize * GridSize> heights;
        for (int i = 0; i < GridSize; i++)
            for (int k = 0; k < GridSize; k++) {
                const size_t at = size_t(i * GridSize + k);
                grid[at] = landscape.FieldsAt(x - Margin + Step * i, z - Margin + Step * k);
                heights[at] = landscape.SiteOf(grid[at]).height;
            }
        for (int i = 0; i < 4; i++)
            for (int k = 0; k < 4; k++) {
                float low = heights[size_t((i + 1) * GridSize + k + 1)];
                for (int di = 1; di <= 4; di++)
                    for (int dk = 1; dk <= 4; dk++) low = std::min(low, heights[size_t((i + di) * GridSize + k + dk)]);
                lowest[size_t(4 * i + k)] = low;
            }
        for (int cx = -1; cx <= 16; cx++)
            for (int cz = -1; cz <= 16; cz++) {
                const int i = (cx + Margin) / Step, k = (cz + Margin) / Step;
                const float tx = float((cx + Margin) % Step) / Step, tz = float((cz + Margin) % Step) / Step;
                const Fields* corner = &grid[size_t(i * GridSize + k)];
                const Fields fields = Fields::Between(Fields::Between(corner[0], corner[GridSize], tx),
                                                      Fields::Between(corner[1], corner[GridSize + 1], tx), tz);
                Site& site = sites[size_t((cx + 1) * Side + cz + 1)];
                site = landscape.SiteOf(fields);
                Level(site, cx, cz, lots);
            }
    }

    /// The nearest lots pull the land to their height.
    void Level(Site& site, int cx, int cz, const std::vector<Lot>& lots) {
        float sum = 0, weights = 0, strongest = 0;
        for (const Lot& lot : lots) {
            const int dx = std::max({lot.x0 - (x + cx), x + cx - lot.x1, 0});
            const int dz = std::max({lot.z0 - (z + cz), z + cz - lot.z1, 0});
            const float away = std::sqrt(float(dx * dx + dz * dz));
            if (away <= 2 && cx >= 0 && cz >= 0 && cx < 16 && cz < 16) isBuilt[size_t(cz + 16 * cx)] = true;
            if (away >= LotMargin || lot.height == Lot::AsItIs) continue;
            if (away == 0) {
                site.height = float(lot.height);
                site.cliffs = 0;
                return;
            }
            const float pull = 1 - Ramp(0, LotMargin, away), weight = pull / away;
            sum += weight * float(lot.height);
            weights += weight;
            strongest = std::max(strongest, pull);
        }
        if (weights == 0) return;
        site.height = Mix(site.height, sum / weights, strongest);
        site.cliffs *= 1 - strongest;
    }
};

GroundMaker::GroundMaker(uint64_t seed)
    : _cliffs(seed, 20, 25),
      _tunnelsA(seed, 21, 44),
      _tunnelsB(seed, 22, 44),
      _caverns(seed, 23, 58),
      _caveWidth(seed, 24, 110),
      _caveMouths(seed, 25, 70) {}

Ground GroundMaker::Make(const Landscape& landscape, int x, int z, const std::vector<Lot>& lots, bool hasCaves) const {
    const Columns columns(landscape, x, z, lots);
    Ground ground;
    ground.x = x, ground.z = z;
    ground.isBuilt = columns.isBuilt;
    AddRock(columns, ground);
    if (hasCaves) AddCaves(columns, ground);
    for (int cx = 0; cx < 16; cx++)
        for (int cz = 0; cz < 16; cz++) {
            const size_t at = size_t(cz + 16 * cx);
            const Site& site = columns.At(cx, cz);
            ground.biomes[at] = site.biome;
            int top = ChunkSizeY - 1;
            while (top > 0 && !ground.solid.Has(cx, top, cz)) top--;
            ground.tops[at] = int16_t(top);
            const float fall = std::max(
                {site.height - columns.At(cx - 1, cz).height, site.height - columns.At(cx + 1, cz).height,
                 site.height - columns.At(cx, cz - 1).height, site.height - columns.At(cx, cz + 1).height, 0.0f});
            ground.steep[at] = uint8_t(fall * 4);
        }
    return ground;
}

void GroundMaker::AddRock(const Columns& columns, Ground& ground) const {
    // Cliffs are rock that leans out of the land or falls back from it: a slow 3D noise moves the surface.
    constexpr int RowStep = 4, Rows = ChunkSizeY / RowStep + 1;
    float strongest = 0, low = 127, high = 0;
    for (const Site& site : columns.sites) {
        strongest = std::max(strongest, site.cliffs);
        low = std::min(low, site.height - site.cliffs);
        high = std::max(high, site.height + site.cliffs);
    }
    const bool hasCliffs = strongest > 0.5f;
    std::array<float, 25 * Rows> noise;
    if (hasCliffs)
        for (int row = std::max(0, int(low) / RowStep - 1); row < std::min(Rows, int(high) / RowStep + 3); row++)
            for (int i = 0; i < 5; i++)
                for (int k = 0; k < 5; k++)
                    noise[size_t(25 * row + 5 * i + k)] =
                        _cliffs.At(columns.x + Step * i, 1.5 * RowStep * row, columns.z + Step * k);

    for (int cx = 0; cx < 16; cx++)
        for (int cz = 0; cz < 16; cz++) {
            const Site& site = columns.At(cx, cz);
            const float reach = hasCliffs && site.cliffs > 0.5f ? site.cliffs : 0;
            const int surely = std::clamp(int(site.height - reach), 0, 126);
            for (int y = 0; y <= surely; y++) ground.solid.Add(cx, y, cz);
            if (reach == 0) continue;
            const float tx = float(cx % Step) / Step, tz = float(cz % Step) / Step;
            auto plane = [&](int row) {
                const float* n = &noise[size_t(25 * row + 5 * (cx / Step) + cz / Step)];
                return Mix(Mix(n[0], n[5], tx), Mix(n[1], n[6], tx), tz);
            };
            const int last = std::min(int(site.height + reach), 122);
            for (int y = surely + 1; y <= last; y++) {
                const int row = y / RowStep;
                const float n = Mix(plane(row), plane(row + 1), float(y % RowStep) / RowStep);
                if (site.height - float(y) + reach * n > 0) ground.solid.Add(cx, y, cz);
            }
        }
}

void GroundMaker::AddCaves(const Columns& columns, Ground& ground) const {
    float high = 0;
    for (const Site& site : columns.sites) high = std::max(high, site.height + site.cliffs);
    constexpr int MostRows = ChunkSizeY / Step + 1;
    const int rows = std::min(MostRows - 1, int(high) / Step + 1);
    struct Sample {
        float a, b, cavern;
    };
    std::array<Sample, 25 * MostRows> samples;
    for (int row = 0; row <= rows; row++)
        for (int i = 0; i < 5; i++)
            for (int k = 0; k < 5; k++) {
                const double x = columns.x + Step * i, y = Step * row, z = columns.z + Step * k;
                samples[size_t(25 * row + 5 * i + k)] = {_tunnelsA.At(x, 1.5 * y, z), _tunnelsB.At(x, 1.5 * y, z),
                                                         row < 14 ? _caverns.At(x, 2.1 * y, z) : -1};
            }
    for (int i = 0; i < 4; i++)
        for (int k = 0; k < 4; k++) {
            const int x = columns.x + Step * i, z = columns.z + Step * k;
            const float width = 0.075f + 0.05f * _caveWidth.At(x, z);
            // Near water no cave comes close to the surface; elsewhere some open into it.
            const float lowest = columns.lowest[size_t(4 * i + k)];
            const bool isDry = lowest > SeaLevel + 2.5f;
            const bool hasMouth = isDry && _caveMouths.At(x, z) > 0.05f;
            for (int row = 0; row < rows; row++) {
                const Sample* s[8];
                float leastA = 9, mostA = -9, leastB = 9, mostB = -9, cavern = -1;
                for (int c = 0; c < 8; c++) {
                    s[c] = &samples[size_t(25 * (row + (c >> 2)) + 5 * (i + (c >> 1 & 1)) + k + (c & 1))];
                    leastA = std::min(leastA, s[c]->a), mostA = std::max(mostA, s[c]->a);
                    leastB = std::min(leastB, s[c]->b), mostB = std::max(mostB, s[c]->b);
                    cavern = std::max(cavern, s[c]->cavern);
                }
                constexpr float CavernFrom = 0.42f;
                const bool hasTunnel = leastA < width && mostA > -width && leastB < width && mostB > -width;
                if (!hasTunnel && cavern < CavernFrom) continue;
                for (int dy = 0; dy < Step; dy++) {
                    const int y = Step * row + dy;
                    if (y < 4) continue;
                    const float ty = float(dy) / Step;
                    for (int dx = 0; dx < Step; dx++)
                        for (int dz = 0; dz < Step; dz++) {
                            const int cx = Step * i + dx, cz = Step * k + dz;
                            const Site& site = columns.At(cx, cz);
                            const bool isBuilt = columns.isBuilt[size_t(cz + 16 * cx)];
                            const float roof =
                                hasMouth && !isBuilt ? 128 : std::min(site.height, lowest) - (isDry ? 4 : 7);
                            if (float(y) > roof) continue;
                            auto mix = [&](auto field) {
                                const float tx = float(dx) / Step, tz = float(dz) / Step;
                                auto level = [&](int c) {
                                    return Mix(Mix(field(*s[c]), field(*s[c + 1]), tz),
                                               Mix(field(*s[c + 2]), field(*s[c + 3]), tz), tx);
                                };
                                return Mix(level(0), level(4), ty);
                            };
                            const float a = mix([](const Sample& v) { return v.a; });
                            const float b = mix([](const Sample& v) { return v.b; });
                            const float c = mix([](const Sample& v) { return v.cavern; });
                            if (a * a + b * b > width * width && c < CavernFrom) continue;
                            if (!ground.solid.Has(cx, y, cz)) continue;
                            ground.solid.Remove(cx, y, cz);
                            ground.caves.Add(cx, y, cz);
                        }
                }
            }
        }
}

}  // namespace Vantor::NativePlugin::Terrain
