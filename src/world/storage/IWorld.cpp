#include "world/storage/IWorld.h"

#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

std::vector<Chunk2i> IWorld::GetAllChunksPos() {
    std::vector<Chunk2i> addresses;
    for (Chunk* chunk : GetAllChunks()) addresses.push_back(chunk->WorldPos());
    return addresses;
}

BlockData IWorld::GetBlockData(Chunk* chunk, Vector3i localPos) {
    if (localPos.y < 0 || localPos.y >= Chunk::SIZE_Y) return BlockDatas::VoidBlock;
    auto step = [&](int& at, Chunk* (Chunk::*below)() const, Chunk* (Chunk::*above)() const) {
        if (!chunk || (at >= 0 && at < 16)) return;
        chunk = at < 0 ? (chunk->*below)() : (chunk->*above)();
        at += at < 0 ? 16 : -16;
    };
    step(localPos.x, &Chunk::LeftNeighbor, &Chunk::RightNeighbor);
    step(localPos.z, &Chunk::BackNeighbor, &Chunk::ForwardNeighbor);
    return chunk ? chunk->GetBlock(localPos) : BlockDatas::VoidBlock;
}

std::array<BlockDataPosition, 6> IWorld::GetBlocksAroundCurrentIncludingY(Vector3i worldPos) {
    std::array<BlockDataPosition, 6> all;
    std::array<BlockDataPosition, 4> sides = GetBlocksAroundCurrent(worldPos);
    std::copy(sides.begin(), sides.end(), all.begin());
    all[4] = GetBlockDataPosition(worldPos + Vector3i::Up, false);
    all[5] = GetBlockDataPosition(worldPos + Vector3i::Down, false);
    return all;
}

std::vector<BlockDataPosition> IWorld::GetNeighborsBlocksAroundCurrent(Vector3i worldPos, Vector3i radiusCount) {
    std::vector<BlockDataPosition> blocks;
    if (!GetBlockDataPosition(worldPos, false).Chunk) return blocks;
    for (int x = -radiusCount.x; x <= radiusCount.x; x++)
        for (int y = -radiusCount.y; y <= radiusCount.y; y++)
            for (int z = -radiusCount.z; z <= radiusCount.z; z++) {
                if (!x && !y && !z) continue;
                BlockDataPosition block = GetBlockDataPosition(worldPos + Vector3i(x, y, z), false);
                if (block.Chunk) blocks.push_back(block);
            }
    return blocks;
}

bool IWorld::IsPositionCorrect(Vector3i pos) {
    Chunk* chunk = GetChunk(pos);
    if (!chunk) return true;
    // Doors, gates and the like stop a body by their state.
    bool isCollider = false;
    if (BlockHelper::IsCustomCollider(pos, isCollider, chunk->Container())) return !isCollider;
    return !BlockOf(GetBlockData(pos)).IsCollider();
}

bool IWorld::CorrectPosition(Vector3i pos, Vector3i& correctedPos) {
    correctedPos = pos;
    if (pos.y >= 0 && IsPositionCorrect(pos)) return true;
    do {
        correctedPos.y++;
    } while (correctedPos.y < Chunk::SIZE_Y && BlockOf(GetBlockData(correctedPos)).IsCollider());
    return false;
}

void IWorld::SetAllAsDirty(const EvolvedBlocks& updated) {
    for (Chunk* chunk : updated.Chunks) chunk->SetAllAsDirty(updated.Blocks.at(chunk->WorldPos().Pos));
}

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                             const BlockData& newData) {
    updated.Success = true;
    updated.AddUpdatedBlock(chunk, worldPos, oldData, newData);
}

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, Vector3i worldPos, const BlockData& newData) {
    AddUpdatedBlock(updated, GetChunk(worldPos), worldPos, GetBlockData(worldPos), newData);
}

void IWorld::AddDestroyedBlock(EvolvedBlocks& updated, Vector3i worldPos) {
    AddUpdatedBlock(updated, worldPos, BlockDatas::AirBlock);
}

}  // namespace Vantor::Cubora
