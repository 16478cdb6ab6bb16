/*
 * Chooses where a square of the world gets a landmark and perhaps a mine, and draws the landmarks.
 * PlanWilds tries places rolled from the seed and stores kind, box, height, front and look;
 * AddLots turns the boxes into lots, so that the ground can be shaped for them; Landmark::Draw
 * builds the whole landmark in a Sketch and puts it on a column's canvas. This happens anew for
 * each column it touches, so a drawing may depend only on what is stored. SizeOf binds planning
 * and drawing together: the box and the sketch both come from it.
 */
#include "native/terrain/Landmarks.h"

#include <algorithm>
#include <cmath>

#include "native/terrain/World.h"

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum Direction;

constexpr BlockData Air = BlockDatas::AirBlock, Cobble = BlockDatas::CobblestoneBlock,
                    Moss = BlockDatas::MossStoneBlock, Sandstone{ItemId::Sandstone}, Carved{ItemId::Sandstone, 1},
                    Smooth{ItemId::Sandstone, 2};

/// A plate that feels steps, and what it is fixed to lies below.
constexpr BlockData Plate{{.ItemId = ItemId::Stone_Pressure_Plate, .Height = 2, .Face = Down, .Overlay = Down}};

// In the drawings x grows to the east and z to the north, with the front at z = 0. Layer `below`
// is the one that lands on the landmark's own height.
struct Size {
    int width, depth, height, below;  ///< layers under the ground's surface
};

Size SizeOf(LandmarkKind kind) {
    switch (kind) {
        case LandmarkKind::DesertPyramid: return {21, 21, 28, 14};
        case LandmarkKind::JunglePyramid: return {13, 16, 16, 5};
        case LandmarkKind::SwampHut: return {9, 10, 9, 3};
        case LandmarkKind::WoodlandMansion: return {29, 21, 20, 0};
        case LandmarkKind::Igloo: return {9, 12, 12, 6};
    }
    return {};
}

// --- A pyramid in the desert: a hall above a shaft, and at its bottom a treasure on a trap.
void DrawPyramid(Sketch& s, int ground) {
    // Solid at first, from 21 cells wide to a single one in 11 layers. Hall, entrance and shaft
    // are cut out of it, so this has to come before them.
    for (int i = 0; i <= 10; i++) s.Fill(i, ground + i, i, 20 - i, ground + i, 20 - i, Sandstone);
    s.Fill(0, ground - 3, 0, 20, ground, 20, Sandstone);
    // The hall, lit by its entrance.
    s.Fill(5, ground + 1, 5, 15, ground + 4, 15, Air);
    for (int x : {7, 13})
        for (int z : {7, 13}) s.Fill(x, ground + 1, z, x, ground + 4, z, Smooth);
    s.Fill(9, ground + 1, 0, 11, ground + 3, 5, Air);
    s.Fill(8, ground + 1, 0, 8, ground + 4, 1, Smooth);
    s.Fill(12, ground + 1, 0, 12, ground + 4, 1, Smooth);
    s.Fill(8, ground + 4, 0, 12, ground + 4, 1, Carved);
    const BlockData orange(ItemId::Stained_Clay, 1), blue(ItemId::Stained_Clay, 11);
    for (int d = 1; d <= 3; d++) {
        s.Put(10 - d, ground, 10, orange), s.Put(10 + d, ground, 10, orange);
        s.Put(10, ground, 10 - d, orange), s.Put(10, ground, 10 + d, orange);
    }
    // Together with the cross and the blue stone these cover the 3 by 3 cells of the shaft. This
    // one layer of clay is all that lies between the hall and the drop.
    for (int dx : {-1, 1})
        for (int dz : {-1, 1}) s.Put(10 + dx, ground, 10 + dz, orange);
    s.Put(10, ground, 10, blue);
    for (int x : {5, 15})
        for (int z : {10}) s.Torch(x, ground + 3, z, x == 5 ? West : East);
    // The chamber under the blue stone.
    const int floor = ground - 12;
    // With `ground` at 14 the floor is layer 2 and this block starts at layer 0, which uses up the
    // 14 layers that SizeOf reserves below.
    s.Fill(7, floor - 2, 7, 13, floor + 4, 13, Sandstone);
    s.Fill(8, floor + 1, 8, 12, floor + 3, 12, Air);
    s.Fill(9, floor + 4, 9, 11, ground - 1, 11, Air);
    for (int y = floor + 4; y < ground; y++)
        for (int i = 8; i <= 12; i++)
            s.Put(8, y, i, Smooth), s.Put(12, y, i, Smooth), s.Put(i, y, 8, Smooth), s.Put(i, y, 12, Smooth);
    // The plate lies on the middle of the floor, and the TNT is directly under that single layer.
    s.Put(10, floor + 1, 10, Plate);
    s.Fill(9, floor - 1, 9, 11, floor - 1, 11, BlockDatas::TNTBlock);
    s.Put(10, floor + 1, 8, Sketch::Facing(ItemId::Chest, North));
    s.Put(10, floor + 1, 12, Sketch::Facing(ItemId::Chest, South));
    s.Put(8, floor + 1, 10, Sketch::Facing(ItemId::Chest, East));
    s.Put(12, floor + 1, 10, Sketch::Facing(ItemId::Chest, West));
}

// --- A temple in the jungle: below, a passage with arrow traps; above, a treasure that a lever's stone helps up to.
void DrawTemple(Sketch& s, int ground, uint32_t look) {
    // The dice depend on `look` alone, so each column that the temple touches gets the same
    // stones. `stone` rolls once for every cell, so changing one box changes the pattern of all
    // later ones.
    Dice dice(look, 0, 1, 0);
    auto stone = [&](int x0, int y0, int z0, int x1, int y1, int z1) {
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++)
                for (int z = z0; z <= z1; z++) s.Put(x, y, z, dice.Chance(0.45f) ? Moss : Cobble);
    };
    stone(0, ground - 5, 0, 12, ground, 15);
    stone(1, ground + 1, 1, 11, ground + 4, 14);
    stone(2, ground + 5, 3, 10, ground + 8, 12);
    stone(4, ground + 9, 5, 8, ground + 9, 10);
    s.Fill(3, ground + 1, 3, 9, ground + 3, 12, Air);
    s.Fill(4, ground + 5, 5, 8, ground + 7, 10, Air);
    s.Fill(5, ground + 1, 0, 7, ground + 3, 2, Air);
    const ItemId steps = ItemId::Cobblestone_Stairs;
    for (int x = 1; x <= 11; x++)
        if (x < 5 || x > 7) s.Put(x, ground + 1, 0, Sketch::Stairs(steps, South));
    // Stairs down on the left into the passage.
    s.Fill(3, ground - 3, 5, 3, ground - 1, 12, Air);
    for (int i = 0; i < 4; i++) {
        // Three cells are cleared and the stair then takes the lowest, which leaves two to walk
        // through. The steps go from `ground` at z 4 down to ground - 3 at z 7 and open the hall's
        // floor on the way.
        s.Fill(3, ground - i, 4 + i, 3, ground + 2 - i, 4 + i, Air);
        s.Put(3, ground - i, 4 + i, Sketch::Stairs(steps, South));
    }
    s.Fill(4, ground - 3, 12, 10, ground - 1, 12, Air);
    // Each plate has its dispenser in the wall next to it: the first shoots east out of the west
    // wall, the second south out of the north wall, two cells before the chest.
    s.Put(3, ground - 3, 10, Plate);
    s.Put(2, ground - 3, 10, Sketch::Facing(ItemId::Dispenser, East));
    s.Put(8, ground - 3, 12, Plate);
    s.Put(8, ground - 3, 13, Sketch::Facing(ItemId::Dispenser, South));
    s.Put(10, ground - 3, 12, Sketch::Facing(ItemId::Chest, West));
    // The ledge: with the lever pulled, the piston lifts a stone to stand on.
    stone(8, ground + 1, 9, 9, ground + 3, 12);
    s.Fill(8, ground + 4, 9, 9, ground + 6, 12, Air);
    stone(8, ground + 7, 9, 9, ground + 7, 12);
    s.Put(9, ground + 4, 11, Sketch::Facing(ItemId::Chest, West));
    s.Put(7, ground + 1, 10, Cobble);
    // The way up goes in steps of one block: onto the cobble at ground + 1, onto the stone that
    // the piston has pushed to ground + 2, and onto the ledge, whose top stone is at ground + 3.
    // Without the push the ledge is two blocks above both stones.
    s.Put(7, ground, 11, BlockData({.ItemId = ItemId::Sticky_Piston, .Face = Up}));
    s.Put(7, ground + 1, 11, BlockData(ItemId::Stone_Bricks, 3));
    // Opens the hall's ceiling beside the ledge, so that there is room for the head while
    // climbing.
    s.Fill(7, ground + 4, 9, 7, ground + 6, 12, Air);
    s.Put(6, ground + 1, 11, BlockData({.ItemId = ItemId::Lever, .Height = 7, .Face = South, .Overlay = Down}));
    s.Torch(3, ground + 2, 8, West);
    s.Torch(5, ground - 1, 12, North);
}

// --- A witch's hut on stilts.
void DrawHut(Sketch& s, int floor) {
    const BlockData planks(ItemId::Wooden_Planks, 1), log(ItemId::Wood, 0), fence(ItemId::Oak_Fence);
    s.Fill(1, floor, 0, 7, floor, 9, planks);
    // The posts begin three layers under the floor. PlanWilds puts a hut's floor at SeaLevel + 2,
    // so they reach down to SeaLevel - 1.
    for (int x : {1, 7})
        for (int z : {2, 8}) s.Fill(x, 0, z, x, floor + 3, z, log);
    s.Fill(2, floor + 1, 2, 6, floor + 3, 2, planks);
    s.Fill(2, floor + 1, 8, 6, floor + 3, 8, planks);
    s.Fill(1, floor + 1, 3, 1, floor + 3, 7, planks);
    s.Fill(7, floor + 1, 3, 7, floor + 3, 7, planks);
    s.Fill(2, floor + 1, 3, 6, floor + 3, 7, Air);
    // The slabs stand out by one cell on every side; the planks then replace all but this rim.
    s.Fill(0, floor + 4, 1, 8, floor + 4, 9, Sketch::Slab(ItemId::Wood_Slab, 1));
    s.Fill(1, floor + 4, 2, 7, floor + 4, 8, planks);
    s.Fill(4, floor + 1, 2, 4, floor + 2, 2, Air);
    for (int x : {1, 7}) s.Put(x, floor + 2, 5, fence);
    s.Put(4, floor + 2, 8, fence);
    for (int x : {1, 7}) s.Put(x, floor + 1, 0, fence);
    s.Put(2, floor + 1, 7, BlockData(ItemId::Cauldron));
    s.Put(3, floor + 1, 7, BlockData(ItemId::Crafting_Table));
    s.Put(6, floor + 1, 7, Sketch::Facing(ItemId::Chest, West));
    s.Put(6, floor + 1, 3,
          BlockData({.ItemId = ItemId::Flower_Pot_Block, .Height = 5, .Width = 5, .AdditionalData = 7}));
    s.Torch(2, floor + 2, 3, West);
}

// --- A house of snow; under its carpet a ladder leads to a cellar.
void DrawIgloo(Sketch& s, int ground) {
    const BlockData snow(ItemId::Snow_Block), brick(ItemId::Stone_Bricks);
    for (int y = 0; y <= 4; y++)
        for (int x = 0; x <= 8; x++)
            for (int z = 2; z <= 10; z++) {
                // The squared distance from the middle of the floor: up to 9 is room, up to 18 is
                // shell, and beyond that nothing is set. In layer 2, x = 6 on the middle line
                // gives 4 + 4 = 8 and is air, x = 7 gives 9 + 4 = 13 and is snow.
                const int d = (x - 4) * (x - 4) + (z - 6) * (z - 6) + y * y;
                if (d <= 18) s.Put(x, ground + y, z, d <= 9 && y > 0 ? Air : snow);
            }
    s.Fill(3, ground + 1, 0, 5, ground + 3, 3, snow);
    s.Fill(4, ground + 1, 0, 4, ground + 2, 3, Air);
    s.Fill(3, ground, 4, 5, ground, 8, BlockData(ItemId::Wooden_Planks, 1));
    s.Bed(2, ground + 1, 6, North);
    s.Put(6, ground + 1, 6, Sketch::Facing(ItemId::Furnace, West));
    s.Put(6, ground + 1, 7, BlockData(ItemId::Crafting_Table));
    s.Torch(4, ground + 2, 8, North);
    s.Put(4, ground + 2, 9, snow);
    s.Fill(3, ground + 1, 5, 5, ground + 1, 6, Sketch::Carpet(8));
    // The cellar.
    s.Fill(1, 0, 3, 7, ground - 1, 9, brick);
    s.Fill(2, 1, 4, 6, ground - 2, 8, Air);
    // Runs through the cellar's ceiling and the floor above, so it must come after both. The brick
    // behind it gives it a wall over its whole length, and the carpet covers its upper end.
    s.Fill(4, 1, 8, 4, ground, 8, Sketch::Ladder(North));
    s.Fill(4, 1, 9, 4, ground, 9, brick);
    s.Put(4, ground + 1, 8, Sketch::Carpet(8));
    s.Put(2, 1, 4, BlockData(ItemId::Brewing_stand));
    s.Put(6, 1, 4, Sketch::Facing(ItemId::Chest, West));
    s.Put(2, 1, 8, BlockData(ItemId::Cauldron));
    s.Fill(2, 3, 6, 2, 3, 6, BlockData(ItemId::Bookshelf));
    s.Torch(6, 2, 7, East);
}

// --- A manor deep in the dark woods: a hall from front to back, and on both floors four rooms beside it.
namespace Mansion {

// The two cells left free around the walls are needed: the roof stands out by one, and the porch
// takes both in front.
constexpr int X0 = 2, X1 = 26, Z0 = 2, Z1 = 18;  ///< the outer walls
constexpr int Floors[] = {1, 6};
constexpr ItemId Steps = ItemId::Dark_Oak_Wood_Stairs;
constexpr BlockData Planks{ItemId::Wooden_Planks, 5}, Log{ItemId::Wood, 5}, Birch{ItemId::Wooden_Planks, 2},
    Fence{ItemId::Oak_Fence, 5}, Shelf{ItemId::Bookshelf};

void DrawWalls(Sketch& s) {
    s.Fill(X0, 0, Z0, X1, 0, Z1, Cobble);
    // Filled solid and then hollowed, four layers to each storey. What remains is the floor
    // between them in layer 5 and the ceiling in layer 10.
    s.Fill(X0, 1, Z0, X1, 10, Z1, Planks);
    for (int y : Floors) {
        s.Fill(X0 + 1, y - 1, Z0 + 1, X1 - 1, y - 1, Z1 - 1, Birch);
        s.Fill(X0 + 1, y, Z0 + 1, X1 - 1, y + 3, Z1 - 1, Air);
    }
    const BlockData pane(ItemId::Glass_Pane);
    // The posts stand at x 2, 8, 14, 20 and 26, with three panes in the middle of each gap. The
    // last post has no gap after it.
    for (int z : {Z0, Z1})
        for (int x = X0; x <= X1; x += 6) {
            s.Fill(x, 1, z, x, 10, z, Log);
            for (int y : Floors)
                if (x < X1) s.Fill(x + 2, y + 1, z, x + 4, y + 2, z, pane);
        }
    for (int x : {X0, X1})
        for (int z = Z0; z <= Z1; z += 4) {
            s.Fill(x, 1, z, x, 10, z, Log);
            for (int y : Floors)
                if (z < Z1) s.Fill(x, y + 1, z + 2, x, y + 2, z + 2, pane);
        }
    for (int y : Floors) {
        // The cross wall is opened from x 11 to 17 for the hall. The rooms run from z 3 to 9 and
        // from 11 to 17, so doors at 6 and 14 are in the middle of their walls.
        s.Fill(X0 + 1, y, 10, X1 - 1, y + 3, 10, Birch);
        s.Fill(11, y, 10, 17, y + 3, 10, Air);
        for (int x : {10, 18}) {
            s.Fill(x, y, Z0 + 1, x, y + 3, Z1 - 1, Birch);
            for (int z : {6, 14}) s.Door(x, y, z, x == 10 ? West : East);
        }
    }
}

void DrawHall(Sketch& s) {
    s.Fill(13, 1, Z0, 15, 3, Z0, Air);
    s.Fill(12, 0, 0, 16, 0, 1, Cobble);
    for (int x : {12, 16}) s.Fill(x, 1, 0, x, 4, 0, Log);
    s.Fill(11, 5, 0, 17, 5, 1, Sketch::Slab(ItemId::Wood_Slab, 5));
    s.Fill(13, 1, 3, 15, 1, 9, Sketch::Carpet(14));
    for (int i = 0; i < 5; i++) {
        // The upper floor is opened before the step is set, because the last step, at i = 4, lies
        // in layer 5 itself and would be wiped out. From there one walks on at z 16.
        s.Fill(13, 5, 11 + i, 15, 5, 11 + i, Air);
        s.Fill(13, 1, 11 + i, 15, i, 11 + i, Planks);
        s.Fill(13, 1 + i, 11 + i, 15, 1 + i, 11 + i, Sketch::Stairs(Steps, South));
    }
    // Railings on three sides of the opening; the north end stays free, since the stairs arrive
    // there.
    for (int x : {12, 16}) s.Fill(x, 6, 11, x, 6, 14, Fence);
    s.Fill(12, 6, 10, 16, 6, 10, Fence);
    for (int y : Floors)
        for (int z : {4, 8}) {
            s.Torch(11, y + 2, z, West);
            s.Torch(17, y + 2, z, East);
        }
}

/// Seven cells wide and deep; `outside` is the side of its window.
void DrawRoom(Sketch& s, Dice& dice, int x0, int y, int z0, Direction outside) {
    // `far` is the row of cells along the window's wall. `post` is x 8 in the west rooms and x 20
    // in the east ones, where DrawWalls has set logs, so a torch on an outer wall doesn't end up
    // on a pane.
    const int x1 = x0 + 6, z1 = z0 + 6, far = outside == East ? x1 : x0, post = outside == East ? x0 + 1 : x1 - 1;
    const Direction inside = outside == East ? West : East;
    // The carpet comes first because furniture may replace parts of it. Each room takes two rolls,
    // colour and then furniture; one more would change all the rooms after it.
    s.Fill(x0 + 2, y, z0 + 2, x1 - 2, y, z1 - 2, Sketch::Carpet(uint8_t(dice.Below(16))));
    s.Torch(post, y + 2, z0, South);
    s.Torch(post, y + 2, z1, North);
    switch (dice.Below(5)) {
        case 0:  // a library
            s.Fill(far, y, z0 + 1, far, y + 2, z1 - 1, Shelf);
            s.Fill(x0 + 3, y, z0 + 2, x0 + 3, y + 1, z1 - 2, Shelf);
            break;
        case 1:  // beds for guests
            // Three beds, at z0 + 1, + 3 and + 5. They start one cell away from the window's wall,
            // which leaves that cell for the other half.
            for (int z = z0 + 1; z < z1; z += 2) s.Bed(outside == East ? x1 - 1 : x0 + 1, y, z, outside);
            s.Put(far, y, z0, Sketch::Facing(ItemId::Chest, North));
            break;
        case 2:  // a long table
            // The fences are the legs and the carpet on them is the board. The stairs on both
            // sides turn their low side to it, like chairs.
            s.Fill(x0 + 2, y, z0 + 3, x1 - 2, y, z0 + 3, Fence);
            s.Fill(x0 + 2, y + 1, z0 + 3, x1 - 2, y + 1, z0 + 3, Sketch::Carpet(0));
            s.Fill(x0 + 2, y, z0 + 2, x1 - 2, y, z0 + 2, Sketch::Stairs(Steps, North));
            s.Fill(x0 + 2, y, z0 + 4, x1 - 2, y, z0 + 4, Sketch::Stairs(Steps, South));
            break;
        case 3:  // a workshop
            s.Put(far, y, z0 + 1, BlockData(ItemId::Crafting_Table));
            s.Put(far, y, z0 + 2, Sketch::Facing(ItemId::Furnace, inside));
            s.Put(far, y, z0 + 3, BlockData(ItemId::Anvil));
            s.Put(far, y, z0 + 5, Sketch::Facing(ItemId::Chest, inside));
            break;
        default:  // something lives here
            s.Put(x0 + 3, y, z0 + 3, BlockDatas::SpawnerBlock);
            s.Put(far, y, z1, Sketch::Facing(ItemId::Chest, inside));
            for (int x : {x0, x1}) s.Put(x, y + 3, z0, BlockData(ItemId::Cobweb));
    }
}

/// Four slopes that meet in a flat top.
void DrawRoof(Sketch& s) {
    constexpr int Layers = 7;
    s.Fill(X0 + 1, 10, Z0 + 1, X1 - 1, 10, Z1 - 1, Planks);
    for (int i = 0; i < Layers; i++) {
        const int x0 = X0 - 1 + i, x1 = X1 + 1 - i, z0 = Z0 - 1 + i, z1 = Z1 + 1 - i, y = 11 + i;
        // The lower layers stay hollow. The last, from x 7 to 21 and z 7 to 13, gets planks inside
        // its rim and closes the roof.
        s.Fill(x0 + 1, y, z0 + 1, x1 - 1, y, z1 - 1, i == Layers - 1 ? Planks : Air);
        s.Fill(x0, y, z0, x1, y, z0, Sketch::Stairs(Steps, South));
        s.Fill(x0, y, z1, x1, y, z1, Sketch::Stairs(Steps, North));
        s.Fill(x0, y, z0 + 1, x0, y, z1 - 1, Sketch::Stairs(Steps, West));
        s.Fill(x1, y, z0 + 1, x1, y, z1 - 1, Sketch::Stairs(Steps, East));
    }
}

void Draw(Sketch& s, uint32_t look) {
    // The walls fill the whole house and would wipe out whatever was drawn before them.
    DrawWalls(s);
    DrawHall(s);
    Dice dice(look, 0, 2, 0);
    for (int y : Floors)
        for (int z : {Z0 + 1, 11}) {
            DrawRoom(s, dice, X0 + 1, y, z, West);
            DrawRoom(s, dice, 19, y, z, East);
        }
    DrawRoof(s);
}

}  // namespace Mansion

// No value means that the biome has no landmark, and PlanWilds then tries another place.
std::optional<LandmarkKind> KindFor(BiomeId biome) {
    using enum BiomeId;
    switch (biome) {
        case Desert:
        case desert_hills: return LandmarkKind::DesertPyramid;
        case jungle:
        case jungle_hills: return LandmarkKind::JunglePyramid;
        case Swamp: return LandmarkKind::SwampHut;
        case roofed_forest: return LandmarkKind::WoodlandMansion;
        case ice_flats:
        case Tundra:
        case taiga_cold: return LandmarkKind::Igloo;
        default: return std::nullopt;
    }
}

}  // namespace

void Landmark::Draw(Canvas& canvas) const {
    if (!canvas.Touches(box.x0, box.z0, box.x1, box.z1)) return;
    const Size size = SizeOf(kind);
    Sketch sketch(size.width, size.height, size.depth);
    switch (kind) {
        case LandmarkKind::DesertPyramid: DrawPyramid(sketch, size.below); break;
        case LandmarkKind::JunglePyramid: DrawTemple(sketch, size.below, look); break;
        case LandmarkKind::SwampHut: DrawHut(sketch, size.below); break;
        case LandmarkKind::WoodlandMansion: Mansion::Draw(sketch, look); break;
        case LandmarkKind::Igloo: DrawIgloo(sketch, size.below); break;
    }
    // Lowered so that the ground layer lands on `y`: a desert pyramid at 70 starts at 56.
    sketch.Draw(canvas, box.x0, y - size.below, box.z0, front);
    // Every column that the hut touches gets here, but Announce ignores places outside its column,
    // so only the one that holds the middle announces the witch.
    if (kind == LandmarkKind::SwampHut)
        canvas.Announce((box.x0 + box.x1) / 2, y + 1, (box.z0 + box.z1) / 2, SpawnCollectorType::Witch);
}

void Wilds::AddLots(int x, int z, std::vector<Lot>& lots) const {
    const Box column{x, z, x + 15, z + 15};
    // The margin is one more than a lot's reach, because GroundMaker also levels a border of one
    // cell around the column. A hut's lot leaves the land's height alone and only marks it as
    // built.
    for (const Landmark& mark : landmarks)
        if (column.Meets(mark.box, GroundMaker::LotMargin + 1))
            lots.push_back({mark.box.x0, mark.box.z0, mark.box.x1, mark.box.z1,
                            mark.kind == LandmarkKind::SwampHut ? Lot::AsItIs : mark.y});
}

Wilds PlanWilds(uint64_t seed, const Landscape& land, int column, int row, const Village* village, int kinds) {
    Wilds wilds;
    Dice dice(seed, Landmarks, column, row);
    // The widest landmark reaches 14 blocks from its middle and its lot shapes 9 more at most, so
    // with 24 both stay inside the square.
    constexpr int Edge = 24;
    // Ends with the first place that fits, or with none after 14. Each attempt makes its four
    // rolls before any test; a test moved between them would change what a seed produces.
    for (int attempt = 0; attempt < 14 && wilds.landmarks.empty(); attempt++) {
        const int x = column * Villages::Square + dice.Between(Edge, Villages::Square - Edge);
        const int z = row * Villages::Square + dice.Between(Edge, Villages::Square - Edge);
        const Direction front = Direction(dice.Below(4));
        const uint32_t look = dice.Next();
        const Site site = land.SiteAt(x, z);
        const std::optional<LandmarkKind> kind = KindFor(site.biome);
        // `kinds` holds the permitted kinds as bits. The check for a missing kind has to stay in
        // front, as the next one reads it.
        if (!kind || !(kinds & int(*kind)) || site.river > 0.2f) continue;
        const Size size = SizeOf(*kind);
        const bool isAcross = front == East || front == West;
        // Turned to the east or west, a landmark swaps its sides: a hut of 9 by 10 then covers x -
        // 5 to x + 4.
        const int width = isAcross ? size.depth : size.width, depth = isAcross ? size.width : size.depth;
        const Box box{x - width / 2, z - depth / 2, x - width / 2 + width - 1, z - depth / 2 + depth - 1};
        float low = site.height, high = low;
        // The corners and the middle stand for the whole box, which saves looking at every cell.
        for (int cx : {box.x0, box.x1})
            for (int cz : {box.z0, box.z1}) {
                const float height = land.SiteAt(cx, cz).height;
                low = std::min(low, height), high = std::max(high, height);
            }
        const bool isHut = *kind == LandmarkKind::SwampHut;
        if (high - low > 9 || (low < SeaLevel + 1 && !isHut)) continue;
        // Being more than 96 blocks from the village's centre along one axis is enough. Otherwise
        // nothing is added and the loop tries again.
        const bool isFree = !village || std::abs(village->centre.x - x) > 96 || std::abs(village->centre.z - z) > 96;
        // Rounded in the same way as in AddRock, so the lot meets the land's own height at the
        // chosen point. A hut goes by the sea's level instead.
        if (isFree)
            wilds.landmarks.push_back({*kind, box, isHut ? SeaLevel + 2 : int(site.height + 0.5f), front, look});
    }
    // Rolled whether or not a landmark was found, and kept at least 110 blocks from the square's
    // edges. These rolls come after the attempts, so their number affects the mine.
    if (dice.Chance(0.45f))
        wilds.mine = PlanMine(dice, land, column * Villages::Square + dice.Between(110, Villages::Square - 110),
                              row * Villages::Square + dice.Between(110, Villages::Square - 110));
    return wilds;
}

}  // namespace Vantor::NativePlugin::Terrain
