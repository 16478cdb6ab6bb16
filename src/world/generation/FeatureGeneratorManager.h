#pragma once
#include <array>
#include <memory>
#include <mutex>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
struct EvolvedBlocks;
class IServiceLocator;

// By the kind of wood.
enum class SurfaceDecorativeItems : uint8_t {
    StandardTree = 0,
    BirchTree = 1,
    DarkOakTree = 2,
    NormalSpruceTree = 3,
    SavannaTree = 4,
    JungleTree = 5
};

// Places something that takes many cells. Any thread.
class BaseFeatureGenerator {
public:
    BaseFeatureGenerator(ItemId mainBlockId, uint8_t mainDecorId)
        : MainBlockId(mainBlockId), MainDecorId(mainDecorId) {}
    virtual ~BaseFeatureGenerator() = default;
    // At a place in the chunk; with `checkNeighbour` it may reach into the chunks around. The cells are written without
    // light, meshes and events: those follow when the caller applies `updated`. False, and nothing written, where it
    // doesn't fit.
    virtual bool GenerateFeature(Chunk& chunk, Vector3i position, bool checkNeighbour, EvolvedBlocks& updated) = 0;

    const ItemId MainBlockId;
    const uint8_t MainDecorId;
};

// What grows in the world while it is played.
class FeatureGeneratorManager {
public:
    explicit FeatureGeneratorManager(IServiceLocator* container);
    ~FeatureGeneratorManager();
    // Throws std::out_of_range for an unknown kind. Any thread.
    BaseFeatureGenerator& GetFeatureGenerator(SurfaceDecorativeItems featureId);

private:
    IServiceLocator* const _container;
    std::mutex _lock;
    std::array<std::unique_ptr<BaseFeatureGenerator>, 6> _generators;
};

}  // namespace Vantor::Cubora
