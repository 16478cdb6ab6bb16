#pragma once
#include <array>
#include <vector>

#include "native/NativePlugin.h"
#include "native/terrain/Landscape.h"

namespace Vantor::NativePlugin::Terrain {

/// One bit for every cell of a column.
class CellSet {
public:
    bool Has(int x, int y, int z) const { return _rows[size_t(16 * y + x)] >> z & 1; }
    void Add(int x, int y, int z) { _rows[size_t(16 * y + x)] |= uint16_t(1 << z); }
    void Remove(int x, int y, int z) { _rows[size_t(16 * y + x)] &= uint16_t(~(1 << z)); }

private:
    std::array<uint16_t, 16 * ChunkSizeY> _rows{};
};

/// Levelled land to build on: flat inside, running out into the land around it.
struct Lot {
    int x0, z0, x1, z1;  ///< both ends included
    int height;          ///< of the highest solid cell

    static constexpr int AsItIs = -1;  ///< the height of land that is only kept free
};

/// A lake in a column: an ellipsoid whose lower half holds the liquid. It never reaches the column's border.
struct Lake {
    int x, y, z;  ///< centre, in the column; `y` is the liquid's highest cell
    int radius, depth;
    bool isLava;
    bool Covers(int x, int z, int margin = 0) const {
        const int dx = x - this->x, dz = z - this->z, r = radius + margin;
        return dx * dx + dz * dz <= r * r;
    }
};

/// The bare ground of one column, made from its place alone, so that neighbours can look at it at any time.
struct Ground {
    int x = 0, z = 0;               ///< the corner, in blocks
    CellSet solid, caves;           ///< what is neither lies open to the sky or the sea
    std::array<int16_t, 256> tops;  ///< the highest solid cell of each column of cells, z fastest
    std::array<BiomeId, 256> biomes;
    std::array<uint8_t, 256> steep;  ///< the fall to the lowest neighbour
    std::array<bool, 256> isBuilt;   ///< belongs to a village
    std::vector<Lake> lakes;

    int TopAt(int x, int z) const { return tops[size_t(z + 16 * x)]; }
    BiomeId BiomeAt(int x, int z) const { return biomes[size_t(z + 16 * x)]; }
    int SteepAt(int x, int z) const { return steep[size_t(z + 16 * x)]; }
};

class GroundMaker {
public:
    explicit GroundMaker(uint64_t seed);

    /// `lots` are all that reach the column.
    Ground Make(const Landscape& landscape, int x, int z, const std::vector<Lot>& lots, bool hasCaves) const;

    /// How far a lot shapes the land around it.
    static constexpr int LotMargin = 9;

private:
    struct Columns;
    void AddRock(const Columns& columns, Ground& ground) const;
    void AddCaves(const Columns& columns, Ground& ground) const;

    /// How high caves may reach in each column of cells.
    using Roofs = std::array<float, 256>;
    void AddHollows(const Columns& columns, const Roofs& roofs, Ground& ground) const;
    void AddGalleries(const Columns& columns, const Roofs& roofs, Ground& ground) const;
    void AddGorges(const Columns& columns, Ground& ground) const;
    static void Dig(int x, int y, int z, const Roofs& roofs, Ground& ground);

    Noise _cliffs, _shaftsA, _shaftsB, _caverns, _caveWidth, _caveMouths, _galleries, _galleryHeights, _gorges,
        _gorgePlaces;
};

}  // namespace Vantor::NativePlugin::Terrain
