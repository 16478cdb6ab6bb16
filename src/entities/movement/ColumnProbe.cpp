/*
 * Turns the blocks of one column into heights that a body can stand on or bump into. ShapeOf
 * reduces a cell to a floor, fence, lid or panel, and the searches for ground, ceiling and passage
 * are all built on it. ComputeColumnConstrains walks a column upwards and may push the position
 * aside, so the order in which columns are asked matters. The last three methods apply the heights
 * found to a position and to the shared ConstrainResult.
 */
#include "entities/movement/ColumnProbe.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "common/Utils.h"
#include "world/blocks/Is.h"
#include "world/storage/SurroundingBlock.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

// Nobody jumps a fence, unless a block stands on it.
constexpr float FenceExtraHeight = 0.5f;
constexpr int PanelSixteenths = 3;
constexpr float PanelThickness = PanelSixteenths / 16.0f;
constexpr int CeilingSearchCells = 4;
constexpr float CauldronFloor = 0.3f, CauldronRim = 0.2f;

// The values of a trapdoor's additional data; ShapeOf takes other values for an empty cell.
enum TrapdoorState { ClosedAbove = 0, OpenAbove = 1, ClosedBelow = 2, OpenBelow = 3 };

// Rounds down, so negative coordinates work too: -0.25 gives 0.75, not -0.25.
float Fraction(float value) {
    return static_cast<float>(value - std::floor(double(value)));
}

// Whether a panel on this side of a column is turned to whoever looks at the column along the step.
bool Faces(Direction side, Vector2i step) {
    const Vector3i outwards = Utils::ToV3i(side);
    // With a zero step, as for the body's own column, no panel faces the body, so panels there
    // only push it aside.
    return outwards.x * step.x + outwards.z * step.z < 0;
}

// The thickness of the panels on each side of a column, in the order of Direction.
class Panels {
public:
    void Add(Direction side, int sixteenths) {
        // Directions after West have no slot in the array of four.
        if (side > Direction::West) return;
        int& fill = _fills[static_cast<size_t>(side)];
        // Panels at the height of the feet and of the head may share a side; the thicker one
        // counts.
        fill = std::max(fill, sixteenths);
    }

    void KeepClear(Vector3& position, Vector3 column, float radius) const {
        // How far the body's middle may be from the column's towards that side: 3 sixteenths and a
        // radius of 0.3 leave 0.5 - 0.1875 - 0.3 = 0.0125.
        auto room = [&](Direction side) { return 0.5f - float(Fill(side)) / 16 - radius; };
        if (Fill(Direction::South)) position.z = std::max(position.z, column.z - room(Direction::South));
        if (Fill(Direction::North)) position.z = std::min(position.z, column.z + room(Direction::North));
        if (Fill(Direction::West)) position.x = std::max(position.x, column.x - room(Direction::West));
        if (Fill(Direction::East)) position.x = std::min(position.x, column.x + room(Direction::East));
    }

private:
    int Fill(Direction side) const { return _fills[static_cast<size_t>(side)]; }

    std::array<int, 4> _fills{};
};

}  // namespace

// --- Shapes

float ColumnProbe::GetStairsLikeBlockHeight(const BlockData& block, Vector3i cell, Vector3 position) {
    if (Is::StairsLikeBlockUpsideDown(block)) return 1;
    // Cells have their middle at whole coordinates, so this splits the block into its low and its
    // high half.
    const Vector3 middle = Utils::ToV3(cell);
    switch (block.FaceDirection()) {
        case Direction::South: return position.z <= middle.z ? 0.5f : 1;
        case Direction::North: return position.z > middle.z ? 0.5f : 1;
        case Direction::West: return position.x <= middle.x ? 0.5f : 1;
        case Direction::East: return position.x > middle.x ? 0.5f : 1;
        default: return 1;
    }
}

float ColumnProbe::GetCauldronHeight(Vector3 position) {
    // The fraction is 0 in the middle of a cell and 0.5 at its border. At 10.2 the distance is
    // 0.3, which is inside; at 10.4 it is 0.1, which is on the rim.
    auto isInside = [](float coordinate) { return std::abs(Fraction(coordinate) - 0.5f) >= CauldronRim; };
    return isInside(position.x) && isInside(position.z) ? CauldronFloor : 1;
}

ColumnProbe::Shape ColumnProbe::ShapeOf(VoxelPtr cell, Vector3 position) const {
    const BlockData block = cell.BlockData();
    const ItemId id = block.ItemId();
    switch (_collisions.GetCollisionBits(id)) {
        case CollisionKind::Passable: return {};
        case CollisionKind::Solid: return {Shape::Floor, 0, block.Height()};
        case CollisionKind::Fence:
            // The extra height of a fence isn't part of its shape; ComputeColumnConstrains adds it
            // only when it checks the limit.
            return BlockCollisions::IsOpenedFence(block) ? Shape{} : Shape{Shape::Fence, 0, block.Height()};
        case CollisionKind::Shaped: break;
    }
    if (Is::Slab(id)) return Is::SlabUpsideDown(block) ? Shape{Shape::Floor, 0.5f, 1} : Shape{Shape::Floor, 0, 0.5f};
    // Snow below a raw height of 8 carries nothing by itself, from 8 to 15 it is half a cell high,
    // and from 16 a full one.
    if (id == ItemId::Snow)
        return block.HeightRaw() < 8 ? Shape{} : Shape{Shape::Floor, 0, block.HeightRaw() < 16 ? 0.5f : 1};
    if (id == ItemId::Cauldron) return {Shape::Floor, 0, GetCauldronHeight(position)};
    if (Is::DoorType(id)) {
        // The order has to match the numbers that GetDoorColliderType returns, as they index this
        // array.
        constexpr Direction Sides[] = {Direction::North, Direction::East, Direction::South, Direction::West};
        const Direction side = Sides[SurroundingBlock::GetDoorColliderType(block.DecorId(), block.FaceDirection())];
        return {Shape::Panel, 0, 1, side, PanelSixteenths};
    }
    if (id != ItemId::Wooden_Trapdoor && id != ItemId::Iron_Trapdoor)
        return {Shape::Floor, 0, GetStairsLikeBlockHeight(block, cell.WorldPos(), position)};
    switch (block.AdditionalData()) {
        // A lid hangs from the top of its cell: with a height of 0.25 it fills 0.75 to 1, and a
        // body may pass below it.
        case ClosedAbove: return {Shape::Lid, 1 - block.Height(), 1};
        case ClosedBelow: return {Shape::Floor, 0, block.Height()};
        case OpenAbove:
        case OpenBelow: return {Shape::Panel, 0, 1, block.OverlayDirection(), block.WidthRaw()};
        default: return {};
    }
}

bool ColumnProbe::ReachesPanel(Direction side, Vector3 position) const {
    // Shifted by half a cell, so that 0 is the cell's low border. With a radius of 0.3, a body at
    // 0.45 reaches down to 0.15 and so touches a panel 0.1875 thick.
    const float x = Fraction(position.x + 0.5f), z = Fraction(position.z + 0.5f);
    switch (side) {
        case Direction::South: return z - body.radius < PanelThickness;
        case Direction::North: return z + body.radius > 1 - PanelThickness;
        case Direction::West: return x - body.radius < PanelThickness;
        case Direction::East: return x + body.radius > 1 - PanelThickness;
        default: return false;
    }
}

// --- Floors and ceilings

std::optional<float> ColumnProbe::TopOf(VoxelPtr cell, Vector3 position) const {
    const Shape shape = ShapeOf(cell, position);
    const float top = float(cell.LocalY()) + shape.top;
    if (shape.form == Shape::Nothing) return {};
    if (shape.form != Shape::Panel) return top;
    // A door carries only from above, and an open trapdoor whoever can step onto its edge.
    const bool carries = Is::DoorType(cell.BlockData().ItemId())
                             ? position.y >= top - Clearance && !Is::DoorType(cell.GetUp().BlockData().ItemId())
                             : ReachesPanel(shape.side, position) && top <= position.y + body.maxStepUp;
    return carries ? std::optional(top) : std::nullopt;
}

float ColumnProbe::FindGroundHeight(VoxelPtr column, Vector3 position) const {
    const auto level = float(column.LocalY());
    // With the column at 63 and the feet at 64, cell 64 is asked first, as a slab or the like in
    // it lies higher than the floor below. The slack of 0.001 absorbs rounding.
    if (level + 0.999f <= position.y) {
        const VoxelPtr feet = column.GetUp();
        if (const auto top = TopOf(feet, position)) return *top;
        // Snow too thin to carry still rests on the floor of its cell, so the cell below isn't
        // asked.
        if (feet.BlockData().ItemId() == ItemId::Snow) return level + 1;
    }
    return TopOf(column, position).value_or(level);
}

float ColumnProbe::FindCeilingHeight(VoxelPtr column, float feetHeight) const {
    auto level = float(column.LocalY());
    // Skips the cells that end at or below the head. From column 63, with feet at 64 and a height
    // of 1.8, the search starts at 65, the cell that holds the head.
    for (; feetHeight + body.height >= level + 1 && column.HasValue(); level++) column.GoUp();
    for (int i = 0; i < CeilingSearchCells; i++, level++, column.GoUp()) {
        // The position may be left out here: it changes only the top of a shape, never the bottom.
        const Shape shape = ShapeOf(column, {});
        if (shape.form != Shape::Nothing && shape.form != Shape::Panel) return level + shape.bottom;
    }
    return NoCeiling;
}

// Bodies stay a whole cell away from terrain that isn't.
bool ColumnProbe::IsOnShow(VoxelPtr column, Dir9 dir) {
    const Vector2i step = StepOf(dir);
    // A diagonal step checks the neighbours along x and along z, but not the diagonal one.
    return column.HasValue() && (!step.x || column.GetToDirection({step.x, 0, 0}).IsChunkRendered()) &&
           (!step.z || column.GetToDirection({0, 0, step.z}).IsChunkRendered());
}

std::optional<float> ColumnProbe::ComputeColumnConstrains(VoxelPtr column, Vector3& position, Dir9 dir,
                                                          float ceiling) const {
    if (!IsOnShow(column, dir)) return {};
    const Vector3 place = Utils::ToV3(column.WorldPos());
    // The highest ground the body can take: feet at 64, a step of 0.6, a ceiling at 66 and a
    // height of 1.8 give the smaller of 64.6 and 64.2.
    const float limit = std::min(position.y + body.maxStepUp, ceiling - body.height), head = position.y + body.height;
    float ground = place.y;
    // The head being low enough isn't sufficient once the ground has risen: between ground at 64.5
    // and a block at 66, a body of 1.8 doesn't fit, and the walk goes on.
    auto fitsBelow = [&](float height) { return head <= height && height - ground >= body.height; };

    Panels panels;
    for (float level = place.y; column.HasValue(); level++, column.GoUp()) {
        const Shape shape = ShapeOf(column, position);
        // Leaves out panels in the cell under the feet, which can't touch the body from the side.
        const bool isPanel = shape.form == Shape::Panel && position.y - level < 0.99f;
        const bool passesBelow = shape.form == Shape::Lid && fitsBelow(level + shape.bottom);
        if (isPanel && !Faces(shape.side, StepOf(dir))) {
            panels.Add(shape.side, shape.thickness);
        } else if (isPanel || (shape.form != Shape::Nothing && shape.form != Shape::Panel && !passesBelow)) {
            const bool isFreeFence =
                shape.form == Shape::Fence &&
                _collisions.GetCollisionBits(column.GetUp().BlockData().ItemId()) == CollisionKind::Passable;
            // Whatever is in the way becomes the new ground, a panel that faces the body included;
            // above the limit it is a wall.
            ground = level + shape.top;
            if (ground + (isFreeFence ? FenceExtraHeight : 0) > limit) return {};
            // Panels under the new ground no longer reach the body.
            panels = {};
        }
        if (passesBelow || fitsBelow(level + 1)) {
            // Only a column that can be entered moves the position; every return for a wall comes
            // before this.
            panels.KeepClear(position, place, body.radius);
            return ground;
        }
    }
    return {};
}

// --- What follows from them for a position

void ColumnProbe::KeepBelow(float ceiling, VoxelPtr column, Vector3& position, ConstrainResult& result) const {
    if (position.y <= ceiling - body.height) return;
    position.y = ceiling - body.height;
    result.HitCeiling = true;
    // Points at the cell that holds the ceiling; the small addition keeps a ceiling at exactly 66
    // from falling into cell 65 by rounding.
    result.ConstrainPtr = column;
    result.ConstrainPtr.SetY(ceiling + Clearance);
}

void ColumnProbe::StayStuck(VoxelPtr column, Vector3 position, float& ceiling, ConstrainResult& result) const {
    // Lift raises a body to the highest ground, so this cap stops it there: with feet at 64 that
    // began the frame at 64.3, ground at 65 counts as 64.3.
    result.HighestGround = std::min(result.HighestGround, std::max(position.y, body.startHeight));
    result.ConstrainPtr = column;
    result.HitWall = true;
    ceiling += NoCeiling;
}

bool ColumnProbe::Lift(int castLevel, Vector3& position, ConstrainResult& result) {
    if (result.HighestGround > position.y) {
        position.y = result.HighestGround;
        // Taken before GroundPtr may go up below, so it keeps the cell that did the lifting.
        result.ConstrainPtr = result.GroundPtr;
    }
    // Feet standing at exactly 64 over level 63 haven't left it; at 64.5, on a slab for instance,
    // they have.
    const bool isAbove = position.y > float(castLevel) + 1.001f;
    if (isAbove) result.GroundPtr.GoUp();
    return isAbove;
}

}  // namespace Vantor::Cubora
