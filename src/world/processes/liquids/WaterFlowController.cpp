/*
 * Decides where water may go, when it turns into a source, and what it does to lava, fire and
 * cocoa on its way. The limits of the flow go to BaseLiquid through the constructor, and the
 * overrides work on the block at a place and its neighbours. They keep no state of their own, so
 * their answers depend on the blocks as they are at the time of the call.
 */
#include "world/processes/liquids/WaterFlowController.h"

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemSet.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/processes/evolution/Burning.h"

namespace Vantor::Cubora {

namespace {

constexpr int MinWaterSourcesAround = 2;
// Depths at which the liquids are too thin to react. The one for lava equals LavaReach in
// LavaFlowController.cpp; if only one of them changes, the two controllers disagree about which
// lava reacts with water.
constexpr int ThinnestWater = 7, ThinnestLava = 3;
constexpr uint8_t CocoaBeans = 3;

bool IsWaterSource(const BlockData& block) {
    return block.ItemId() == ItemId::Flowing_Water && block.Depth() == 0;
}

}  // namespace

WaterFlowController::WaterFlowController(IServiceLocator& container)
    : BaseLiquid(container, {.Id = ItemId::Flowing_Water, .TickCount = 10, .MaxDepth = 8, .DropSearchRadius = 5}) {}

bool WaterFlowController::IsCollider(const BlockData& block) const {
    using enum ItemId;
    const ItemId id = block.ItemId();
    if (block.IsBlueprint() || Is::OneOf(id, Ladder, Standing_Sign, Portal)) return true;
    // Lava at depths 0 to 2 lets water in, which leads to a reaction; at depth 3 it stops water
    // like a solid block.
    if (id == Flowing_Lava) return block.Depth() == ThinnestLava;
    return BlockOf(block).IsCollider() && !IsWashedAway(id);
}

bool WaterFlowController::IsFlowToBlock(const BlockData& block, int newDepth) const {
    // A dry sponge is let through even where it is a collider, or water could never get into it.
    if (block.ItemId() != ItemId::Flowing_Water) return !IsCollider(block) || IsSponge(block);
    // Water normally replaces only deeper water, but depth 1 may also be written over depth 1. At
    // depth 2 an equal neighbour is left alone.
    return block.Depth() > newDepth || (newDepth == 1 && block.Depth() == 1);
}

bool WaterFlowController::IsSponge(const BlockData& block) const {
    return BlockHelper::IsDrySponge(block);
}

// Needs a floor that is solid or itself a source, and at least two sources among the four sides.
// Water over an open drop therefore never becomes a source.
bool WaterFlowController::BecomesSource(const BlockDataPosition& place) const {
    const BlockData below = BlockBeside(place, Vector3i::Down);
    if (!IsCollider(below) && !IsWaterSource(below)) return false;
    auto isSource = [&](Vector3i step) { return IsWaterSource(BlockBeside(place, step)); };
    return std::ranges::count_if(Vector3i::Directions4, isSource) >= MinWaterSourcesAround;
}

void WaterFlowController::TryInteraction(const BlockDataPosition& place, const BlockData& block, const BlockData& old) {
    using enum InteractionType;
    // The depth of the old block counts whatever its kind, and this return also skips the look at
    // the lava below.
    if (block.Depth() >= ThinnestWater || old.Depth() >= ThinnestLava) return;
    if (old.ItemId() == ItemId::Flowing_Lava) {
        // Replaced lava that was a source reacts by itself; at depth 1 or 2 it needs more lava at
        // a side.
        if (old.Depth() == 0)
            ProcessInteraction(place, LavaSourceAndWater);
        else if (HasAtItsSide(place, ItemId::Flowing_Lava))
            ProcessInteraction(place, LavaAndWaterHorizontaly);
    }
    // Not an alternative to the reaction above: one call can change both this place and the one
    // below.
    const BlockData below = BlockBeside(place, Vector3i::Down);
    if (below.ItemId() == ItemId::Flowing_Lava && below.Depth() != ThinnestLava)
        ProcessInteraction(place.Down(), below.Depth() == 0 ? LavaSourceAndWater : LavaAndWaterHorizontaly);
}

// Looks for fire in ten cells: above, below, the four sides and the four cells over those sides.
void WaterFlowController::OnFlowsInto(const BlockDataPosition& place, const BlockData& old) {
    CheckFire(place.Up());
    CheckFire(place.Down());
    for (Vector3i step : Vector3i::Directions4) {
        CheckFire(Beside(place, step));
        CheckFire(Beside(place, step + Vector3i::Up));
    }
    if (old.ItemId() == ItemId::Cocoa)
        Container.DropManager()->DropItem(place.WorldPos, ItemSet::GetItemClone(ItemId::Dye, CocoaBeans));
}

void WaterFlowController::CheckFire(const BlockDataPosition& place) {
    // Fire on a block that burns for ever is left burning.
    if (place.BlockData().ItemId() == ItemId::Fire && !Burning::BurnsForEverOn(place.Down().BlockData()))
        Write(place, BlockDatas::AirBlock);
}

}  // namespace Vantor::Cubora
