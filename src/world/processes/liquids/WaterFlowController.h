#pragma once

#include "world/processes/liquids/BaseLiquid.h"

namespace Vantor::Cubora {

// Water runs seven cells far, makes new sources between two others, puts out fire and soaks into sponges.
class WaterFlowController : public BaseLiquid {
public:
    explicit WaterFlowController(IServiceLocator& container);

private:
    bool IsCollider(const BlockData& block) const override;
    bool IsFlowToBlock(const BlockData& block, int newDepth) const override;
    void TryInteraction(const BlockDataPosition& place, const BlockData& block, const BlockData& old) override;
    bool IsSponge(const BlockData& block) const override;
    bool BecomesSource(const BlockDataPosition& place) const override;
    void OnFlowsInto(const BlockDataPosition& place, const BlockData& old) override;
    void CheckFire(const BlockDataPosition& place);
};

}  // namespace Vantor::Cubora
