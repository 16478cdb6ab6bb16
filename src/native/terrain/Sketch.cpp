/*
 * Builds pieces with a direction into a sketch and copies the sketch into the world. Door, Bed and
 * Torch write cells as seen with the front to the south; Draw then turns positions, faces,
 * overlays and fence joints by the same quarter turns. It leaves out cells the canvas doesn't
 * hold, so a building that crosses a border can be drawn once for each canvas it touches. Void
 * cells leave the world as it is.
 */
#include "native/terrain/Sketch.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum Direction;

bool IsStairs(ItemId id) {
    switch (id) {
        case ItemId::Oak_Wood_Stairs:
        case ItemId::Spruce_Wood_Stairs:
        case ItemId::Birch_Wood_Stairs:
        case ItemId::Jungle_Wood_Stairs:
        case ItemId::Acacia_Wood_Stairs:
        case ItemId::Dark_Oak_Wood_Stairs:
        case ItemId::Cobblestone_Stairs:
        case ItemId::Brick_Stairs:
        case ItemId::Stone_Brick_Stairs:
        case ItemId::Sandstone_Stairs: return true;
        default: return false;
    }
}

/// Whether a cell's face turns with the building. The others keep theirs, so that equal blocks stay equal.
bool HasFace(ItemId id) {
    switch (id) {
        case ItemId::Bed:
        case ItemId::Wooden_door:
        case ItemId::Iron_Door:
        case ItemId::Chest:
        case ItemId::Furnace:
        case ItemId::Dispenser:
        case ItemId::Piston:
        case ItemId::Sticky_Piston:
        case ItemId::Anvil:
        case ItemId::Wall_Sign:
        case ItemId::Oak_fence_gate:
        case ItemId::Spruce_fence_gate:
        case ItemId::Birch_fence_gate:
        case ItemId::Jungle_fence_gate:
        case ItemId::Acacia_fence_gate:
        case ItemId::Dark_Oak_fence_gate:
        case ItemId::Lever:
        case ItemId::Campfire:
        case ItemId::Pumpkin: return true;
        default: return IsStairs(id);
    }
}

bool IsFence(ItemId id) {
    return id == ItemId::Oak_Fence || id == ItemId::Cobblestone_Wall || id == ItemId::Nether_Brick_Fence;
}
bool IsPane(ItemId id) {
    return id == ItemId::Glass_Pane || id == ItemId::Iron_Bars;
}
bool IsGate(ItemId id) {
    // Counts on the ids from spruce to acacia being an unbroken run of gates.
    return id == ItemId::Oak_fence_gate || (id >= ItemId::Spruce_fence_gate && id <= ItemId::Acacia_fence_gate);
}

/// A full block that a fence or a pane can hold on to.
bool IsWall(ItemId id) {
    switch (id) {
        case ItemId::Wooden_Planks:
        case ItemId::Wood:
        case ItemId::Cobblestone:
        case ItemId::Moss_Stone:
        case ItemId::Stone:
        case ItemId::Stone_Bricks:
        case ItemId::Sandstone:
        case ItemId::Stained_Clay:
        case ItemId::Hardened_Clay:
        case ItemId::Bricks:
        case ItemId::Wool:
        case ItemId::Bookshelf:
        case ItemId::Packed_Ice:
        case ItemId::Snow_Block: return true;
        default: return false;
    }
}

struct Side {
    Direction direction;
    int x, z;
    uint8_t bit;
};
// Bed and Draw index this table by the number of a direction, so its order must be that of the
// enum. The bits are the ones Draw stores in a fence or pane.
constexpr Side Sides[4] = {{South, 0, -1, 8}, {East, 1, 0, 4}, {North, 0, 1, 2}, {West, -1, 0, 1}};

// Adds quarter turns and wraps: East (1) with the front to the West (3) gives 4 & 3 = 0, South.
// Values beyond West, such as Up and None, have no turn and pass through.
Direction Turned(Direction direction, Direction front) {
    return direction > West ? direction : Direction((int(direction) + int(front)) & 3);
}

}  // namespace

void Sketch::Door(int x, int y, int z, Direction inwards, ItemId door) {
    const Direction outwards = Direction((int(inwards) + 2) & 3);
    for (uint8_t half = 0; half < 2; half++)
        Put(x, y + half, z,
            BlockData({.ItemId = door, .DecorId = half, .Width = 6, .Face = inwards, .Overlay = outwards}));
}

// The given cell is the foot, and the head half goes one step towards `head`, which must be one of
// the four sides. Both halves face the foot.
void Sketch::Bed(int x, int y, int z, Direction head) {
    const Side& way = Sides[int(head)];
    const Direction foot = Direction((int(head) + 2) & 3);
    for (uint8_t half = 0; half < 2; half++)
        Put(x + half * way.x, y, z + half * way.z,
            BlockData({.ItemId = ItemId::Bed, .DecorId = half, .Height = 11, .Face = foot}));
}

void Sketch::Torch(int x, int y, int z, Direction wall) {
    Put(x, y, z,
        BlockData({.ItemId = ItemId::Torch, .DecorId = uint8_t(wall == None ? 0 : 1), .Width = 1, .Overlay = wall}));
}

// A fence joins its own kind, gates and walls, while a pane joins any pane, so glass meets iron
// bars. Beyond the edge At returns void, so nothing joins to blocks outside the sketch.
uint8_t Sketch::JoinedSides(int x, int y, int z) const {
    const ItemId own = At(x, y, z).InnerItemId();
    uint8_t joined = 0;
    for (const Side& side : Sides) {
        const ItemId other = At(x + side.x, y, z + side.z).InnerItemId();
        const bool joins =
            IsFence(own) ? other == own || IsGate(other) || IsWall(other) : IsPane(other) || IsWall(other);
        if (joins) joined |= side.bit;
    }
    return joined;
}

void Sketch::Draw(Canvas& canvas, int x, int y, int z, Direction front) const {
    const bool isAcross = front == East || front == West;
    // Facing east or west swaps the sides: a sketch 7 wide and 5 deep covers 5 blocks along x and
    // 7 along z.
    const int x1 = x + (isAcross ? Depth : Width) - 1, z1 = z + (isAcross ? Width : Depth) - 1;
    if (!canvas.Touches(x, z, x1, z1)) return;
    for (int sy = 0; sy < Height; sy++)
        for (int sx = 0; sx < Width; sx++)
            for (int sz = 0; sz < Depth; sz++) {
                BlockData cell = _cells[Index(sx, sy, sz)];
                const ItemId id = cell.InnerItemId();
                if (id == ItemId::Void) continue;
                // Take that 7 by 5 sketch at (100, 200) facing east: x1 is 104, and the front cell
                // sx = 2, sz = 0 lands at (104, 202), on the east edge.
                const int wx = front == South ? x + sx : front == East ? x1 - sz : front == North ? x1 - sx : x + sz;
                const int wz = front == South ? z + sz : front == East ? z + sx : front == North ? z1 - sz : z1 - sx;
                if (!canvas.Holds(wx, wz)) continue;
                if (IsFence(id) || IsPane(id)) {
                    const uint8_t joined = JoinedSides(sx, sy, sz);
                    uint8_t turned = 0;
                    // The joints were found in the sketch's own directions, so each bit moves with
                    // the building: facing east, the south bit 8 becomes the east bit 4.
                    for (const Side& side : Sides)
                        if (joined & side.bit) turned |= Sides[int(Turned(side.direction, front))].bit;
                    cell.SetAdditionalData(turned);
                }
                if (HasFace(id)) cell.SetFaceDirection(Turned(cell.FaceDirection(), front));
                if (cell.OverlayDirection() <= West) cell.SetOverlayDirection(Turned(cell.OverlayDirection(), front));
                canvas.Build(wx, y + sy, wz, cell);
            }
}

}  // namespace Vantor::NativePlugin::Terrain
