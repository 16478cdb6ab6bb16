#pragma once
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class IServiceLocator;

// The random ticks of plants, fire, snow and the like.
class EvolutionManager {
public:
    explicit EvolutionManager(IServiceLocator& container);

    // Both return whether it ran before.
    bool Start();
    bool Stop();
    bool IsEvolutionInProgress() const;
    // Lets go of the world until that is built again.
    void Unsubscribe();

    // Whether the cell takes part in random ticks.
    static bool CanEvolve(const BlockData& blockData, const Chunk* chunk, int x, int y, int z);
};

}  // namespace Vantor::Cubora
