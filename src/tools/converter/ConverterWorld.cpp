#include "tools/converter/ConverterWorld.h"

#include "common/Utils.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

ConverterWorld::~ConverterWorld() {
    for (auto& [corner, chunk] : _chunks) chunk->OnPutToPool();
}

Chunk& ConverterWorld::TakeChunk(Vector2i corner) {
    auto& chunk = _chunks[corner];
    if (!chunk) {
        chunk = std::make_unique<Chunk>(_container);
        chunk->Init(Chunk2i(corner, 0));
        chunk->HeightMap.fill(-1);
        chunk->LiquidHeightMap.fill(-1);
        chunk->HeightMapReverse.fill(Chunk::SIZE_Y);
    }
    return *chunk;
}

std::vector<BlockInfo> ConverterWorld::Filter(ItemId item) const {
    std::vector<BlockInfo> found;
    for (const auto& [corner, chunk] : _chunks)
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i++)
            if (const BlockData cell = chunk->GetBlockUnsafe(i); cell.ItemId() == item)
                found.push_back({Utils::ToV3i(i) + corner, cell});
    return found;
}

Chunk* ConverterWorld::GetChunk(Vector2i corner) {
    const auto found = _chunks.find(corner);
    return found == _chunks.end() ? nullptr : found->second.get();
}

Chunk* ConverterWorld::GetChunk(Vector3i position) {
    return GetChunk(BlockHelper::WorldToChunkPosition(position));
}

BlockData ConverterWorld::GetBlockData(Vector3i position) {
    Chunk* chunk = GetChunk(position);
    return chunk ? chunk->GetBlock(BlockHelper::WorldToBlockArrayPos(position)) : BlockDatas::VoidBlock;
}

void ConverterWorld::SetBlock(Vector3i position, const BlockData& data, CellWrite how) {
    GetBlockDataPosition(position, false).SetBlock(data, how);
}

BlockDataPosition ConverterWorld::GetBlockDataPosition(Vector3i position, bool fillPositions) {
    Chunk* chunk = GetChunk(position);
    if (!chunk && !fillPositions) return {};
    return {position, chunk, BlockHelper::WorldToBlockArrayPos(position)};
}

BlockDataPosition ConverterWorld::GetBlockDataPosition(Chunk* chunk, Vector3i localPos) {
    return GetBlockDataPosition(localPos + chunk->WorldPos().Pos, false);
}

std::array<BlockDataPosition, 4> ConverterWorld::GetBlocksAroundCurrent(Vector3i position) {
    auto at = [&](Vector3i step) { return GetBlockDataPosition(position + step, false); };
    return {at(Vector3i::Right), at(Vector3i::Left), at(Vector3i::Back), at(Vector3i::Forward)};
}

}  // namespace Vantor::Cubora
