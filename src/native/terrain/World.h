#pragma once
#include <memory>
#include <mutex>
#include <string_view>

#include "native/terrain/Ground.h"
#include "native/terrain/Landmarks.h"
#include "native/terrain/Nether.h"
#include "native/terrain/Trees.h"
#include "native/terrain/Villages.h"

namespace Vantor::NativePlugin::Terrain {

/// What the player chose when the world was made.
struct Options {
    bool UseDecorations = true, UseDungeons = true, UseWaterLakes = true, UseLavaLakes = true, UseVillages = true;

    /// From a JSON object; what it doesn't name is on.
    static Options Read(std::string_view json);
};

/// What purposes the dice of a place are rolled for.
enum Purpose : uint32_t { Trees = 1, Lakes, Ores, Plants, Bottom, Settlements, Houses, Dungeons, Landmarks };

/// A column's bare ground and what grows out of it.
struct Plot {
    Ground ground;
    std::vector<Tree> trees;
};

/// A world as its seed makes it. Any thread may ask it.
class World {
public:
    /// `version`: which landmarks there are, as bits of LandmarkKind.
    World(int64_t seed, bool isFlat, const Options& options, int version);

    /// Fills a column of either dimension and tells its most frequent biome.
    BiomeId Fill(nChunk& record);

    /// The corner is a multiple of 16.
    std::shared_ptr<const Plot> PlotAt(int x, int z);

    Vector2i SpawnPlace();
    /// The corner of the column in the middle of the nearest village, at most `radius` blocks away.
    std::optional<Vector2i> NearestVillage(Vector2i from, int radius) const;
    float TemperatureAt(Vector3i position) const;

    const uint64_t Seed;
    const bool IsFlat;
    const Options Chosen;
    const Landscape Land;

private:
    Plot MakePlot(int x, int z);
    std::shared_ptr<const Village> VillageAt(int x, int z);
    std::shared_ptr<const Wilds> WildsAt(int x, int z);
    void AddLakes(Plot& plot) const;
    void AddTrees(Plot& plot) const;

    void FillUpper(nChunk& record);

    GroundMaker _maker;
    NetherMaker _nether;
    Villages _villages;
    int _version;
    Recent<Wilds> _wilds;

    // The plots made last, each at a place of its own.
    static constexpr int CacheSide = 24;
    std::mutex _cacheLock;
    std::vector<std::shared_ptr<const Plot>> _cache = std::vector<std::shared_ptr<const Plot>>(CacheSide * CacheSide);
};

}  // namespace Vantor::NativePlugin::Terrain
