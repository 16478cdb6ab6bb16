/*
 * Sets the limits of the lava flow and decides what lava may enter and how it reacts with water.
 * BaseLiquid gets the settings through its constructor, and the overrides answer for single cells
 * without keeping any state here.
 */
#include "world/processes/liquids/LavaFlowController.h"

#include "world/blocks/Is.h"

namespace Vantor::Cubora {

constexpr int LavaReach = 3;

LavaFlowController::LavaFlowController(IServiceLocator& container)
    : BaseLiquid(container,
                 {.Id = ItemId::Flowing_Lava, .TickCount = 30, .MaxDepth = LavaReach + 1, .DropSearchRadius = 3}) {}

bool LavaFlowController::IsCollider(const BlockData& block) const {
    using enum ItemId;
    const ItemId id = block.ItemId();
    if (block.IsBlueprint() || Is::OneOf(id, Ladder, Standing_Sign, Wall_Sign, Portal)) return true;
    // Cocoa is the exception among the blocks that are washed away: if it is a collider, it holds
    // lava back.
    return BlockOf(block).IsCollider() && (id == Cocoa || !IsWashedAway(id));
}

bool LavaFlowController::IsFlowToBlock(const BlockData& block, int newDepth) const {
    // Lava replaces lava only when that brings it closer to a source: a new depth of 2 overwrites
    // 3, but not 2 or 1.
    return block.ItemId() == ItemId::Flowing_Lava ? block.Depth() > newDepth : !IsCollider(block);
}

// At most one reaction happens for each call, and the first match wins: a source that replaced
// water, then water below, then water at a side. Lava at depth 3 no longer reacts sideways but
// still reacts with water beneath it.
void LavaFlowController::TryInteraction(const BlockDataPosition& place, const BlockData& block, const BlockData& old) {
    using enum InteractionType;
    const bool isSource = block.Depth() == 0;
    if (isSource && old.ItemId() == ItemId::Flowing_Water)
        ProcessInteraction(place, LavaSourceAndWater);
    else if (BlockBeside(place, Vector3i::Down).ItemId() == ItemId::Flowing_Water)
        ProcessInteraction(place.Down(), LavaAndWaterVerticaly);
    else if (block.Depth() != LavaReach && HasAtItsSide(place, ItemId::Flowing_Water))
        ProcessInteraction(place, isSource ? LavaSourceAndWater : LavaAndWaterHorizontaly);
}

}  // namespace Vantor::Cubora
