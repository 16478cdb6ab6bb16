/*
 * Chooses the box drawn around a cell, measured from the cell's centre, so the floor lies at -0.5
 * and the ceiling at 0.5. CursorBoxOf tests the kind of block rule by rule and the first match
 * wins, so the order of the rules matters. The helpers derive size and centre from the cell's
 * data, width and height. Blocks that turn are described for South and handed to Facing, whose
 * empty result for a direction that isn't horizontal goes through to the caller.
 */
#include "player/avatar/CursorShapes.h"

#include <array>
#include <bit>
#include "world/blocks/Block.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

using Engine::Box;
using Engine::Vector3;

namespace {

using MaybeBox = std::optional<Box>;

// The cursor is a little larger than its block.
constexpr float NormalOffset = 0.01f, NormalSize = 1.01f;
// The thickness is 0.1875 plus the offset; 0.5 - 0.1875 / 2 = 0.40625 puts the leaf flush with the
// cell's side.
constexpr float LeafThickness = 0.1975f, LeafShift = 0.40625f;  // of doors and trapdoors

// A box keeps half its size, while the helpers here reckon in full sizes.
Box Sized(Vector3 size, Vector3 centre = {}) {
    return {centre, size / 2};
}

// The width serves for x and z. A height of 0.5 gives a centre at -0.25, so the box stands on the
// cell's floor.
Box OnFloor(float width, float height) {
    return Sized({width + NormalOffset, height + NormalOffset, width + NormalOffset}, {0, height / 2 - 0.5f, 0});
}

Box OnCeiling(float width, float height) {
    Box box = OnFloor(width, height);
    box.centre.y = -box.centre.y;
    return box;
}

// A box that is told for the direction South, turned to another one.
MaybeBox Facing(Direction direction, Vector3 size, Vector3 at = {}) {
    // A quarter turn swaps the extents along x and z; for East an offset of -0.40625 in z becomes
    // +0.40625 in x.
    const Vector3 turned{size.z, size.y, size.x};
    switch (direction) {
        case Direction::South: return Sized(size, at);
        case Direction::East: return Sized(turned, {-at.z, at.y, at.x});
        case Direction::North: return Sized(size, {-at.x, at.y, -at.z});
        case Direction::West: return Sized(turned, {at.z, at.y, -at.x});
        default: return std::nullopt;
    }
}

Box LowBlockBox(const BlockData& cell) {
    const ItemId id = cell.ItemId();
    const bool repeater = id == ItemId::Redstone_Repeater_inactive || id == ItemId::Redstone_Repeater_active;
    return OnFloor(cell.Width(), cell.Height() * (repeater ? 2.35f : id == ItemId::Redstone_Comparator ? 2.8f : 1));
}

Box FenceFamilyBox(const BlockData& cell) {
    enum Side { West = 1, North = 2, East = 4, South = 8 };
    const bool wall = Is::Wall(cell.ItemId()), pane = !Is::FenceWall(cell.ItemId());
    const float arm = pane ? 0.51f : wall ? 0.805f : 0.705f, thickness = pane ? 0.21f : wall ? 0.61f : 0.41f;
    // An arm begins at the cell's side and ends past its centre. A fence's 0.705 gives a shift of
    // 0.1475, so West reaches from x -0.5 to 0.205, which is the far face of a post 0.41 thick.
    const float shift = 0.5f - arm / 2, post = pane ? NormalSize : thickness;
    // The low four bits tell which sides are joined. Corners, T-shapes and crosses have no case of
    // their own and get the full block.
    switch (cell.AdditionalData() & 15) {
        case 0: return Sized({post, NormalSize, post});
        case West: return Sized({arm, NormalSize, thickness}, {-shift, 0, 0});
        case East: return Sized({arm, NormalSize, thickness}, {shift, 0, 0});
        case North: return Sized({thickness, NormalSize, arm}, {0, 0, shift});
        case South: return Sized({thickness, NormalSize, arm}, {0, 0, -shift});
        case West | East: return Sized({NormalSize, NormalSize, thickness});
        case North | South: return Sized({thickness, NormalSize, NormalSize});
        default: return OnFloor(1, 1);
    }
}

MaybeBox GateBox(const BlockData& cell) {
    // Without additional data the gate is a thin plate through the middle, else a box half a cell
    // deep and off the centre.
    if (cell.AdditionalData() == 0) return Facing(cell.FaceDirection(), {NormalSize, NormalSize, 0.15f});
    return Facing(cell.FaceDirection(), {NormalSize, NormalSize, 0.51f}, {0, 0, 0.25f});
}

MaybeBox ButtonBox(const BlockData& cell) {
    const float wide = cell.Width() + NormalOffset, narrow = 0.8f * cell.Width() + NormalOffset;
    // The cell's height is how far the button stands out: at 0.2 its centre lies 0.4 from the
    // middle, so it touches the surface.
    const float thick = cell.Height() + NormalOffset, shift = 0.5f - cell.Height() / 2;
    switch (cell.OverlayDirection()) {
        case Direction::Up: return Sized({wide, thick, narrow}, {0, shift, 0});
        case Direction::Down: return Sized({wide, thick, narrow}, {0, -shift, 0});
        default: return Facing(cell.OverlayDirection(), {wide, narrow, thick}, {0.03f, 0, -shift});
    }
}

MaybeBox DoorBox(const BlockData& cell) {
    // Both halves show the same box, two cells high: it moves down from the upper half and up from
    // the lower. DecorId 3 is upper, 4 is lower, and so is 9, being above 7.
    const bool upper = cell.DecorId() <= 7 && cell.DecorId() % 2 == 1;
    return Facing(cell.OverlayDirection(), {NormalSize, 2.01f, LeafThickness}, {0, upper ? -0.5f : 0.5f, -LeafShift});
}

MaybeBox TrapdoorBox(const BlockData& cell) {
    if (cell.DecorId() != 0)
        return Facing(cell.OverlayDirection(), {NormalSize, NormalSize, LeafThickness}, {0, 0, -LeafShift});
    return Sized({NormalSize, LeafThickness, NormalSize},
                 {0, BlockHelper::IsUpperTrapDoor(cell) ? LeafShift : -LeafShift, 0});
}

MaybeBox BedBox(const BlockData& cell) {
    // Two cells long, so the centre moves half a cell along the bed, and DecorId tells which way.
    return Facing(cell.FaceDirection(), {NormalSize, 0.74333334f, 2.01f},
                  {0, 0.36666667f - 0.5f, cell.DecorId() == 0 ? 0.5f : -0.5f});
}

MaybeBox OverlayBox(const BlockData& cell) {
    switch (cell.OverlayDirection()) {
        case Direction::Up: return OnCeiling(1, cell.Height());
        case Direction::Down: return OnFloor(1, cell.Height());
        default:
            // Against a wall the cell's width is the thickness, on the floor or ceiling its
            // height.
            return Facing(cell.OverlayDirection(), {NormalSize, NormalSize, cell.Width() + NormalOffset},
                          {0, 0, cell.Width() / 2 - 0.5f});
    }
}

float HeightWithGrowth(const BlockData& cell) {
    static constexpr struct {
        ItemId crop;
        std::array<float, 8> heights;
    } Growth[] = {
        {ItemId::Beetroot_Block, {0.25f, 0.25f, 0.4375f, 0.4375f, 0.71875f, 0.71875f, 0.71875f, 1}},
        {ItemId::Carrot_Block, {0.21875f, 0.21875f, 0.34375f, 0.34375f, 0.46875f, 0.46875f, 0.46875f, 0.625f}},
        {ItemId::Potato_Block, {0.4375f, 0.4375f, 0.5625f, 0.5625f, 0.78125f, 0.78125f, 0.78125f, 0.875f}},
        {ItemId::Crops, {0.28125f, 0.40625f, 0.53125f, 0.5625f, 0.65625f, 0.65625f, 0.8125f, 1}},
    };
    // DecorId picks the stage: carrots at 7 are 0.625 high, and at 8, past the end of the table,
    // the height is 1.
    for (const auto& [crop, heights] : Growth)
        if (crop == cell.ItemId()) return cell.DecorId() < heights.size() ? heights[cell.DecorId()] : 1;
    return cell.Height();
}

}  // namespace

std::optional<Box> CursorBoxOf(const BlockData& cell) {
    using enum ItemId;
    const ItemId id = cell.ItemId();
    const Block& kind = BlockOf(cell);
    const Direction face = cell.FaceDirection(), overlay = cell.OverlayDirection();

    // Slabs hang from the ceiling when the data isn't zero; for the SlabType::Up kinds below it is
    // the other way round.
    if (Is::Slab(id)) return (cell.AdditionalData() != 0 ? OnCeiling : OnFloor)(cell.Width(), cell.Height());
    if (BlockRail::IsRail(id)) return OnFloor(1, cell.Height());
    if (kind.SlabType() == SlabType::Down) return LowBlockBox(cell);
    // One with an overlay direction passes on to the later rules.
    if (kind.SlabType() == SlabType::Up && overlay == Direction::None)
        return (cell.AdditionalData() == 0 ? OnCeiling : OnFloor)(cell.Width(), cell.Height());
    if (id == Wall_Sign) return Facing(face, {NormalSize, 0.61f, 0.11f}, {0, 0.1f, 0.45f});
    if (id == Standing_Sign) return Facing(face, {NormalSize, NormalSize, 0.11f});
    if (id == Glass_Pane || id == Iron_Bars || Is::FenceWall(id)) return FenceFamilyBox(cell);
    if (BlockHelper::IsFenceGate(cell)) return GateBox(cell);
    if (Is::Torch(id) || Is::OneOf(id, Lever, Cake_Block, Anvil, Lantern)) return kind.GetBoundBox(cell);
    if (id == Item_Frame) return Facing(face, {0.76f, 0.76f, 0.0725f}, {0, 0, 0.45f});
    if (id == Tripwire_Hook) return Facing(overlay, {0.51f, 0.96f, 0.45f}, {0, -0.05f, -0.275f});
    if (Is::Button(id)) return ButtonBox(cell);
    if (Is::DoorType(id)) return DoorBox(cell);
    if (Is::TrapDoorType(cell)) return TrapdoorBox(cell);
    if (id == Bed) return BedBox(cell);
    // Has to stay behind hooks, buttons, doors and trapdoors, which use the overlay direction too
    // and would get a plain plate here.
    if (overlay != Direction::None) return OverlayBox(cell);
    return OnFloor(1, HeightWithGrowth(cell));
}

}  // namespace Vantor::Cubora
