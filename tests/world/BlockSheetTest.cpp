/*
 * Builds small scenes of blocks on a flat floor and renders them to images for a person to look
 * at; nothing is asserted about the result. Each test fills a Sheet through Next, Add and its
 * relatives, which hand out spots in a grid, and ends with Draw, which lights the world, builds
 * the meshes and saves the picture. Scenes write cells directly without placement rules, so the
 * joining bits, halves and facings have to be given by hand. The last test draws a landscape by
 * day and by night instead.
 */
#include <gtest/gtest.h>

#include "shared/util/EnumNames.h"
#include "support/GameTables.h"
#include "support/Landscape.h"
#include "support/MeshPicture.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

// Every kind of block as a small scene, to look at: PICTURES=folder test_world --gtest_filter='BlockSheet*' writes the
// sheets there as PNG. Without PICTURES nothing is drawn.

using namespace Vantor::Cubora;
using namespace Tests;
using enum ItemId;
using enum Direction;

namespace {

// Height of the floor layer; scenes start one cell higher.
constexpr int Floor = 64;
// These four have the values 0 to 3, which some scenes use as an index or for turning.
constexpr Direction Around[] = {South, East, North, West};

// side is used as an index in the order South, East, North, West, Up, Down, so only these six are
// allowed.
Vector3i StepTo(Direction side) {
    constexpr Vector3i Steps[] = {{0, 0, -1}, {1, 0, 0}, {0, 0, 1}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    return Steps[size_t(side)];
}

/// Small scenes side by side on a calm floor.
class Sheet {
public:
    // Makes a square world of columns by columns chunks and lays one layer of concrete across it.
    // gap is the distance between the spots.
    explicit Sheet(int columns, int gap = 4) : world(columns), _gap(gap) {
        const int last = 16 * columns - 1;
        world.Fill(0, last, Floor, Floor, 0, last, BlockData(Concrete, 8));
    }

    /// One scene; its own cell stands on the floor.
    struct Spot {
        // A reference, so copies of a Spot write to the same world. The sheet must outlive them.
        TestColumns& world;
        int x, z;
        // at counts from the spot's own cell and may be negative. Returning the spot allows
        // chaining, and a later Put on the same cell replaces the earlier one.
        Spot Put(BlockData::Parts parts, Vector3i at = {}) {
            world.At(x + at.x, Floor + 1 + at.y, z + at.z) = BlockData(parts);
            return *this;
        }
    };
    // Hands out spots row by row. Two columns with gap 4 give (32 - 2) / 4 = 7 spots a row, so
    // number 8 lies at x 6, z 6. A call whose result is dropped leaves a spot empty.
    Spot Next() {
        const int row = (16 * world.Side() - 2) / _gap, i = _next++;
        return {world, 2 + i % row * _gap, 2 + i / row * _gap};
    }
    void Add(BlockData::Parts parts) { Next().Put(parts); }
    /// Once on each of those sides of a block.
    void AddFixed(BlockData::Parts parts, std::initializer_list<Direction> supports = {South, East, North, West}) {
        // The block hangs one cell above the floor, with planks on the side that Overlay names.
        for (Direction support : supports) {
            parts.Overlay = support;
            Next().Put(parts, {0, 1, 0}).Put({.ItemId = Wooden_Planks}, Vector3i{0, 1, 0} + StepTo(support));
        }
    }
    // Uses four spots, one for each horizontal facing.
    void AddTurned(BlockData::Parts parts) {
        for (Direction face : Around) {
            parts.Face = face;
            Add(parts);
        }
    }

    void Draw(const std::string& name) {
        const auto size = float(16 * world.Side());
        // Light has to be spread after the last block is set and before the meshes are requested.
        world.SpreadLight(BlockMap::config().data());
        MeshPicture picture(2560, 1440);
        // From afar, so that the last row is as large as the first.
        const MeshPicture::Camera camera{{size * 0.5f - 0.5f, Floor + size * 1.65f, -size * 1.9f}, 0, 34.5f, 13};
        // Sections 3 to 5 cover heights 48 to 95: the floor at 64 and everything the scenes put on
        // it.
        for (int x = 0; x < world.Side(); x++)
            for (int z = 0; z < world.Side(); z++)
                for (int section = 3; section < 6; section++)
                    picture.Draw(BlockMesh::Make(world.Request(GameTables(), x, z, section)),
                                 {float(16 * x), float(16 * section), float(16 * z)}, camera);
        picture.Save(name);
    }

    // Open to the tests, because some cells need flags that Put cannot set.
    TestColumns world;

private:
    // _next counts the spots given out, including those left empty.
    int _gap, _next = 0;
};

class BlockSheet : public testing::Test {
protected:
    // A skip in SetUp keeps the test body from running, so no scene is built without a folder.
    void SetUp() override {
        if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
    }
};

}  // namespace

TEST_F(BlockSheet, PlainCells) {
    std::vector<BlockData::Parts> cells;
    // Collects each id below 256 with those decors from 0 to 34 whose tile has a non-zero entry in
    // the remap table; the others are left out.
    for (const auto& id : NamesOf<ItemId>().Members())
        for (int decor = 0; decor < 35 && id.Value < 256; decor++)
            if (TileMap::remap_table()[size_t(TileMap::GetTileID(ItemId(id.Value), uint8_t(decor)))])
                cells.push_back({.ItemId = ItemId(id.Value), .DecorId = uint8_t(decor)});
    // With gap 2 a row holds 15 spots, so 210 cells fill 14 rows, and the last row at z 28 still
    // lies on the floor.
    constexpr size_t PerSheet = 210;
    for (size_t first = 0; first < cells.size(); first += PerSheet) {
        Sheet sheet(2, 2);
        // The last sheet may be only partly filled.
        for (size_t i = first; i < std::min(cells.size(), first + PerSheet); i++) sheet.Add(cells[i]);
        sheet.Draw("plain" + std::to_string(first / PerSheet));
    }
}

TEST_F(BlockSheet, Building) {
    Sheet sheet(2);
    sheet.AddTurned({.ItemId = Oak_Wood_Stairs});
    sheet.Add({.ItemId = Brick_Stairs, .AdditionalData = 5});
    // Three stairs meet in a corner. The turned one lies at z + 1 here and at z - 1 in the next
    // scene, so the corner bends both ways.
    sheet.Next()
        .Put({.ItemId = Stone_Brick_Stairs, .Face = South})
        .Put({.ItemId = Stone_Brick_Stairs, .Face = East}, {0, 0, 1})
        .Put({.ItemId = Stone_Brick_Stairs, .Face = South}, {-1, 0, 0});
    sheet.Next()
        .Put({.ItemId = Stone_Brick_Stairs, .Face = South})
        .Put({.ItemId = Stone_Brick_Stairs, .Face = West}, {0, 0, -1})
        .Put({.ItemId = Stone_Brick_Stairs, .Face = South}, {-1, 0, 0});
    sheet.Add({.ItemId = Stone_Slab, .Height = 7});
    // Data 1 puts the slab into the upper half, so it floats above the floor.
    sheet.Add({.ItemId = Wood_Slab, .DecorId = 2, .Height = 7, .AdditionalData = 1});
    sheet.Add({.ItemId = Snow, .Height = 2});
    // Snow has 2 units of height a layer, so this is four layers beside the single one above.
    sheet.Add({.ItemId = Snow, .Height = 8});
    sheet.Add({.ItemId = Carpet, .DecorId = 14, .Height = 1});
    sheet.Add({.ItemId = Stone_Pressure_Plate, .Height = 2});
    sheet.Add({.ItemId = Daylight_Sensor, .Height = 6});
    // Shows all twenty shapes the trowel steps through.
    for (uint8_t shape = 0; shape < 20; shape++)
        sheet.Add({.ItemId = SlopeStone, .DecorId = 3, .AdditionalData = shape});
    // The bits must agree between neighbours: 5 is 1 + 4, open to both sides along x, and the pane
    // at x + 1 answers with 1.
    sheet.Next()
        .Put({.ItemId = Glass_Pane, .AdditionalData = 5})
        .Put({.ItemId = Glass_Pane, .AdditionalData = 1}, {1, 0, 0});
    sheet.Add({.ItemId = Iron_Bars});
    sheet.Add({.ItemId = Iron_Bars, .AdditionalData = 3});
    // 6 is 4 + 2, joined towards x + 1 and z + 1. The fences there point back with 1 and 8.
    sheet.Next()
        .Put({.ItemId = Oak_Fence, .AdditionalData = 6})
        .Put({.ItemId = Oak_Fence, .AdditionalData = 1}, {1, 0, 0})
        .Put({.ItemId = Oak_Fence, .AdditionalData = 8}, {0, 0, 1});
    // 15 joins all four sides, although no neighbour is there.
    sheet.Add({.ItemId = Cobblestone_Wall, .DecorId = 1, .AdditionalData = 15});
    sheet.Add({.ItemId = Oak_fence_gate, .Width = 1});
    sheet.Add({.ItemId = Oak_fence_gate, .Width = 1, .AdditionalData = 1});
    sheet.Draw("building");
}

TEST_F(BlockSheet, DoorsAndWalls) {
    Sheet sheet(2);
    // A door is two cells: an even decor below and the next odd one above it.
    for (uint8_t decor : {0, 2, 4, 6})
        sheet.Next()
            .Put({.ItemId = Wooden_door, .DecorId = decor, .Width = 6})
            .Put({.ItemId = Wooden_door, .DecorId = uint8_t(decor + 1), .Width = 6}, {0, 1, 0});
    sheet.Next()
        .Put({.ItemId = Iron_Door, .Width = 6, .Face = East})
        .Put({.ItemId = Iron_Door, .DecorId = 1, .Width = 6, .Face = East}, {0, 1, 0});
    sheet.Add({.ItemId = Wooden_Trapdoor, .Height = 2});
    // Data 2 lifts the trapdoor to the upper half; data 1 in the loop below stands it upright,
    // which is why width replaces height there.
    sheet.Add({.ItemId = Wooden_Trapdoor, .Height = 2, .AdditionalData = 2});
    for (Direction face : Around)
        sheet.Add({.ItemId = Wooden_Trapdoor, .DecorId = 1, .Width = 2, .Face = face, .AdditionalData = 1});
    sheet.Add({.ItemId = Standing_Sign, .AdditionalData = 8});
    sheet.Add({.ItemId = Standing_Sign, .AdditionalData = 4});
    // Leaves one spot empty.
    sheet.Next();
    for (Direction face : Around) {
        // The wall stands behind the object, opposite to its face: South looks to z - 1, so the
        // stone goes to z + 1.
        const Vector3i wall = Vector3i{} - StepTo(face);
        // Indexed by direction: South 8, East 4, North 2, West 1, the same bits that fences use
        // for their sides.
        const uint8_t bits[] = {8, 4, 2, 1};
        sheet.Next()
            .Put({.ItemId = Wall_Sign, .Face = face, .AdditionalData = bits[size_t(face)]})
            .Put({.ItemId = Stone}, wall);
        sheet.Next().Put({.ItemId = Item_Frame, .Face = face}).Put({.ItemId = Stone}, wall);
        // A ladder names the side of its support in Overlay, so it gets the inverse of the face.
        sheet.Next()
            .Put({.ItemId = Ladder, .Overlay = BlockData::GetInverseDirection(face)})
            .Put({.ItemId = Stone}, wall);
    }
    // A picture of 4 x 4 cells
    auto spot = sheet.Next();
    // Parts are numbered upwards within each column: column 1, row 2 is part 6. The planks at z +
    // 1 form the wall behind.
    for (int c = 0; c < 4; c++)
        for (int r = 0; r < 4; r++)
            spot.Put({.ItemId = Painting, .DecorId = 14, .Face = South, .AdditionalData = uint8_t(c * 4 + r)},
                     {c, r, 0})
                .Put({.ItemId = Wooden_Planks}, {c, r, 1});
    // The picture is as wide as the gap, so an empty spot keeps the next one from touching it.
    sheet.Next();
    for (uint8_t decor : {0, 3}) {
        auto small = sheet.Next();
        // Decor 3 is two cells wide and decor 0 only one.
        for (uint8_t part = 0; part < (decor ? 2 : 1); part++)
            small.Put({.ItemId = Painting, .DecorId = decor, .Face = South, .AdditionalData = part}, {part, 0, 0})
                .Put({.ItemId = Stone}, {part, 0, 1});
    }
    sheet.Draw("doors");
}

TEST_F(BlockSheet, Furnishings) {
    Sheet sheet(2);
    // The second half, decor 1, lies opposite to the face: a bed facing East has it at x - 1.
    for (Direction face : Around)
        sheet.Next()
            .Put({.ItemId = Bed, .Height = 11, .Face = face})
            .Put({.ItemId = Bed, .DecorId = 1, .Height = 11, .Face = face}, Vector3i{} - StepTo(face));
    // A double chest is two cells, whose decors 1 and 2 tell the halves apart.
    sheet.Next().Put({.ItemId = Chest, .DecorId = 1}).Put({.ItemId = Chest, .DecorId = 2}, {1, 0, 0});
    for (uint8_t slices : {0, 1, 3, 6}) sheet.Add({.ItemId = Cake_Block, .DecorId = slices, .Height = 10});
    for (uint8_t wear : {0, 2}) sheet.Add({.ItemId = Anvil, .DecorId = wear, .Face = wear ? East : South});
    for (uint8_t level : {0, 1, 3}) sheet.Add({.ItemId = Cauldron, .AdditionalData = level});
    sheet.Add({.ItemId = Cauldron, .AdditionalData = 3, .ContentData = 64});
    sheet.Add({.ItemId = Brewing_stand, .AdditionalData = 7});
    sheet.Add({.ItemId = Enchantment_Table});
    for (Direction face : {Down, South, East}) sheet.Add({.ItemId = Hopper, .Face = face, .Overlay = face});
    sheet.Add({.ItemId = Lantern});
    // Hangs the lantern from a block above, next to the standing one from the line before.
    sheet.AddFixed({.ItemId = Lantern}, {Up});
    for (uint8_t out : {0, 1}) sheet.Add({.ItemId = Campfire, .Height = 11, .AdditionalData = out});
    sheet.Add({.ItemId = Campfire, .DecorId = 1, .Height = 11});
    // The free-standing torch has decor 0; those on the four walls have decor 1.
    sheet.Add({.ItemId = Torch, .Width = 1});
    sheet.AddFixed({.ItemId = Torch, .DecorId = 1, .Width = 1});
    sheet.Add({.ItemId = Monster_Spawner});
    sheet.Add({.ItemId = Beacon});
    auto portal = sheet.Next();
    // Obsidian fills the 3 by 3 frame except for the upper two cells of the middle column, which
    // are portal.
    for (int x = 0; x < 3; x++)
        for (int y = 0; y < 3; y++) portal.Put({.ItemId = x == 1 && y ? Portal : Obsidian}, {x, y, 0});
    sheet.Draw("furnishings");
}

TEST_F(BlockSheet, Plants) {
    Sheet sheet(2);
    for (uint8_t decor : {0, 2, 4, 6}) sheet.Add({.ItemId = Crops, .DecorId = decor});
    sheet.Add({.ItemId = Shrub, .DecorId = 1, .Height = 8});
    sheet.Add({.ItemId = Sunflower});
    // The height grows with the age: decors 0, 3 and 6 give 1, 7 and 13.
    for (uint8_t decor : {0, 3, 6}) sheet.Add({.ItemId = Melon_Stem, .DecorId = decor, .Height = 2 * decor + 1});
    // The stem's face is one step further than the side of its fruit: South gives East, and & 3
    // wraps West back to South.
    for (Direction fruit : Around)
        sheet.Next()
            .Put({.ItemId = Melon_Stem, .DecorId = 8, .Face = Direction((int(fruit) + 1) & 3)})
            .Put({.ItemId = Melon_block}, StepTo(fruit));
    sheet.AddFixed({.ItemId = Vines, .Width = 1});
    // Each age hangs on a log behind it: the pod faces South, so the log is at z + 1. The scene
    // after the loop does the same along x.
    for (uint8_t age : {0, 1, 2})
        sheet.Next()
            .Put({.ItemId = Cocoa, .DecorId = age, .Face = South})
            .Put({.ItemId = Wood, .DecorId = 3}, {0, 0, 1});
    sheet.Next().Put({.ItemId = Cocoa, .DecorId = 2, .Face = East}).Put({.ItemId = Wood, .DecorId = 3}, {-1, 0, 0});
    sheet.Next().Put({.ItemId = Cactus}).Put({.ItemId = Cactus}, {0, 1, 0});
    for (uint8_t plant : {0, 0x11, 2, 0x43, 7, 9, 11})
        sheet.Add({.ItemId = Flower_Pot_Block, .Height = 6, .Width = 6, .AdditionalData = plant});
    // The pad has no height of its own and lies in the cell above the water.
    sheet.Next().Put({.ItemId = Flowing_Water}).Put({.ItemId = Lily_Pad, .Height = 0}, {0, 1, 0});
    sheet.Next().Put({.ItemId = Sugar_Canes}).Put({.ItemId = Sugar_Canes}, {0, 1, 0});
    auto tree = sheet.Next();
    // The trunk stands at x 1, z 1, the middle of the crown that spans -1 to 3.
    for (int y = 0; y < 5; y++) tree.Put({.ItemId = Wood}, {1, y, 1});
    // Two layers of 5 by 5 leaves go around the trunk at heights 3 and 4, and a 3 by 3 layer
    // closes the top at height 5, above the trunk's last cell.
    for (int x = -1; x < 4; x++)
        for (int z = -1; z < 4; z++)
            for (int y = 3; y < 6; y++)
                if ((x != 1 || z != 1 || y == 5) && (y < 5 || (x > -1 && x < 3 && z > -1 && z < 3)))
                    tree.Put({.ItemId = Leaves}, {x, y, z});
    sheet.Draw("plants");
}

TEST_F(BlockSheet, Signals) {
    Sheet sheet(2);
    auto wires = sheet.Next();
    // The first five wires have ExtraData 15 and the rest 0, so both looks appear in one line.
    for (int x = 0; x < 9; x++)
        wires.Put({.ItemId = Redstone, .Height = 1, .ExtraData = uint8_t(x < 5 ? 15 : 0)}, {x, 0, 0});
    // Side branches give the line a junction at x 2, a crossing at x 4 and a closed square at its
    // end.
    for (auto at : {Vector3i{2, 0, 1}, {4, 0, 1}, {4, 0, -1}, {8, 0, 1}, {7, 0, 1}})
        wires.Put({.ItemId = Redstone, .Height = 1}, at);
    // The last wire lies on a stone, so the line has to climb one cell.
    wires.Put({.ItemId = Stone}, {9, 0, 0}).Put({.ItemId = Redstone, .Height = 1}, {9, 1, 0});
    // The line reaches 9 cells to the right and so covers the next two spots; the third stays
    // empty as a margin.
    for (int i = 0; i < 3; i++) sheet.Next();
    sheet.Add({.ItemId = Redstone, .Height = 1});
    // Indexed by x, then z. Each number adds the bits of the two sides a rail leads to: the corner
    // 6 is 4 + 2, towards x + 1 and z + 1. The 0 leaves the middle of the ring free.
    const uint8_t loop[3][3] = {{6, 10, 12}, {5, 0, 5}, {3, 10, 9}};
    auto rails = sheet.Next();
    for (int x = 0; x < 3; x++)
        for (int z = 0; z < 3; z++)
            if (loop[x][z]) rails.Put({.ItemId = Rail, .Height = 1, .AdditionalData = loop[x][z]}, {x - 1, 0, z - 1});
    // Each value is 16 plus a single side bit: 1, 2, 4 and 8.
    for (uint8_t shape : {17, 18, 20, 24})
        sheet.Add({.ItemId = Powered_Rail, .AdditionalData = shape, .ExtraData = 15});
    for (uint8_t delay : {0, 1, 2, 3})
        sheet.Add({.ItemId = Redstone_Repeater_active, .Height = 2, .AdditionalData = delay});
    sheet.Add({.ItemId = Redstone_Repeater_inactive, .Height = 2, .Face = East});
    sheet.Add({.ItemId = Redstone_Comparator, .Height = 2});
    // Levers and the buttons below are fixed to all six sides, floor and ceiling included.
    sheet.AddFixed({.ItemId = Lever, .Height = 15, .Face = South}, {South, East, North, West, Up, Down});
    sheet.AddFixed({.ItemId = Lever, .Face = West, .ExtraData = 31}, {Down});
    sheet.AddFixed({.ItemId = Stone_Button, .Height = 2, .Width = 6}, {South, East, North, West, Up, Down});
    auto wire = sheet.Next();
    // Stone, hook, two wires, hook, stone: each hook names the stone behind it in Overlay.
    wire.Put({.ItemId = Stone}, {-1, 0, 0}).Put({.ItemId = Tripwire_Hook, .Overlay = West, .AdditionalData = 1});
    for (int x = 1; x < 3; x++) wire.Put({.ItemId = Tripwire, .Height = 1, .Width = 0}, {x, 0, 0});
    wire.Put({.ItemId = Tripwire_Hook, .Overlay = East, .AdditionalData = 1}, {3, 0, 0})
        .Put({.ItemId = Stone}, {4, 0, 0});
    // The far stone stands on the next spot's own cell, so that spot is given up.
    sheet.Next();
    // The head lies one step in the direction of the face. Down is left out here, as the head
    // would replace the floor.
    for (Direction face : {South, East, North, West, Up})
        sheet.Next()
            .Put({.ItemId = Piston_Extension, .Face = face})
            .Put({.ItemId = Piston_Head, .Face = face}, StepTo(face));
    sheet.Add({.ItemId = Sticky_Piston, .Face = Up});
    // Raised by one cell, so that the underside is clear of the floor.
    sheet.Next().Put({.ItemId = Piston, .Face = Down}, {0, 1, 0});
    for (Direction face : {South, East, Up}) sheet.Add({.ItemId = Observer, .Face = face});
    sheet.Draw("signals");
}

TEST_F(BlockSheet, LiquidsAndFire) {
    Sheet sheet(2);
    auto lake = sheet.Next();
    for (int x = 0; x < 9; x++)
        for (int z = 0; z < 9; z++) {
            // The level falls by 2 with each step from the middle, from 15 down to 1 at distance
            // 7. The corners at distance 8 would get -1 and are left out.
            const int far = std::abs(x - 4) + std::abs(z - 4);
            if (far < 8) lake.Put({.ItemId = Flowing_Water, .Height = 15 - 2 * far}, {x, 0, z});
        }
    // Two more cells of water make a falling column over the middle of the lake.
    lake.Put({.ItemId = Flowing_Water}, {4, 1, 4}).Put({.ItemId = Flowing_Water}, {4, 2, 4});
    auto lava = sheet.Next();
    // Shifted by 10 so that the lava clears the lake. Its height falls from 15 to 3 along x.
    for (int x = 0; x < 4; x++)
        for (int z = 0; z < 4; z++)
            lava.Put({.ItemId = Flowing_Lava, .Height = 15 - 4 * std::min(x, 3)}, {x + 10, 0, z});
    auto fire = sheet.Next();
    // One fire stands on the floor; the other two touch a floating plank from the side and from
    // below.
    fire.Put({.ItemId = Fire}, {10, 0, 6})
        .Put({.ItemId = Wooden_Planks}, {13, 2, 6})
        .Put({.ItemId = Fire}, {12, 2, 6})
        .Put({.ItemId = Fire}, {13, 1, 6});
    // Glass under water, and a planned block beside a built one
    auto tank = sheet.Next();
    // Water between two blocks of glass, the second with a decor, shows the faces where they meet.
    tank.Put({.ItemId = Glass}, {-2, 0, 14})
        .Put({.ItemId = Flowing_Water}, {-1, 0, 14})
        .Put({.ItemId = Glass, .DecorId = 4}, {0, 0, 14});
    tank.Put({.ItemId = Stone}, {3, 0, 14}).Put({.ItemId = Bricks}, {4, 0, 14}).Put({.ItemId = Bricks}, {5, 0, 14});
    // Turns the two bricks into planned blocks beside the built stone. At takes world positions,
    // so the spot's own offset is added here.
    for (int x : {4, 5}) {
        BlockData& planned = sheet.world.At(tank.x + x, Floor + 1, tank.z + 14);
        planned.SetIsBlueprint(true);
        planned.SetIsVisible(true);
    }
    sheet.Draw("liquids");
}

TEST_F(BlockSheet, Landscape) {
    TestColumns world = Landscape(5, true, BlockMap::config().data());
    // Adds a wall of torches, 2 wide and 10 high. The light has to be spread anew, as the
    // landscape was made without them.
    world.Fill(40, 41, 66, 75, 20, 20, BlockData({.ItemId = Torch, .Width = 1}));
    world.SpreadLight(BlockMap::config().data());
    // Day and night use the same world and the same spread light; only the background and the
    // share of sky light differ.
    for (const bool isNight : {false, true}) {
        MeshPicture picture(1600, 900,
                            isNight ? Engine::Color32{10, 12, 30, 255} : Engine::Color32{150, 190, 235, 255});
        picture.skyLight = isNight ? 0.25f : 1;
        // As on the sheets, only the sections from height 48 to 95 are drawn.
        for (int x = 0; x < world.Side(); x++)
            for (int z = 0; z < world.Side(); z++)
                for (int section = 3; section < 6; section++)
                    picture.Draw(BlockMesh::Make(world.Request(GameTables(), x, z, section)),
                                 {float(16 * x), float(16 * section), float(16 * z)}, {{30, 82, 2}, 15, 18, 65});
        picture.Save(isNight ? "night" : "day");
    }
}
