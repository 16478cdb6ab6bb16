/*
 * Steps from cell to cell and reads or writes them through the chunk that a position carries. A
 * horizontal step goes through Step, where Follow walks the links between neighbouring chunks
 * until both in-chunk coordinates are back in 0-15; Up and Down stay in the same column and need
 * no walk. Shift by a vector turns to the world for a look-up when that walk breaks off, and the
 * neighbour lists are built from it.
 */
#include "world/storage/BlockDataPosition.h"

#include "engine/core/Object.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int Top = Chunk::SIZE_Y - 1;

// Moves one coordinate into 0-15, following the neighbours as long as there are any.
void Follow(Chunk*& chunk, int& coordinate, Chunk* (Chunk::*below)() const, Chunk* (Chunk::*above)() const) {
    // Crossing to the left from x = 0 gives -1, which becomes 15 in the left chunk. A missing
    // neighbour ends the walk with a null chunk, and the coordinate then has no meaning.
    for (; chunk && coordinate < 0; coordinate += Chunk::SIZE_X) chunk = (chunk->*below)();
    for (; chunk && coordinate >= Chunk::SIZE_X; coordinate -= Chunk::SIZE_X) chunk = (chunk->*above)();
}

// Height isn't checked here, so a caller that changes y has to do it first. When x ends without a
// chunk, the walk along z does nothing, and the result keeps only its world position.
BlockDataPosition Step(const BlockDataPosition& from, Vector3i step) {
    if (!from.Chunk) return {};
    BlockDataPosition to{from.WorldPos + step, from.Chunk, from.InChunkPos + step};
    Follow(to.Chunk, to.InChunkPos.x, &Chunk::LeftNeighbor, &Chunk::RightNeighbor);
    Follow(to.Chunk, to.InChunkPos.z, &Chunk::BackNeighbor, &Chunk::ForwardNeighbor);
    return to;
}

template <size_t N>
std::array<BlockDataPosition, N> ShiftAll(const BlockDataPosition& from, const std::array<Vector3i, N>& steps) {
    std::array<BlockDataPosition, N> neighbours;
    for (size_t i = 0; i < N; ++i) neighbours[i] = from.Shift(steps[i]);
    return neighbours;
}

}  // namespace

Vector3iD BlockDataPosition::Address() const {
    return {WorldPos, Chunk->WorldPos().Dimension};
}

Orbweave::BlockData BlockDataPosition::BlockData() const {
    return Chunk ? Chunk->GetBlock(InChunkPos) : BlockDatas::AirBlock;
}

void BlockDataPosition::SetBlockData(const Orbweave::BlockData& data) const {
    if (Chunk) Chunk->SetBlock(InChunkPos, data);
}

Orbweave::BlockData BlockDataPosition::SetBlock(const Orbweave::BlockData& data, CellWrite how) const {
    if (!Chunk) return BlockDatas::AirBlock;
    // Read ahead of the write, because both events and the caller need what stood there.
    Orbweave::BlockData old = BlockData();
    Chunk->SetBlock(InChunkPos, data, how);
    if (how.Announce) {
        IWorld& world = *Chunk->World();
        world.RiseOnBlockChanged(Chunk, {WorldPos}, {old}, {data});
        // Goes by the new block alone: a liquid that is replaced by something else raises just the
        // general event.
        if (data.ItemId() == ItemId::Flowing_Water || data.ItemId() == ItemId::Flowing_Lava)
            world.RiseOnLiquidBlockChanged(Chunk, {WorldPos}, {old}, {data});
    }
    return old;
}

BlockDataPosition BlockDataPosition::Up() const {
    if (InChunkPos.y == Top) return {};
    return {WorldPos + Vector3i::Up, Chunk, InChunkPos + Vector3i::Up};
}
BlockDataPosition BlockDataPosition::Down() const {
    if (InChunkPos.y == 0) return {};
    return {WorldPos + Vector3i::Down, Chunk, InChunkPos + Vector3i::Down};
}
BlockDataPosition BlockDataPosition::North() const {
    return Step(*this, Vector3i::Forward);
}
BlockDataPosition BlockDataPosition::South() const {
    return Step(*this, Vector3i::Back);
}
BlockDataPosition BlockDataPosition::East() const {
    return Step(*this, Vector3i::Right);
}
BlockDataPosition BlockDataPosition::West() const {
    return Step(*this, Vector3i::Left);
}

BlockDataPosition BlockDataPosition::Shift(Direction diff) const {
    switch (diff) {
        case Direction::South: return South();
        case Direction::East: return East();
        case Direction::North: return North();
        case Direction::West: return West();
        case Direction::Up: return Up();
        case Direction::Down: return Down();
        default: return {};
    }
}

BlockDataPosition BlockDataPosition::Shift(Vector3i diff) const {
    int y = InChunkPos.y + diff.y;
    if (!Chunk || y < 0 || y > Top) return {};
    BlockDataPosition to = Step(*this, diff);
    // Step goes along x first, so a diagonal step fails when the chunk beside this one is away,
    // even if the diagonal one is loaded.
    if (to.Chunk) return to;
    // A chunk on the way is missing; the one at the end may still be there.
    to.WorldPos = WorldPos + diff;
    // The walk may have stopped halfway, so the in-chunk place is worked out afresh from the world
    // position.
    to.InChunkPos = BlockHelper::WorldToBlockArrayPos(to.WorldPos);
    to.Chunk = Chunk->World()->GetChunk(to.WorldPos, Chunk->WorldPos().Dimension);
    return IsStable(to.Chunk) ? to : BlockDataPosition();
}

std::array<BlockDataPosition, 6> BlockDataPosition::Neighbors6() const {
    return ShiftAll(*this, Vector3i::Directions6);
}
std::array<BlockDataPosition, 4> BlockDataPosition::Neighbors4() const {
    return ShiftAll(*this, Vector3i::Directions4);
}
std::array<BlockDataPosition, 26> BlockDataPosition::Neighbors27() const {
    return ShiftAll(*this, Vector3i::Directions27);
}

}  // namespace Vantor::Cubora
