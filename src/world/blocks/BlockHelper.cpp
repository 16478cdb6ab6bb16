/*
 * Answers questions about directions, joined sides, cells, light and collision, mostly by looking
 * up a world position and reading the chunk found there. GetBlock by position and the area search
 * read through CellAt, which turns a missing chunk into the void block, while the light functions
 * have fallback values of their own. The searches for a free place walk outwards or along a column
 * and end in a position even without a find, except CheckBlockUnder, which reports failure.
 * Nothing is kept between calls.
 */
#include "world/blocks/BlockHelper.h"

#include <algorithm>
#include <cmath>

#include "common/Vector3Extension.h"
#include "environment/DayNightTimeManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Door.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora::BlockHelper {

namespace {

constexpr int Top = Chunk::SIZE_Y - 1;

// One bit per side, so sides combine freely: West and East together are 5.
constexpr uint8_t WestBit = 1, NorthBit = 2, EastBit = 4, SouthBit = 8;

// Up, Down and the rest give 0, so adding or removing them leaves the byte as it was.
uint8_t BitOf(Direction direction) {
    switch (direction) {
        case Direction::West: return WestBit;
        case Direction::North: return NorthBit;
        case Direction::East: return EastBit;
        case Direction::South: return SouthBit;
        default: return 0;
    }
}

// ExtendedDirection numbers its members differently, starting with None and Default, so a cast to
// Direction can't replace this switch.
uint8_t BitOf(ExtendedDirection direction) {
    switch (direction) {
        case ExtendedDirection::West: return WestBit;
        case ExtendedDirection::North: return NorthBit;
        case ExtendedDirection::East: return EastBit;
        case ExtendedDirection::South: return SouthBit;
        default: return 0;
    }
}

// A difference in x decides before one in z, and y is ignored. Two cells of the same column end up
// as SouthBit, so callers should pass horizontal neighbours. From (0, 5, 0) to (0, 5, 1) gives
// NorthBit.
uint8_t BitOf(Vector3i from, Vector3i to) {
    return to.x < from.x ? WestBit : to.x > from.x ? EastBit : to.z > from.z ? NorthBit : SouthBit;
}

BlockData CellAt(const BlockDataPosition& position) {
    return position.Chunk ? position.BlockData() : BlockDatas::VoidBlock;
}

bool IsInWorldHeight(Vector3i position) {
    return position.y >= 0 && position.y <= Top;
}

// A cell that isn't loaded reads as void, not air, so the search for a free place passes over it.
bool IsAir(Vector3i position, IServiceLocator& container) {
    return GetBlock(position, container) == ItemId::Air;
}

}  // namespace

// --- Directions

Vector3i GetVectorFromDirection(Direction dir) {
    return Utils::ToV3i(dir);
}

// The comparison is with exact unit vectors, so a normal that is slightly off through rounding
// ends as South. That fallback is not turned round by `inverse`.
Direction GetDirectionFromNormal(Engine::Vector3 normal, bool inverse) {
    for (int i = 0; i < 6; ++i) {
        auto direction = static_cast<Direction>(i);
        if (normal == Utils::ToV3(Utils::ToV3i(direction))) return inverse ? Inverse(direction) : direction;
    }
    return Direction::South;
}

Direction GetDirectionFromVector(Engine::Vector3 vector) {
    return ToDirection4(vector);
}

// The first axis that differs decides, however small its share: from (0, 0, 0) to (-1, 0, 9) is
// West. The same cell gives South, as does a purely vertical difference without `withY`.
Direction GetDirectionToBlock(Vector3i from, Vector3i to, bool withY) {
    if (to.x != from.x) return to.x < from.x ? Direction::West : Direction::East;
    if (to.z != from.z) return to.z > from.z ? Direction::North : Direction::South;
    if (withY && to.y != from.y) return to.y > from.y ? Direction::Up : Direction::Down;
    return Direction::South;
}

Direction Inverse(Direction direction) {
    return direction <= Direction::Down ? Orbweave::Utils::ToOpposite(direction) : direction;
}

Direction GetOppositeDirection(Direction dir) {
    return Orbweave::Utils::ToOpposite(dir);
}

// The four horizontal directions are the numbers 0 to 3. Adding 3 modulo 4 steps back by one
// without going negative: 0 becomes 3 and 2 becomes 1. GetMinus90Direction undoes it.
Direction GetPlus90Direction(Direction from) {
    return from <= Direction::West ? static_cast<Direction>((static_cast<int>(from) + 3) % 4) : from;
}

Direction GetMinus90Direction(Direction from) {
    return from <= Direction::West ? static_cast<Direction>((static_cast<int>(from) + 1) % 4) : from;
}

// --- Joined sides

uint8_t AddDirectionToByte(uint8_t currentData, Direction direction) {
    return currentData | BitOf(direction);
}
// The complement keeps all the other sides: 7 without East (4) is 3. Removing a side that isn't
// set changes nothing.
uint8_t RemoveDirectionFromByte(uint8_t currentData, Direction direction) {
    return static_cast<uint8_t>(currentData & ~BitOf(direction));
}
uint8_t AddDirectionToByte(uint8_t currentData, ExtendedDirection direction) {
    return currentData | BitOf(direction);
}
uint8_t RemoveDirectionFromByte(uint8_t currentData, ExtendedDirection direction) {
    return static_cast<uint8_t>(currentData & ~BitOf(direction));
}
// The bit is the side as seen from `from`. The byte of the cell at `to` needs the two positions
// swapped.
uint8_t AddDirectionToByte(uint8_t currentData, Vector3i from, Vector3i to) {
    return currentData | BitOf(from, to);
}
uint8_t RemoveDirectionFromByte(uint8_t currentData, Vector3i from, Vector3i to) {
    return static_cast<uint8_t>(currentData & ~BitOf(from, to));
}

// --- Kinds

bool IsDoor(const BlockData& block) {
    return Is::DoorType(block.ItemId());
}
bool IsTrapdoor(const BlockData& block) {
    return block.ItemId() == ItemId::Wooden_Trapdoor || block.ItemId() == ItemId::Iron_Trapdoor;
}
// Counts the value 0 alone, while IsCustomCollider lets trapdoors with 0 and with 2 block.
bool IsUpperTrapDoor(const BlockData& block) {
    return IsTrapdoor(block) && block.AdditionalData() == 0;
}
bool IsFenceGate(const BlockData& block) {
    return Is::FenceGate(block.ItemId());
}
bool IsFence(const BlockData& block) {
    return Is::FenceOrWallUnder(block);
}
bool IsStairs(const BlockData& block) {
    return Is::Stairs(block.ItemId());
}
bool IsSlope(const BlockData& block) {
    return BlockOf(block).BlockType() == BlockType::Slope;
}
bool IsDrySponge(const BlockData& block) {
    return block.ItemId() == ItemId::Sponge && block.DecorId() == 0;
}
// Slopes of many materials share one item id, so an ice slope is recognized by its decor id.
bool IsIce(const BlockData& block) {
    constexpr uint8_t IceSlope = 17;
    return block.ItemId() == ItemId::Ice || (block.ItemId() == ItemId::SlopeSpecial && block.DecorId() == IceSlope);
}

// --- Cells

ItemId GetBlock(Vector3i worldPos, IServiceLocator& container) {
    return GetBlock(container.World()->GetBlockDataPosition(worldPos, false));
}

ItemId GetBlock(const BlockDataPosition& bdp) {
    return CellAt(bdp).ItemId();
}

// Only one of x and z is brought back into range, x first, so at most one of them may lie outside.
// Any distance reads the neighbour's nearest edge: x = 17 reads x = 0 there. Places beyond a
// corner need GetCellAcrossBorder.
ItemId GetBlock(const Chunk* chunk, int x, int y, int z) {
    if (!chunk) return ItemId::Void;
    if (x < 0) {
        chunk = chunk->LeftNeighbor();
        x = 15;
    } else if (x > 15) {
        chunk = chunk->RightNeighbor();
        x = 0;
    } else if (z < 0) {
        chunk = chunk->BackNeighbor();
        z = 15;
    } else if (z > 15) {
        chunk = chunk->ForwardNeighbor();
        z = 0;
    }
    return chunk ? chunk->GetBlockId({x, y, z}) : ItemId::Void;
}

CellAcrossBorder GetCellAcrossBorder(Chunk& chunk, Vector3i inChunkPos, IServiceLocator& container) {
    // One chunk further at most on either axis.
    auto step = [](int coordinate) { return coordinate < 0 ? -16 : coordinate > 15 ? 16 : 0; };
    // For x = -3 and z = 20 the shift is (-16, 16). The address moves by it, and subtracting it
    // from the position gives x = 13 and z = 4 in the chunk found there.
    Vector2i shift(step(inChunkPos.x), step(inChunkPos.z));
    Chunk2i address = chunk.WorldPos();
    address.Pos = address.Pos + shift;
    Vector3i moved = inChunkPos - shift;
    // The positions are filled in even when the chunk is null, because GetBlockValue passes the
    // world position to its default extractor.
    return {container.World()->GetChunk(address), moved, moved + address.Pos};
}

std::vector<BlockDataPosition> GetAdjacentBlocks(Vector3i worldPos, IServiceLocator& container) {
    return GetNeighborsBlocksCustom(
        worldPos, {Vector3i::Left, Vector3i::Right, Vector3i::Forward, Vector3i::Back, Vector3i::Down, Vector3i::Up},
        container);
}

std::vector<BlockDataPosition> GetNeighborsBlocksCustom(Vector3i worldPos, const std::vector<Vector3i>& shifts,
                                                        IServiceLocator& container) {
    std::vector<BlockDataPosition> neighbours;
    for (Vector3i shift : shifts) {
        // Lets callers pass a full cube of offsets without getting the centre back.
        if (shift == Vector3i::Zero) continue;
        BlockDataPosition neighbour = container.World()->GetBlockDataPosition(worldPos + shift, false);
        if (neighbour.Chunk) neighbours.push_back(neighbour);
    }
    return neighbours;
}

// Breadth first: cells are appended while `next` walks over them, so closer ones come earlier. The
// start is taken without a test. Each candidate is compared with the whole area, so the work grows
// with the square of its size and `maxBlocks` should stay modest.
std::vector<BlockDataPosition> GetBlocksArea(Vector3i worldPos, IWorld& world,
                                             const std::function<bool(const BlockData&)>& isBlockCorrect,
                                             size_t maxBlocks) {
    constexpr Vector3i Steps[] = {Vector3i::Left,    Vector3i::Down, Vector3i::Back,
                                  Vector3i::Forward, Vector3i::Up,   Vector3i::Right};
    // The area is its own queue.
    std::vector<BlockDataPosition> area{world.GetBlockDataPosition(worldPos, true)};
    // The limit is looked at only between cells. With `maxBlocks` 2 the start may still add all
    // six neighbours, which makes seven.
    for (size_t next = 0; next < area.size() && area.size() < maxBlocks; ++next) {
        for (Vector3i step : Steps) {
            Vector3i place = area[next].WorldPos + step;
            if (std::any_of(area.begin(), area.end(), [&](auto& known) { return known.WorldPos == place; })) continue;
            BlockDataPosition neighbour = world.GetBlockDataPosition(place, true);
            // Cells without a chunk are tested as the void block. A test that accepts it lets them
            // into the result with a null chunk.
            if (isBlockCorrect(CellAt(neighbour))) area.push_back(neighbour);
        }
    }
    return area;
}

// Looks through the shells of growing cubes, so nearest is measured by the largest offset along an
// axis, not by straight distance. Within a shell the lowest x wins, then y, then z.
Vector3i GetNearestEmptyBlock(Vector3i pos, bool excludeInitialUpCheck, bool checkForPlayer,
                              IServiceLocator& container) {
    if (!IsInWorldHeight(pos)) return pos;
    // Tried first because the shells would otherwise prefer a cell at x - 1 to the one straight
    // above.
    if (!excludeInitialUpCheck && !checkForPlayer && IsAir(pos + Vector3i::Up, container)) return pos + Vector3i::Up;

    // Keeps y + r at most Top - 2, so the cell above a find is inside the world too. From Top - 2
    // upwards no shell is searched.
    for (int r = 1; r < Top - 1 - pos.y; ++r)
        for (int x = -r; x <= r; ++x)
            for (int y = -r; y <= r; ++y) {
                // Inside of the cube's shell only its two ends along z are new.
                bool isFace = std::abs(x) == r || std::abs(y) == r;
                // For r = 2 the column at x = 0, y = 1 steps by 4 and visits z = -2 and 2, while x
                // = 2 visits all five.
                for (int z = -r; z <= r; z += isFace ? 1 : 2 * r) {
                    Vector3i cell = pos + Vector3i(x, y, z);
                    if (IsAir(cell, container) && (!checkForPlayer || IsAir(cell + Vector3i::Up, container)))
                        return cell;
                }
            }
    return pos;
}

BlockUnderData CheckBlockUnder(Vector3i blockPos, IServiceLocator& container) {
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockPos, false);
    // Starts one below, so a collider at the position itself doesn't count. A collider at y = 63
    // gives 64 as the place.
    Vector3i below = position.InChunkPos + Vector3i::Down;
    // Below the world stands the void block, which collides.
    for (; IsStable(position.Chunk); below += Vector3i::Down)
        if (BlockOf(position.Chunk->GetBlock(below)).IsCollider())
            return {true, Utils::ToV3(Vector3i(blockPos.x, below.y + 1, blockPos.z))};
    // Reached when the chunk is not stable or stops being so during the descent, as that is asked
    // again before each cell.
    return {};
}

// Goes down to the first collider, then up to the first free cell. With solid ground up to y = 63,
// starting at 70 or at 60 both end at 64. Without a collider the answer is at y = 0, and the climb
// stops at HighestFloor even if that cell collides.
Vector3i FindNearestFloor(Vector3i pos, IServiceLocator& container) {
    constexpr int HighestFloor = 124;
    VoxelPtr ptr(container, pos);
    if (!ptr.HasValue()) return pos;
    while (!ptr.IsCollider() && ptr.LocalY() > 0) ptr.GoDown();
    while (ptr.IsCollider() && ptr.LocalY() < HighestFloor) ptr.GoUp();
    return ptr.WorldPos();
}

// --- Light

int GetSkyLight(Vector3i worldPos, IServiceLocator& container, int defaultSkyLight) {
    BlockDataPosition position = container.World()->GetBlockDataPosition(worldPos, false);
    if (!position.Chunk || !position.Chunk->IsLightReady() || !IsInWorldHeight(worldPos)) return defaultSkyLight;
    float skyLight = position.Chunk->GetLightData(position.InChunkPos).SkyLight();
    // Sky light 7 at level 10 of 15 is 4.67 and rounds to 5; the float keeps the fraction until
    // then.
    return MathHelper::RoundToInt(skyLight * container.DayNightTime()->SkyLightLevel() / 15);
}

int GetBlockLight(Vector3i worldPos, IServiceLocator& container) {
    BlockDataPosition position = container.World()->GetBlockDataPosition(worldPos, false);
    return position.Chunk ? GetBlockLight(*position.Chunk, position.InChunkPos, container) : 15;
}

int GetBlockLight(const Chunk& chunk, Vector3i inChunkPos, IServiceLocator& container) {
    LightData light = chunk.GetLightData(inChunkPos);
    // Integer division makes this a switch: level 15 gives 1, 14 gives 0. Sky light 15 beside
    // block light 7 yields 15 at full day and 7 just before it.
    int wholeDay = static_cast<int>(container.DayNightTime()->SkyLightLevel()) / 15;
    return std::max<int>(light.BlockLight(), light.SkyLight() * wholeDay);
}

// --- Collision

bool IsCustomCollider(const VoxelPtr& ptr, const BlockData& data, bool& treatAsCollider, IServiceLocator& container,
                      const std::vector<ItemId>& excludeList) {
    ItemId id = data.ItemId();
    // Set before any return, so the caller can read it in every case. When the function returns
    // false it carries no verdict, and the block has no rule of its own.
    treatAsCollider = false;
    // Excluded kinds count as handled and passable, whatever the rules below would say.
    if (std::find(excludeList.begin(), excludeList.end(), id) != excludeList.end()) return true;
    if (IsFenceGate(data)) {
        treatAsCollider = data.AdditionalData() == 0;
        return true;
    }
    if (IsDoor(data)) {
        // Whether a door is closed is asked of its tile entity, not the block data. Without that
        // entity the door doesn't block.
        std::shared_ptr<Door> door = container.TileEntityManager()->GetDoor(ptr.WorldPos());
        treatAsCollider = door && door->IsClosed();
        return true;
    }
    if (IsTrapdoor(data)) {
        treatAsCollider = data.AdditionalData() == 0 || data.AdditionalData() == 2;
        return true;
    }
    if (id == ItemId::Portal || id == ItemId::Cocoa) {
        treatAsCollider = id == ItemId::Portal;
        return true;
    }
    if (Is::GasOrLiquid(id) || id == ItemId::Torch) {
        // Fences and walls reach half a block above their cell.
        BlockData below = ptr.GetDown().BlockData();
        if (!IsFence(below)) return false;
        // IsFence covers gates as well, so an open gate below must be let through here: the air
        // above it is free, while above a closed gate, a fence or a wall it blocks.
        treatAsCollider = !IsFenceGate(below) || below.AdditionalData() == 0;
        return true;
    }
    return false;
}

bool IsCustomCollider(Vector3i pos, bool& treatAsCollider, IServiceLocator& container) {
    VoxelPtr ptr(container, pos);
    return IsCustomCollider(ptr, ptr.BlockData(), treatAsCollider, container);
}

}  // namespace Vantor::Cubora::BlockHelper
