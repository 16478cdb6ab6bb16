/*
 * Gathers block changes into a batch, grouped by chunk. Within a chunk, a map from position to
 * list index lets a repeated change find its earlier entry, so the batch holds one net change for
 * the cell.
 */
#include "world/storage/EvolvedBlocks.h"

#include <algorithm>

#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

void UpdatedBlocks::Add(Vector3i position, const BlockData& oldData, const BlockData& newData) {
    // The size before the pushes is the index of the new entry, so this has to come first. A
    // position added twice gets two entries, and the map keeps pointing at the first.
    _indices.emplace(position, WorldPositions.size());
    WorldPositions.push_back(position);
    OldBlocks.push_back(oldData);
    NewBlocks.push_back(newData);
}

void UpdatedBlocks::Remove(ItemId item) {
    auto found = std::find_if(NewBlocks.begin(), NewBlocks.end(), [&](auto& block) { return block.ItemId() == item; });
    if (found == NewBlocks.end()) return;
    auto index = found - NewBlocks.begin();
    WorldPositions.erase(WorldPositions.begin() + index);
    OldBlocks.erase(OldBlocks.begin() + index);
    NewBlocks.erase(found);
    // Erasing moves later entries down by one, so the old indices no longer fit: without A, the
    // list A, B, C has B at 0 and C at 1.
    _indices.clear();
    for (size_t i = 0; i < WorldPositions.size(); i++) _indices.emplace(WorldPositions[i], i);
}

size_t UpdatedBlocks::IndexOf(Vector3i position) const {
    const auto found = _indices.find(position);
    return found == _indices.end() ? WorldPositions.size() : found->second;
}

const UpdatedBlocks* EvolvedBlocks::BlocksOf(const Chunk& chunk) const {
    auto found = Blocks.find(chunk.WorldPos().Pos);
    return found == Blocks.end() ? nullptr : &found->second;
}

void EvolvedBlocks::AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& oldBlock,
                                    const BlockData& newBlock) {
    if (!chunk) return;
    auto [entry, isNew] = Blocks.try_emplace(chunk->WorldPos().Pos);
    // The chunk joins the list only together with its map entry, so further changes don't list it
    // again.
    if (isNew) Chunks.push_back(chunk);
    UpdatedBlocks& updated = entry->second;
    const size_t index = updated.IndexOf(worldPos);
    // An index equal to the length means that the cell is new here. Stone to air and then air to
    // dirt ends as one entry, stone to dirt.
    if (index == updated.NewBlocks.size())
        updated.Add(worldPos, oldBlock, newBlock);
    else
        updated.NewBlocks[index] = newBlock;
}

void EvolvedBlocks::AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& newBlock) {
    if (chunk) AddUpdatedBlock(chunk, worldPos, chunk->GetBlock(worldPos - chunk->WorldPos().Pos), newBlock);
}

}  // namespace Vantor::Cubora
