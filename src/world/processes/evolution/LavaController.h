#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// Lava sets fire to what is near it.
class LavaController : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

private:
    // Lights TNT around the cell, or else air there that is beside something burnable.
    bool TryToSpread(EvolvedBlocks& evolved, const BlockDataPosition& centre) const;
    void LightShore(EvolvedBlocks& evolved, const BlockDataPosition& lava) const;
};

}  // namespace Vantor::Cubora
