/*
 * Builds the mesh of single cells and checks its corners, triangles, texture places, colours and
 * layers. Cell makes the input, the builders append to a MeshData, and All, Layer and Bounds read
 * it back in a form that can be compared. Most tests need no world and use a fixed light;
 * LitCubeFaces loads a chunk, because its subject is the light around a block. The Shapes table
 * serves two tests: one checks every shape alone, the other puts them all into one mesh to see
 * that their indices stay apart.
 */
#include <gmock/gmock.h>

#include <random>

#include "StorageGame.h"
#include "shared/util/Errors.h"
#include "support/GameTest.h"
#include "support/MeshPicture.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/render/shapes/CubeFaces.h"
#include "world/spare/BlockShapes.h"
#include "world/spare/LiquidFaces.h"
#include "world/tables/TileSet.h"

using namespace Vantor::Cubora;
using Engine::Vector2;
using Engine::Vector3;
using testing::ElementsAre;
using enum ItemId;
using enum Direction;

namespace {

// Vertices are measured from the middle of a cell, borders from its lower corner. Adding this
// turns -0.5 to 0.5 into 0 to 1.
constexpr Vector3 Half{0.5f, 0.5f, 0.5f};

template <class T>
std::vector<T> All(const ArrayList<T>& list) {
    // Copies into a vector, which can be compared with == and matched with ElementsAre.
    return {list.GetList().begin(), list.GetList().end()};
}
std::vector<int> Layer(const MeshData& mesh, SubmeshID layer) {
    // Each layer has its own list of indices, but all of them point into the one list of vertices.
    return All(mesh.Triangles[size_t(layer)]);
}
// The position defaults to the origin, which Bounds relies on.
MeshCell Cell(BlockData::Parts parts, Vector3i position = {}) {
    return {position, BlockData(parts), LightData::ResetLight};
}
BlockData Planned(BlockData cell) {
    cell.SetIsBlueprint(true);
    return cell;
}

// What the vertices from `first` on take of the cell at the origin.
MeshBorders Bounds(const MeshData& mesh, int first, int count) {
    // Starts beyond anything a cell at the origin reaches, so the first vertex replaces both. With
    // a count of zero these numbers would come back as the box.
    Vector3 min{9, 9, 9}, max{-9, -9, -9};
    // The range must lie within the list, as subspan does not check it. Callers make sure of the
    // vertex count first.
    for (Vector3 vertex : mesh.Vertices.GetList().subspan(size_t(first), size_t(count)))
        for (int axis = 0; axis < 3; axis++) {
            min[axis] = std::min(min[axis], vertex[axis]);
            max[axis] = std::max(max[axis], vertex[axis]);
        }
    return {min + Half, max + Half};
}

TEST(MeshData, FacesGoToTheirLayers) {
    const BlockData flowing({.ItemId = Flowing_Water, .AdditionalData = 3});
    // The plan flag outranks the material: glass has a transparent layer of its own, but planned
    // glass goes with the other planned blocks. Water is still only on its top face and only while
    // it does not flow, so its bottom goes to the moving layer.
    const std::tuple<BlockData, Direction, SubmeshID> cases[] = {
        {BlockData(Stone), Up, SubmeshID::Blocks},
        {BlockData(Glass), North, SubmeshID::BlocksTranspert},
        {BlockData(Flowing_Water), Up, SubmeshID::StillWater},
        {BlockData(Flowing_Water), Down, SubmeshID::Water},
        {flowing, Up, SubmeshID::Water},
        {BlockData(Flowing_Lava), None, SubmeshID::Lava},
        {Planned(BlockData(Fire)), Up, SubmeshID::BlueprintFire},
        {Planned(BlockData(Glass)), Up, SubmeshID::BlueprintBlocks},
    };
    for (auto [cell, face, layer] : cases) EXPECT_EQ(MeshData::GetSubmeshId(cell, face), layer) << cell.ToString();
}

TEST(CubeFaces, LieAroundTheirCellInItsSection) {
    // Heights count from the section, which is 16 high: y = 20 is 4 inside it, so a full top lies
    // at 4.5. Height 7 fills (7 + 1) / 16 of the cell and ends at 4 - 0.5 + 0.5 = 4. Fire stays
    // 0.05 below a full block.
    const std::pair<BlockData::Parts, float> tops[] = {
        {{.ItemId = Stone}, 4.5f}, {{.ItemId = Fire}, 4.45f}, {{.ItemId = Stone, .Height = 7}, 4}};
    for (auto [parts, y] : tops) {
        MeshData mesh;
        FaceDataUp(mesh, Cell(parts, {3, 20, 7}));
        // The order of the corners is part of the check, because the indices and texture places
        // count on it.
        EXPECT_THAT(All(mesh.Vertices), ElementsAre(Vector3(2.5f, y, 7.5f), Vector3(3.5f, y, 7.5f),
                                                    Vector3(3.5f, y, 6.5f), Vector3(2.5f, y, 6.5f)));
    }
}

TEST(CubeFaces, LookOutwardsOrInwards) {
    for (bool inside : {false, true}) {
        MeshData mesh;
        for (Direction face : BoxFaces)
            FaceData(mesh, Cell({.ItemId = Stone}), face, MeshBorders(), {.InvNorm = inside});
        const auto vertices = All(mesh.Vertices);
        const auto indices = Layer(mesh, SubmeshID::Blocks);
        // Six faces of two triangles with three indices each. The loop below reads them in threes.
        ASSERT_EQ(indices.size(), 36u);
        for (size_t i = 0; i < indices.size(); i += 3) {
            const Vector3 a = vertices.at(indices[i]), b = vertices.at(indices[i + 1]), c = vertices.at(indices[i + 2]);
            // The cross product is the triangle's normal, of length 1 here as two sides of a unit
            // square span it. Its product with a corner is the distance from the middle of the
            // cell: 0.5 if the face looks outwards, -0.5 if its winding is reversed.
            EXPECT_FLOAT_EQ(Dot(Cross(b - a, c - a), a), inside ? -0.5f : 0.5f) << i;
        }
    }
}

TEST(CubeFaces, TexturesAreCutTurnedAndMirrored) {
    // Cuts out the middle half of the tile across and keeps its full height. As the two sides
    // differ, a quarter turn cannot pass unnoticed.
    constexpr UvBorders Window{0.25f, 0.75f, 0, 1};
    const Vector2 a{0.75f, 0}, b{0.75f, 1}, c{0.25f, 1}, d{0.25f, 0};
    // A turn moves the corners on by one, from a b c d to b c d a. Mirroring reverses the order
    // they run in, giving a d c b for the same turn.
    const std::tuple<Direction, FaceStyle, std::array<Vector2, 4>> cases[] = {
        {North, {Window}, {a, b, c, d}},
        {North, {.Uv = Window, .TileDirection = East}, {b, c, d, a}},
        {North, {.Uv = Window, .InvTile = true, .TileDirection = East}, {a, d, c, b}},
        {Up, {.Uv = Window, .TileDirection = North}, {{{0, 0.75f}, {0, 0.25f}, {1, 0.25f}, {1, 0.75f}}}},
    };
    const MeshCell cell = Cell({.ItemId = Grass_Block});
    for (auto& [face, style, corners] : cases) {
        MeshData mesh;
        FaceData(mesh, cell, face, MeshBorders(), style);
        const Tile tile = TexturePosition(cell.Block, face, South, 0);
        // The texture is 32 tiles wide, so times 32 gives a place in tiles, and taking off the
        // tile's own position leaves the part within it. The tolerance is therefore in tiles too.
        for (size_t i = 0; i < 4; i++)
            EXPECT_LT((All(mesh.Uv).at(i) * 32 - Vector2(tile.X, tile.Y) - corners[i]).Length(), 0.005f);
    }
    MeshData mesh;
}

class LitCubeFaces : public GameTest {};

TEST_F(LitCubeFaces, TheTopIsSplitAlongItsEvenDiagonal) {
    StorageGame game;
    // The game is registered before the chunks are loaded, and has to be taken out again at the
    // end.
    IServiceLocator::SetInstance(&game);
    Chunk& chunk = game.LoadAround();
    // The chunk is stone up to 63 under the open sky; a block on top shades one corner.
    const std::tuple<Vector3i, Vector3i, int, std::vector<int>> cases[] = {
        {{4, 63, 4}, {-1, 1, 1}, 0, {1, 2, 3, 1, 3, 0}},
        {{11, 63, 11}, {1, 1, 1}, 1, {0, 1, 2, 0, 2, 3}},
    };
    for (auto& [position, shade, darkCorner, triangles] : cases) {
        game.Blocks.SetBlock(position + shade, BlockData(Stone), {.Render = true});
        Engine::Settle();
        // The order counts: the block must be set and the work it started settled before the light
        // is worked out, and the face takes its colours from that light.
        chunk.LightProcessor().DoLight(false);
        MeshData mesh;
        mesh.Chunk = &chunk;
        FaceDataUp(mesh, {position, BlockData(Stone), {}});
        EXPECT_EQ(Layer(mesh, SubmeshID::Blocks), triangles);
        // Checks both ways: the shaded corner has to fall below 250, and the other three must not.
        for (int i = 0; i < 4; i++) EXPECT_EQ(All(mesh.Colors).at(i).b < 250, i == darkCorner) << i;
    }
    // The game is local to this test, so the locator would otherwise keep a pointer to a destroyed
    // object.
    IServiceLocator::SetInstance(nullptr);
}

TEST(LiquidFaces, TheSurfaceSlopesAndFlowsAwayFromHighNeighbours) {
    struct Case {
        // Height 7 would give (7 + 1) / 16 = 0.5, and the surface lies 0.075 lower, at 0.425. A
        // neighbour with liquid above it lifts the corners they share to 1 - 0.075 = 0.925: one in
        // front lifts corners 0 and 1, one across a corner lifts just that corner.
        LiquidNeighbors Neighbors;
        std::array<float, 4> Heights;
        SubmeshID Layer;
        Vector2 FirstUv;
    };
    const Case cases[] = {
        {{}, {0.425f, 0.425f, 0.425f, 0.425f}, SubmeshID::StillWater, {1, 0.5f}},
        {{.ForwardUp = 1}, {0.925f, 0.925f, 0.425f, 0.425f}, SubmeshID::Water, {1, 0.5f}},
        {{.RightUp = 1}, {0.425f, 0.925f, 0.925f, 0.425f}, SubmeshID::Water, {0.5f, 0.5f}},
        {{.ForwardLeftUp = 1}, {0.925f, 0.425f, 0.425f, 0.425f}, SubmeshID::Water, {1, 0.75f}},
        {{.BackwardLeftUp = 1}, {0.425f, 0.425f, 0.425f, 0.925f}, SubmeshID::Water, {0.75f, 1}},
    };
    for (const Case& c : cases) {
        MeshData mesh;
        FaceDataUpLiquid(mesh, Cell({.ItemId = Flowing_Water, .Height = 7}), {}, false, c.Neighbors);
        for (size_t i = 0; i < 4; i++) EXPECT_NEAR(All(mesh.Vertices).at(i).y + 0.5f, c.Heights[i], 1e-6);
        EXPECT_THAT(Layer(mesh, c.Layer), ElementsAre(0, 1, 2, 0, 2, 3));
        // One corner is enough to tell how far the texture has been turned to follow the flow.
        EXPECT_EQ(All(mesh.Uv).at(0), c.FirstUv);
    }
}

TEST(LiquidFaces, SidesShowWhatRisesAboveTheNeighbour) {
    // With liquid below, the side reaches down to -0.075, where the surface of a full cell
    // underneath ends, so no gap shows. Where bottom and top are equal the side has no height, but
    // its four vertices are still there.
    const std::tuple<LiquidNeighbors, float, float> cases[] = {
        {{.IsRightAir = true}, 0, 0.425f},
        {{.IsDown = true, .IsRightAir = true}, -0.075f, 0.425f},
        {{.RightDown = 1}, 0.425f, 0.425f},
        {{.ForwardUp = 1, .RightDown = 0.75f}, 0.425f, 0.925f},
    };
    for (auto& [neighbors, bottom, top] : cases) {
        MeshData mesh;
        FaceDataSideLiquid(mesh, Cell({.ItemId = Flowing_Lava, .Height = 7}), East, {}, false, neighbors);
        EXPECT_NEAR(Bounds(mesh, 0, 4).MinY, bottom, 1e-6);
        EXPECT_NEAR(Bounds(mesh, 0, 4).MaxY, top, 1e-6);
        // Layers is a set of bits, so this also says that no other layer got a triangle.
        EXPECT_EQ(mesh.Layers(), 1 << int(SubmeshID::Lava));
    }
}

TEST(CellShapes, FlamesStandAtWhatBurns) {
    const BlockData air, stone(Stone), planks(Wooden_Planks);
    // South, east, north, west, above, below.
    const std::pair<CellNeighbors, int> cases[] = {
        {{air, air, air, air, air, stone}, 72},
        {{air, planks, air, air, stone, air}, 16},
        {{air, air, air, air, stone, BlockData(Fire)}, 16},
        {{air, stone, air, air, stone, air}, 0},
    };
    for (auto& [neighbors, vertices] : cases) {
        MeshData mesh;
        NonCubeData(mesh, Cell({.ItemId = Fire}), neighbors);
        EXPECT_EQ(mesh.VertexCount(), vertices);
    }
}

struct Shape {
    BlockData::Parts Cell;
    // A closed box takes 24 vertices, four for each of six faces, so the oak fence's 120 are five
    // boxes and First = 96 picks the last one.
    int Vertices;
    // Some of them, and the room they take.
    int First = 0, Count = 0;
    // Measured in cells from the lower corner, as Bounds returns it. It may go past 1: the plant
    // in a flower pot reaches from 0.3125 to 1.3125.
    MeshBorders Box = {};
};
// clang-format off
const Shape Shapes[] = {
    {{.ItemId = Stone}, 0},
    {{.ItemId = Oak_Wood_Stairs, .Face = East}, 48, 24, 24, {0.5f, 1, 0, 0.5f, 0, 1}},
    {{.ItemId = Cake_Block, .DecorId = 3}, 24, 0, 24, {0.0625f, 0.5625f, 0, 0.625f, 0.0625f, 0.9375f}},
    {{.ItemId = Oak_Fence, .AdditionalData = 10}, 120, 96, 24, {0.4f, 0.6f, 0.3f, 0.5f, 0.7f, 1}},
    {{.ItemId = Cobblestone_Wall, .AdditionalData = 4}, 48, 24, 24, {0.8f, 1, 0, 0.8f, 0.3f, 0.7f}},
    {{.ItemId = Glass_Pane}, 48, 24, 24, {0.45f, 0.55f, 0, 1, 0, 1}},
    {{.ItemId = Glass_Pane, .AdditionalData = 7}, 48, 24, 24, {0.45f, 0.55f, 0, 1, 0.5f, 1}},
    {{.ItemId = Iron_Bars, .AdditionalData = 3}, 48, 0, 24, {0, 0.5f, 0, 1, 0.45f, 0.55f}},
    {{.ItemId = Oak_fence_gate, .Width = 1}, 120, 96, 24, {0.375f, 0.625f, 0.5f, 0.6875f, 0.4375f, 0.5625f}},
    {{.ItemId = Oak_fence_gate, .Width = 1, .AdditionalData = 1}, 192, 96, 96, {0.875f, 1, 0.25f, 0.9375f, 0.5f, 1}},
    {{.ItemId = Oak_fence_gate, .AdditionalData = 2}, 0},
    {{.ItemId = Standing_Sign, .AdditionalData = 6}, 48, 0, 24, {0.45f, 0.55f, 0.4f, 1, 0, 1}},
    {{.ItemId = Wall_Sign}, 24, 0, 24, {0, 1, 0.3f, 0.9f, 0.9f, 1}},
    {{.ItemId = Painting, .Face = West}, 24, 0, 24, {0.9f, 1, 0, 1, 0, 1}},
    {{.ItemId = Item_Frame, .Face = East}, 120, 0, 24, {0, 0.03125f, 0.1875f, 0.8125f, 0.1875f, 0.8125f}},
    {{.ItemId = Item_Frame, .Face = Up}, 0},
    {{.ItemId = Wooden_Trapdoor, .Width = 2, .Face = West, .AdditionalData = 1}, 24, 0, 24, {0.8125f, 1, 0, 1, 0, 1}},
    {{.ItemId = ItemId::Anvil}, 264, 0, 264, {0, 1, 0, 1, 0.1875f, 0.8125f}},
    {{.ItemId = Piston_Head, .Face = Down}, 72, 24, 48, {0.25f, 0.75f, 0.09375f, 0.9921875f, 0.25f, 0.75f}},
    {{.ItemId = Piston_Head, .Face = North}, 72, 0, 24, {0, 1, 0, 1, 0.90625f, 1}},
    {{.ItemId = ItemId::Torch, .Width = 1}, 24, 0, 24, {0.4375f, 0.5625f, 0, 0.625f, 0.4375f, 0.5625f}},
    {{.ItemId = ItemId::Torch, .DecorId = 1, .Width = 1, .Overlay = North}, 24, 4, 4, {0.4375f, 0.5625f, 0.2475f, 0.2475f, 0.875f, 1}},
    {{.ItemId = Dandelion, .Height = 7}, 8, 0, 8, {0, 1, 0, 0.5f, 0, 1}},
    {{.ItemId = Flower_Pot_Block, .AdditionalData = 2}, 128, 120, 8, {0, 1, 0.3125f, 1.3125f, 0, 1}},
    {{.ItemId = Flower_Pot_Block, .AdditionalData = 9}, 144, 120, 24, {0.375f, 0.625f, 0.3125f, 1, 0.375f, 0.625f}},
    {{.ItemId = Flower_Pot_Block, .AdditionalData = 0x91}, 120},
    {{.ItemId = Ladder, .Overlay = West}, 4, 0, 4, {0.01f, 0.01f, 0, 1, 0, 1}},
    {{.ItemId = Ladder, .Overlay = Up}, 0},
    {{.ItemId = Lily_Pad, .Face = East}, 4, 0, 2, {0.07f, 0.93f, 0.01f, 0.01f, 0.07f, 0.07f}},
    {{.ItemId = ItemId::Bed}, 40, 0, 8, {0, 1, 0.375f, 0.6875f, 0, 1}},
    {{.ItemId = Wooden_door}, 24, 0, 24, {0, 1, 0, 1, 0.8125f, 1}},
    {{.ItemId = Wooden_door, .DecorId = 4}, 24, 0, 24, {0, 0.1875f, 0, 1, 0, 1}},
    {{.ItemId = Wooden_door, .DecorId = 6}, 24, 0, 24, {0.8125f, 1, 0, 1, 0, 1}},
    {{.ItemId = Cocoa, .Face = East}, 28, 24, 4, {0, 0.25f, 0.75f, 1, 0.5f, 0.5f}},
    {{.ItemId = Monster_Spawner}, 48, 0, 48, {0.0625f, 0.9375f, 0.0625f, 0.9375f, 0.0625f, 0.9375f}},
};
// clang-format on

TEST(CellShapes, TakeTheirRoom) {
    for (const Shape& shape : Shapes) {
        const MeshCell cell = Cell(shape.Cell);
        SCOPED_TRACE(cell.Block.ToString());
        MeshData mesh, light;
        // A light-only build fills in the colours and nothing else. They must match the full build
        // one by one, or they would not fit the vertices of a mesh built before.
        light.OnlyLight = true;
        NonCubeData(mesh, cell, {});
        NonCubeData(light, cell, {});
        EXPECT_EQ(mesh.VertexCount(), shape.Vertices);
        EXPECT_EQ(mesh.Uv.Count(), shape.Vertices);
        EXPECT_EQ(mesh.Colors.Count(), shape.Vertices);
        EXPECT_EQ(All(light.Colors), All(mesh.Colors));
        // None of the three can be negative, so a sum of 0 means each is 0.
        EXPECT_EQ(light.VertexCount() + light.Uv.Count() + light.Layers(), 0);
        // With a wrong number of vertices, the range given to Bounds could run past the end of the
        // list.
        if (!shape.Count || mesh.VertexCount() != shape.Vertices) continue;
        const MeshBorders box = Bounds(mesh, shape.First, shape.Count);
        EXPECT_TRUE(box.Min() == shape.Box.Min() && box.Max() == shape.Box.Max());
    }
}

TEST(CellShapes, WildCellsAreNoError) {
    // The fixed seed gives the same cells in every run, so a failure can be repeated.
    std::mt19937_64 random(5);
    for (int round = 0; round < 20'000; round++) {
        // Any 64 bits are taken as a cell, including ids and directions that no game would store.
        // The cast compiles only as long as BlockData is exactly eight bytes and trivially
        // copyable.
        MeshCell cell{{}, std::bit_cast<BlockData>(random()), LightData::ResetLight};
        MeshData mesh;
        ASSERT_NO_THROW(NonCubeData(mesh, cell, {})) << int(cell.Block.InnerItemId());
        for (Direction face : {South, East, North, West, Up, Down})
            ASSERT_NO_THROW(
                FaceData(mesh, cell, face, MeshBorders{}, FaceStyle{.TileDirection = Direction(random() % 8)}));
    }
}

TEST(CellShapes, AKindMayBringItsOwnModel) {
    struct Sail : Block {
        // A single triangle: three corners, their indices, and three texture places.
        Sail() : Block({}) { SetModel({{{}, {0, 1, 0}, {1, 0, 0}}, {0, 1, 2}, {{}, {}, {}}}); }
    } sail;
    MeshData mesh;
    // Both go into the same mesh, so the second one's indices have to start at 3. Its corner {0,
    // 1, 0} is vertex 4 and ends up at (5, 2, 0), as y = 17 is 1 within its section. A model is
    // not shifted by half a cell.
    for (int x : {0, 5}) BuildOwnModel(mesh, Cell({.ItemId = Stone}, {x, 17, 0}), sail);
    EXPECT_THAT(Layer(mesh, SubmeshID::Blocks), ElementsAre(0, 1, 2, 3, 4, 5));
    EXPECT_EQ(All(mesh.Vertices).at(4), Vector3(5, 2, 0));
    EXPECT_EQ(mesh.Colors.Count(), 6);
    EXPECT_EQ(mesh.Uv.Count(), 6);
}

// Leaves them side by side in a picture, where PICTURES names a folder.
TEST(CellShapes, ShareOneMesh) {
    MeshData mesh;
    int place = 0;
    auto add = [&](BlockData::Parts parts, const CellNeighbors& neighbors) {
        // Eight to a row, two cells apart so that neighbours do not overlap: the tenth, place 9,
        // stands at x = 2, z = 2.
        NonCubeData(mesh, Cell(parts, {place % 8 * 2, 0, place / 8 * 2}), neighbors);
        place++;
    };
    // Shapes without vertices are skipped so that they leave no hole in the grid.
    for (const Shape& shape : Shapes)
        if (shape.Vertices) add(shape.Cell, {});
    // Fire is not in the table because it needs something beneath it to show its full flames.
    add({.ItemId = Fire}, {{{}, {}, {}, {}, {}, BlockData(Stone)}});

    Tests::BlockMesh copy;
    for (Vector3 vertex : mesh.Vertices.GetList()) copy.positions.push_back({vertex.x, vertex.y, vertex.z});
    for (Engine::Color32 color : mesh.Colors.GetList()) copy.colours.push_back({color.r, color.g, color.b, color.a});
    for (Vector2 uv : mesh.Uv.GetList()) copy.uvs.push_back({uv.x, uv.y});
    // Collects the indices of all layers together, since the layers share one list of vertices.
    std::set<int> used;
    for (size_t layer = 0; layer < copy.indices.size(); layer++) {
        copy.indices[layer] = All(mesh.Triangles[layer]);
        used.insert(copy.indices[layer].begin(), copy.indices[layer].end());
    }
    // As many different indices as vertices, with the last vertex as the highest: no vertex is
    // left over and no index points past the end. The drawing below relies on that, so a failure
    // stops here.
    ASSERT_EQ(int(used.size()), mesh.VertexCount());
    ASSERT_EQ(*used.rbegin(), mesh.VertexCount() - 1);

    Tests::MeshPicture picture(1400, 800);
    picture.Draw(copy, {}, {{5, 8, -8}, 9, 38, 42});
    picture.Save("cell shapes");
}

}  // namespace
