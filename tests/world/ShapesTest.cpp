/*
 * Builds meshes from block data and checks where their vertices stand, which layers and tiles they
 * use and what is left out when neighbours cover it. Small cases hand a few cells straight to
 * ModelRequest, with the first cell centred on the origin; cases that need surroundings or light
 * fill a TestColumns and request one section of it. The Furniture tests first register a model
 * under an id and then place a block that names this id. Such models stay registered between
 * meshes, so they have to be cleared after each test.
 */
#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <random>

#include "shared/types/SubmeshID.h"
#include "shared/util/EnumNames.h"
#include "support/GameTables.h"
#include "support/TestColumns.h"
#include "world/tables/TileMap.h"

using namespace Vantor::Cubora;
using namespace Tests;
using enum ItemId;
using enum Direction;

namespace {

// A block without neighbours, so none of its faces is hidden by another block. Its cell runs from
// -0.5 to 0.5 on each axis.
BlockMesh Single(BlockData::Parts parts) {
    const std::vector<BlockData> cells{BlockData(parts)};
    return BlockMesh::Make(ModelRequest(GameTables(), cells, 1, 1, 1));
}

struct Bounds {
    // Starts inside out, so that the first vertex replaces both ends. This needs meshes that stay
    // within 9 of the origin; an empty one keeps low above high.
    float low[3] = {9, 9, 9}, high[3] = {-9, -9, -9};
    explicit Bounds(const BlockMesh& mesh) {
        for (const auto& p : mesh.positions) {
            const float at[3] = {p.x, p.y, p.z};
            for (int i = 0; i < 3; i++) low[i] = std::min(low[i], at[i]), high[i] = std::max(high[i], at[i]);
        }
    }
};

void ExpectBounds(BlockData::Parts parts, std::array<float, 3> low, std::array<float, 3> high) {
    const Bounds bounds(Single(parts));
    for (size_t i = 0; i < 3; i++) {
        EXPECT_NEAR(bounds.low[i], low[i], 0.001f) << ToString(parts.ItemId) << " axis " << i;
        EXPECT_NEAR(bounds.high[i], high[i], 0.001f) << ToString(parts.ItemId) << " axis " << i;
    }
}

}  // namespace

TEST(Shapes, StandWhereTheirStateSays) {
    constexpr float L = -0.5f, H = 0.5f;
    // Height counts sixteenths, less one: 7 means 8/16, which puts the top at 0. The snow's 4
    // below means 5/16, so its top is at -0.5 + 0.3125 = -0.1875.
    ExpectBounds({.ItemId = Stone_Slab, .Height = 7}, {L, L, L}, {H, 0, H});
    ExpectBounds({.ItemId = Stone_Slab, .Height = 7, .AdditionalData = 1}, {L, 0, L}, {H, H, H});
    ExpectBounds({.ItemId = Snow, .Height = 4}, {L, L, L}, {H, -0.1875f, H});
    ExpectBounds({.ItemId = Wooden_Trapdoor, .DecorId = 1, .Width = 2, .Face = West, .AdditionalData = 1},
                 {0.3125f, L, L}, {H, H, H});
    // The door is 3/16 thick. With the same face, DecorId alone moves it from the far z side to
    // the low x side (4) or the high x side (6).
    ExpectBounds({.ItemId = Wooden_door, .Face = South}, {L, L, 0.3125f}, {H, H, H});
    ExpectBounds({.ItemId = Wooden_door, .DecorId = 4, .Face = South}, {L, L, L}, {-0.3125f, H, H});
    ExpectBounds({.ItemId = Wooden_door, .DecorId = 6, .Face = South}, {0.3125f, L, L}, {H, H, H});
    // An uneaten cake would reach 0.4375 on both sides. Each bite takes 2/16 off the high x side,
    // so three leave 0.4375 - 0.375 = 0.0625.
    ExpectBounds({.ItemId = Cake_Block, .DecorId = 3}, {-0.4375f, L, -0.4375f}, {0.0625f, 0.125f, 0.4375f});
    ExpectBounds({.ItemId = Wall_Sign, .AdditionalData = 4}, {L, -0.2f, L}, {-0.4f, 0.4f, H});
    ExpectBounds({.ItemId = Item_Frame, .Face = North}, {-0.375f, -0.375f, L}, {0.375f, 0.375f, -0.4375f});
    // A flat picture just off the wall, hence the same x at both ends.
    ExpectBounds({.ItemId = Ladder, .Overlay = West}, {-0.49f, L, L}, {-0.49f, H, H});
    ExpectBounds({.ItemId = Cocoa, .Face = East}, {L, -0.0625f, -0.125f}, {-0.1875f, H, 0.125f});
    ExpectBounds({.ItemId = Piston_Head, .Face = Down}, {L, L, L}, {H, H, H});
    // The post is 0.4 wide, and 4 adds an arm towards high x. The pane's 3 adds two arms, towards
    // low x and high z.
    ExpectBounds({.ItemId = Oak_Fence, .AdditionalData = 4}, {-0.2f, L, -0.2f}, {H, H, 0.2f});
    ExpectBounds({.ItemId = Glass_Pane, .AdditionalData = 3}, {L, L, -0.05f}, {0.05f, H, H});
    ExpectBounds({.ItemId = Stone_Button, .Overlay = East}, {0.32f, -0.125f, -0.125f}, {H, 0.0625f, 0.1875f});
    // A ladder can't hang from this side, so it gives no vertices at all rather than a misplaced
    // picture.
    EXPECT_TRUE(Single({.ItemId = Ladder, .Overlay = Up}).positions.empty());
    EXPECT_TRUE(Single({.ItemId = Air}).positions.empty());
}

TEST(Shapes, GoToTheLayerOfTheirMaterial) {
    auto layers = [](const BlockMesh& mesh) {
        std::vector<SubmeshID> used;
        // The place of a list in the mesh is its SubmeshID, so the result comes in the order of
        // the enum.
        for (size_t i = 0; i < mesh.indices.size(); i++)
            if (!mesh.indices[i].empty()) used.push_back(SubmeshID(i));
        return used;
    };
    using L = std::vector<SubmeshID>;
    EXPECT_EQ(layers(Single({.ItemId = SlopeGlass, .DecorId = 4})), L{SubmeshID::BlocksTranspert});
    EXPECT_EQ(layers(Single({.ItemId = Leaves, .DecorId = 2})), L{SubmeshID::Leaves});
    EXPECT_EQ(layers(Single({.ItemId = Fire})), L{});
    EXPECT_EQ(layers(Single({.ItemId = Painting, .Face = East})), L{SubmeshID::Painting});
    // The outer parentheses keep the comma within the braces from splitting the macro's arguments.
    EXPECT_EQ(layers(Single({.ItemId = Flowing_Lava})), (L{SubmeshID::StillLava, SubmeshID::Lava}));
    EXPECT_EQ(layers(Single({.ItemId = Cauldron, .AdditionalData = 2})), (L{SubmeshID::Blocks, SubmeshID::StillWater}));

    // A planned block goes to the blueprint layer of its kind instead of its usual one, and to
    // none when it isn't shown.
    auto planned = [&](ItemId id, bool isShown) {
        std::vector<BlockData> cells{BlockData(id)};
        cells[0].SetIsBlueprint(true);
        cells[0].SetIsVisible(isShown);
        return layers(BlockMesh::Make(ModelRequest(GameTables(), cells, 1, 1, 1)));
    };
    EXPECT_EQ(planned(Stone, true), L{SubmeshID::BlueprintBlocks});
    EXPECT_EQ(planned(Flowing_Water, true), L{SubmeshID::BlueprintWater});
    EXPECT_EQ(planned(Stone, false), L{});
}

// Dyed and powered blocks show tiles further right than their tile id names.
TEST(Shapes, ShowTheTilesOfTheirColour) {
    // The atlas is 32 tiles wide, so u * 32 without its fraction is a tile's column. The tests
    // compare differences between two such columns, so the tiles may move in the atlas as long as
    // the colours stay in a row.
    auto column = [](BlockData::Parts parts) { return int(Single(parts).uvs.at(0).u * 32); };
    const int white = column({.ItemId = Wool});
    EXPECT_EQ(column({.ItemId = Wool, .DecorId = 11}), white + 11);
    EXPECT_EQ(column({.ItemId = Concrete, .DecorId = 3}), column({.ItemId = Concrete}) + 3);
    // Dyed glass counts its colours from 1, so the sixteenth lies 15 tiles from the first.
    EXPECT_EQ(column({.ItemId = Glass, .DecorId = 16}), column({.ItemId = Glass, .DecorId = 1}) + 15);
    EXPECT_EQ(column({.ItemId = Powered_Rail, .ExtraData = 15}), column({.ItemId = Powered_Rail}) + 1);
}

TEST(Shapes, WiresBendAtEachCorner) {
    // A cell's index is x * 3 + z: 7 is x 2, z 1, the eastern neighbour of the middle, which is x
    // 1, z 1.
    constexpr size_t Middle = 4, Ways[]{3, 7, 5, 1};  // of 3 × 3 cells: south, east, north, west
    // The picture of a bend stands left of a line's in the atlas; its first corner turns with it.
    constexpr float Places[4][2]{{0.5f, 0.5f}, {1.5f, 0.5f}, {1.5f, 1.5f}, {0.5f, 1.5f}};
    for (size_t turn = 0; turn < 4; turn++) {
        std::vector<BlockData> cells(9);
        // The wire runs through the middle to one side and the next one round. The remainder
        // closes the circle, so the last turn joins west with south.
        for (size_t cell : {Middle, Ways[turn], Ways[(turn + 1) % 4]}) cells[cell] = BlockData(Redstone);
        const BlockMesh mesh = BlockMesh::Make(ModelRequest(GameTables(), cells, 3, 1, 3));
        // The smallest u belongs to the bend, and among equals the first is taken, which is its
        // first corner. Positions and uvs run in step, so the same index gives its place.
        const auto bend = std::ranges::min_element(mesh.uvs, {}, &BlockMesh::Uv::u);
        const auto& at = mesh.positions.at(size_t(bend - mesh.uvs.begin()));
        EXPECT_EQ(std::pair(at.x, at.z), std::pair(Places[turn][0], Places[turn][1])) << turn;
    }
}

// A field of snow, carpet or slabs shows only its top, not what lies between and below.
TEST(Shapes, LowBlocksHideWhatTheyCover) {
    for (BlockData::Parts parts : {BlockData::Parts{.ItemId = Snow, .Height = 2, .AdditionalData = 1},
                                   BlockData::Parts{.ItemId = Carpet, .DecorId = 3, .Height = 1},
                                   BlockData::Parts{.ItemId = Stone_Slab, .Height = 7}}) {
        TestColumns world(3);
        world.Fill(0, 47, 0, 4, 0, 47, BlockData(Stone));
        world.Fill(0, 47, 5, 5, 0, 47, BlockData(parts));
        // The request keeps looking at the world's cells, so the changes below show in later
        // meshes without a new one. The section lies in the middle of three by three columns, so
        // its edges have neighbours too.
        const auto request = world.Request(GameTables(), 1, 1, 0);
        // One top for each of 16 × 16 cells, with four vertices to a face.
        EXPECT_EQ(BlockMesh::Make(request).positions.size(), 256u * 4);
        // A higher one among them shows its sides, a gap those around it and the stone below.
        if (parts.ItemId == Snow) {
            world.At(24, 5, 24) = BlockData({.ItemId = Snow, .Height = 4, .AdditionalData = 2});
            EXPECT_EQ(BlockMesh::Make(request).positions.size(), (256u + 4) * 4);
        }
        world.At(24, 5, 24) = BlockData();
        // The lost top is made up for by that of the stone below, and four neighbours each show a
        // side: 255 + 1 + 4 faces.
        EXPECT_EQ(BlockMesh::Make(request).positions.size(), (256u + 4) * 4);
    }
}

TEST(Shapes, EveryBlockWithTilesIsDrawn) {
    TestColumns world;
    for (const EnumNames::Member& id : NamesOf<ItemId>().Members())
        for (int decor = 0; decor < 256 && id.Value > 0 && id.Value < 256; decor++) {
            // A zero in the table counts as a tile that doesn't exist, so nothing is expected of
            // that pair.
            if (!TileMap::remap_table()[size_t(TileMap::GetTileID(ItemId(id.Value), uint8_t(decor)))]) continue;
            // On the floor, at a wall
            world.At(8, 8, 8) = BlockData({.ItemId = ItemId(id.Value), .DecorId = uint8_t(decor), .Overlay = North});
            const size_t alone = BlockMesh::Make(world.Request(GameTables(), 0, 0, 0)).positions.size();
            // Fire has tiles but gives no mesh, as the test of the layers expects too.
            EXPECT_TRUE(alone > 0 || ItemId(id.Value) == Fire) << id.Name << " " << decor;
        }
}

// Whatever bytes a file or a peer brings, the mesh stays within its cells and its own vertices.
TEST(Shapes, SurviveWildCells) {
    // A fixed seed, so that a failing round can be repeated.
    std::mt19937_64 random(7);
    for (int round = 0; round < 24; round++) {
        TestColumns world(2);
        // Even rounds leave about a third of the cells empty, which opens up faces between them;
        // odd rounds fill every cell.
        for (int x = 0; x < 32; x++)
            for (int y = 0; y < 128; y++)
                for (int z = 0; z < 32; z++)
                    if (random() % 3 || round % 2) {
                        // Any 64 bits are taken as a block, so ids, directions and heights without
                        // a meaning come up too.
                        world.At(x, y, z) = std::bit_cast<BlockData>(random());
                        world.LightAt(x, y, z) = LightData(uint8_t(random()));
                    }
        // The lowest section, one in between and the topmost of the eight that 128 cells make, as
        // the ends have no cells beyond them.
        for (int section : {0, 4, 7}) {
            const BlockMesh mesh = BlockMesh::Make(world.Request(GameTables(), 0, 1, section));
            // The cells themselves span -0.5 to 15.5; the rest is leeway for shapes that reach out
            // of their cell.
            for (const auto& p : mesh.positions)
                for (float at : {p.x, p.y, p.z}) ASSERT_TRUE(at > -1.6f && at < 17);
            for (const auto& uv : mesh.uvs)
                for (float at : {uv.u, uv.v}) ASSERT_TRUE(at >= 0 && at <= 1.5f);
            // A negative index becomes a huge size_t and fails here as well.
            for (const auto& list : mesh.indices)
                for (int32_t index : list) ASSERT_LT(size_t(index), mesh.positions.size());
        }
    }
}

class Furniture : public testing::Test {
protected:
    void TearDown() override { Plugin::nCustomMeshesClear(-1); }

    /// A row of three blocks along x, the first of them gold.
    static BlockMesh Register(int id, int boxSize, int offsetX = 0, int offsetZ = 0, int angle = 0, bool flip = false) {
        const std::vector<BlockData> cells{BlockData(Block_of_Gold), BlockData(Stone), BlockData(Stone)};
        // Make returns the mesh and also keeps it as the model for customId, so some callers
        // ignore the result.
        auto request = ModelRequest(GameTables(), cells, 3, 1, 1);
        request.customId = id;
        request.customSize = boxSize;
        request.customOffsX = offsetX;
        request.customOffsZ = offsetZ;
        request.customAngle = angle;
        request.customFlip = flip;
        return BlockMesh::Make(request);
    }
    static BlockMesh Placed(int id, Direction face = South) {
        TestColumns world;
        world.At(5, 5, 5) = BlockData({.ItemId = ItemId::Furniture, .DecorId = uint8_t(id), .Face = face});
        // Has to follow the placing of the block, since the light depends on what stands there;
        // the shades compared below come from it.
        world.SpreadLight(GameTables().blocks);
        return BlockMesh::Make(world.Request(GameTables(), 0, 0, 0));
    }
};

TEST_F(Furniture, StandsInItsBlockUntilItIsCleared) {
    EXPECT_TRUE(Placed(5).positions.empty());
    const BlockMesh model = Register(5, 3);
    const BlockMesh placed = Placed(5);
    ASSERT_EQ(placed.positions.size(), model.positions.size());
    // The row was laid along x but fills z here: a block that faces south shows its model a
    // quarter turn round. A box of 3 shrinks the three blocks to the length of one, and their
    // height to a third.
    EXPECT_NEAR(Bounds(placed).low[2], 4.5f, 0.001f);
    EXPECT_NEAR(Bounds(placed).high[2], 5.5f, 0.001f);
    EXPECT_NEAR(Bounds(placed).high[1], 4.5f + 1 / 3.0f, 0.001f);
    // Clearing another id must leave this model alone.
    Plugin::nCustomMeshesClear(4);
    EXPECT_FALSE(Placed(5).positions.empty());
    Plugin::nCustomMeshesClear(5);
    EXPECT_TRUE(Placed(5).positions.empty());
    Register(-1, 3);  // the designer's preview
    // As a byte, -1 would be 255, so the preview must not turn up in blocks with that id.
    EXPECT_TRUE(Placed(255).positions.empty());
}

// The designer lets the piece move this far for each rotation; at both ends it must still fill its cube's edge.
TEST_F(Furniture, KeepsToItsCubeAtTheEndsOfItsOffset) {
    constexpr int B = 4, X = 3, Z = 1;
    struct Case {
        int angle;
        bool flip;
        int lowX, highX, lowZ, highZ;
    };
    // A row of 3 × 1 in a box of 4 has 1 to spare along its length and 3 across. At angle 0 it may
    // move 0 to 1 in x and 0 to 3 in z; a quarter turn swaps the two. Where turning or mirroring
    // reverses an axis, the range lies below zero, as in x for the flipped angle 0: -1 to 0.
    for (const Case& c : {Case{0, false, 0, B - X, 0, B - Z},
                          {0, true, X - B, 0, 0, B - Z},
                          {1, false, 0, B - Z, X - B, 0},
                          {1, true, 0, B - Z, 0, B - X},
                          {2, false, X - B, 0, Z - B, 0},
                          {2, true, 0, B - X, Z - B, 0},
                          {3, false, Z - B, 0, 0, B - X},
                          {3, true, Z - B, 0, X - B, 0}}) {
        // The lowest offsets are checked at the low edges and the highest at the high ones, so a
        // range that is off by one shows as a gap or an overhang of a quarter.
        const Bounds low(Register(1, B, c.lowX, c.lowZ, c.angle, c.flip)),
            high(Register(1, B, c.highX, c.highZ, c.angle, c.flip));
        EXPECT_NEAR(low.low[0], -0.5f, 0.001f) << c.angle << c.flip;
        EXPECT_NEAR(low.low[2], -0.5f, 0.001f) << c.angle << c.flip;
        EXPECT_NEAR(high.high[0], 0.5f, 0.001f) << c.angle << c.flip;
        EXPECT_NEAR(high.high[2], 0.5f, 0.001f) << c.angle << c.flip;
    }
}

TEST_F(Furniture, TurnsWithItsBlockAndLooksOutwards) {
    // Mirrored on purpose: mirroring reverses the order of a triangle's corners, so they would
    // look inwards if it weren't turned back.
    Register(1, 3, 0, 0, 0, true);
    for (Direction face : {South, East, North, West}) {
        const BlockMesh mesh = Placed(1, face);
        const Bounds bounds(mesh);
        // The horizontal axis that the long side takes, 0 for x and 2 for z; 2 - across is then
        // the other one.
        const int across = face == South || face == North ? 2 : 0;
        EXPECT_NEAR(bounds.high[across] - bounds.low[across], 1, 0.001f);
        EXPECT_NEAR(bounds.high[2 - across] - bounds.low[2 - across], 1 / 3.0f, 0.001f);
        double volume = 0;  // positive when all triangles look outwards
        for (const auto& list : mesh.indices)
            for (size_t i = 0; i < list.size(); i += 3) {
                const auto &a = mesh.positions[size_t(list[i])], &b = mesh.positions[size_t(list[i + 1])],
                           &c = mesh.positions[size_t(list[i + 2])];
                // Adds the signed volume of the tetrahedron between the triangle and the origin.
                // Over a closed shape the parts outside cancel out, so it doesn't matter that the
                // block stands away from the origin.
                volume +=
                    (a.x * (b.y * c.z - b.z * c.y) + a.y * (b.z * c.x - b.x * c.z) + a.z * (b.x * c.y - b.y * c.x)) / 6;
            }
        // A full length of 1 by a third by a third. One face turned the wrong way would already
        // change the sum.
        EXPECT_NEAR(volume, 1 / 9.0, 0.001);
    }
}

TEST_F(Furniture, MirroredAndTurnedPiecesAreLitLikeAnyOther) {
    // By the side that a face looks to.
    auto shades = [](const BlockMesh& mesh) {
        std::set<std::array<int, 4>> found;
        // Each face has four vertices, and three of them are enough for the direction it looks to.
        // Its shade is read from the first.
        for (size_t i = 0; i < mesh.positions.size(); i += 4) {
            const auto &a = mesh.positions[i], &b = mesh.positions[i + 1], &c = mesh.positions[i + 2];
            // Tiny values left over from turning count as zero, so the sides of a turned piece
            // still compare equal.
            auto sign = [](float v) { return (v > 1e-4f) - (v < -1e-4f); };
            const float x = (b.y - a.y) * (c.z - a.z) - (b.z - a.z) * (c.y - a.y),
                        y = (b.z - a.z) * (c.x - a.x) - (b.x - a.x) * (c.z - a.z),
                        z = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
            found.insert({sign(x), sign(y), sign(z), mesh.colours[i].b});
        }
        return found;
    };
    Register(1, 3);
    const auto expected = shades(Placed(1));
    // One shade for each of the six sides. A seventh entry would mean that two faces looking the
    // same way are lit differently.
    EXPECT_EQ(expected.size(), 6u);
    for (int angle = 0; angle < 4; angle++)
        for (bool flip : {false, true}) {
            Register(1, 3, 0, 0, angle, flip);
            // The shade has to follow where a face looks after turning and mirroring, not where it
            // looked in the design, so the set stays the same.
            EXPECT_EQ(shades(Placed(1)), expected) << angle << flip;
        }
}
