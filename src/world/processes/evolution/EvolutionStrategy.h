#pragma once

#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;
class IServiceLocator;

// One rule of the random ticks. It runs on the pass's worker, writes its cells at once and notes them in the pass's
// batch, which shows and announces them at the end.
class EvolutionStrategy {
public:
    static constexpr int MeltingLightLevel = 12, CoveringBySnowLightLevel = 10;

    explicit EvolutionStrategy(IServiceLocator& container) : Container(container) {}
    virtual ~EvolutionStrategy() = default;

    virtual void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) = 0;

protected:
    // At most a chunk away; the void block where nothing is loaded.
    static BlockData BlockAt(const BlockDataPosition& place, Vector3i offset);
    static ItemId IdAt(const BlockDataPosition& place, Vector3i offset) { return BlockAt(place, offset).ItemId(); }
    // Of the six neighbours; the sky's light doesn't count.
    static int GetMaxAdjacentLight(const BlockDataPosition& place);
    static bool IsInNether(const BlockDataPosition& place);
    static bool Chance(float probability);

    static void Write(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& block);
    // Removes the block; what follows from that, its drop first of all, happens on the main thread.
    void Break(EvolvedBlocks& evolved, const BlockDataPosition& place, bool drop) const;
    void SetFire(EvolvedBlocks& evolved, const BlockDataPosition& place) const;
    void IgniteTNT(const BlockDataPosition& place) const;

    IServiceLocator& Container;
};

}  // namespace Vantor::Cubora
