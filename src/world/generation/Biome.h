#pragma once
#include <array>

#include "native/NativePlugin.h"
#include "shared/types/BiomeId.h"
#include "shared/util/Relaxed.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class IServiceLocator;

// What the terrain of a column is like, and the way to it.
class Biome {
public:
    explicit Biome(IServiceLocator& container) : _container(container) {}

    void Init(Orbweave::BiomeId biomeId) { _biomeId = biomeId; }
    Orbweave::BiomeId BiomeId() const { return _biomeId; }
    bool IsSnowyBiome() const;

    // Fills the chunk's column. On a worker.
    void Generate(Chunk& chunk);

    // Where the world library notes what it built that is more than a cell; guarded by the native lock.
    static inline std::array<NativePlugin::SpawnCollectorElem, NativePlugin::SpawnCapacity> spawns{};
    static inline int32_t spawnsLength = 0;

private:
    using Finds = std::vector<NativePlugin::SpawnCollectorElem>;
    Finds ProvideChunk(Chunk& chunk);
    void OnChunkProvided(Chunk& chunk, const Finds& finds);
    void RegisterTileEntity(Chunk& chunk, const NativePlugin::SpawnCollectorElem& find);

    IServiceLocator& _container;
    Relaxed<Orbweave::BiomeId> _biomeId = Orbweave::BiomeId::Default;
};

}  // namespace Vantor::Cubora
