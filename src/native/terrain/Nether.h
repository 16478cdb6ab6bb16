#pragma once
#include "native/terrain/Canvas.h"
#include "native/terrain/Ground.h"
#include "native/terrain/Trees.h"

namespace Vantor::NativePlugin::Terrain {

/// The other world: one endless cavern over a sea of lava, between two floors of bedrock.
class NetherMaker {
public:
    explicit NetherMaker(uint64_t seed);

    void Fill(nChunk& record) const;

private:
    /// What kind of place a column of cells belongs to.
    enum class Region : uint8_t { Wastes, SoulValley, Grove, Embers };

    Region RegionAt(int x, int z) const;
    CellSet RockOf(int x, int z) const;
    void AddGrowth(Canvas& canvas, int x, int z) const;
    void AddLights(Canvas& canvas, const CellSet& rock) const;

    uint64_t _seed;
    Noise _halls, _rough, _floor, _regions, _embers, _patches;
};

}  // namespace Vantor::NativePlugin::Terrain
