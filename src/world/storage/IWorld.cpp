/*
 * Holds the parts of the world's interface that need no knowledge of how chunks are stored:
 * reading cells across chunk borders, gathering neighbours, turning ray hits into cells, testing
 * where a body fits and filling batches. The member functions reach chunks and cells through the
 * virtual look-ups, which a derived class supplies. The batch helpers here only note changes;
 * writing and announcing them are separate calls.
 */
#include "world/storage/IWorld.h"

#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/AABBRaycastResult.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

BlockData IWorld::GetBlockData(Chunk* chunk, Vector3i localPos) {
    if (localPos.y < 0 || localPos.y >= Chunk::SIZE_Y) return BlockDatas::VoidBlock;
    // Crosses at most one chunk border per axis and shifts the coordinate to match: x = -1 becomes
    // 15 in the left neighbour, x = 16 becomes 0 in the right one. With x and z both outside, the
    // z step starts from the chunk that the x step reached. A missing neighbour leaves null, which
    // ends in the void block.
    auto step = [&](int& at, Chunk* (Chunk::*below)() const, Chunk* (Chunk::*above)() const) {
        if (!chunk || (at >= 0 && at < 16)) return;
        chunk = at < 0 ? (chunk->*below)() : (chunk->*above)();
        at += at < 0 ? 16 : -16;
    };
    step(localPos.x, &Chunk::LeftNeighbor, &Chunk::RightNeighbor);
    step(localPos.z, &Chunk::BackNeighbor, &Chunk::ForwardNeighbor);
    return chunk ? chunk->GetBlock(localPos) : BlockDatas::VoidBlock;
}

BlockDataPosition IWorld::CellAt(Vector3iD place) {
    Chunk* chunk = GetChunk(place.Pos, place.Dim);
    if (!IsStable(chunk)) return {};
    return {place.Pos, chunk, BlockHelper::WorldToBlockArrayPos(place.Pos)};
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
    // An unavailable centre cell gives an empty list, even if some cells around it could be read.
    if (!GetBlockDataPosition(worldPos, false).Chunk) return blocks;
    // A radius of (1, 1, 1) visits 27 cells and returns at most 26, since the centre is skipped.
    for (int x = -radiusCount.x; x <= radiusCount.x; x++)
        for (int y = -radiusCount.y; y <= radiusCount.y; y++)
            for (int z = -radiusCount.z; z <= radiusCount.z; z++) {
                if (!x && !y && !z) continue;
                BlockDataPosition block = GetBlockDataPosition(worldPos + Vector3i(x, y, z), false);
                if (block.Chunk) blocks.push_back(block);
            }
    return blocks;
}

Vector3i IWorld::GetWorldBlockPos(const AABBRaycastResult& hit, bool adjacent) {
    // A point on the face between two cells belongs to both; half a block along the normal it belongs to one.
    auto cellAt = [&](float point, float normal) {
        constexpr float Tolerance = 0.001f;
        // Cells are centred on whole coordinates, so their faces lie at halves. The top face of
        // cell 4 is at 4.5 with normal 1: `adjacent` moves it to 5, otherwise it becomes 4. Axes
        // where the normal is 0 stay unmoved.
        float fraction = std::abs(point - float(MathHelper::Truncate(point)));
        if (std::abs(fraction - 0.5f) < Tolerance) point += (adjacent ? 0.5f : -0.5f) * normal;
        return MathHelper::RoundToInt(point);
    };
    return {cellAt(hit.Point.x, hit.Normal.x), cellAt(hit.Point.y, hit.Normal.y), cellAt(hit.Point.z, hit.Normal.z)};
}

BlockData IWorld::GetBlock(const AABBRaycastResult& hit) {
    return hit.SurroundingBlock.BlockData();
}

ItemId IWorld::GetBlockId(const AABBRaycastResult& hit) {
    return hit.Normal == Engine::Vector3::Zero ? ItemId::Air : GetBlock(hit).ItemId();
}

bool IWorld::IsPositionCorrect(Vector3i pos) {
    Chunk* chunk = GetChunk(pos);
    // Where no chunk is loaded, nothing is known to block a body, so the position stands.
    if (!chunk) return true;
    // Doors, gates and the like stop a body by their state.
    bool isCollider = false;
    if (BlockHelper::IsCustomCollider(pos, isCollider, chunk->Container())) return !isCollider;
    return !BlockOf(GetBlockData(pos)).IsCollider();
}

bool IWorld::CorrectPosition(Vector3i pos, Vector3i& correctedPos) {
    correctedPos = pos;
    // A position below 0 is refused before any look-up.
    if (pos.y >= 0 && IsPositionCorrect(pos)) return true;
    // Climbs at least one cell, and ends at SIZE_Y at the latest. If cells 10 and 11 are colliders
    // and 12 isn't, a start at 10 gives 12. The result is false even then: it tells that the
    // position was moved.
    do {
        correctedPos.y++;
    } while (correctedPos.y < Chunk::SIZE_Y && BlockOf(GetBlockData(correctedPos)).IsCollider());
    return false;
}

void IWorld::SetAllAsDirty(const EvolvedBlocks& updated) {
    for (Chunk* chunk : updated.Chunks)
        if (const UpdatedBlocks* blocks = updated.BlocksOf(*chunk)) chunk->SetAllAsDirty(*blocks);
}

void IWorld::RiseOnBlockChanged(Chunk* chunk, const std::vector<BlockChangeData>& data, ChangeNotice notice) {
    UpdatedBlocks changes;
    // Repeated changes to a cell stay separate entries in their order, unlike in a batch, which
    // merges them.
    for (const BlockChangeData& change : data) changes.Add(change.WorldBlockPos, change.OldData, change.NewData);
    RiseOnBlockChanged(chunk, std::move(changes.WorldPositions), std::move(changes.OldBlocks),
                       std::move(changes.NewBlocks), notice);
}

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, Chunk* chunk, Vector3i worldPos, const BlockData& oldData,
                             const BlockData& newData) {
    // Set before the chunk is looked at: a null chunk adds no cell, yet the batch counts as
    // successful.
    updated.Success = true;
    updated.AddUpdatedBlock(chunk, worldPos, oldData, newData);
}

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, const std::vector<BlockDataPosition>& positions,
                             const BlockData& oldData, const BlockData& newData) {
    for (const BlockDataPosition& position : positions)
        AddUpdatedBlock(updated, position.Chunk, position.WorldPos, oldData, newData);
}

void IWorld::AddUpdatedBlock(EvolvedBlocks& updated, Vector3i worldPos, const BlockData& newData) {
    // The old block is read from the world, not from the batch. For a cell that is already noted
    // it is ignored, as the first old block stays.
    AddUpdatedBlock(updated, GetChunk(worldPos), worldPos, GetBlockData(worldPos), newData);
}

void IWorld::AddDestroyedBlock(EvolvedBlocks& updated, Vector3i worldPos) {
    AddUpdatedBlock(updated, worldPos, BlockDatas::AirBlock);
}

}  // namespace Vantor::Cubora
