#include "world/storage/EvolvedBlocks.h"

#include <algorithm>

#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

void UpdatedBlocks::Add(Vector3i position, const BlockData& oldData, const BlockData& newData) {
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
}

const UpdatedBlocks* EvolvedBlocks::BlocksOf(const Chunk& chunk) const {
    auto found = Blocks.find(chunk.WorldPos().Pos);
    return found == Blocks.end() ? nullptr : &found->second;
}

void EvolvedBlocks::AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& oldBlock,
                                    const BlockData& newBlock) {
    if (!chunk) return;
    auto [entry, isNew] = Blocks.try_emplace(chunk->WorldPos().Pos);
    if (isNew) Chunks.push_back(chunk);
    UpdatedBlocks& updated = entry->second;
    auto known = std::find(updated.WorldPositions.begin(), updated.WorldPositions.end(), worldPos);
    if (known == updated.WorldPositions.end())
        updated.Add(worldPos, oldBlock, newBlock);
    else
        updated.NewBlocks[static_cast<size_t>(known - updated.WorldPositions.begin())] = newBlock;
}

void EvolvedBlocks::AddUpdatedBlock(Chunk* chunk, Vector3i worldPos, const BlockData& newBlock) {
    if (chunk) AddUpdatedBlock(chunk, worldPos, chunk->GetBlock(worldPos - chunk->WorldPos().Pos), newBlock);
}

}  // namespace Vantor::Cubora
