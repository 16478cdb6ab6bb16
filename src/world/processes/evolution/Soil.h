#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// Farmland gets wetter near water and in the rain; else it dries, and ends as dirt. Its moisture is its decor.
class FarmlandUpdating : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

private:
    bool CheckFarmHydration(const BlockDataPosition& place) const;
};

// Grass dies under what lets no light through.
class TurnToDirt : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;
};

// Mushrooms multiply in the dark, and mycelium creeps over dirt.
class MushroomFarm : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

private:
    // Without a chunk when it doesn't spread this time.
    BlockDataPosition GetPositionToSpreadMushroom(const BlockDataPosition& place) const;
    void MushroomFarming(EvolvedBlocks& evolved, const BlockDataPosition& place, ItemId id) const;
    void SpreadMycelium(EvolvedBlocks& evolved, const BlockDataPosition& place) const;
};

}  // namespace Vantor::Cubora
