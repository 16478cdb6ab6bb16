/*
 * Shapes the bare ground of one column: its rock with leaning cliffs, and the caves, galleries and
 * gorges cut into it. Make first builds Columns, which mixes the landscape's slow fields from a
 * coarse grid and pulls the heights to the lots. AddRock fills the cells from those heights,
 * AddCaves takes some out again through Dig, and only then are the tops read off. A GroundMaker
 * holds nothing but its noises and only reads them here, so no column depends on which was made
 * before it.
 */
#include "native/terrain/Ground.h"

#include <algorithm>
#include <cmath>

namespace Vantor::NativePlugin::Terrain {

namespace {

constexpr int Step = 4;    ///< the slow fields are computed every fourth block
constexpr int Margin = 8;  ///< and this far around the column

}  // namespace

/// The sites of a column and of a border around it.
struct GroundMaker::Columns {
    // (16 + 16) / 4 + 1 gives 9 grid points a side, from x - 8 to x + 24. `Side` is the 16 cells
    // and one more at each end.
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
                // Square i lies between grid points i + 2 and i + 3, and the loop takes one more
                // on either side: for i = 0, from 4 blocks before the column to 8 blocks into it.
                // Lots don't count in these heights, which come straight from the landscape.
                float low = heights[size_t((i + 1) * GridSize + k + 1)];
                for (int di = 1; di <= 4; di++)
                    for (int dk = 1; dk <= 4; dk++) low = std::min(low, heights[size_t((i + di) * GridSize + k + dk)]);
                lowest[size_t(4 * i + k)] = low;
            }
        for (int cx = -1; cx <= 16; cx++)
            for (int cz = -1; cz <= 16; cz++) {
                // Adding the margin first keeps the division away from negative numbers: cx = -1
                // becomes 7, which is grid point 1 and three quarters of the way to point 2.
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
        // Inside a lot its height counts alone. Outside, every lot closer than LotMargin has a
        // weight that is divided by its distance, and the land moves towards the weighted average
        // as far as the strongest single pull goes.
        float sum = 0, weights = 0, strongest = 0;
        for (const Lot& lot : lots) {
            // Zero between the two ends, otherwise the distance to the nearer one: for a lot from
            // 10 to 20, a cell at 7 gives 3 and one at 22 gives 2.
            const int dx = std::max({lot.x0 - (x + cx), x + cx - lot.x1, 0});
            const int dz = std::max({lot.z0 - (z + cz), z + cz - lot.z1, 0});
            const float away = std::sqrt(float(dx * dx + dz * dz));
            // Marked before the lot's height is looked at, so land that is only kept free counts
            // too, with two blocks around it. Cells of the border have no place in `isBuilt`.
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
        // Without this the cliff noise would roughen the levelled land beside a lot.
        site.cliffs *= 1 - strongest;
    }
};

GroundMaker::GroundMaker(uint64_t seed)
    : _cliffs(seed, 20, 25),
      _shaftsA(seed, 21, 44),
      _shaftsB(seed, 22, 44),
      _caverns(seed, 23, 58),
      _caveWidth(seed, 24, 110),
      _caveMouths(seed, 25, 70),
      _galleries(seed, 26, 92),
      _galleryHeights(seed, 27, 84),
      _gorges(seed, 28, 230),
      _gorgePlaces(seed, 29, 260) {}

Ground GroundMaker::Make(const Landscape& landscape, int x, int z, const std::vector<Lot>& lots, bool hasCaves) const {
    const Columns columns(landscape, x, z, lots);
    Ground ground;
    ground.x = x, ground.z = z;
    ground.isBuilt = columns.isBuilt;
    // The order matters: caves are dug out of rock that is already there, and the tops must see
    // where a cave has opened the surface.
    AddRock(columns, ground);
    if (hasCaves) AddCaves(columns, ground);
    for (int cx = 0; cx < 16; cx++)
        for (int cz = 0; cz < 16; cz++) {
            const size_t at = size_t(cz + 16 * cx);
            const Site& site = columns.At(cx, cz);
            ground.biomes[at] = site.biome;
            // Layer 0 is filled by AddRock and spared by Dig, so the search ends on a solid cell
            // at the latest there.
            int top = ChunkSizeY - 1;
            while (top > 0 && !ground.solid.Has(cx, top, cz)) top--;
            ground.tops[at] = int16_t(top);
            const float fall = std::max(
                {site.height - columns.At(cx - 1, cz).height, site.height - columns.At(cx + 1, cz).height,
                 site.height - columns.At(cx, cz - 1).height, site.height - columns.At(cx, cz + 1).height, 0.0f});
            // In quarters of a block: a fall of 1.5 is stored as 6. It comes from the sites'
            // heights, so cliff noise and caves don't change it.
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
    // Only the rows that cliffs can reach are computed, with spare ones for mixing upwards. The
    // others stay unset and must not be read.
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
            // Rock up to here doesn't ask the noise. For a height of 70 and a reach of 6 that is
            // 64, and the loop below decides the rest up to 76. Without cliffs it is the rounded
            // height.
            const int surely = std::clamp(int(site.height + 0.5f - reach), 0, 126);
            for (int y = 0; y <= surely; y++) ground.solid.Add(cx, y, cz);
            if (reach == 0) continue;
            const float tx = float(cx % Step) / Step, tz = float(cz % Step) / Step;
            auto plane = [&](int row) {
                const float* n = &noise[size_t(25 * row + 5 * (cx / Step) + cz / Step)];
                return Mix(Mix(n[0], n[5], tx), Mix(n[1], n[6], tx), tz);
            };
            const int last = std::min(int(site.height + reach), 122);
            // `ledge` is the length of the present run of rock. `gap` only grows, so it tells
            // whether there was air anywhere below.
            int ledge = 0, gap = 0;  // cells since the last change from air to rock and back
            for (int y = surely + 1; y <= last + 1; y++) {
                const int row = y / RowStep;
                const float n = Mix(plane(row), plane(row + 1), float(y % RowStep) / RowStep);
                // With height 70 and reach 6, a noise of 0.5 gives rock up to 73 and one of -0.5
                // up to 67. The layer after `last` counts as air, so that a run which lasts to the
                // end is measured too.
                if (y <= last && site.height + 0.5f - float(y) + reach * n > 0) {
                    ground.solid.Add(cx, y, cz);
                    ledge++;
                    continue;
                }
                // Thin slabs don't hang in the air.
                constexpr int Thin = 5;
                // Runs of one to four cells with air somewhere below are taken out again. Rock
                // that continues the sure part stays, however thin.
                if (gap > 0 && ledge > 0 && ledge < Thin)
                    for (int i = 1; i <= ledge; i++) ground.solid.Remove(cx, y - i, cz);
                ledge = 0;
                gap++;
            }
        }
}

void GroundMaker::AddCaves(const Columns& columns, Ground& ground) const {
    Roofs roofs;
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            // Near water no cave comes close to the surface; elsewhere some open into it.
            const size_t at = size_t(z + 16 * x);
            const float lowest = columns.lowest[size_t(4 * (x / Step) + z / Step)];
            const bool isDry = lowest > SeaLevel + 2.5f && !columns.isBuilt[at];
            const float mouth = isDry ? Ramp(0, 0.16f, _caveMouths.At(columns.x + x, columns.z + z)) : 0;
            // Dry land at 70 with surroundings down to 68 gets a roof at 64. A mouth of 0.5 lifts
            // it to 84, above the surface, so a cave there breaks through. Built and wet places
            // keep 7 blocks of cover and get no mouth.
            roofs[at] = std::min(columns.At(x, z).height, lowest) - (isDry ? 4 : 7) + 40 * mouth;
        }
    AddHollows(columns, roofs, ground);
    AddGalleries(columns, roofs, ground);
    AddGorges(columns, ground);
}

/// Deep clefts in dry land, wider at the top.
void GroundMaker::AddGorges(const Columns& columns, Ground& ground) const {
    constexpr float Bottom = 24, HalfWidth = 4.5f;
    Roofs open;
    // Gorges have to break the surface, so they hand Dig a roof that stops nothing.
    open.fill(ChunkSizeY);
    if (_gorgePlaces.At(columns.x + 8, columns.z + 8) < 0.1f) return;
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            const double wx = columns.x + x, wz = columns.z + z;
            const float lowest = columns.lowest[size_t(4 * (x / Step) + z / Step)];
            const float place = Ramp(0.3f, 0.42f, _gorgePlaces.At(wx, wz)) * Ramp(SeaLevel + 2, SeaLevel + 5, lowest);
            if (place <= 0 || columns.isBuilt[size_t(z + 16 * x)]) continue;
            const float line = _gorges.Octaves(3, wx, wz);
            if (line * line > 0.01f) continue;
            // The noise's slope tells how far away the line is.
            const float slopeX = _gorges.Octaves(3, wx + 2, wz) - line, slopeZ = _gorges.Octaves(3, wx, wz + 2) - line;
            // A value divided by its slope is a distance, and the slopes are taken over 2 blocks,
            // hence the factor. A line of 0.03 with a slope of 0.02 along x alone is 3 blocks
            // away. The tiny addend prevents a division by zero where the noise is level.
            const float away = 2 * std::sqrt(line * line / (slopeX * slopeX + slopeZ * slopeZ + 1e-9f));
            const float off = away / (HalfWidth * place);
            if (off >= 1) continue;
            const float top = columns.At(x, z).height + 16;
            // Where `place` is 1, the floor lies at 24 on the line and rises with the square of
            // the distance, by 22 at the edge. A smaller `place` lifts it towards the top, so a
            // gorge gets shallow before it ends.
            const float floor = Bottom + (top - Bottom) * (1 - place) + 22 * off * off;
            for (int y = int(floor); y <= int(top); y++) Dig(x, y, z, open, ground);
        }
}

/// Winding shafts where two noises are both near 0, and caverns where a third is high.
void GroundMaker::AddHollows(const Columns& columns, const Roofs& roofs, Ground& ground) const {
    constexpr int RowStep = 8, MostRows = ChunkSizeY / RowStep + 1;
    constexpr float CavernFrom = 0.43f;
    const float high = *std::max_element(roofs.begin(), roofs.end());
    const int rows = std::clamp(int(high) / RowStep + 1, 1, MostRows - 1);
    struct Sample {
        float a, b, cavern;
    };
    // One more layer of samples than there are rows of boxes, since each box is mixed between its
    // lower and its upper layer.
    std::array<Sample, 25 * MostRows> samples;
    for (int row = 0; row <= rows; row++)
        for (int i = 0; i < 5; i++)
            for (int k = 0; k < 5; k++) {
                const double x = columns.x + Step * i, y = RowStep * row, z = columns.z + Step * k;
                // From layer 64 up the cavern sample is -1, so that mixing closes the caverns
                // within the row below.
                samples[size_t(25 * row + 5 * i + k)] = {_shaftsA.At(x, y, z), _shaftsB.At(x, y, z),
                                                         row < 8 ? _caverns.At(x, 2.1 * y, z) : -1};
            }
    for (int row = 0; row < rows; row++)
        for (int square = 0; square < 16; square++) {
            const int i = square / 4, k = square % 4;
            const float width = 0.07f + 0.04f * _caveWidth.At(columns.x + Step * i, columns.z + Step * k);
            const Sample* s[8];
            float leastA = 9, mostA = -9, leastB = 9, mostB = -9, cavern = -1;
            for (int c = 0; c < 8; c++) {
                // The bits of `c` choose the corner: 4 is the upper layer, 2 the next point along
                // x and 1 the next along z. `mix` relies on this order.
                s[c] = &samples[size_t(25 * (row + (c >> 2)) + 5 * (i + (c >> 1 & 1)) + k + (c & 1))];
                leastA = std::min(leastA, s[c]->a), mostA = std::max(mostA, s[c]->a);
                leastB = std::min(leastB, s[c]->b), mostB = std::max(mostB, s[c]->b);
                cavern = std::max(cavern, s[c]->cavern);
            }
            // Mixing can't leave the range of the corners, so a box of 4 by 8 by 4 cells is
            // skipped whole when either noise stays clear of the band around 0.
            const bool hasShaft = leastA < width && mostA > -width && leastB < width && mostB > -width;
            if (!hasShaft && cavern < CavernFrom) continue;
            for (int column = 0; column < Step * Step; column++) {
                const int dx = column / Step, dz = column % Step;
                const float tx = float(dx) / Step, tz = float(dz) / Step;
                auto mix = [&](int c, float Sample::*field) {
                    return Mix(Mix(s[c]->*field, s[c + 1]->*field, tz), Mix(s[c + 2]->*field, s[c + 3]->*field, tz),
                               tx);
                };
                const Sample low{mix(0, &Sample::a), mix(0, &Sample::b), mix(0, &Sample::cavern)};
                const Sample top{mix(4, &Sample::a), mix(4, &Sample::b), mix(4, &Sample::cavern)};
                for (int dy = 0; dy < RowStep; dy++) {
                    const float ty = float(dy) / RowStep;
                    const float a = Mix(low.a, top.a, ty), b = Mix(low.b, top.b, ty);
                    // The two noises are the axes of a circle. With a width of 0.07, values of
                    // 0.05 and 0.04 are dug (0.0041 < 0.0049), but 0.05 and 0.05 are not.
                    if (a * a + b * b < width * width || Mix(low.cavern, top.cavern, ty) > CavernFrom)
                        Dig(Step * i + dx, RowStep * row + dy, Step * k + dz, roofs, ground);
                }
            }
        }
}

/// Long passages that one can walk along: on each storey they follow the lines where a flat noise is 0.
void GroundMaker::AddGalleries(const Columns& columns, const Roofs& roofs, Ground& ground) const {
    constexpr int Storeys = 3, FirstHeight = 17, StoreyHeight = 15;
    constexpr double Apart = 3000;  // so that no storey looks like the next
    for (int storey = 0; storey < Storeys; storey++) {
        const double shift = Apart * storey;
        std::array<float, 25> lines, heights, widths;
        for (int i = 0; i < 5; i++)
            for (int k = 0; k < 5; k++) {
                const double x = columns.x + Step * i + shift, z = columns.z + Step * k - shift;
                const size_t at = size_t(5 * i + k);
                lines[at] = _galleries.Octaves(2, x, z);
                heights[at] = float(FirstHeight + StoreyHeight * storey) + 13 * _galleryHeights.At(x, z);
                widths[at] = 0.085f * Ramp(-0.32f, 0.05f, _caveWidth.At(x, z));
            }
        for (int x = 0; x < 16; x++)
            for (int z = 0; z < 16; z++) {
                const float tx = float(x % Step) / Step, tz = float(z % Step) / Step;
                auto mix = [&](const std::array<float, 25>& grid) {
                    const float* n = &grid[size_t(5 * (x / Step) + z / Step)];
                    return Mix(Mix(n[0], n[5], tx), Mix(n[1], n[6], tx), tz);
                };
                const float width = mix(widths), line = mix(lines);
                if (width <= 0.01f || line * line >= width * width) continue;
                const float open = 1 - line * line / (width * width), floor = mix(heights);
                // `open` is 1 on the middle line and falls to 0 at the sides, which rounds the
                // passage: with a floor of 32 the middle is dug from 32 to 36, the very edge only
                // at 33.
                const int top = int(floor + 1.5f + 3 * open);
                for (int y = int(floor + 1 - open); y <= top; y++) Dig(x, y, z, roofs, ground);
            }
    }
}

void GroundMaker::Dig(int x, int y, int z, const Roofs& roofs, Ground& ground) {
    // Layers 0 to 3 and those above 122 are never dug. Cells that aren't rock are left alone, so
    // open air isn't marked as a cave.
    if (y < 4 || y > 122 || float(y) > roofs[size_t(z + 16 * x)] || !ground.solid.Has(x, y, z)) return;
    ground.solid.Remove(x, y, z);
    ground.caves.Add(x, y, z);
}

}  // namespace Vantor::NativePlugin::Terrain
