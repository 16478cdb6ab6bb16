#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <memory>

#include "world/spare/NoiseLayers.h"

namespace Vantor::Cubora {

class IServiceLocator;

struct nTile {
    float HeightValue = 0, HeatValue = 0, MoistureValue = 0;
};

// The one tile of a flat world. It is set on a worker, and WorldPreGenerationFinished follows.
class SphericalGenerator {
public:
    explicit SphericalGenerator(IServiceLocator& container);
    const nTile& Tile() const { return *_tile; }

private:
    std::shared_ptr<nTile> _tile = std::make_shared<nTile>();
};

// The layers of noise that belong to a seed. The world library makes the terrain without them.
class NoiseGenManager {
public:
    NoiseGenManager(int32_t version, int64_t seed, IServiceLocator& container);

    const int32_t GeneratorVersion;
    NoiseTerrainGen Terrain;
    NoiseTreeGen Tree;
    NoiseCaveGen Cave;
    NoiseDecorationGen Decoration;
    Cubora::SphericalGenerator SphericalGenerator;
};

}  // namespace Vantor::Cubora
