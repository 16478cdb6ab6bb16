#pragma once
#include <array>

#include "native/NativePlugin.h"
#include "world/generation/BiomeId.h"

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;

// Generates the chunks of one biome.
class Biome {
public:
    explicit Biome(IServiceLocator& container) : _container(&container) {}

    void Init(Cubora::BiomeId biomeId) { _biomeId = biomeId; }
    Cubora::BiomeId BiomeId() const { return _biomeId; }
    // Fills the chunk's column. On a worker.
    void Generate(Chunk& chunk);

    // What the generator asks the game to create, guarded by the native lock.
    static inline std::array<NativePlugin::SpawnCollectorElem, NativePlugin::SpawnCapacity> spawns{};
    static inline int32_t spawnsLength = 0;

private:
    IServiceLocator* _container;
    Cubora::BiomeId _biomeId = Cubora::BiomeId::Default;
};

}  // namespace Vantor::Cubora
