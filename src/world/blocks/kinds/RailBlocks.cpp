#include "world/blocks/kinds/RailBlocks.h"

#include <cmath>
#include <vector>

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Dirs = BlockRail::Dirs;
using Rail = BlockRail::RailDir;

constexpr Dirs Sides[] = {Dirs::West, Dirs::North, Dirs::East, Dirs::South};
// In the order in which neighbours are looked at.
constexpr int Levels[] = {0, -1, 1};

constexpr uint8_t Opposite(int side) {
    return static_cast<uint8_t>((side << 2 | side >> 2) & 15);
}

constexpr Vector3i Step(int side, int level = 0) {
    return {(side == Dirs::East) - (side == Dirs::West), level, (side == Dirs::North) - (side == Dirs::South)};
}

uint8_t ShapeAt(IWorld& world, Vector3i pos) {
    return world.GetBlock(pos).AdditionalData();
}
bool IsRailAt(IWorld& world, Vector3i pos) {
    return BlockRail::IsRail(world.GetBlock(pos).ItemId());
}

// Whether a shape ends on this side at the height of its own floor, or at that of the next block's.
constexpr bool EndsLow(int shape, int side) {
    return (shape & (side | Dirs::Asc)) == side || shape == (Dirs::Asc | Opposite(side));
}
constexpr bool EndsHigh(int shape, int side) {
    return shape & side && shape != (side | Opposite(side));
}

// Whether a rail may join its neighbour: one that already turns to it, or that is free to turn.
bool CanConnect(IWorld& world, Vector3i pos, int side, int level) {
    Vector3i next = pos + Step(side, level);
    if (!IsRailAt(world, next)) return false;
    uint8_t shape = ShapeAt(world, next);
    return (level < 0 ? EndsHigh(shape, Opposite(side)) : EndsLow(shape, Opposite(side))) ||
           BlockRail::ConnectNums(next, world) < 2;
}

bool IsConnect(IWorld& world, Vector3i pos, int side, int level) {
    Vector3i next = pos + Step(side, level);
    if (!IsRailAt(world, next)) return false;
    uint8_t shape = ShapeAt(world, pos), nextShape = ShapeAt(world, next);
    return (level > 0 ? EndsHigh(shape, side) : EndsLow(shape, side)) &&
           (level < 0 ? EndsHigh(nextShape, Opposite(side)) : EndsLow(nextShape, Opposite(side)));
}

// By the sides on which something can be joined, as bits.
constexpr Rail ShapeOf[] = {Rail::NONE,        Rail::EAST_WEST,  Rail::NORTH_SOUTH, Rail::NORTH_WEST,
                            Rail::EAST_WEST,   Rail::EAST_WEST,  Rail::NORTH_EAST,  Rail::NORTH_EAST,
                            Rail::NORTH_SOUTH, Rail::SOUTH_WEST, Rail::NORTH_SOUTH, Rail::NORTH_WEST,
                            Rail::SOUTH_EAST,  Rail::SOUTH_WEST, Rail::SOUTH_EAST,  Rail::SOUTH_EAST};

constexpr bool IsStraight(int shape) {
    return shape == Rail::NORTH_SOUTH || shape == Rail::EAST_WEST;
}

void Write(IWorld& world, Vector3i pos, const BlockData& old, BlockData rail, EvolvedBlocks& updated) {
    // Signals stay.
    if (BlockRail::IsRail(old.ItemId())) rail.SetExtraData(old.ExtraData());
    world.SetBlock(pos, rail, true, false);
    IWorld::AddUpdatedBlock(updated, world.GetChunk(pos), pos, old, rail);
}

}  // namespace

bool BlockRail::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    newBlock = Construct(placing.ItemId, placing.DecorId, placing.Position.WorldPos, *placing.Container.World());
    return true;
}

bool BlockRail::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    BlockData ground = building.Position.Down().BlockData();
    ItemId id = ground.ItemId();
    const Block& kind = BlockOf(ground);
    bool isWhole = kind.IsCube() && !kind.IsTransparent() && id != ItemId::Farmland && id != ItemId::Cactus;
    bool isOnHead = (Is::Slab(id) && ground.AdditionalData() != 0) || (Is::Stairs(id) && ground.AdditionalData() >= 5);
    if (!isWhole && !isOnHead && id != ItemId::Hopper) return false;
    if (building.CheckOnly) return true;
    IWorld& world = *building.Container.World();
    EvolvedBlocks updated;
    BuildRails(world, building.Position.WorldPos, updated, building.BlockToBuild.ItemId(),
               building.BlockToBuild.DecorId());
    world.RaiseUpdatedBlockEvents(updated);
    return true;
}

BlockData BlockRail::Construct(ItemId itemId, uint8_t decorId, Vector3i pos, IWorld& world) {
    int open = 0, openAbove = 0;
    for (Dirs side : Sides)
        for (int level : Levels)
            if (CanConnect(world, pos, side, level)) {
                open |= side;
                if (level > 0) openAbove |= side;
            }
    uint8_t shape = ShapeOf[open];
    if (IsExtRail(itemId) && shape != NONE && !IsStraight(shape)) shape = NORTH_SOUTH;
    if (IsStraight(shape))
        for (Dirs side : {North, South, West, East})
            if (openAbove & side) {
                shape = Asc | side;
                break;
            }
    return BlockData({.ItemId = itemId,
                      .DecorId = decorId,
                      .Height = static_cast<uint8_t>(shape & Asc ? 15 : 1),
                      .AdditionalData = shape});
}

void BlockRail::BuildRails(IWorld& world, Vector3i pos, EvolvedBlocks& updated, ItemId itemId, uint8_t decorId) {
    BlockData rail = Construct(itemId, decorId, pos, world);
    if (rail.AdditionalData() == NONE) rail.SetAdditionalData(NORTH_SOUTH);
    Write(world, pos, world.GetBlock(pos), rail, updated);
    CheckAndBuildNeighbors(world, pos, updated);
}

void BlockRail::CheckAndBuildNeighbors(IWorld& world, Vector3i pos, EvolvedBlocks& updated) {
    for (int level : Levels)
        for (Dirs side : Sides) {
            Vector3i next = pos + Step(side, level);
            BlockData old = world.GetBlock(next);
            if (!IsRail(old.ItemId()) || ConnectNums(next, world) > 1) continue;
            BlockData rail = Construct(old.ItemId(), old.DecorId(), next, world);
            if (rail.AdditionalData() != NONE) Write(world, next, old, rail, updated);
        }
}

int BlockRail::ConnectNums(Vector3i pos, IWorld& world) {
    int count = 0;
    if (IsRailAt(world, pos))
        for (int level : Levels)
            for (Dirs side : Sides) count += IsConnect(world, pos, side, level);
    return count;
}

bool BlockRail::Switch(IWorld& world, Vector3i pos) {
    BlockData old = world.GetBlock(pos), rail = old;
    int shape = old.AdditionalData(), alongX = shape & EAST_WEST, alongZ = shape & NORTH_SOUTH;
    if (!IsRail(old.ItemId()) || shape & Asc || !alongX || !alongZ) return false;
    if (CanConnect(world, pos, Opposite(alongX), 0))
        alongX = Opposite(alongX);
    else if (CanConnect(world, pos, Opposite(alongZ), 0))
        alongZ = Opposite(alongZ);
    else
        return false;
    rail.SetAdditionalData(static_cast<uint8_t>(alongX | alongZ));
    EvolvedBlocks updated;
    Write(world, pos, old, rail, updated);
    CheckAndBuildNeighbors(world, pos, updated);
    return true;
}

Vector3i BlockRail::GetDir(Vector3i pos, Vector3i lookdir, IWorld& world) {
    int heading = lookdir.z > 0 ? North : lookdir.x < 0 ? West : lookdir.z < 0 ? South : lookdir.x > 0 ? East : 0;
    int shape = ShapeAt(world, pos), sides = shape & 15;
    if (!IsRailAt(world, pos) || !heading || !sides) return {};
    if (shape & Asc) sides |= Opposite(sides);
    int exit = sides & (West | North);  // for a cart that comes across
    if (sides & Opposite(heading))
        exit = sides & ~Opposite(heading);
    else if (sides & heading)
        exit = heading;
    return Step(exit, !(shape & Asc) ? 0 : shape & exit ? 1 : -1);
}

Vector3i BlockRail::LookAngle2Dir(float lookAngle) {
    for (auto [angle, side] : {std::pair{0, North}, {270, West}, {180, South}, {90, East}})
        if (std::abs(lookAngle - static_cast<float>(angle)) < 10) return Step(side);
    return {};
}

BlockData BlockRail::Rotate(BlockData rail, int quarterTurns) {
    int shape = rail.AdditionalData(), sides = shape & 15;
    for (int i = 0; i < quarterTurns; ++i) sides = (sides << 1 | sides >> 3) & 15;
    rail.SetAdditionalData(static_cast<uint8_t>((shape & Asc) | sides));
    return rail;
}

bool BlockRail::CheckAndRemoveRailAt(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop,
                                     bool buildNeighbors) {
    BlockDataPosition place = container.World()->GetBlockDataPosition(pos, false);
    BlockData rail = place.BlockData();
    if (!IsRail(rail.ItemId())) return false;
    place.SetBlock(BlockDatas::AirBlock, true, false, false);
    IWorld::AddUpdatedBlock(updated, place.Chunk, pos, rail, BlockDatas::AirBlock);
    if (drop)
        container.DropManager()->DropItem(pos, rail.ItemId(), 0, true, BlockOf(rail).SilkTouch(), nullptr,
                                          rail.AdditionalData());
    if (buildNeighbors) CheckAndBuildNeighbors(*container.World(), pos, updated);
    return true;
}

bool BlockRail::CheckAndRemoveAscRailAt(IServiceLocator& container, Vector3i pos, Dirs railDir, EvolvedBlocks& updated,
                                        bool drop) {
    return ShapeAt(*container.World(), pos) == (Asc | railDir) &&
           CheckAndRemoveRailAt(container, pos, updated, drop, false);
}

void BlockRail::CheckAndRemoveRailsNear(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop) {
    std::vector<Vector3i> removed;
    if (CheckAndRemoveRailAt(container, pos + Vector3i::Up, updated, drop, false))
        removed.push_back(pos + Vector3i::Up);
    for (Dirs side : {West, East, North, South})
        if (CheckAndRemoveAscRailAt(container, pos + Step(side), static_cast<Dirs>(Opposite(side)), updated, drop))
            removed.push_back(pos + Step(side));
    for (Vector3i place : removed) CheckAndBuildNeighbors(*container.World(), place, updated);
}

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Track = Thin(Loose({.IsCollider = false, .SlabType = Slab::Down, .Hardness = 0.7f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 3.5f, .CanBeIgnited = false, .Built = BuildSound::Anvil}));

constexpr BlockKind Kinds[] = {
    {ItemId::Powered_Rail, Track, Kind<BlockRail>},
    {ItemId::Detector_Rail, Track, Kind<BlockRail>},
    {ItemId::Rail, Track, Kind<BlockRail>},
    {ItemId::Activator_Rail, Track, Kind<BlockRail>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> RailBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
