/*
 * Gives the liquid flow of BaseLiquid lava's own answers: which blocks stop it, which it may
 * replace and what happens where it meets water.
 */
#pragma once

#include "world/processes/liquids/BaseLiquid.h"

namespace Vantor::Cubora {

// Lava creeps three cells far.
class LavaFlowController : public BaseLiquid {
public:
    explicit LavaFlowController(IServiceLocator& container);

private:
    bool IsCollider(const BlockData& block) const override;
    bool IsFlowToBlock(const BlockData& block, int newDepth) const override;
    void TryInteraction(const BlockDataPosition& place, const BlockData& block, const BlockData& old) override;
};

}  // namespace Vantor::Cubora
