#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// Fire spreads, eats what is beside it, ages and goes out. Its age is the additional data of its cell.
class Burning : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

    static bool BurnsForEverOn(const BlockData& ground);

private:
    // Something burnable touches the cell, and no water does.
    static bool CanSpread(const BlockDataPosition& place);
    // The first air near the fire that may catch; without a chunk when there is none.
    static BlockDataPosition FindTinder(const BlockDataPosition& fire);
    void SpreadTo(EvolvedBlocks& evolved, const BlockDataPosition& tinder) const;
    void Consume(EvolvedBlocks& evolved, const BlockDataPosition& fire) const;
    void DestroyBlock(EvolvedBlocks& evolved, const BlockDataPosition& place) const;
};

}  // namespace Vantor::Cubora
