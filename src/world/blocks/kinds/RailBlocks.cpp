/*
 * Works out the shape of each cart rail from the rails around it, and keeps the cells in step when
 * one is laid, switched or taken away. Laying goes from Build to BuildRails, which picks a shape
 * with FittingShape, writes it and then lets the neighbours turn. Removal writes air first and
 * only then lets them turn. Nothing is cached: each question about joining reads the world again,
 * so the order of writes decides the result. Changed cells gather in the EvolvedBlocks batch that
 * is handed along.
 */
#include "world/blocks/kinds/RailBlocks.h"

#include <cmath>
#include <vector>

#include "engine/core/Object.h"
#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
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

// Sides two bits apart face each other, so a shift by two with wrap-around swaps them: South 8
// gives North 2. It also works on pairs: North and West, 3, give East and South, 12.
constexpr uint8_t Opposite(int side) {
    return static_cast<uint8_t>((side << 2 | side >> 2) & 15);
}

// Takes a single side. A pair such as 3 matches none of the comparisons and leaves only the level.
constexpr Vector3i Step(int side, int level = 0) {
    return {(side == Dirs::East) - (side == Dirs::West), level, (side == Dirs::North) - (side == Dirs::South)};
}

// The side that a step to a neighbour goes to; 0 for any other step.
constexpr int SideOf(Vector3i dir) {
    for (Dirs side : Sides)
        for (int level : Levels)
            if (dir == Step(side, level)) return side;
    return 0;
}

constexpr bool IsStraight(int shape) {
    return shape == Rail::NORTH_SOUTH || shape == Rail::EAST_WEST;
}
constexpr bool IsCurve(int shape) {
    return shape == Rail::NORTH_WEST || shape == Rail::NORTH_EAST || shape == Rail::SOUTH_WEST ||
           shape == Rail::SOUTH_EAST;
}
constexpr bool IsSlope(int shape) {
    return shape == Rail::ASCENDING_WEST || shape == Rail::ASCENDING_NORTH || shape == Rail::ASCENDING_EAST ||
           shape == Rail::ASCENDING_SOUTH;
}
constexpr bool IsShape(int shape) {
    return IsStraight(shape) || IsCurve(shape) || IsSlope(shape);
}

// Whether a shape ends on this side at the height of its own floor, or at that of the next block's.
constexpr bool EndsLow(int shape, int side) {
    // A flat shape ends low on both its sides, a slope only opposite its high side: ASCENDING_WEST
    // is 17, and for East 16 | Opposite(4) is 17 as well.
    return (shape & (side | Dirs::Asc)) == side || shape == (Dirs::Asc | Opposite(side));
}
constexpr bool EndsHigh(int shape, int side) {
    return shape & side && shape != (side | Opposite(side));
}

// Whether the rail one step further ends where the step came from.
bool TurnsBack(IWorld& world, Vector3i pos, Vector3i dir) {
    BlockData next = world.GetBlock(pos + dir);
    // SideOf gives 0 for a step that leads to no neighbour, which makes `back` 0 and the answer
    // false.
    int back = Opposite(SideOf(dir)), shape = next.AdditionalData();
    // A neighbour one lower has its floor below this one, so it is asked for a high end; one at
    // the same height or above is asked for a low end.
    return BlockRail::IsRail(next.ItemId()) && back && (dir.y < 0 ? EndsHigh(shape, back) : EndsLow(shape, back));
}

// Asks from both cells, because one rail may point at another that runs past it. The reversed step
// also reverses the level, so on a slope one end is tested high and the other low.
bool AreJoined(IWorld& world, Vector3i pos, Vector3i dir) {
    return TurnsBack(world, pos, dir) && TurnsBack(world, pos + dir, -dir);
}

int CountJoined(IWorld& world, Vector3i pos) {
    int count = 0;
    for (int level : Levels)
        for (Dirs side : Sides) count += AreJoined(world, pos, Step(side, level));
    return count;
}

// A rail has two ends, so with two joins it is settled and must not be pulled away from them. With
// one or none it may still take another shape.
bool IsFreeToTurn(IWorld& world, Vector3i pos) {
    return BlockRail::IsRail(world.GetBlock(pos).ItemId()) && CountJoined(world, pos) < 2;
}

bool MayJoin(IWorld& world, Vector3i pos, Vector3i dir) {
    return TurnsBack(world, pos, dir) || IsFreeToTurn(world, pos + dir);
}

// By the sides on which something can be joined, as bits.
constexpr Rail ShapeOf[] = {Rail::NONE,        Rail::EAST_WEST,  Rail::NORTH_SOUTH, Rail::NORTH_WEST,
                            Rail::EAST_WEST,   Rail::EAST_WEST,  Rail::NORTH_EAST,  Rail::NORTH_EAST,
                            Rail::NORTH_SOUTH, Rail::SOUTH_WEST, Rail::NORTH_SOUTH, Rail::NORTH_WEST,
                            Rail::SOUTH_EAST,  Rail::SOUTH_WEST, Rail::SOUTH_EAST,  Rail::SOUTH_EAST};

// Gathers the sides where a rail may join at any of the three levels, then looks the shape up.
// With one open to the north and one to the east, `open` is 2 | 4 = 6, which gives NORTH_EAST. A
// curve or NONE is returned before slopes are considered, so a curve never climbs.
uint8_t FittingShape(IWorld& world, ItemId itemId, Vector3i pos) {
    int open = 0, openAbove = 0;
    for (Dirs side : Sides)
        for (int level : Levels)
            if (MayJoin(world, pos, Step(side, level))) {
                open |= side;
                if (level > 0) openAbove |= side;
            }
    uint8_t shape = ShapeOf[open];
    // Kinds that may not curve fall back to a straight shape, which can still become a slope
    // below: north open level and west open above gives 3, then NORTH_SOUTH, then ASCENDING_WEST.
    if (BlockRail::IsExtRail(itemId) && IsCurve(shape)) shape = Rail::NORTH_SOUTH;
    if (!IsStraight(shape)) return shape;
    // The first side with a higher rail wins. If both north and south rise, the rail climbs north,
    // shape 18.
    for (Dirs side : {Dirs::North, Dirs::South, Dirs::West, Dirs::East})
        if (openAbove & side) return Dirs::Asc | side;
    return shape;
}

// Height depends on the shape, so code that changes a shape afterwards must not cross between flat
// and slope without setting the height too.
BlockData FittingRail(IWorld& world, ItemId itemId, uint8_t decorId, Vector3i pos) {
    uint8_t shape = FittingShape(world, itemId, pos);
    return BlockData(
        {.ItemId = itemId, .DecorId = decorId, .Height = IsSlope(shape) ? 15 : 1, .AdditionalData = shape});
}

// Farmland and cactus are refused before the general test. Besides full opaque cubes, a hopper, a
// slab with non-zero additional data and upside-down stairs will do.
bool CanHoldRail(const BlockData& ground) {
    ItemId id = ground.ItemId();
    const Block& kind = BlockOf(ground);
    if (id == ItemId::Farmland || id == ItemId::Cactus) return false;
    return (kind.IsCube() && !kind.IsTransparent()) || id == ItemId::Hopper ||
           (Is::Slab(id) && ground.AdditionalData() != 0) || (Is::Stairs(id) && Is::StairsLikeBlockUpsideDown(ground));
}

IWorld& WorldInPlay() {
    return *IServiceLocator::Current().World();
}

void Write(IWorld& world, Vector3i pos, BlockData rail, EvolvedBlocks& updated) {
    BlockDataPosition place = world.GetBlockDataPosition(pos, false);
    if (!place.Chunk) return;
    BlockData old = place.BlockData();
    // Signals stay.
    if (BlockRail::IsRail(old.ItemId())) rail.SetExtraData(old.ExtraData());
    // Compared after the extra data is carried over, so a rail that keeps its shape is neither
    // written nor added to the batch.
    if (rail != old) WriteCell(place, rail, updated);
}

}  // namespace

bool BlockRail::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    newBlock = FittingRail(*placing.Container.World(), placing.ItemId, placing.DecorId, placing.Position.WorldPos);
    return true;
}

// Only the id and decor of the block to build are used. The shape is worked out again here, since
// Construct may have left it at NONE.
bool BlockRail::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    if (!CanHoldRail(building.Position.Down().BlockData())) return false;
    if (building.CheckOnly) return true;
    EvolvedBlocks updated;
    BuildRails(building.Container, building.Position.WorldPos, updated, building.BlockToBuild.ItemId(),
               building.BlockToBuild.DecorId(), {.Check = true, .Force = true});
    building.Container.World()->RaiseUpdatedBlockEvents(updated);
    return true;
}

BlockData BlockRail::Construct(ItemId itemId, uint8_t decorId, Vector3i pos) {
    return FittingRail(WorldInPlay(), itemId, decorId, pos);
}

bool BlockRail::CanConnect(Vector3i pos, Vector3i dir) {
    return MayJoin(WorldInPlay(), pos, dir);
}

bool BlockRail::IsConnect(Vector3i pos1, Vector3i dir) {
    return AreJoined(WorldInPlay(), pos1, dir);
}

int BlockRail::ConnectNums(Vector3i pos) {
    return CountJoined(WorldInPlay(), pos);
}

// A rail laid east of a lone NORTH_SOUTH rail finds that one free to turn, so `open` is West and
// it becomes EAST_WEST. With Check the older rail is then visited, sees an end facing it and turns
// to EAST_WEST as well.
void BlockRail::BuildRails(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated,
                           std::optional<ItemId> itemId, uint8_t decorId, RailFlags flags) {
    IWorld& world = *container.World();
    if (flags.Force || IsFreeToTurn(world, pos)) {
        BlockData old = world.GetBlock(pos);
        BlockData rail = FittingRail(world, itemId.value_or(old.ItemId()), itemId ? decorId : old.DecorId(), pos);
        // A rail laid alone needs some shape. Without Force NONE is not written, so a rail that
        // has nothing to join keeps the shape it had.
        if (flags.Force && rail.AdditionalData() == NONE) rail.SetAdditionalData(NORTH_SOUTH);
        if (rail.AdditionalData() != NONE) Write(world, pos, rail, updated);
    }
    // Must follow the write, because the neighbours choose by what now lies here. They are called
    // without Check, so the turning stops after one ring.
    if (flags.Check) CheckAndBuildNeighbors(container, pos, updated);
}

// Visits twelve cells, same height first, then lower, then higher. Each sees the turns made before
// it, so another order can give other shapes. Cells without a rail are passed over, as Force is
// not set.
void BlockRail::CheckAndBuildNeighbors(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated) {
    for (int level : Levels)
        for (Dirs side : Sides) BuildRails(container, pos + Step(side, level), updated, std::nullopt, 0, {});
}

bool BlockRail::Switch(IServiceLocator& container, Vector3i pos) {
    IWorld& world = *container.World();
    BlockData rail = world.GetBlock(pos);
    if (!IsRail(rail.ItemId()) || !IsCurve(rail.AdditionalData())) return false;
    // A curve has one side on each axis, and just one of them is swapped, x before z. NORTH_WEST
    // is 1 and 2: if a level rail to the east may join, it becomes 4 | 2, NORTH_EAST; otherwise
    // the south is tried, giving SOUTH_WEST.
    int alongX = rail.AdditionalData() & EAST_WEST, alongZ = rail.AdditionalData() & NORTH_SOUTH;
    if (MayJoin(world, pos, Step(Opposite(alongX))))
        alongX = Opposite(alongX);
    else if (MayJoin(world, pos, Step(Opposite(alongZ))))
        alongZ = Opposite(alongZ);
    else
        return false;
    rail.SetAdditionalData(static_cast<uint8_t>(alongX | alongZ));
    EvolvedBlocks updated;
    Write(world, pos, rail, updated);
    CheckAndBuildNeighbors(container, pos, updated);
    return true;
}

Vector3i BlockRail::GetDir(Vector3i pos, Vector3i lookdir) {
    BlockData rail = WorldInPlay().GetBlock(pos);
    // Reduces the direction to one side, testing z above 0 first, so a diagonal with positive z
    // counts as north.
    int heading = lookdir.z > 0 ? North : lookdir.x < 0 ? West : lookdir.z < 0 ? South : lookdir.x > 0 ? East : 0;
    int shape = rail.AdditionalData(), sides = shape & 15;
    if (!IsRail(rail.ItemId()) || !heading || !IsShape(shape)) return {};
    // A slope stores only its high side; the low one is added so that both ends can be treated
    // alike.
    if (shape & Asc) sides |= Opposite(sides);
    int exit = sides & (West | North);  // for a cart that comes across
    // The cart came in by the side opposite its heading, so it leaves by the other one. On
    // NORTH_WEST a cart heading east entered from the west and leaves north.
    if (sides & Opposite(heading))
        exit = sides & ~Opposite(heading);
    else if (sides & heading)
        exit = heading;
    // On a slope the stored side leads up and the added one down: ASCENDING_EAST left to the west
    // gives a step of -1 in x and -1 in y.
    return Step(exit, !(shape & Asc) ? 0 : shape & exit ? 1 : -1);
}

Vector3i BlockRail::LookAngle2Dir(float lookAngle) {
    for (auto [angle, side] : {std::pair{0, North}, {270, West}, {180, South}, {90, East}})
        if (std::abs(lookAngle - static_cast<float>(angle)) < 10) return Step(side);
    return {};
}

BlockData BlockRail::Rotate(BlockData rail, BlueprintRotation dir) {
    int shape = rail.AdditionalData(), sides = shape & 15;
    if (!IsShape(shape) || dir > BlueprintRotation::Degree270) return rail;
    // Turns just the four side bits, with South wrapping round to West, and leaves Asc aside. One
    // quarter makes NORTH_WEST, 3, into NORTH_EAST, 6.
    for (int i = 0; i < static_cast<int>(dir); ++i) sides = (sides << 1 | sides >> 3) & 15;
    rail.SetAdditionalData(static_cast<uint8_t>((shape & Asc) | sides));
    return rail;
}

bool BlockRail::CheckAndRemoveRailAt(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop,
                                     bool buildNeighbors) {
    BlockDataPosition place = container.World()->GetBlockDataPosition(pos, false);
    BlockData rail = place.BlockData();
    if (!IsRail(rail.ItemId())) return false;
    // `rail` was read beforehand, since the drop still needs its id and data. The cell must be air
    // before neighbours turn, or they would count the removed rail.
    WriteCell(place, BlockDatas::AirBlock, updated);
    if (drop)
        container.DropManager()->DropItem(pos, BrokenBlock{.ItemId = rail.ItemId(),
                                                           .SilkTouch = BlockOf(rail).SilkTouch(),
                                                           .AdditionalData = rail.AdditionalData()});
    if (buildNeighbors) CheckAndBuildNeighbors(container, pos, updated);
    return true;
}

bool BlockRail::CheckAndRemoveAscRailAt(IServiceLocator& container, Vector3i pos, Dirs railDir, EvolvedBlocks& updated,
                                        bool drop) {
    // Other blocks may hold the same number in their additional data; the call that follows checks
    // that it is a rail.
    return container.World()->GetBlock(pos).AdditionalData() == (Asc | railDir) &&
           CheckAndRemoveRailAt(container, pos, updated, drop, false);
}

void BlockRail::CheckAndRemoveRailsNear(IServiceLocator& container, Vector3i pos, EvolvedBlocks& updated, bool drop) {
    // Neighbours wait until all removals are done. Otherwise a leaning slope could turn flat
    // before its test and stay, or a rail could turn towards one about to go.
    std::vector<Vector3i> removed;
    if (CheckAndRemoveRailAt(container, pos + Vector3i::Up, updated, drop, false))
        removed.push_back(pos + Vector3i::Up);
    for (Dirs side : {West, East, North, South})
        if (CheckAndRemoveAscRailAt(container, pos + Step(side), static_cast<Dirs>(Opposite(side)), updated, drop))
            removed.push_back(pos + Step(side));
    for (Vector3i place : removed) CheckAndBuildNeighbors(container, place, updated);
}

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockProperties Track = Thin(Loose({.IsCollider = false, .SlabType = Slab::Down, .Hardness = 0.7f, .HarvestTools = {Tool::None, Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 3.5f, .CanBeIgnited = false, .Built = BuildSound::Anvil}));

// The four kinds share properties and class; BlockRail tells them apart by id, through IsExtRail.
constexpr BlockKind RailKinds[] = {
    {ItemId::Powered_Rail, Track, Kind<BlockRail>},
    {ItemId::Detector_Rail, Track, Kind<BlockRail>},
    {ItemId::Rail, Track, Kind<BlockRail>},
    {ItemId::Activator_Rail, Track, Kind<BlockRail>},
};
// clang-format on

}  // namespace

std::span<const BlockKind> RailBlocks() {
    return RailKinds;
}

}  // namespace Vantor::Cubora
