#pragma once

#include <functional>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3iD.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class IServiceLocator;
class IWorld;
class VoxelPtr;

struct WorldPositionInfo {
    Vector3i WorldPos;
    // The corner of the chunk that holds it.
    Vector2i ChunkPos;
    Vector3i InChunkPos;
};

enum class ExtendedDirection : uint8_t {
    None = 0,
    Default = 1,
    South = 2,
    East = 3,
    North = 4,
    West = 5,
    Up = 6,
    Down = 7,
    NE = 8,
    NW = 9,
    SE = 10,
    SW = 11
};

// Small questions about positions and cells of the world. Any thread.
namespace BlockHelper {

// --- Addresses

constexpr Vector2i WorldToChunkPosition(Vector3i worldsPos) {
    return {worldsPos.x & ~15, worldsPos.z & ~15};
}
constexpr Vector2i WorldToChunkPosition(Vector2i worldsPos) {
    return {worldsPos.x & ~15, worldsPos.z & ~15};
}
constexpr Chunk2i WorldToChunkPosition(Vector3iD worldsPos) {
    return {worldsPos.Pos.x & ~15, worldsPos.Pos.z & ~15, worldsPos.Dim};
}
constexpr Chunk2i WorldToChunk2iPosition(Vector3i worldsPos, int16_t dimension) {
    return {WorldToChunkPosition(worldsPos), dimension};
}
constexpr Vector3i WorldToBlockArrayPos(Vector3i worldsPos) {
    return {worldsPos.x & 15, worldsPos.y, worldsPos.z & 15};
}
constexpr Vector3i BlockArrayToWorldPos(Vector2i chunkPos, int x, int y, int z) {  // spare
    return {chunkPos.x + x, y, chunkPos.z + z};
}
constexpr WorldPositionInfo GetWorldPositionInfo(Vector3i position) {  // spare
    return {position, WorldToChunkPosition(position), WorldToBlockArrayPos(position)};
}
// The corner of the 16 by 16 by 16 section.
constexpr Vector3i WorldToChunkletPosition(Vector3i worldsPos) {  // spare
    return {worldsPos.x & ~15, worldsPos.y & ~15, worldsPos.z & ~15};
}
constexpr Vector3i WorldToChunkletArrayPosition(Vector3i worldsPos) {  // spare
    return {worldsPos.x & 15, worldsPos.y % 16, worldsPos.z & 15};
}
// The nearest multiple of 128.
constexpr Vector2i WorldToBiomePosition(int x, int z) {  // spare
    return {(x + 64) & ~127, (z + 64) & ~127};
}
constexpr Vector2i WorldToBiomePosition(Vector2i worldPos) {  // for tests
    return WorldToBiomePosition(worldPos.x, worldPos.z);
}

// --- Directions. Six functions turn one round, and differ in what they make of Default and None: Inverse and
// GetOppositeDirection here, the latter also as Orbweave::Utils::ToOpposite, Anti (None), the world library's Opposite
// (leaves them), and BlockData::GetInverseDirection, which makes Default of Up and Down, too.

Vector3i GetVectorFromDirection(Direction dir);
// The direction that a face looks in; South for anything but a straight normal.
Direction GetDirectionFromNormal(Engine::Vector3 normal, bool inverse = false);
Direction GetDirectionFromVector(Engine::Vector3 vector);  // spare
// West and East before North and South before Up and Down.
Direction GetDirectionToBlock(Vector3i fromBlockWorldPos, Vector3i toBlockWorldPos, bool withY);
// Leaves Default and None.
Direction Inverse(Direction direction);
// South for Default and None.
Direction GetOppositeDirection(Direction dir);
// Leave Up, Down, Default and None.
Direction GetPlus90Direction(Direction from);  // spare
Direction GetMinus90Direction(Direction from);

// --- The sides that a fence, wall, pane or rail joins: West 1, North 2, East 4, South 8.

uint8_t AddDirectionToByte(uint8_t currentData, Direction direction);
uint8_t RemoveDirectionFromByte(uint8_t currentData, Direction direction);
uint8_t AddDirectionToByte(uint8_t currentData, ExtendedDirection direction);       // spare
uint8_t RemoveDirectionFromByte(uint8_t currentData, ExtendedDirection direction);  // spare
uint8_t AddDirectionToByte(uint8_t currentData, Vector3i from, Vector3i to);
uint8_t RemoveDirectionFromByte(uint8_t currentData, Vector3i from, Vector3i to);

// --- Kinds. A planned block is none of them.

bool IsDoor(const BlockData& block);
bool IsTrapdoor(const BlockData& block);
bool IsUpperTrapDoor(const BlockData& block);
bool IsFenceGate(const BlockData& block);
bool IsFence(const BlockData& block);   // walls and gates too; Is::Fence is the oak one alone
bool IsStairs(const BlockData& block);  // spare
bool IsSlope(const BlockData& block);
bool IsDrySponge(const BlockData& block);
bool IsIce(const BlockData& block);

// --- Cells. What isn't loaded reads as the void block.

ItemId GetBlock(Vector3i worldPos, IServiceLocator& container);
ItemId GetBlock(const BlockDataPosition& bdp);
// One step outside the chunk reads the neighbour's edge.
ItemId GetBlock(const Chunk* chunk, int x, int y, int z);  // spare

// A cell by its place in a chunk or at most one chunk outside of it.
struct CellAcrossBorder {
    // Null while it isn't loaded.
    Cubora::Chunk* Chunk;
    Vector3i InChunkPos;
    Vector3i WorldPos;
};
CellAcrossBorder GetCellAcrossBorder(Chunk& chunk, Vector3i inChunkPos, IServiceLocator& container);  // spare

// valueExtractor(chunk, position in the chunk) of such a cell, or valueExtractorDefault(the given chunk, world
// position) where no chunk is loaded.
template <class Extractor, class Default>
auto GetBlockValue(Chunk& chunk, Vector3i inChunkPos, Extractor&& valueExtractor, Default&& valueExtractorDefault,
                   IServiceLocator& container) {
    if ((inChunkPos.x | inChunkPos.z) >> 4 == 0) return valueExtractor(chunk, inChunkPos);
    CellAcrossBorder cell = GetCellAcrossBorder(chunk, inChunkPos, container);
    return cell.Chunk ? valueExtractor(*cell.Chunk, cell.InChunkPos) : valueExtractorDefault(chunk, cell.WorldPos);
}

// The loaded neighbours in the order x-1, x+1, z+1, z-1, y-1, y+1.
std::vector<BlockDataPosition> GetAdjacentBlocks(Vector3i worldPos, IServiceLocator& container);
// The loaded cells at these offsets, without the cell itself.
std::vector<BlockDataPosition> GetNeighborsBlocksCustom(Vector3i worldPos, const std::vector<Vector3i>& shifts,
                                                        IServiceLocator& container);
// The start and what is connected to it through cells that pass the test. Stops growing at `maxBlocks`, which the last
// step may exceed by five.
std::vector<BlockDataPosition> GetBlocksArea(Vector3i worldPos, IWorld& world,
                                             const std::function<bool(const BlockData&)>& isBlockCorrect,
                                             size_t maxBlocks);

// The air nearest to a position, or the position itself; `checkForPlayer` asks for two free cells above each other.
Vector3i GetNearestEmptyBlock(Vector3i pos, bool excludeInitialUpCheck, bool checkForPlayer,
                              IServiceLocator& container);

struct BlockUnderData {
    bool IsOk = false;
    Engine::Vector3 Position;
};
// The free place above the first collider below the position; not ok while the chunk isn't stable.
BlockUnderData CheckBlockUnder(Vector3i blockPos, IServiceLocator& container);
// The free cell on the ground below the position or, from inside the ground, above it. Where nothing is loaded, the
// position itself.
Vector3i FindNearestFloor(Vector3i pos, IServiceLocator& container);

// --- Light

// The sky light scaled by the time of day; `defaultSkyLight` while the light isn't ready, and outside the world.
int GetSkyLight(Vector3i worldPos, IServiceLocator& container, int defaultSkyLight);
// The brighter of block light and sky light, which counts at full day only. 15 where nothing is loaded.
int GetBlockLight(Vector3i worldPos, IServiceLocator& container);
int GetBlockLight(const Chunk& chunk, Vector3i inChunkPos, IServiceLocator& container);

// Whether a cell collides by a rule of its own, and then whether it stops what moves.
bool IsCustomCollider(const VoxelPtr& ptr, const BlockData& data, bool& treatAsCollider, IServiceLocator& container,
                      const std::vector<ItemId>& excludeList = {});
bool IsCustomCollider(Vector3i pos, bool& treatAsCollider, IServiceLocator& container);

}  // namespace BlockHelper

// The families within which fences join.
enum class FenceType : uint8_t { None = 0, Fence = 1, Wall = 2, Nether = 3 };

namespace FenceHelper {

constexpr FenceType GetType(ItemId id) {
    switch (id) {
        case ItemId::Oak_Fence: return FenceType::Fence;
        case ItemId::Cobblestone_Wall: return FenceType::Wall;
        case ItemId::Nether_Brick_Fence: return FenceType::Nether;
        default: return FenceType::None;
    }
}

}  // namespace FenceHelper

}  // namespace Vantor::Cubora
