/*
 * Draws village buildings as sketches of blocks, with one function for each kind. DrawBuilding
 * sets up a Builder with the kind's footprint and height, the Builder rolls the wall and roof
 * materials, and the kind's function then adds walls, roof, openings and furniture and returns the
 * sketch. Later calls draw over earlier ones, so shells come first and doors, panes and ladders
 * after them. The entrance side is at low z, and layer 0 is the floor, except in the well.
 * Coordinates are plain numbers that have to agree with FootprintOf and the heights in
 * DrawBuilding.
 */
#include "native/terrain/Buildings.h"

#include <algorithm>

namespace Vantor::NativePlugin::Terrain {

namespace {

using enum Direction;

constexpr BlockData Air = BlockDatas::AirBlock, Cobble = BlockDatas::CobblestoneBlock;

/// What the buildings of a village have in common.
struct Builder {
    // Held by reference, so the style must outlive the builder.
    const Style& style;
    // Has to be declared before wall and roof: members are set up in this order, and both of those
    // roll these dice.
    Dice dice;
    BlockData wall;
    uint8_t roof;
    Sketch sketch;

    // The look is the only seed, and every roll takes the next number. Adding or moving a roll
    // therefore changes what follows it in buildings of the same look.
    Builder(const Style& style, uint32_t look, Footprint size, int height)
        : style(style),
          dice(look, 0, 0, 0),
          wall(style.walls[size_t(dice.Below(3))]),
          roof(style.roofs[size_t(dice.Below(2))]),
          sketch(size.width, height, size.depth) {}

    BlockData Planks() const { return BlockData(ItemId::Wooden_Planks, style.wood); }
    BlockData Log() const {
        return style.hasFlatRoofs ? BlockData(ItemId::Sandstone, 2) : BlockData(ItemId::Wood, style.wood);
    }
    BlockData Fence() const { return BlockData(ItemId::Oak_Fence, style.wood); }
    static BlockData Pane() { return BlockData(ItemId::Glass_Pane); }

    /// Four walls on a base, with posts at the corners, and air inside.
    void Walls(int x0, int z0, int x1, int z1, int height) {
        // Works by covering: a full slab of base and planks over its inside, then a solid block of
        // wall, a bottom course of base, and air to hollow it out. A cottage with walls from 1 to
        // 7 and 1 to 6 keeps 2 to 6 and 2 to 5 as its room.
        sketch.Fill(x0, 0, z0, x1, 0, z1, style.base);
        sketch.Fill(x0 + 1, 0, z0 + 1, x1 - 1, 0, z1 - 1, Planks());
        sketch.Fill(x0, 1, z0, x1, height, z1, wall);
        sketch.Fill(x0, 1, z0, x1, 1, z1, style.base);
        sketch.Fill(x0 + 1, 1, z0 + 1, x1 - 1, height, z1 - 1, Air);
        // Last, since the posts replace the wall and the base course at the corners.
        for (int x : {x0, x1})
            for (int z : {z0, z1}) sketch.Fill(x, 1, z, x, height, z, Log());
    }

    /// Two slopes whose ridge runs from side to side; the gables are walled up.
    void Roof(int x0, int z0, int x1, int z1, int y, int wallX0, int wallX1) {
        // The flat roof lies on the walls alone, one cell inside z0 and z1, without the overhang
        // of the sloped one.
        if (style.hasFlatRoofs) {
            sketch.Fill(wallX0, y, z0 + 1, wallX1, y, z1 - 1, BlockData(ItemId::Sandstone, 1));
            // Puts a slab on every second cell of the edge as a battlement: along z = 1 with walls
            // from 1 to 7, x = 1, 3, 5 and 7 get one.
            for (int x = wallX0; x <= wallX1; x++)
                for (int z = z0 + 1; z < z1; z++)
                    if ((x == wallX0 || x == wallX1 || z == z0 + 1 || z == z1 - 1) && ((x + z) & 1) == 0)
                        sketch.Put(x, y + 1, z, Sketch::Slab(ItemId::Stone_Slab, 1));
            return;
        }
        const ItemId stairs = StairsOf(roof);
        // Each layer moves in by one cell from front and back. From 0 to 7 that makes four layers,
        // with rows 3 and 4 side by side on top; from 0 to 8 it makes five, and the single row 4
        // left over is closed with slabs.
        for (int i = 0; z0 + i <= z1 - i; i++) {
            for (int x = x0; x <= x1; x++) {
                if (z0 + i == z1 - i) {
                    sketch.Put(x, y + i, z0 + i, Sketch::Slab(ItemId::Wood_Slab, roof));
                } else {
                    sketch.Put(x, y + i, z0 + i, Sketch::Stairs(stairs, South));
                    sketch.Put(x, y + i, z1 - i, Sketch::Stairs(stairs, North));
                }
            }
            // Between the slopes the attic is cleared, and only the two gable columns are filled
            // with wall. The stairs reach past the gables to x0 and x1 as an overhang.
            for (int z = z0 + i + 1; z < z1 - i; z++) {
                sketch.Fill(wallX0 + 1, y + i, z, wallX1 - 1, y + i, z, Air);
                for (int x : {wallX0, wallX1}) sketch.Put(x, y + i, z, wall);
            }
        }
    }

    // Takes the door's cell in the front wall. The path and the torch go one cell before it, so z
    // must be at least 1, and x + 1 must be wall for the torch to hang on.
    void Entrance(int x, int z) {
        sketch.Door(x, 1, z, North);
        sketch.Put(x, 0, z - 1, style.path);
        sketch.Torch(x + 1, 2, z - 1, North);
    }
    void Table(int x, int y, int z) {
        sketch.Put(x, y, z, Fence());
        sketch.Put(x, y + 1, z, Sketch::Carpet(uint8_t(dice.Chance(0.5f) ? 12 : 14)));
    }
    uint8_t Colour() {
        static constexpr uint8_t Colours[] = {14, 11, 13, 4, 1, 9};
        return Colours[dice.Below(int(std::size(Colours)))];
    }
};

Sketch Cottage(Builder b) {
    // The walls stand one cell inside the footprint, which leaves room for the eaves, the path and
    // the torch.
    b.Walls(1, 1, 7, 6, 3);
    b.Roof(0, 0, 8, 7, 4, 1, 7);
    // With the door at 5 the torch hangs at 6, still short of the corner post at 7.
    const int door = b.dice.Between(3, 5);
    b.Entrance(door, 1);
    for (int x : {1, 7}) b.sketch.Fill(x, 2, 3, x, 2, 4, Builder::Pane());
    b.sketch.Fill(3, 2, 6, 5, 2, 6, Builder::Pane());
    b.sketch.Bed(2, 1, 4, North);
    b.sketch.Put(6, 1, 5, Sketch::Facing(ItemId::Chest, West));
    b.sketch.Put(6, 1, 4, BlockData(ItemId::Crafting_Table));
    // Each carpet rolls its own colour, so the two may differ.
    b.sketch.Put(4, 1, 4, Sketch::Carpet(b.Colour()));
    b.sketch.Put(5, 1, 4, Sketch::Carpet(b.Colour()));
    b.sketch.Torch(4, 3, 5, North);
    return b.sketch;
}

Sketch House(Builder b) {
    b.Walls(1, 1, 9, 7, 3);
    b.Roof(0, 0, 10, 8, 4, 1, 9);
    b.Entrance(5, 1);
    for (int x : {3, 7}) {
        b.sketch.Put(x, 2, 1, Builder::Pane());
        b.sketch.Put(x, 2, 7, Builder::Pane());
    }
    for (int x : {1, 9}) b.sketch.Fill(x, 2, 3, x, 2, 5, Builder::Pane());
    // A bedroom behind a partition.
    b.sketch.Fill(6, 1, 4, 8, 3, 4, b.Planks());
    // Opens a doorway two cells high at the end of the partition; the planks in layer 3 stay above
    // it.
    b.sketch.Fill(6, 1, 4, 6, 2, 4, Air);
    b.sketch.Bed(8, 1, 5, North);
    b.sketch.Put(7, 1, 6, Sketch::Facing(ItemId::Chest, South));
    b.sketch.Bed(2, 1, 5, North);
    b.Table(2, 1, 2);
    b.sketch.Put(3, 1, 2, Sketch::Stairs(StairsOf(b.style.wood), West));
    b.sketch.Put(8, 1, 2, Sketch::Facing(ItemId::Furnace, West));
    b.sketch.Put(8, 1, 3, BlockData(ItemId::Crafting_Table));
    b.sketch.Fill(4, 1, 3, 5, 1, 5, Sketch::Carpet(b.Colour()));
    b.sketch.Torch(4, 3, 6, North);
    // Hangs on the partition at z = 4, so it has to stay in line with it.
    b.sketch.Torch(8, 3, 3, North);
    return b.sketch;
}

Sketch TallHouse(Builder b) {
    b.Walls(1, 1, 7, 7, 7);
    // The upper floor. It lies in layer 4, so the furniture upstairs stands in layer 5.
    b.sketch.Fill(2, 4, 2, 6, 4, 6, b.Planks());
    // This loop and the next lay a belt of logs around the house at the height of the upper floor,
    // replacing wall.
    for (int x = 1; x <= 7; x++)
        for (int z : {1, 7}) b.sketch.Put(x, 4, z, b.Log());
    for (int z = 1; z <= 7; z++)
        for (int x : {1, 7}) b.sketch.Put(x, 4, z, b.Log());
    b.Roof(0, 0, 8, 8, 8, 1, 7);
    b.Entrance(4, 1);
    // Both storeys have their windows two layers above their floors, which are layers 0 and 4.
    for (int y : {2, 6}) {
        for (int x : {1, 7}) b.sketch.Fill(x, y, 3, x, y, 5, Builder::Pane());
        b.sketch.Fill(3, y, 7, 5, y, 7, Builder::Pane());
    }
    b.sketch.Put(3, 6, 1, Builder::Pane());
    b.sketch.Put(5, 6, 1, Builder::Pane());
    // Must come after the upper floor, since its top rung replaces a plank in layer 4 and so makes
    // the way up.
    b.sketch.Fill(6, 1, 6, 6, 4, 6, Sketch::Ladder(North));
    b.sketch.Put(2, 1, 6, BlockData(ItemId::Crafting_Table));
    b.sketch.Put(2, 1, 5, Sketch::Facing(ItemId::Furnace, East));
    b.Table(2, 1, 2);
    b.sketch.Bed(2, 5, 5, North);
    b.sketch.Put(6, 5, 2, Sketch::Facing(ItemId::Chest, West));
    b.sketch.Put(2, 5, 2, BlockData(ItemId::Bookshelf));
    b.sketch.Torch(4, 3, 6, North);
    b.sketch.Torch(4, 7, 6, North);
    return b.sketch;
}

Sketch Smithy(Builder b) {
    // A workshop open to the street, and a room behind it.
    b.Walls(1, 4, 9, 8, 3);
    // Walls covered only z = 4 to 8; the workshop in front gets a stone floor, cleared space and
    // two posts that carry the roof's front corners.
    b.sketch.Fill(1, 0, 1, 9, 0, 3, BlockData(ItemId::Stone, 6));
    b.sketch.Fill(1, 1, 1, 9, 3, 3, Air);
    for (int x : {1, 9}) b.sketch.Fill(x, 1, 1, x, 3, 1, b.Log());
    b.Roof(0, 0, 10, 9, 4, 1, 9);
    // Comes after Roof to replace the sandstone at the workshop's sides on a flat roof. On a
    // sloped one the gable already has the same wall here.
    for (int x : {1, 9})
        for (int z = 1; z <= 3; z++) b.sketch.Put(x, 4, z, b.style.hasFlatRoofs ? Cobble : b.wall);
    // The hearth. Lava replaces the middle of the back row, so cobblestone is left on both sides,
    // the room's wall is behind it, the stone floor below and the iron bars in front.
    b.sketch.Fill(7, 1, 2, 9, 1, 3, Cobble);
    b.sketch.Put(8, 1, 3, BlockDatas::LavaBlock);
    b.sketch.Put(8, 1, 2, BlockData(ItemId::Iron_Bars));
    b.sketch.Put(8, 2, 4, b.style.base);
    b.sketch.Put(7, 2, 3, Sketch::Facing(ItemId::Furnace, South));
    b.sketch.Put(9, 2, 3, Sketch::Facing(ItemId::Furnace, South));
    b.sketch.Put(3, 1, 2, Sketch::Facing(ItemId::Anvil, East));
    b.sketch.Put(1, 1, 3, BlockData(ItemId::Cauldron));
    // Placed without Entrance, because this door opens into the workshop rather than onto the
    // street; the path is laid along the whole front further down.
    b.sketch.Door(4, 1, 4, North);
    b.sketch.Put(6, 2, 8, Builder::Pane());
    b.sketch.Put(3, 2, 8, Builder::Pane());
    b.sketch.Put(8, 1, 7, Sketch::Facing(ItemId::Chest, West));
    b.sketch.Put(8, 1, 6, Sketch::Facing(ItemId::Chest, West));
    b.sketch.Put(8, 1, 5, BlockData(ItemId::Crafting_Table));
    b.sketch.Bed(2, 1, 6, North);
    b.sketch.Torch(5, 3, 7, North);
    b.sketch.Torch(5, 2, 3, North);
    b.sketch.Fill(1, 0, 0, 9, 0, 0, b.style.path);
    return b.sketch;
}

Sketch Library(Builder b) {
    b.Walls(1, 1, 9, 7, 4);
    b.Roof(0, 0, 10, 8, 5, 1, 9);
    b.Entrance(5, 1);
    for (int x : {2, 3, 7, 8}) b.sketch.Fill(x, 2, 1, x, 3, 1, Builder::Pane());
    for (int x : {1, 9}) b.sketch.Fill(x, 2, 3, x, 3, 5, Builder::Pane());
    b.sketch.Fill(2, 1, 6, 8, 3, 6, BlockData(ItemId::Bookshelf));
    for (int x : {3, 7}) b.sketch.Fill(x, 1, 4, x, 2, 4, BlockData(ItemId::Bookshelf));
    // The table stands between the two shelves at 3 and 7, with stairs on either side as chairs
    // turned towards it.
    b.Table(5, 1, 4);
    b.sketch.Put(4, 1, 4, Sketch::Stairs(StairsOf(b.style.wood), East));
    b.sketch.Put(6, 1, 4, Sketch::Stairs(StairsOf(b.style.wood), West));
    // The shelves end at layer 3; this block on top of them gives the torch at z = 5 something to
    // hang on.
    b.sketch.Put(5, 4, 6, b.Planks());
    b.sketch.Torch(4, 4, 2, South);
    b.sketch.Torch(5, 4, 5, North);
    b.sketch.Torch(6, 4, 2, South);
    return b.sketch;
}

Sketch Tower(Builder b) {
    // A watch tower with a bell room open to all sides.
    b.Walls(1, 1, 5, 5, 10);
    // Swaps the rolled wall for cobblestone with about one mossy block in five. It looks for cells
    // that still hold the wall block, so it leaves the air and the posts alone, and it runs before
    // later parts are drawn. Flat-roofed styles keep their walls.
    for (int y = 1; y <= 10; y++)
        for (int x = 1; x <= 5; x++)
            for (int z = 1; z <= 5; z++)
                if (b.sketch.At(x, y, z) == b.wall && !b.style.hasFlatRoofs)
                    b.sketch.Put(x, y, z, b.dice.Chance(0.2f) ? BlockDatas::MossStoneBlock : Cobble);
    b.Entrance(3, 1);
    b.sketch.Fill(2, 9, 2, 4, 9, 4, b.Planks());
    // Runs up the back wall and through the floor just laid in layer 9; the rung in layer 10
    // further down continues it through the platform.
    b.sketch.Fill(4, 1, 4, 4, 9, 4, Sketch::Ladder(North));
    for (int y : {4, 7}) {
        b.sketch.Put(3, y, 1, Builder::Pane());
        b.sketch.Put(3, y, 5, Builder::Pane());
    }
    // The room above stands out a little.
    b.sketch.Fill(0, 10, 0, 6, 10, 6, b.Planks());
    b.sketch.Fill(1, 10, 1, 5, 10, 5, b.Planks());
    b.sketch.Put(4, 10, 4, Sketch::Ladder(North));
    b.sketch.Put(4, 9, 5, b.style.base);
    b.sketch.Put(4, 10, 5, b.style.base);
    // A railing around the platform's edge. The corners are set too, but the posts drawn next
    // replace them and carry the roof from layer 14.
    for (int i = 0; i <= 6; i++)
        for (int edge : {0, 6}) {
            b.sketch.Put(i, 11, edge, b.Fence());
            b.sketch.Put(edge, 11, i, b.Fence());
        }
    for (int x : {0, 6})
        for (int z : {0, 6}) b.sketch.Fill(x, 11, z, x, 13, z, b.Log());
    const ItemId stairs = StairsOf(b.roof);
    // A pyramid of three square rings, each a layer higher and a cell further in: 0 to 6, 1 to 5,
    // then 2 to 4.
    for (int i = 0; i < 3; i++) {
        for (int at = i; at <= 6 - i; at++) {
            b.sketch.Put(at, 14 + i, i, Sketch::Stairs(stairs, South));
            b.sketch.Put(at, 14 + i, 6 - i, Sketch::Stairs(stairs, North));
        }
        // The corners belong to the front and back rows, so the sides start and end one cell
        // further in.
        for (int at = i + 1; at <= 5 - i; at++) {
            b.sketch.Put(i, 14 + i, at, Sketch::Stairs(stairs, West));
            b.sketch.Put(6 - i, 14 + i, at, Sketch::Stairs(stairs, East));
        }
    }
    b.sketch.Put(3, 17, 3, Sketch::Slab(ItemId::Wood_Slab, b.roof));
    // Fills the hole in the top ring under the slab, and the lantern hangs from it.
    b.sketch.Put(3, 16, 3, BlockData(ItemId::Wooden_Planks, b.roof));
    b.sketch.Put(3, 15, 3, Sketch::Lantern(true));
    b.sketch.Torch(3, 3, 4, North);
    b.sketch.Torch(3, 7, 4, North);
    return b.sketch;
}

Sketch Farm(Builder b) {
    static constexpr ItemId Crops[] = {ItemId::Crops, ItemId::Crops, ItemId::Carrot_Block, ItemId::Potato_Block,
                                       ItemId::Beetroot_Block};
    const BlockData border = b.style.hasFlatRoofs ? b.style.base : b.Log();
    // The whole area is filled first; fields and water then cover all but the outer ring.
    b.sketch.Fill(0, 0, 0, 10, 0, 8, border);
    b.sketch.Fill(0, 1, 0, 10, 3, 8, Air);
    for (int x = 1; x <= 9; x++) {
        // The middle column is left for the water, which no field cell is more than four cells
        // away from.
        if (x == 5) continue;
        b.sketch.Fill(x, 0, 1, x, 0, 7, BlockData(ItemId::Farmland, 7));
    }
    b.sketch.Fill(5, 0, 1, 5, 0, 7, BlockDatas::WaterBlock);
    // Crops is listed twice, so each side has two chances in five of getting it.
    const ItemId left = Crops[b.dice.Below(5)], right = Crops[b.dice.Below(5)];
    for (int x = 1; x <= 9; x++)
        for (int z = 1; z <= 7; z++) {
            // Rolled for the water column as well, where it goes unused. Moving it behind the test
            // would change the ages of the crops beyond the water for the same look.
            const int age = b.dice.Between(2, 7);
            if (x != 5) b.sketch.Put(x, 1, z, BlockData(x < 5 ? left : right, uint8_t(age)));
        }
    for (int z : {0, 8}) b.sketch.Torch(5, 1, z, None);
    return b.sketch;
}

Sketch Pen(Builder b) {
    b.sketch.Fill(0, 1, 0, 8, 3, 7, Air);
    for (int i = 0; i <= 8; i++)
        for (int z : {0, 7}) b.sketch.Put(i, 1, z, b.Fence());
    for (int i = 0; i <= 7; i++)
        for (int x : {0, 8}) b.sketch.Put(x, 1, i, b.Fence());
    // Replaces a piece of the front fence, so it must follow the loops above.
    b.sketch.Put(4, 1, 0, BlockData({.ItemId = GateOf(b.style.wood), .Width = 1}));
    b.sketch.Put(1, 1, 6, BlockData(ItemId::Hay_Bale));
    b.sketch.Put(2, 1, 6, BlockData(ItemId::Hay_Bale));
    b.sketch.Put(1, 2, 6, BlockData(ItemId::Hay_Bale));
    b.sketch.Fill(6, 0, 5, 7, 0, 6, BlockDatas::WaterBlock);
    // These stand on the corner fences, hence layer 2.
    for (int x : {0, 8})
        for (int z : {0, 7}) b.sketch.Torch(x, 2, z, None);
    return b.sketch;
}

Sketch Stall(Builder b) {
    // Rolled once, so that all coloured stripes of the awning match.
    const uint8_t colour = b.Colour();
    b.sketch.Fill(0, 0, 0, 5, 0, 4, b.style.path);
    b.sketch.Fill(0, 1, 0, 5, 3, 4, Air);
    for (int x : {0, 5})
        for (int z : {0, 4}) b.sketch.Fill(x, 1, z, x, 2, z, b.Fence());
    // Even columns take the colour and odd ones 0, which gives stripes at x = 0, 2 and 4.
    for (int x = 0; x <= 5; x++) b.sketch.Fill(x, 3, 0, x, 3, 4, BlockData(ItemId::Wool, x & 1 ? 0 : colour));
    b.sketch.Fill(1, 1, 1, 4, 1, 1, Sketch::Slab(ItemId::Wood_Slab, b.style.wood, true));
    b.sketch.Put(1, 1, 3, BlockData(ItemId::Hay_Bale));
    b.sketch.Put(4, 1, 3, b.dice.Chance(0.5f) ? BlockData(ItemId::Melon_block) : BlockData(ItemId::Pumpkin, 1));
    b.sketch.Put(2, 2, 3, Sketch::Lantern(true));
    return b.sketch;
}

Sketch Well(Builder b) {
    // Its shaft goes four cells down; the ground's surface is layer 4.
    constexpr int Top = 4;
    b.sketch.Fill(0, Top, 0, 8, Top, 8, b.style.path);
    b.sketch.Fill(0, Top + 1, 0, 8, Top + 5, 8, Air);
    // A solid block down to layer 0, from which the water takes the middle; a wall and a bottom
    // one cell thick remain.
    b.sketch.Fill(2, 0, 2, 6, Top, 6, b.style.base);
    b.sketch.Fill(3, 1, 3, 5, Top, 5, BlockDatas::WaterBlock);
    const ItemId stairs = b.style.hasFlatRoofs ? ItemId::Sandstone_Stairs : ItemId::Cobblestone_Stairs;
    for (int i = 2; i <= 6; i++) {
        b.sketch.Put(i, Top + 1, 2, Sketch::Stairs(stairs, South));
        b.sketch.Put(i, Top + 1, 6, Sketch::Stairs(stairs, North));
        // The corners were set by the rows at z = 2 and z = 6.
        if (i == 2 || i == 6) continue;
        b.sketch.Put(2, Top + 1, i, Sketch::Stairs(stairs, West));
        b.sketch.Put(6, Top + 1, i, Sketch::Stairs(stairs, East));
    }
    // The corners of the rim turn from stairs into full blocks, on which the fence posts stand.
    for (int x : {2, 6})
        for (int z : {2, 6}) {
            b.sketch.Put(x, Top + 1, z, b.style.base);
            b.sketch.Fill(x, Top + 2, z, x, Top + 3, z, b.Fence());
        }
    b.sketch.Fill(2, Top + 4, 2, 6, Top + 4, 6, Sketch::Slab(ItemId::Wood_Slab, b.roof));
    // Full blocks in the middle of the slab roof, so that the lantern below hangs from one.
    b.sketch.Fill(3, Top + 4, 3, 5, Top + 4, 5, BlockData(ItemId::Wooden_Planks, b.roof));
    b.sketch.Put(4, Top + 3, 4, Sketch::Lantern(true));
    return b.sketch;
}

Sketch Lamp(Builder b) {
    b.sketch.Put(0, 0, 0, b.style.base);
    b.sketch.Fill(0, 1, 0, 0, 2, 0, b.Fence());
    b.sketch.Put(0, 3, 0, Sketch::Lantern(false));
    return b.sketch;
}

}  // namespace

// The wood number is used as an index as it is, so it must be 0 to 5, and the order of the table
// must not change. Roof numbers go through here too.
ItemId StairsOf(uint8_t wood) {
    static constexpr ItemId Kinds[] = {ItemId::Oak_Wood_Stairs,    ItemId::Spruce_Wood_Stairs,
                                       ItemId::Birch_Wood_Stairs,  ItemId::Jungle_Wood_Stairs,
                                       ItemId::Acacia_Wood_Stairs, ItemId::Dark_Oak_Wood_Stairs};
    return Kinds[wood];
}

// Follows the same numbering as StairsOf, with the same range.
ItemId GateOf(uint8_t wood) {
    static constexpr ItemId Kinds[] = {ItemId::Oak_fence_gate,    ItemId::Spruce_fence_gate,
                                       ItemId::Birch_fence_gate,  ItemId::Jungle_fence_gate,
                                       ItemId::Acacia_fence_gate, ItemId::Dark_Oak_fence_gate};
    return Kinds[wood];
}

// Width and depth with the overhang and the path included: the house has walls from 1 to 9 but a
// roof from 0 to 10, which makes 11.
Footprint FootprintOf(BuildingKind kind) {
    switch (kind) {
        case BuildingKind::Cottage: return {9, 8};
        case BuildingKind::House: return {11, 9};
        case BuildingKind::TallHouse: return {9, 9};
        case BuildingKind::Smithy: return {11, 10};
        case BuildingKind::Library: return {11, 9};
        case BuildingKind::Tower: return {7, 7};
        case BuildingKind::Farm: return {11, 9};
        case BuildingKind::Pen: return {9, 8};
        case BuildingKind::Stall: return {6, 5};
        case BuildingKind::Well: return {9, 9};
        case BuildingKind::Lamp: return {1, 1};
    }
    return {};
}

// Must equal Top in Well, the layer that lies level with the ground.
int DepthBelowGround(BuildingKind kind) {
    return kind == BuildingKind::Well ? 4 : 0;
}

// Heights count layers from 0, so each must be at least one more than the highest layer drawn. The
// tower's top slab is in layer 17 and needs 18; the house's ridge is at 4 + 4 = 8 and needs 9.
// Raising a wall or deepening a sloped roof means checking the number here.
Sketch DrawBuilding(BuildingKind kind, const Style& style, uint32_t look) {
    auto builder = [&](int height) { return Builder(style, look, FootprintOf(kind), height); };
    switch (kind) {
        case BuildingKind::Cottage: return Cottage(builder(9));
        case BuildingKind::House: return House(builder(9));
        case BuildingKind::TallHouse: return TallHouse(builder(13));
        case BuildingKind::Smithy: return Smithy(builder(10));
        case BuildingKind::Library: return Library(builder(11));
        case BuildingKind::Tower: return Tower(builder(18));
        case BuildingKind::Farm: return Farm(builder(4));
        case BuildingKind::Pen: return Pen(builder(4));
        case BuildingKind::Stall: return Stall(builder(4));
        case BuildingKind::Well: return Well(builder(9));
        case BuildingKind::Lamp: return Lamp(builder(4));
    }
    return Lamp(builder(4));
}

}  // namespace Vantor::NativePlugin::Terrain
