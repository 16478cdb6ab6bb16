#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// While it snows, snow settles and piles up, and ice grows from the shores.
class Freezing : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

private:
    static bool IsCoveredBySnow(const BlockData& current, const BlockData& above);
    void FreezingWater(EvolvedBlocks& evolved, BlockDataPosition water) const;
};

// Snow and ice melt beside a bright light.
class Melting : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;
};

}  // namespace Vantor::Cubora
