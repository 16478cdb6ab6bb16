#pragma once
#include <array>

#include "native/NativePlugin.h"
#include "shared/types/BiomeId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// Generates the chunks of one biome.
class Biome {
public:
    explicit Biome(IServiceLocator& container) : _container(&container) {}

    void Init(Orbweave::BiomeId biomeId) { _biomeId = biomeId; }
    Orbweave::BiomeId BiomeId() const { return _biomeId; }
    // Fills the chunk's column. On a worker.
    void Generate(Chunk& chunk);

    // What the generator asks the game to create, guarded by the native lock.
    static inline std::array<NativePlugin::SpawnCollectorElem, NativePlugin::SpawnCapacity> spawns{};
    static inline int32_t spawnsLength = 0;

private:
    IServiceLocator* _container;
    Orbweave::BiomeId _biomeId = Orbweave::BiomeId::Default;
};

}  // namespace Vantor::Cubora
