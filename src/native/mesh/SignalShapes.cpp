/*
 * Turns redstone parts, rails and pistons into quads and boxes, one cell for each call.
 * DrawSignalPart is the way in: it picks a function by the shape of the pen's kind, and the pen
 * must already stand at the cell. Flat things go through DrawOnFloor, which lays a picture on the
 * floor and turns it, while the others draw boxes named by FaceType, turned with the cell or to
 * the block that holds them. UseTileOf changes the tile for what is drawn after it, so the order
 * of the calls matters there.
 */
#include "native/mesh/Pen.h"

// Wires, switches, rails and pistons.
namespace Vantor::NativePlugin::Meshing {
namespace {

using enum Direction;

/// A flat picture on the floor of the cell, turned so that its lower edge lies at `face`.
void DrawOnFloor(Pen& pen, Direction face, int tileSide, float height, float rise = 0) {
    const Turn turn = Facing(face);
    // Only the edge at z = 1 is lifted by `rise`; the one at z = 0 stays low and is turned to
    // `face`. A rail with height 0.0625 and rise 1 ends at 1.0625, level with a flat rail one cell
    // higher.
    const float back = height + rise;
    Vec points[4] = {{0, height, 0}, {0, back, 1}, {1, back, 1}, {1, height, 0}};
    for (Vec& p : points) p = turn.Of(p);
    pen.DrawQuad(points, Up, tileSide, {}, Seen::BothSides);
}

// --- Wire. Its tile's sides hold the pictures of a crossing, a branch (without a way north), a corner (south and
// east), a line (south to north) and a dot.
enum WirePicture { WireCross, WireBranch, WireCorner, WireLine, WireDot };

// Whether a wire reaches out to this neighbour, which lies `towards` from it. The long list takes
// wire from any side; the observer and the repeaters depend on where they face.
bool TakesWire(const BlockData& cell, Direction towards) {
    const Direction face = cell.FaceDirection();
    switch (cell.ItemId()) {
        case ItemId::Redstone:
        case ItemId::Redstone_Torch_active:
        case ItemId::Redstone_Torch_inactive:
        case ItemId::Lever:
        case ItemId::Stone_Button:
        case ItemId::Wooden_Button:
        case ItemId::Stone_Pressure_Plate:
        case ItemId::Wooden_Pressure_Plate:
        case ItemId::Weighted_Pressure_Plate_Light:
        case ItemId::Weighted_Pressure_Plate_Heavy:
        case ItemId::Block_of_Redstone:
        case ItemId::Daylight_Sensor:
        case ItemId::Detector_Rail:
        case ItemId::Tripwire_Hook:
        case ItemId::Redstone_Comparator: return true;
        case ItemId::Observer: return face == towards;  // it sends backwards
        case ItemId::Redstone_Repeater_inactive:
        // Only along its own axis, in front or behind, so a wire passing beside it isn't drawn to
        // it.
        case ItemId::Redstone_Repeater_active: return face == towards || face == Opposite(towards);
        default: return false;
    }
}

// Collects the sides that the wire reaches in `joined`, then finds the one picture and turn that
// fit them. Sides count south, east, north, west, so adding 1 is a quarter turn and adding 2 gives
// the opposite side.
void DrawWire(Pen& pen) {
    auto isWire = [&](Step step) { return pen.Neighbour(step).ItemId() == ItemId::Redstone; };
    const bool isCovered = pen.IsHidden(Up);
    uint8_t joined = 0;
    int count = 0;
    for (int side = 0; side < 4; side++) {
        const Step step = Steps[side];
        const bool isBlocked = pen.IsHidden(Direction(side));
        // Climbing needs a blocked side with wire on top of it, and nothing that covers this cell
        // and cuts the way up. Falling needs an open side with wire one cell lower.
        const bool climbs = isBlocked && !isCovered && isWire({step.x, 1, step.z});
        const bool falls = !isBlocked && isWire({step.x, -1, step.z});
        if (!climbs && !falls && !TakesWire(pen.Neighbour(step), Direction(side))) continue;
        joined |= uint8_t(1 << side);
        count++;
        // Only a climbing side gets an upright strip. It stands 0.02 off the wall, since two
        // surfaces in one plane would flicker, and is built at z = 1, so it is turned to the
        // opposite side to end up at `side`.
        if (climbs) {
            constexpr float Off = 0.02f;
            Vec wall[4] = {{0, 0, 1 - Off}, {0, 1, 1 - Off}, {1, 1, 1 - Off}, {1, 0, 1 - Off}};
            const Turn turn = Facing(Opposite(Direction(side)));
            for (Vec& p : wall) p = turn.Of(p);
            pen.DrawQuad(wall, Opposite(Direction(side)), WireLine, {}, Seen::Outside);
        }
    }
    // The mask wraps the count, so the loop below may ask for side + 1 or side + 3: 4 is south
    // again.
    auto has = [&](int side) { return joined >> (side & 3) & 1; };
    auto draw = [&](int face, WirePicture picture) { DrawOnFloor(pen, Direction(face & 3), picture, 0.02f); };
    if (count == 0) return draw(0, WireDot);
    if (count == 4) return draw(0, WireCross);
    for (int side = 0; side < 4; side++) {
        // The branch has no way north, so its south goes opposite the missing side: with west (3)
        // missing, 3 + 2 wraps to 1, east.
        if (count == 3 && !has(side)) return draw(side + 2, WireBranch);
        // Turned to the first of two sides in a row; west with south is found at 3, where side + 1
        // wraps to 0.
        if (count == 2 && has(side) && has(side + 1)) return draw(side, WireCorner);
        // Asking for side + 3 keeps a corner from passing as a line: with south and west joined,
        // side 0 lacks east but has west, so the loop goes on to 3 and finds the corner. A single
        // joined side gets a whole line.
        if (count <= 2 && has(side) && !has(side + 3)) return draw(side, WireLine);
    }
}

// --- Rails. The straight piece is the picture of the tile's upper side, the curve that of its lower one.

void DrawRail(Pen& pen) {
    // Bits of State(): a flat piece has its two ends set, a sloping one Ascending and the side it
    // climbs to.
    enum { BitWest = 1, BitNorth = 2, BitEast = 4, BitSouth = 8, Ascending = 16 };
    constexpr float Height = 0.0625f;
    const int shape = pen.State();
    auto straight = [&](Direction face, float rise) { DrawOnFloor(pen, face, int(Up), Height, rise); };
    auto curve = [&](Direction face) { DrawOnFloor(pen, face, int(Down), Height); };
    switch (shape) {
        // The unturned curve joins south and east, so each case passes the first of its two sides
        // in the order south, east, north, west.
        case BitSouth | BitEast: return curve(South);
        case BitEast | BitNorth: return curve(East);
        case BitNorth | BitWest: return curve(North);
        case BitWest | BitSouth: return curve(West);
        case BitEast | BitWest: return straight(East, 0);
        // The lower edge lies opposite the climb: a track that ascends to the north starts in the
        // south.
        case Ascending | BitNorth: return straight(South, 1);
        case Ascending | BitWest: return straight(East, 1);
        case Ascending | BitSouth: return straight(North, 1);
        case Ascending | BitEast: return straight(West, 1);
        default: return straight(South, 0);
    }
}

// --- Repeater and comparator: a plate with little torches

void DrawRepeater(Pen& pen) {
    const BoxStyle style{.turn = pen.Turned()};
    pen.Draw(FaceType::Redstone_Repeater0, style);
    // The second torch moves towards the first with the delay.
    const float back = 0.125f * float(pen.State() & 3);
    // Goes by number, so the boxes of both torches must stay in one unbroken row of FaceType, the
    // first torch's up to Redstone_Repeater1a.
    for (int type = int(FaceType::Redstone_Repeater1); type <= int(FaceType::Redstone_Repeater2a); type++) {
        FaceConfiguration box = pen.BoxOf(FaceType(type));
        const bool isFirst = type <= int(FaceType::Redstone_Repeater1a);
        // Both ends move alike, so the box keeps its size; the shift runs from 0 to 0.375 in steps
        // of an eighth.
        if (isFirst) box.min_z += back, box.max_z += back;
        pen.Draw(box, {.turn = style.turn, .sides = AllBut(Down)});
    }
}

void DrawComparator(Pen& pen) {
    const Turn turn = pen.Turned();
    pen.Draw(FaceType::RedstoneComparator0, {.turn = turn});
    // These values must follow one another in FaceType as well.
    for (int type = int(FaceType::RedstoneComparator1); type <= int(FaceType::RedstoneComparator3a); type++)
        pen.Draw(FaceType(type), {.turn = turn, .sides = AllBut(Down)});
}

// --- Switches, fixed to any side of a block

void DrawLever(Pen& pen) {
    const Turn turn = FixedTo(pen.Cell().OverlayDirection(), pen.Cell().FaceDirection());
    pen.Draw(FaceType::Lever00, {.turn = turn});
    // One end of the stick's boxes stays in place while the other moves by 0.2 along z, to one
    // side or the other.
    const float lean = pen.Cell().RedstoneActive() || pen.Cell().RedstonePower() > 0 ? 0.2f : -0.2f;
    pen.Draw(FaceType::Lever01, {.turn = turn, .sides = AllBut(Down), .lean = {{}, {0, 0, lean}}});
    pen.Draw(FaceType::Lever02, {.turn = turn, .sides = AllBut(Down), .lean = {{}, {0, 0, lean}}});
    // Sits where the leaning boxes end, so both of its ends move by the same amount.
    pen.Draw(FaceType::Lever03, {.turn = turn, .lean = {{0, 0, lean}, {0, 0, lean}}});
}

void DrawButton(Pen& pen) {
    const Direction support = pen.Cell().OverlayDirection();
    FaceConfiguration box = pen.BoxOf(FaceType::Button);
    // Halved before the turn, while y still points away from the support, so a pressed button
    // sticks out half as far on a wall too.
    if (pen.Cell().RedstoneActive()) box.max_y /= 2;
    pen.Draw(box, {.turn = FixedTo(IsSide(support) ? support : Down, pen.Cell().FaceDirection())});
}

// --- Tripwire: a thread at the height of the hooks' rings

constexpr float ThreadHeight = 0.125f;

// Whether the thread goes on into the neighbour at `side`. A hook counts only if its wall lies
// farther on that same side, so that it looks back at this cell.
bool HoldsThread(const BlockData& cell, Direction side) {
    return cell.ItemId() == ItemId::Tripwire ||
           (cell.ItemId() == ItemId::Tripwire_Hook && cell.OverlayDirection() == side);
}

void DrawTripwire(Pen& pen) {
    // Both directions may hold, and then two threads cross in the cell.
    bool isAlongX = HoldsThread(pen.Neighbour(East), East) || HoldsThread(pen.Neighbour(West), West);
    bool isAlongZ = HoldsThread(pen.Neighbour(South), South) || HoldsThread(pen.Neighbour(North), North);
    // With nothing beside it to hold the thread, the cell's own facing decides; the conditional
    // picks which of the two flags is set.
    if (!isAlongX && !isAlongZ)
        (pen.Cell().FaceDirection() == East || pen.Cell().FaceDirection() == West ? isAlongX : isAlongZ) = true;
    // The tile's thread runs across it.
    if (isAlongX) DrawOnFloor(pen, South, int(Up), ThreadHeight);
    if (isAlongZ) DrawOnFloor(pen, East, int(Up), ThreadHeight);
}

void DrawTripwireHook(Pen& pen) {
    const Direction wall = pen.Cell().OverlayDirection();
    if (!IsHorizontal(wall)) return;
    const Turn turn = FixedTo(wall, South);
    const bool isConnected = pen.State() != 0;
    const float pull = isConnected ? -0.2f : 0;  // the thread draws the ring down
    pen.Draw(FaceType::Tripwire_Hook0, {.turn = turn});
    pen.Draw(FaceType::Tripwire_Hook1, {.turn = turn, .sides = AllBut(Down), .lean = {{}, {0, 0, pull}}});
    // Begins where the box before it ends and leans on by as much again: from -0.2 to -0.4 when
    // connected.
    pen.Draw(FaceType::Tripwire_Hook2, {.turn = turn, .lean = {{0, 0, pull}, {0, 0, 2 * pull}}});
    if (!isConnected) return;
    // The hook's own boxes must come before this, or they would get the thread's tile.
    pen.UseTileOf(ItemId::Tripwire, 0);
    // As in DrawTripwire, a picture turned south has its thread along x, so this one runs towards
    // the wall.
    DrawOnFloor(pen, wall == East || wall == West ? South : East, int(Up), ThreadHeight);
}

// --- Pistons: their head moves out of the south side

void DrawPiston(Pen& pen) {
    const Turn turn = pen.Turned();
    // Leaves the pen on the planks' tile, so the head or the base has to be drawn first. The rod
    // runs along z and goes without its two ends.
    auto drawRod = [&](FaceType a, FaceType b) {
        pen.UseTileOf(ItemId::Wooden_Planks, 5);
        pen.Draw(a, {.turn = turn, .sides = AllBut(South, North)});
        pen.Draw(b, {.turn = turn, .sides = AllBut(South, North)});
    };
    switch (pen.Id()) {
        case ItemId::Piston_Head:
            pen.Draw(FaceType::Piston_Head1, {.turn = turn});
            return drawRod(FaceType::Piston_Head0, FaceType::Piston_Head0a);
        case ItemId::Piston_Extension:
            pen.Draw(FaceType::Piston_Extension0, {.turn = turn});
            return drawRod(FaceType::Piston_Extension1, FaceType::Piston_Extension1a);
        default: pen.Draw(FaceType::Default, {.turn = turn});
    }
}

}  // namespace

// Both piston shapes share a function, since DrawPiston tells its parts apart by item. A shape
// that isn't listed here draws nothing, so a new one needs a case both here and in DrawShapes.
void DrawSignalPart(Pen& pen) {
    switch (pen.Kind().shape) {
        case BlockType::Redstone: return DrawWire(pen);
        case BlockType::Rail: return DrawRail(pen);
        case BlockType::Redstone_Repeater: return DrawRepeater(pen);
        case BlockType::RedstoneComparator: return DrawComparator(pen);
        case BlockType::Lever: return DrawLever(pen);
        case BlockType::Button: return DrawButton(pen);
        case BlockType::Tripwire: return DrawTripwire(pen);
        case BlockType::Tripwire_Hook: return DrawTripwireHook(pen);
        case BlockType::Piston:
        case BlockType::PistonHead: return DrawPiston(pen);
        default: return;
    }
}

}  // namespace Vantor::NativePlugin::Meshing
