/*
 * Reads and writes the circuits' cells through the world. The three writes differ in the change
 * that they hand to Rewrite, which applies it to a copy of the cell, checks that the block keeps
 * its kind and then stores it. The test helper answers from a map instead and has no chunks.
 */
#include "redstone/RedstoneBlockHelper.h"

#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

bool RedstoneBlockHelper::IsEmpty(ItemId id) {
    return Is::GasOrLiquid(id) || id == ItemId::Fire;
}

bool RedstoneBlockHelper::IsTorch(ItemId id) {
    return Is::OneOf(id, ItemId::Redstone_Torch_inactive, ItemId::Redstone_Torch_active);
}

bool RedstoneBlockHelper::IsRepeater(ItemId id) {
    return Is::OneOf(id, ItemId::Redstone_Repeater_inactive, ItemId::Redstone_Repeater_active);
}

bool RedstoneBlockHelper::IsRedstoneLamp(ItemId id) {
    return Is::OneOf(id, ItemId::Inactive_Redstone_Lamp, ItemId::Active_Redstone_Lamp);
}

bool RedstoneBlockHelper::IsBlockEqual(ItemId oldId, ItemId newId) {
    const auto both = [&](auto is) { return is(oldId) && is(newId); };
    // An empty old cell equals nothing, not even itself, which is how Rewrite comes to refuse
    // writes to air, liquids and fire.
    return !IsEmpty(oldId) && (oldId == newId || both(IsTorch) || both(IsRepeater) || both(IsRedstoneLamp));
}

bool RedstoneBlockHelper::IsSameComponent(ItemId oldId, ItemId newId) {
    // Rewrite uses the stricter IsBlockEqual, so it won't turn one piston base id into another.
    return IsBlockEqual(oldId, newId) || (Is::PistonBase(oldId) && Is::PistonBase(newId));
}

BlockData RedstoneBlockHelper::GetBlockData(Vector3i worldPos) {
    return _container->World()->GetBlockData(worldPos);
}

BlockDataPosition RedstoneBlockHelper::GetBlockDataPosition(Vector3i worldPos) {
    return _container->World()->GetBlockDataPosition(worldPos, false);
}

template <class Change>
void RedstoneBlockHelper::Rewrite(Vector3i worldPos, EvolvedBlocks* updated, Change change) {
    const BlockDataPosition place = GetBlockDataPosition(worldPos);
    if (!place.Chunk) return;
    const BlockData current = place.Chunk->GetBlock(place.InChunkPos);
    BlockData next = current;
    change(next);
    // The cell may hold another block by now than the circuit believes. An inactive torch may
    // become an active one, but a torch can't overwrite dirt that took its place. Unchanged cells
    // are skipped too, so the batch lists real changes.
    if (next == current || !IsBlockEqual(current.ItemId(), next.ItemId())) return;
    place.Chunk->SetBlock(place.InChunkPos, next);
    if (updated) IWorld::AddUpdatedBlock(*updated, place.Chunk, worldPos, current, next);
}

void RedstoneBlockHelper::SetBlock(Vector3i worldPos, const BlockData& block, EvolvedBlocks& updated) {
    Rewrite(worldPos, &updated, [&](BlockData& cell) { cell = block; });
}

void RedstoneBlockHelper::UpdateAdditionalData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) {
    // The cell is written either way; `render` decides whether the batch is handed on.
    Rewrite(worldPos, render ? &updated : nullptr, [&](BlockData& cell) { cell.SetAdditionalData(value); });
}

void RedstoneBlockHelper::UpdateExtraData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) {
    Rewrite(worldPos, render ? &updated : nullptr, [&](BlockData& cell) { cell.SetExtraData(value); });
}

BlockData TestRedstoneBlockHelper::GetBlockData(Vector3i worldPos) {
    const auto set = Blocks.find(worldPos);
    // Cells that nobody set are dirt up to and including y = 5, and air from 6 on.
    return set != Blocks.end() ? set->second : BlockData(worldPos.y <= GroundHeight ? ItemId::Dirt : ItemId::Air);
}

BlockDataPosition TestRedstoneBlockHelper::GetBlockDataPosition(Vector3i worldPos) {
    // The chunk is null here, so callers have to check it before use, as Rewrite does.
    return {worldPos, nullptr, BlockHelper::WorldToBlockArrayPos(worldPos)};
}

}  // namespace Vantor::Cubora
