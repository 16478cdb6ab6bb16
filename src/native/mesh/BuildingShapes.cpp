/*
 * Turns one cell of a building block into boxes and quads, which are handed to a Pen.
 * DrawBuildingPart picks a function by the block's shape; that function reads state, decor and
 * direction from the pen, describes the body in a fixed pose and, where the block can be turned,
 * passes along a turn that brings it into place. In that pose a cell spans 0 to 1, with west at x
 * = 0 and south at z = 0. Tile, layer and tint are set on the pen for what is drawn next, so the
 * order of calls matters.
 */
#include <algorithm>

#include "native/mesh/Pen.h"

// Blocks that people build with: what isn't a full cube, a plant, a liquid or part of a signal circuit.
namespace Vantor::NativePlugin::Meshing {
namespace {

using enum Direction;

/// Fences, walls and panes keep a bit for each side they join.
enum Joined { JoinedWest = 1, JoinedNorth = 2, JoinedEast = 4, JoinedSouth = 8 };

// The lower edge is saved first because min_y is overwritten before max_y is worked out from it. A
// box from 0 to 0.25 becomes one from 0.75 to 1; its texture window stays as it was.
FaceConfiguration UpsideDown(FaceConfiguration box) {
    float low = box.min_y;
    box.min_y = 1 - box.max_y;
    box.max_y = 1 - low;
    return box;
}

void DrawSlab(Pen& pen) {
    const float height = pen.Height();
    // State 1 hangs the slab from the top: with a height of 0.25 it fills 0.75 to 1 instead of 0
    // to 0.25.
    const bool isUpper = pen.State() == 1;
    pen.Draw(isUpper ? Pen::Box(0, 1, 1 - height, 1, 0, 1) : Pen::Box(0, 1, 0, height, 0, 1),
             {.sides = pen.FreeSides()});
}

void DrawSlabInMiddle(Pen& pen) {
    const float half = pen.Height() / 2;
    pen.Draw(Pen::Box(0, 1, 0.5f - half, 0.5f + half, 0, 1));
}

void DrawVerticalSlab(Pen& pen) {
    // Before the turn the slab stands against the north side, and its thickness comes from the
    // cell's width, not its height.
    pen.Draw(Pen::Box(0, 1, 0, 1, 1 - pen.Width(), 1), {.turn = pen.Turned()});
}

// --- Stairs: a slab and, on it, the half away from the face; stairs that meet at a right angle share a corner.

bool IsUpsideDownStairs(const BlockData& cell) {
    return cell._additionalData > 4;
}

struct StairsCorner {
    enum { Straight, Outer, Inner } kind = Straight;
    Direction side = None;  ///< which way the other stairs climb
};

// Finds stairs behind or in front that climb at a right angle to these. Take stairs that climb
// north: if those behind them climb east, they become an outer corner to the east, unless the
// western neighbour continues the flight. If those in front climb east, they become an inner
// corner, unless the eastern neighbour continues it. The outer case is tested first and wins when
// both hold.
StairsCorner CornerOfStairs(const Pen& pen) {
    const BlockData& cell = pen.Cell();
    const Direction face = cell.FaceDirection();
    if (!IsHorizontal(face) || pen.IsModel()) return {};
    const Direction climb = Opposite(face);
    // Stairs only count as partners if both are blueprints or neither is, and if both stand the
    // same way up.
    auto isStairs = [&](const BlockData& other) {
        return pen.KindOf(other).shape == BlockType::Stairs && IsHorizontal(other.FaceDirection()) &&
               other.IsBlueprint() == cell.IsBlueprint() && IsUpsideDownStairs(other) == IsUpsideDownStairs(cell);
    };
    // A flight that goes on to that side stays straight there.
    auto goesOn = [&](Direction side) {
        const BlockData& next = pen.Neighbour(side);
        return isStairs(next) && next.FaceDirection() == face;
    };
    auto turned = [&](Direction at) {
        const BlockData& other = pen.Neighbour(at);
        if (!isStairs(other)) return None;
        Direction otherClimb = Opposite(other.FaceDirection());
        // Stairs that climb along the same line, in either direction, form no corner.
        return otherClimb == climb || otherClimb == face ? None : otherClimb;
    };
    if (Direction side = turned(climb); side != None && !goesOn(Opposite(side))) return {StairsCorner::Outer, side};
    if (Direction side = turned(face); side != None && !goesOn(side)) return {StairsCorner::Inner, side};
    return {};
}

void DrawStairs(Pen& pen) {
    const Turn turn = pen.Turned();
    const bool isUpsideDown = IsUpsideDownStairs(pen.Cell());
    auto draw = [&](const FaceConfiguration& box, uint8_t sides) {
        pen.Draw(isUpsideDown ? UpsideDown(box) : box, {.turn = turn, .sides = sides});
    };
    // UpsideDown flips the box but not the side bits, so the covered side has to be chosen here.
    const Direction inner = isUpsideDown ? Up : Down;  // where the step stands on the slab
    draw(pen.BoxOf(FaceType::Stairs0), 63);
    FaceConfiguration step = pen.BoxOf(FaceType::Stairs1);
    const StairsCorner corner = CornerOfStairs(pen);
    // The corner's side is a direction in the world, while the boxes are described before the
    // turn. The model's east is therefore turned before the two are compared.
    const bool isEast = corner.side == turn.Of(East);
    // An outer corner keeps only the half of the step towards which the other stairs climb: for
    // east, x runs from 0.5 to 1.
    if (corner.kind == StairsCorner::Outer) (isEast ? step.min_x : step.max_x) = 0.5f;
    draw(step, AllBut(inner));
    // An inner corner adds a quarter in front of the step. Its north side touches the step and its
    // inner side the slab, so neither is drawn.
    if (corner.kind == StairsCorner::Inner)
        draw(Pen::Box(isEast ? 0.5f : 0, isEast ? 1 : 0.5f, step.min_y, step.max_y, 0, 0.5f), AllBut(inner, North));
}

// --- Slopes: 0-3 climb away from their face; then, four directions each, the same hanging from above, a wedge that
// stands upright, the corner of a roof and the corner between two roofs.

/// A body that fills the cell up to the height of its corners: south-west, north-west, north-east, south-east.
void DrawHeights(Pen& pen, const Turn& turn, const std::array<int, 4>& heights) {
    // The corners go round the cell, and corner i shares the side SideAfter[i] with the next one.
    // X, Z, SideAfter and the heights must keep the same order.
    constexpr float X[4] = {0, 0, 1, 1}, Z[4] = {0, 1, 1, 0};
    auto draw = [&](const Vec(&own)[4], Direction light, bool isSide) {
        Vec points[4];
        for (int i = 0; i < 4; i++) points[i] = turn.Of(own[i]);
        // The direction is turned along with the points, so that hiding and the tile follow the
        // side where the face ends up.
        const Direction side = turn.Of(light);
        if (isSide && pen.IsHidden(side)) return;
        Uv uvs[4];
        for (int i = 0; i < 4; i++) {
            const Step &right = Frames[int(side)].right, &up = Frames[int(side)].up;
            auto along = [&](const Step& s) {
                // Measuring from the cell's centre keeps the result within 0 to 1 even when the
                // axis points the negative way: x = 0.25 along -x gives 0.75.
                return s.x * (points[i].x - 0.5f) + s.y * (points[i].y - 0.5f) + s.z * (points[i].z - 0.5f) + 0.5f;
            };
            uvs[i] = pen.InTile(side, {along(right), along(up)});
        }
        pen.DrawQuad(points, side, uvs, Seen::Outside);
    };
    auto top = [&](int i) { return Vec{X[i], float(heights[i]), Z[i]}; };
    auto foot = [&](int i) { return Vec{X[i], 0, Z[i]}; };
    constexpr Direction SideAfter[4] = {West, North, East, South};
    for (int i = 0; i < 4; i++) {
        const int next = (i + 1) & 3;
        // A side with both corners at 0 has no area and is skipped. With one corner raised, top
        // and foot coincide at the other, and the quad becomes a triangle.
        if (heights[i] || heights[next]) draw({foot(next), top(next), top(i), foot(i)}, SideAfter[i], true);
    }
    draw({foot(3), foot(2), foot(1), foot(0)}, Down, true);
    // The ridge or valley runs through the corner that differs.
    int odd = 0;
    // A corner is odd when it differs from both its neighbours: in {0, 0, 1, 0} that is corner 2,
    // so the cut runs from 2 to 0. A plain ramp has no such corner, but its top is flat, so the
    // cut from corner 0 serves as well.
    for (int i = 0; i < 4; i++)
        if (heights[i] != heights[(i + 1) & 3] && heights[i] != heights[(i + 3) & 3]) odd = i;
    const int a = odd, b = (odd + 1) & 3, c = (odd + 2) & 3, d = (odd + 3) & 3;
    // Each half is a triangle that repeats its last point to fill a quad. The slanted top isn't
    // tested for being hidden, since it runs through the cell and not along its border.
    draw({top(a), top(b), top(c), top(c)}, Up, false);
    draw({top(a), top(c), top(d), top(d)}, Up, false);
}

void DrawSlope(Pen& pen) {
    constexpr Direction Faces[4] = {North, West, South, East};
    // State 25 counts as shape 5, which is group 1 facing west. The first three groups share one
    // ramp and differ only in the turn.
    const int shape = pen.State() % 20;
    const Direction face = Faces[shape % 4], climb = Opposite(face);
    constexpr std::array<int, 4> Ramp = {0, 1, 1, 0}, RoofCorner = {0, 0, 1, 0}, RoofValley = {0, 1, 1, 1};
    switch (shape / 4) {
        case 0: return DrawHeights(pen, Facing(face), Ramp);
        case 1: return DrawHeights(pen, {Down, climb}, Ramp);
        case 2: return DrawHeights(pen, {face, Direction((int(face) + 1) & 3)}, Ramp);
        case 3: return DrawHeights(pen, Facing(face), RoofCorner);
        default: return DrawHeights(pen, Facing(face), RoofValley);
    }
}

// --- Doors and gates

void DrawDoor(Pen& pen) {
    enum { IsHingeRight = 2, IsOpen = 4 };
    const int decor = pen.Cell()._decorId;
    const bool isHingeRight = decor & IsHingeRight, isOpen = decor & IsOpen;
    Direction face = pen.Cell().FaceDirection();
    // The quarter turn of an open leaf only works on the four horizontal directions, so any other
    // face is replaced first.
    if (!IsHorizontal(face)) face = South;
    // An open leaf stands at its hinge's side.
    if (isOpen) face = Direction((int(face) + (isHingeRight ? 3 : 1)) & 3);
    // The handle stays away from the hinge.
    const uint8_t mirrored = SideBit(isHingeRight != isOpen ? South : North);
    // One of the two broad sides is mirrored, and opening swaps them: a right hinge mirrors the
    // south side when closed and the north side when open, a left hinge the other way round.
    pen.Draw(FaceType::DoorSouth, {.turn = Facing(face), .mirrored = mirrored});
}

void DrawTrapDoor(Pen& pen) {
    const float height = pen.Height(), width = pen.Width();
    const BoxStyle style{.turn = pen.Turned()};
    // State 0 lies at the top and state 2 at the bottom. Any other state stands upright, and its
    // thickness then comes from the width.
    switch (pen.State()) {
        case 0: return pen.Draw(Pen::Box(0, 1, 1 - height, 1, 0, 1), style);
        case 2: return pen.Draw(Pen::Box(0, 1, 0, height, 0, 1), style);
        default: return pen.Draw(Pen::Box(0, 1, 0, 1, 1 - width, 1), style);
    }
}

void DrawFenceGate(Pen& pen) {
    const bool isOpen = pen.State() != 0;
    const FaceType first = isOpen ? FaceType::FenceGate10 : FaceType::FenceGate00;
    const FaceType last = isOpen ? FaceType::FenceGate17 : FaceType::FenceGate04;
    const float width = pen.Width();
    // The parts are walked by number, so the entries of FaceType from first to last must stay one
    // unbroken run.
    for (int type = int(first); type <= int(last); type++) {
        // This is a copy, so the table's box stays as it is. With a width of 0.25, a closed part
        // grows by 0.125 towards both sides; an open one reaches from 0 to 0.25 or from 0.75 to 1.
        FaceConfiguration box = pen.BoxOf(FaceType(type));
        // The table leaves the gate's thickness to the cell.
        if (!isOpen)
            box.min_z -= width / 2, box.max_z += width / 2;
        else if (box.min_x == 0)
            box.max_x = width;
        else
            box.min_x = 1 - width;
        pen.Draw(box, {.turn = pen.Turned()});
    }
}

// --- Fences and panes

void DrawFence(Pen& pen) {
    const int joined = pen.State();
    const bool isWall = pen.Id() == ItemId::Cobblestone_Wall;
    pen.Draw(isWall ? FaceType::FenceStone0 : FaceType::Fence0);
    struct Arm {
        Joined side;
        uint8_t sides;
        FaceType wall, upper, lower;
    };
    // An arm's two ends are left out: one meets the post, the other the border to the joined
    // neighbour.
    constexpr uint8_t AlongX = AllBut(East, West), AlongZ = AllBut(South, North);
    static constexpr Arm Arms[] = {
        {JoinedSouth, AlongZ, FaceType::FenceStoneSouth, FaceType::FenceSouth0, FaceType::FenceSouth1},
        {JoinedEast, AlongX, FaceType::FenceStoneEast, FaceType::FenceEast0, FaceType::FenceEast1},
        {JoinedNorth, AlongZ, FaceType::FenceStoneNorth, FaceType::FenceNorth0, FaceType::FenceNorth1},
        {JoinedWest, AlongX, FaceType::FenceStoneWest, FaceType::FenceWest0, FaceType::FenceWest1},
    };
    for (const Arm& arm : Arms) {
        if (!(joined & arm.side)) continue;
        // A wall has one arm to each joined side, a fence an upper and a lower rail.
        pen.Draw(isWall ? arm.wall : arm.upper, {.sides = arm.sides});
        if (!isWall) pen.Draw(arm.lower, {.sides = arm.sides});
    }
}

void DrawPane(Pen& pen) {
    const int joined = pen.State() & 15;
    const bool west = joined & JoinedWest, north = joined & JoinedNorth, east = joined & JoinedEast,
               south = joined & JoinedSouth;
    // Where a pane goes on in the next cell, its edge isn't seen.
    uint8_t sides = 63;
    if (west) sides &= AllBut(West);
    if (north) sides &= AllBut(North);
    if (east) sides &= AllBut(East);
    if (south) sides &= AllBut(South);
    const BoxStyle style{.sides = sides};
    // With west, north and east joined (7), a whole pane runs across and a half goes north. With
    // nothing joined, both whole panes form a cross.
    const bool isAcross = joined == 0 || (west && east), isAlong = joined == 0 || (north && south);
    if (isAcross) pen.Draw(FaceType::GlassPlaneH, style);
    if (isAlong) pen.Draw(FaceType::GlassPlaneV, style);
    // The table names the halves after the side that they leave free.
    if (west && !isAcross) pen.Draw(FaceType::GlassPlaneE, style);
    if (east && !isAcross) pen.Draw(FaceType::GlassPlaneW, style);
    if (north && !isAlong) pen.Draw(FaceType::GlassPlaneS, style);
    if (south && !isAlong) pen.Draw(FaceType::GlassPlaneN, style);
}

// --- On walls

Direction SignDirection(const Pen& pen) {
    // If several sides are joined, the order of the tests decides: state 9, west and south, gives
    // south.
    const int sides = pen.State();
    return sides & JoinedEast    ? East
           : sides & JoinedNorth ? North
           : sides & JoinedSouth ? South
           : sides & JoinedWest  ? West
                                 : South;
}

void DrawSign(Pen& pen) {
    const BoxStyle style{.turn = Facing(SignDirection(pen))};
    pen.Draw(FaceType::SignSouth, style);
    pen.Draw(FaceType::Sign0, style);
}

void DrawWallSign(Pen& pen) {
    pen.Draw(FaceType::WallSignSouth, {.turn = Facing(SignDirection(pen))});
}

void DrawPainting(Pen& pen) {
    if (!IsHorizontal(pen.Cell().FaceDirection())) return;
    static constexpr uint8_t PartsOf[16] = {1, 1, 1, 2, 2, 2, 2, 2, 4, 4, 4, 8, 12, 12, 16, 16};
    // The decor says how many pieces the picture has, and the state picks one; the remainder keeps
    // the tile within the picture. Decor 8 has 4 pieces, so state 6 shows the tile two places on.
    pen.UseTile(pen.TileId() + pen.State() % PartsOf[pen.Cell()._decorId & 15]);
    const FaceConfiguration& box = pen.BoxOf(FaceType::Painting);
    // The texture holds the pictures as seen from behind.
    const Window window = Window{box.min_u, box.max_u, box.min_v, box.max_v}.Mirrored();
    // The body is a plate one sixteenth thick at the back of the cell; only its texture window
    // comes from the table.
    pen.Draw(Pen::Box(0, 1, 0, 1, 0.9375f, 1), {.turn = pen.Turned(), .window = window});
}

void DrawItemFrame(Pen& pen) {
    if (!IsHorizontal(pen.Cell().FaceDirection())) return;
    for (int i = 0; i < 5; i++) pen.Draw(FaceType(int(FaceType::ItemFrame00) + i), {.turn = pen.Turned()});
}

// --- Furnishings

void DrawBed(Pen& pen) {
    const Turn turn = pen.Turned();
    const bool isHead = pen.Cell()._decorId & 1;
    const uint8_t free = AllBut(isHead ? South : North);  // where the halves meet
    // The frame is stretched to the cell's border where the halves meet, southwards for the head
    // and northwards for the foot, so that no gap is left there.
    FaceConfiguration frame = pen.BoxOf(FaceType::BedUp);
    (isHead ? frame.min_z : frame.max_z) = isHead ? 0 : 1;
    pen.Draw(frame, {.turn = turn, .sides = uint8_t(free & AllBut(Up, Down)), .seen = Seen::BothSides});
    FaceConfiguration mattress = pen.BoxOf(FaceType::BedDown);
    // The mattress supplies just the top and bottom, which the frame leaves out.
    pen.Draw(mattress, {.turn = turn, .sides = uint8_t(SideBit(Up) | SideBit(Down))});
}

void DrawBackFaces(Pen& pen) {
    pen.Draw(FaceType::BackFace, {.seen = Seen::BothSides});
}

void DrawCake(Pen& pen) {
    FaceConfiguration box = pen.BoxOf(FaceType::Cake);
    // Each step of the decor takes two sixteenths off the east side: 0 gives 15/16, 3 gives 9/16,
    // and from 6 on it stays at 3/16, so the cake never shrinks to nothing.
    box.max_x = float(15 - 2 * std::min<int>(pen.Cell()._decorId, 6)) / 16;
    constexpr uint8_t Ends = SideBit(Up) | SideBit(Down);
    pen.Draw(box, {.sides = Ends});
    // The complement also sets bits above the six sides; the mask leaves the four upright ones.
    pen.Draw(box, {.sides = uint8_t(~Ends & 63), .cut = false});
}

void DrawAnvil(Pen& pen) {
    // As with the gate, this relies on the anvil's entries being consecutive.
    for (int type = int(FaceType::Anvil00); type <= int(FaceType::Anvil10); type++)
        pen.Draw(FaceType(type), {.turn = pen.Turned()});
}

void DrawCauldron(Pen& pen) {
    constexpr int8_t Inner = int8_t(Up);  // the side whose tile shows the inside
    // The top is missing from this list because the vessel is open; the rims of the walls and the
    // floor are drawn below.
    for (Direction side : {South, East, North, West, Down})
        if (!pen.IsHidden(side)) pen.DrawWholeSides(SideBit(side));
    constexpr std::pair<FaceType, Direction> Walls[] = {{FaceType::Cauldron1, East},
                                                        {FaceType::Cauldron2, West},
                                                        {FaceType::Cauldron3, North},
                                                        {FaceType::Cauldron4, South}};
    for (auto [wall, inwards] : Walls)
        pen.Draw(wall, {.sides = uint8_t(SideBit(inwards) | SideBit(Up)), .tileSide = Inner});
    pen.Draw(FaceType::Cauldron0, {.sides = SideBit(Up)});

    constexpr int Lava = 64, Full = 3;
    // States above 3 count as full. An empty cauldron returns before layer and tint are changed.
    const int level = std::min(pen.State(), Full);
    if (level == 0) return;
    FaceConfiguration surface = pen.BoxOf(FaceType::CauldronL);
    // Level 2 puts the surface 0.65 * 2 / 3, about 0.43, above the lower edge of its box.
    const float y = surface.min_y + 0.65f * float(level) / Full;
    const bool isLava = pen.Cell()._contentData == Lava;
    pen.UseLayer(isLava ? SubmeshID::StillLava : SubmeshID::StillWater);
    // The last two dyes; the later one shows.
    const uint8_t dyes = pen.Cell()._contentData;
    // Two dyes share the byte, four bits each, and the low one goes first: 0x35 gives tint 5, 0x30
    // gives 3.
    if (!isLava) pen.UseTint(dyes & 15 ? dyes & 15 : dyes >> 4);
    pen.DrawQuad({{surface.min_x, y, surface.min_z},
                  {surface.min_x, y, surface.max_z},
                  {surface.max_x, y, surface.max_z},
                  {surface.max_x, y, surface.min_z}},
                 Up, {{0, 0}, {0, 0.5f}, {0.5f, 0.5f}, {0.5f, 0}}, Seen::Outside);
}

void DrawBrewingStand(Pen& pen) {
    const Turn turn = pen.Turned();
    pen.Draw(FaceType::BrewingStand0, {.turn = turn});
    pen.Draw(Pen::Box(0.4375f, 0.5625f, 0.125f, 0.875f, 0.4375f, 0.5625f), {.turn = turn, .sides = AllBut(Down)});
    // A bit for each bottle: right, middle, left
    constexpr std::pair<float, float> Places[3] = {{0.8125f, 0.5625f}, {0.5f, 0.1875f}, {0.1875f, 0.5625f}};
    // The bottles take the tile of ice, so the stand's own parts have to be drawn before this.
    pen.UseTileOf(ItemId::Ice, 0);
    for (int slot = 0; slot < 3; slot++) {
        // State 5 has bits 0 and 2 set and so shows the right and the left bottle.
        if (!(pen.State() >> slot & 1)) continue;
        auto draw = [&, x = Places[slot].first, z = Places[slot].second](float half, float low, float high) {
            pen.Draw(Pen::Box(x - half, x + half, low, high, z - half, z + half),
                     {.turn = turn, .sides = AllBut(Down)});
        };
        // A body 0.25 wide carries a neck half as wide. Their undersides are left out.
        draw(0.125f, 0.125f, 0.4375f);
        draw(0.0625f, 0.4375f, 0.5625f);
    }
}

void DrawHopper(Pen& pen) {
    constexpr int8_t Inner = int8_t(Down);
    for (int type = int(FaceType::Hopper0); type <= int(FaceType::Hopper3); type++) pen.Draw(FaceType(type));
    const FaceConfiguration &wide = pen.BoxOf(FaceType::Hopper4), &narrow = pen.BoxOf(FaceType::Hopper5);
    pen.Draw(wide, {.tileSide = Inner});
    for (int side = 0; side < 4; side++) {
        Vec points[4];
        for (int i = 0; i < 4; i++) {
            Step c = CornerOf(side, i);
            // The upper corners of a slanted quad lie on the wide ring and the lower ones on the
            // narrow ring, so the four quads close the funnel between them.
            const FaceConfiguration& ring = c.y ? wide : narrow;
            points[i] = {c.x ? ring.max_x : ring.min_x, ring.min_y, c.z ? ring.max_z : ring.min_z};
        }
        pen.DrawQuad(points, Direction(side), side, {}, Seen::Outside);
    }
    // The spout points south before the turn; a hopper without a horizontal face gets none.
    if (IsHorizontal(pen.Cell().FaceDirection()))
        pen.Draw(Pen::Box(0.375f, 0.625f, 0.25f, 0.5f, 0, 0.35f), {.turn = pen.Turned()});
    pen.Draw(FaceType::Hopper7);
}

// --- Lights

void DrawTorch(Pen& pen) {
    const float half = pen.Width() / 2, height = 0.625f;
    const FaceConfiguration stick = Pen::Box(0.5f - half, 0.5f + half, 0, height, 0.5f - half, 0.5f + half);
    const Direction wall = pen.Cell().OverlayDirection();
    // With decor 0, or without a wall at its side, the torch stands upright in the middle of the
    // cell.
    if (pen.Cell()._decorId == 0 || !IsHorizontal(wall)) return pen.Draw(stick, {.glows = true});
    // Its foot stands at the wall, here in the west, and it leans into the cell.
    const Turn turn = Facing(Direction((int(wall) + 1) & 3));
    pen.Draw(stick, {.turn = turn, .lean = {{-0.4375f, 0.2475f, 0}, {-0.06f, 0.0625f, 0}}, .glows = true});
}

void DrawLantern(Pen& pen) {
    pen.Draw(FaceType::Lantern0);
    pen.Draw(FaceType::Lantern1);
    if (pen.Cell().OverlayDirection() == Up) pen.Draw(FaceType::Lantern2);
}

void DrawCampfire(Pen& pen) {
    constexpr int LogEnds = 399;
    const Turn turn = pen.Turned();
    // The log's tile is read before UseTile replaces it; the flames have the tile that follows it.
    const int logs = pen.TileId(), flames = logs + 1;
    constexpr std::pair<FaceType, Direction> Logs[] = {{FaceType::Campfire1, South},
                                                       {FaceType::Campfire2, East},
                                                       {FaceType::Campfire3, North},
                                                       {FaceType::Campfire4, West}};
    for (auto [log, end] : Logs) pen.Draw(log, {.turn = turn, .sides = AllBut(end)});
    // The logs are gone through twice because their ends need another tile than their long sides.
    pen.UseTile(LogEnds);
    for (auto [log, end] : Logs) pen.Draw(log, {.turn = turn, .sides = SideBit(end), .cut = false});
    const bool isOut = pen.State() == 1;
    if (isOut) return;
    pen.UseTile(flames);
    pen.Draw(FaceType::Campfire0, {.turn = turn, .sides = SideBit(Up)});
    constexpr float Low = 0.15f, High = 0.85f, Foot = 0.0625f, Tip = 0.8f;
    // Two upright sheets cross along the cell's diagonals. They have no thickness, so they must be
    // seen from both sides.
    pen.DrawQuad({{Low, Foot, Low}, {Low, Tip, Low}, {High, Tip, High}, {High, Foot, High}}, None, 0, {},
                 Seen::BothSides);
    pen.DrawQuad({{Low, Foot, High}, {Low, Tip, High}, {High, Tip, Low}, {High, Foot, Low}}, None, 0, {},
                 Seen::BothSides);
}

}  // namespace

void DrawBuildingPart(Pen& pen) {
    switch (pen.Kind().shape) {
        case BlockType::Slab: return DrawSlab(pen);
        case BlockType::SlabInMiddle: return DrawSlabInMiddle(pen);
        case BlockType::VerticalSlab: return DrawVerticalSlab(pen);
        case BlockType::Stairs: return DrawStairs(pen);
        case BlockType::Slope: return DrawSlope(pen);
        case BlockType::Door: return DrawDoor(pen);
        case BlockType::TrapDoor: return DrawTrapDoor(pen);
        case BlockType::FenceGate: return DrawFenceGate(pen);
        case BlockType::Fence: return DrawFence(pen);
        case BlockType::GlassPlane: return DrawPane(pen);
        case BlockType::Sign: return DrawSign(pen);
        case BlockType::WallSign: return DrawWallSign(pen);
        case BlockType::Painting: return DrawPainting(pen);
        case BlockType::ItemFrame: return DrawItemFrame(pen);
        case BlockType::Bed: return DrawBed(pen);
        case BlockType::BackFace: return DrawBackFaces(pen);
        case BlockType::Cake: return DrawCake(pen);
        case BlockType::Anvil: return DrawAnvil(pen);
        case BlockType::Cauldron: return DrawCauldron(pen);
        case BlockType::BrewingStand: return DrawBrewingStand(pen);
        case BlockType::Hopper: return DrawHopper(pen);
        case BlockType::Torch: return DrawTorch(pen);
        case BlockType::Lantern: return DrawLantern(pen);
        case BlockType::Campfire: return DrawCampfire(pen);
        // A shape without a case here draws nothing, so a new building shape needs its own entry.
        default: return;
    }
}

}  // namespace Vantor::NativePlugin::Meshing
