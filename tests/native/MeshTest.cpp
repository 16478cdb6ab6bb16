/*
 * Builds small block worlds from chosen or seeded random cells, turns one section of them into a
 * BlockMesh and checks its geometry, light and colours. Usually a test fills a TestColumns, asks
 * it for a request that names a column and a section 16 cells high, and hands that to
 * BlockMesh::Make. The request refers to the world's cells and light and doesn't hold a snapshot,
 * so later changes show in the next mesh and the world has to outlive the request. Heights in a
 * mesh count from the bottom of its section, and cell centres lie on whole numbers.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <map>
#include <random>
#include <set>
#include <thread>

#include "shared/types/BlockType.h"
#include "shared/types/SubmeshID.h"
#include "support/TestColumns.h"

using namespace Tests;
using namespace Vantor::Orbweave;
using enum ItemId;

namespace {

// Tables that know stone, glass and water; every other block is stone too.
const MeshTables& Tables() {
    // The tables are built from pointers into these four vectors, which are static so that the
    // pointers stay valid for later callers. None of them may be resized after the first call.
    static std::vector<Configuration> blocks(Configuration::Count);
    static std::vector<FaceConfiguration> boxes(FaceConfiguration::Count);
    static std::vector<float> coordinates(414 * 12);
    static std::vector<uint16_t> remap(65536);
    static const MeshTables tables = [] {
        // SlotOf takes a decor as well as an item, so the entries are set for decor 0 and 1 alike.
        for (int decor : {0, 1}) {
            Configuration& air = blocks[size_t(Configuration::SlotOf(int(Air), decor))];
            air.transparency = air.light_transparency = 255;
            Configuration& glass = blocks[size_t(Configuration::SlotOf(int(Glass), decor))];
            glass.transparency = glass.light_transparency = 255;
            glass.sub_mesh_id = uint8_t(SubmeshID::BlocksTranspert);
            Configuration& water = blocks[size_t(Configuration::SlotOf(int(Flowing_Water), decor))];
            // Unlike air and glass, water isn't given a light_transparency and keeps that of a
            // default entry.
            water.transparency = 255;
            water.block_type = uint8_t(BlockType::Liquid);
            water.sub_mesh_id = uint8_t(SubmeshID::StillWater);
        }
        return MeshTables{blocks.data(), boxes.data(), coordinates.data(), remap.data()};
    }();
    return tables;
}

// Returns a reference into the mesh, so the mesh must be a named object that lives as long as the
// list is read.
const std::vector<int32_t>& Layer(const BlockMesh& mesh, SubmeshID layer) {
    return mesh.indices[size_t(layer)];
}

// Draws once for each cell of all columns, from a generator that later calls carry on with. A hit
// overwrites what was there: stone at 0.3 followed by glass at 0.1 leaves about 0.27 of the cells
// as stone.
void FillAtRandom(TestColumns& world, std::mt19937& random, double share, BlockData cell) {
    for (int x = 0; x < 16 * world.Side(); x++)
        for (int y = 0; y < 128; y++)
            for (int z = 0; z < 16 * world.Side(); z++)
                if (std::bernoulli_distribution(share)(random)) world.At(x, y, z) = cell;
}

// Every edge of a closed surface is walked once each way.
void ExpectClosed(const BlockMesh& mesh, const std::vector<int32_t>& triangles) {
    using Point = std::array<int, 3>;
    // Faces don't share vertices, so edges can't be matched by index. Places are compared instead,
    // in whole sixteenths of a cell: 2.5 becomes 40, and tiny rounding differences vanish.
    auto at = [&](int32_t index) {
        const auto& p = mesh.positions.at(size_t(index));
        return Point{int(std::lround(p.x * 16)), int(std::lround(p.y * 16)), int(std::lround(p.z * 16))};
    };
    // A walk from a to b adds one to that direction and takes one from the other, so two triangles
    // that pass an edge in opposite directions bring both entries back to 0. A hole, or a
    // neighbour wound the wrong way, leaves entries that aren't 0. Bodies that touch along an edge
    // still pass, as their four walks cancel out.
    std::map<std::pair<Point, Point>, int> walked;
    for (size_t i = 0; i < triangles.size(); i += 3)
        for (size_t k = 0; k < 3; k++) {
            // The remainder leads from the last corner back to the first. The list must hold whole
            // triangles, or the last round would read past its end.
            Point a = at(triangles[i + k]), b = at(triangles[i + (k + 1) % 3]);
            walked[{a, b}]++;
            walked[{b, a}]--;
        }
    int open = 0;
    for (const auto& [edge, count] : walked) open += count != 0;
    EXPECT_EQ(open, 0);
}

}  // namespace

TEST(Mesh, CubeStandsAroundItsCellsCentreAndLooksOutwards) {
    TestColumns world;
    world.At(3, 20, 7) = BlockData(Stone);
    // Section 1 starts at height 16, so the cell at height 20 has its centre at 4 in the mesh.
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 1));
    const auto& triangles = Layer(mesh, SubmeshID::Blocks);
    // Six faces with four vertices each make 24, and two triangles for each face make 6 * 2 * 3 =
    // 36 indices.
    ASSERT_EQ(mesh.positions.size(), 24u);
    ASSERT_EQ(triangles.size(), 36u);
    ExpectClosed(mesh, triangles);
    for (size_t i = 0; i < triangles.size(); i += 3) {
        const auto &a = mesh.positions[size_t(triangles[i])], &b = mesh.positions[size_t(triangles[i + 1])],
                   &c = mesh.positions[size_t(triangles[i + 2])];
        const float u[3] = {b.x - a.x, b.y - a.y, b.z - a.z}, v[3] = {c.x - a.x, c.y - a.y, c.z - a.z};
        // The cross product of two sides is the triangle's normal; its dot product with the way
        // from the cell's centre to a corner is positive if the triangle looks outwards. With a =
        // (3.5, 3.5, 6.5), u = (0, 1, 0) and v = (0, 1, 1) the normal is (1, 0, 0) and the result
        // 0.5.
        const float out = (u[1] * v[2] - u[2] * v[1]) * (a.x - 3) + (u[2] * v[0] - u[0] * v[2]) * (a.y - 4) +
                          (u[0] * v[1] - u[1] * v[0]) * (a.z - 7);
        EXPECT_GT(out, 0);
        for (const auto* p : {&a, &b, &c}) {
            EXPECT_EQ(std::abs(p->x - 3), 0.5f);
            EXPECT_EQ(std::abs(p->y - 4), 0.5f);
            EXPECT_EQ(std::abs(p->z - 7), 0.5f);
        }
    }
}

TEST(Mesh, ShowsExactlyTheFacesBetweenSolidAndOpenCells) {
    std::mt19937 random(1);
    // Of three by three columns the middle one is meshed, so the faces at its borders depend on
    // real neighbours and not on the edge of the world.
    TestColumns world(3);
    FillAtRandom(world, random, 0.5, BlockData(Stone));
    // Sections 0 and 7 touch the bottom and the top of the world, while 3 has sections above and
    // below it.
    for (int section : {0, 3, 7}) {
        int expected = 0;
        for (int x = 16; x < 32; x++)
            for (int y = 16 * section; y < 16 * section + 16; y++)
                for (int z = 16; z < 32; z++) {
                    // Both height checks come before the lookup, so that no cell outside the
                    // heights 0 to 127 is read. Above the world counts as open, which gives a
                    // block at 127 its top face.
                    auto isOpen = [&](int dx, int dy, int dz) {
                        if (y + dy < 0) return false;  // the world's underside isn't drawn
                        return y + dy > 127 || world.At(x + dx, y + dy, z + dz)._itemId == 0;
                    };
                    if (isOpen(0, 0, 0)) continue;
                    expected += isOpen(1, 0, 0) + isOpen(-1, 0, 0) + isOpen(0, 1, 0) + isOpen(0, -1, 0) +
                                isOpen(0, 0, 1) + isOpen(0, 0, -1);
                }
        const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 1, 1, section));
        // Each face has two triangles and four vertices of its own, even where it lies flat beside
        // another.
        EXPECT_EQ(mesh.Triangles(), 2 * expected);
        EXPECT_EQ(mesh.positions.size(), size_t(4 * expected));
    }
}

TEST(Mesh, SolidBodiesAreClosed) {
    std::mt19937 random(2);
    TestColumns world;
    for (int i = 0; i < 700; i++) {
        // Gives 1 to 14, which keeps a layer of air between the blocks and the section's borders.
        // All faces of the bodies then belong to this one mesh, without which it couldn't be
        // closed. A place drawn twice does no harm.
        auto at = [&] { return int(random() % 14) + 1; };
        world.At(at(), 32 + at(), at()) = BlockData(Stone);
    }
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 2));
    ExpectClosed(mesh, Layer(mesh, SubmeshID::Blocks));
}

TEST(Mesh, LightOnlyRequestKeepsTheVertices) {
    std::mt19937 random(3);
    TestColumns world(3);
    FillAtRandom(world, random, 0.3, BlockData(Stone));
    FillAtRandom(world, random, 0.1, BlockData(Glass));
    auto request = world.Request(Tables(), 1, 1, 4);
    const BlockMesh before = BlockMesh::Make(request);
    // Section 4 spans the heights 64 to 79; the new light also covers four layers below and above
    // it, and the columns around.
    for (int x = 0; x < 48; x++)
        for (int z = 0; z < 48; z++)
            for (int y = 60; y < 84; y++) world.LightAt(x, y, z) = LightData(uint8_t(random()));
    // The light-only mesh is compared with two others: its positions with the mesh made before the
    // light changed, its colours with a full one made afterwards.
    const BlockMesh full = BlockMesh::Make(request);
    request.only_light = 1;
    const BlockMesh light = BlockMesh::Make(request);
    ASSERT_EQ(before.positions.size(), light.positions.size());
    bool isSame = true, isRelit = false;
    for (size_t i = 0; i < before.positions.size(); i++) {
        const auto &a = before.positions[i], &b = light.positions[i];
        isSame = isSame && a.x == b.x && a.y == b.y && a.z == b.z;
        const auto &c = full.colours[i], &d = light.colours[i];
        isSame = isSame && c.g == d.g && c.b == d.b;
        // If the new light made no difference, equal colours would prove nothing, so at least one
        // vertex has to differ from before.
        isRelit = isRelit || before.colours[i].g != d.g;
    }
    EXPECT_TRUE(isSame);
    EXPECT_TRUE(isRelit);
}

TEST(Mesh, LightFadesTowardsCornersOfSolidBlocks) {
    TestColumns world;
    world.Fill(0, 15, 0, 0, 0, 15, BlockData(Stone));
    world.At(8, 1, 8) = BlockData(Stone);
    // Light is spread after the blocks are placed, because the block at (8, 1, 8) has to cast its
    // shade on the floor.
    world.SpreadLight(Tables().blocks);
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    // Both start at the value that fails, so the test can't pass if no vertex lies at the place
    // looked for.
    int open = 0, corner = 255;
    for (size_t i = 0; i < mesh.positions.size(); i++) {
        if (mesh.positions[i].y != 0.5f) continue;
        const int sky = mesh.colours[i].b;
        // Several faces have a vertex at the same place. The open floor takes the brightest of
        // them, the foot of the block the darkest.
        if (mesh.positions[i].x == 2.5f && mesh.positions[i].z == 2.5f) open = std::max(open, sky);
        if (mesh.positions[i].x == 7.5f && mesh.positions[i].z == 7.5f) corner = std::min(corner, sky);
    }
    EXPECT_EQ(open, 255);
    EXPECT_LT(corner, 210);
    EXPECT_GT(corner, 100);
}

TEST(Mesh, LampsLightWhatTheSkyLeavesDark) {
    TestColumns world;
    world.At(8, 5, 8) = BlockData(Stone);
    // The block's cell and its 26 neighbours get the same light, so differences between the faces
    // come from the meshing itself.
    for (int x = 7; x <= 9; x++)
        for (int y = 4; y <= 6; y++)
            for (int z = 7; z <= 9; z++) world.LightAt(x, y, z) = LightData(uint8_t{0xFF});
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    int fromLamps = 255, fromSky = 255;  // of the darkest face, which looks down
    for (const auto& colour : mesh.colours) {
        fromLamps = std::min<int>(fromLamps, colour.g);
        fromSky = std::min<int>(fromSky, colour.b);
    }
    EXPECT_GT(fromLamps, 150);
    EXPECT_LT(fromSky, 100);
}

TEST(Mesh, GrassOfTwoColoursMeetsHalfway) {
    TestColumns world;
    world.Fill(0, 7, 0, 0, 0, 15, BlockDatas::GrassBlock);
    world.Fill(8, 15, 0, 1, 0, 15, BlockDatas::GrassBlockWarm);  // a step higher
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    std::map<std::pair<float, float>, std::set<int>> leans;  // by x and height
    // Red is 0 where the grass doesn't lean towards another colour. Such vertices are left out, so
    // one that leans anywhere but at the border adds a key and fails the comparison.
    for (size_t i = 0; i < mesh.positions.size(); i++)
        if (const int lean = mesh.colours[i].r) leans[{mesh.positions[i].x, mesh.positions[i].y}].insert(lean);
    // The colours meet at x = 7.5, between the cells 7 and 8. The lower grass ends at height 0.5
    // and has to read 195 there, the higher at 1.5 with 76.
    const std::map<std::pair<float, float>, std::set<int>> expected{{{7.5f, 0.5f}, {136 + 59}},
                                                                    {{7.5f, 1.5f}, {136 - 60}}};
    EXPECT_EQ(leans, expected);
}

// Neighbouring cells agree on the height of the corner that they share, whatever their own heights.
TEST(Mesh, LiquidSurfaceHasNoGaps) {
    std::mt19937 random(4);
    TestColumns world;
    world.Fill(0, 15, 0, 0, 0, 15, BlockData(Stone));
    for (int x = 2; x < 14; x++)
        for (int z = 2; z < 14; z++)
            if (random() % 5) world.At(x, 1, z) = BlockData({.ItemId = Flowing_Water, .Height = int(random() % 16)});
    // A cell of water on top of the layer makes the corners around it take a liquid above them
    // into account.
    world.At(7, 2, 7) = BlockData(Flowing_Water);
    const BlockMesh mesh = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    std::map<std::pair<float, float>, std::set<float>> heights;
    for (SubmeshID layer : {SubmeshID::StillWater, SubmeshID::Water})
        for (int32_t index : Layer(mesh, layer)) {
            const auto& p = mesh.positions[size_t(index)];
            // Leaves out the bottoms, which lie on the floor at 0.5, and whatever rises above a
            // full cell's 1.5. The sets compare floats exactly, so neighbours must compute the
            // very same height.
            if (p.y > 0.5f && p.y < 1.51f) heights[{p.x, p.z}].insert(p.y);
        }
    // Twelve by twelve cells have at most 13 * 13 = 169 corners; this makes sure that enough of
    // them were seen.
    EXPECT_GT(heights.size(), 100u);
    for (const auto& [corner, values] : heights) EXPECT_EQ(values.size(), 1u) << corner.first << ", " << corner.second;
}

TEST(Mesh, StillWaterLiesBelowItsCellsTopAndFlowingWaterRunsDownhill) {
    TestColumns world;
    world.Fill(0, 15, 0, 0, 0, 15, BlockData(Stone));
    world.Fill(1, 3, 1, 1, 1, 3, BlockData(Flowing_Water));
    const BlockMesh still = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    // Only the nine tops are in this layer, with two triangles or six indices each.
    EXPECT_EQ(Layer(still, SubmeshID::StillWater).size(), 9u * 6);
    EXPECT_FLOAT_EQ(still.positions[size_t(Layer(still, SubmeshID::StillWater)[0])].y, 0.5f + 0.925f);

    // Lower to the south: the picture, which scrolls towards lower u, has its lower u there.
    world.Fill(1, 3, 1, 1, 1, 1, BlockData({.ItemId = Flowing_Water, .Height = 5}));
    world.Fill(1, 3, 1, 1, 0, 0, BlockData({.ItemId = Flowing_Water, .Height = 3}));
    const BlockMesh flowing = BlockMesh::Make(world.Request(Tables(), 0, 0, 0));
    // South starts high and north low, so the comparison fails if no vertex passes the filters
    // below.
    float south = 1, north = 0;
    for (int32_t index : Layer(flowing, SubmeshID::Water)) {
        const auto& p = flowing.positions[size_t(index)];
        if (p.x != 1.5f || p.y < 0.6f) continue;
        if (p.z == -0.5f) south = std::min(south, flowing.uvs[size_t(index)].u);
        if (p.z == 0.5f) north = std::max(north, flowing.uvs[size_t(index)].u);
    }
    EXPECT_LT(south, north);
}

TEST(Mesh, SurvivesMissingParts) {
    TestColumns world;
    world.Fill(0, 15, 0, 40, 0, 15, BlockData(Stone));
    auto request = world.Request(Tables(), 0, 0, 2);
    // Light and heights may be absent and the section still gets its faces. Without cells there is
    // nothing to mesh, and the result is empty.
    request.ldat_current_ptr = nullptr;
    request.hmap = nullptr;
    EXPECT_GT(BlockMesh::Make(request).positions.size(), 0u);
    request.bdat_current_ptr = nullptr;
    EXPECT_EQ(BlockMesh::Make(request).positions.size(), 0u);
    // Section 8 would start at height 128, just above the world.
    request = world.Request(Tables(), 0, 0, 8);
    EXPECT_EQ(BlockMesh::Make(request).positions.size(), 0u);

    Plugin::MeshResult result{};
    EXPECT_EQ(Plugin::CopyMeshArray(nullptr, &result, 0), -1);
    EXPECT_EQ(Plugin::FreeNativeRes(&result), 0);
    const std::vector<BlockData> none;
    EXPECT_EQ(BlockMesh::Make(ModelRequest(Tables(), none, 0, 0, 0)).positions.size(), 0u);
}

TEST(Mesh, ModelsLargerThanASectionHaveNoSeams) {
    constexpr int X = 20, Y = 18, Z = 33;
    const std::vector<BlockData> cells(size_t(X * Y * Z), BlockData(Stone));
    const BlockMesh mesh = BlockMesh::Make(ModelRequest(Tables(), cells, X, Y, Z));
    // All sides are longer than 16 cells, yet only the outer faces may appear: 4 * 2 * (360 + 594
    // + 660) = 12912 vertices. Unlike the world's, a model's underside is drawn.
    EXPECT_EQ(mesh.positions.size(), size_t(4 * 2 * (X * Y + Y * Z + X * Z)));
    ExpectClosed(mesh, Layer(mesh, SubmeshID::Blocks));
}

// Sections are meshed on workers while the world changes; the thread sanitizer watches this one.
TEST(Mesh, RunsWhileCellsChange) {
    TestColumns world;
    world.Fill(0, 15, 0, 70, 0, 15, BlockData(Stone));
    const auto request = world.Request(Tables(), 0, 0, 4);
    std::atomic<bool> isDone = false;
    std::vector<std::thread> workers;
    for (int i = 0; i < 3; i++)
        workers.emplace_back([&] {
            while (!isDone) BlockMesh::Make(request);
        });
    std::mt19937 random(8);
    for (int i = 0; i < 20000; i++) {
        const int x = int(random() % 16), y = int(64 + random() % 16), z = int(random() % 16);
        // The workers read these cells at the same moment, so they are written through StoreCell
        // and not by plain assignment, which would be a data race.
        StoreCell(world.At(x, y, z), BlockData(random() % 2 ? Glass : Air));
        if (i % 100 == 0) Plugin::nCustomMeshesClear(-1);
    }
    // The workers loop until they see the flag, so it has to be set before join, which would
    // otherwise wait for ever.
    isDone = true;
    for (std::thread& worker : workers) worker.join();
    EXPECT_EQ(BlockMesh::Make(request).positions.size(), BlockMesh::Make(request).positions.size());
}
