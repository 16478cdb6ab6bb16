#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// Grown leaves fall when no trunk holds them any more.
class Decay : public EvolutionStrategy {
public:
    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

private:
    bool IsHeld(const BlockDataPosition& leaves);

    std::vector<Vector3i> _reached;  // as offsets, the nearest first
};

}  // namespace Vantor::Cubora
