#pragma once

#include "world/processes/evolution/EvolutionStrategy.h"

namespace Vantor::Cubora {

// Crops ripen, stems bear fruit, saplings become trees, cactus and cane get taller, and grass creeps over dirt.
class Growing : public EvolutionStrategy {
public:
    // Stages of growth, by decor.
    static constexpr int RipeCrop = 7, RipeCocoa = 2, FloweringStem = 6;

    using EvolutionStrategy::EvolutionStrategy;

    void Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) override;

    // The cells of the tree, for the caller to apply; without success when none grew.
    static EvolvedBlocks GrowingSapling(const BlockDataPosition& place, IServiceLocator& container, float chance);
    // The pod one stage on.
    static BlockData Ripened(const BlockData& cocoa);

private:
    static void GrowingNetherWart(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& wart);
    void GrowingCrops(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& plant) const;
    static float GrowthPoints(const BlockDataPosition& place, ItemId kind);
    static void GrowingStem(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& stem);
    static void GrowingPumpkin(EvolvedBlocks& evolved, const BlockDataPosition& place, BlockData pumpkin);
    static bool CanGrowTaller(const BlockDataPosition& place, ItemId kind);
    static bool IsCaneWatered(BlockDataPosition cane);
    void GrowingGrass(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& dirt) const;
};

}  // namespace Vantor::Cubora
