/*
 * Checks the meshes that items are shown with: pixels of a sprite turned into a solid, models
 * picked or built for items, and meshes put together from block cells. Sprites are drawn from text
 * lines, so vertex and index counts can be worked out by hand, and a tally of edges tells whether
 * a surface has holes. The item test also places its models in a grid and takes a picture of them,
 * after the checks on each model have run.
 */
#include "RenderGame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"
#include "items/ItemSet.h"
#include "support/Pictures.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/render/MeshBuilder.h"
#include "world/render/PixelMeshBuilder.h"
#include "world/spare/PMBComponent.h"

namespace Vantor::Cubora {

namespace {

// '#' is opaque; the first line is the top one.
Engine::Ref<Engine::Sprite> Draw(const std::vector<std::string>& lines) {
    // The width comes from the first line, so there must be one and the others must be at least as
    // long. y = 0 is the bottom row and takes the last line.
    const int width = int(lines[0].size()), height = int(lines.size());
    Engine::Picture picture(width, height);
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (lines[size_t(height - 1 - y)][size_t(x)] == '#') picture.At(x, y) = {255, 255, 255, 255};
    auto texture = Engine::Make<Engine::Texture>(std::move(picture));
    return Engine::Make<Engine::Sprite>(texture);
}

// Each edge of a closed surface belongs to two triangles that run along it in opposite ways.
bool IsClosed(const Engine::Mesh& mesh) {
    // Edges are told apart by the places of their ends and not by vertex index, because faces that
    // meet may use vertices of their own. The places must match exactly. An edge counts up when it
    // runs from the smaller end to the larger and down the other way, so a closed surface leaves 0
    // everywhere.
    std::map<std::array<std::array<float, 3>, 2>, int> edges;
    auto place = [&](int index) {
        const Engine::Vector3 v = mesh.Vertices()[size_t(index)];
        return std::array{v.x, v.y, v.z};
    };
    const std::vector<int>& list = mesh.Triangles();
    for (size_t i = 0; i < list.size(); i += 3)
        for (size_t k = 0; k < 3; k++) {
            auto a = place(list[i + k]), b = place(list[i + (k + 1) % 3]);
            if (a < b)
                edges[{a, b}]++;
            else
                edges[{b, a}]--;
        }
    return std::all_of(edges.begin(), edges.end(), [](const auto& edge) { return edge.second == 0; });
}

}  // namespace

class PixelMeshTest : public GameTest {};

TEST_F(PixelMeshTest, OpaquePixelsBecomeASolidThing) {
    struct Case {
        std::vector<std::string> Picture;
        MeshQuality Quality;
        int Vertices, Indices;
    };
    const std::vector<std::string> square(16, std::string(16, '#')), steps = {"####..", "####..", "######"};
    // A box has 8 vertices and 36 indices. Low makes 128 / 8 = 16 boxes of the square, as many as
    // it has rows, where the other qualities make one. The steps take two boxes at Medium; High
    // joins them into 14 vertices and 60 indices, but not into a closed surface.
    const Case cases[] = {
        {square, MeshQuality::Low, 128, 576}, {square, MeshQuality::Medium, 8, 36},
        {square, MeshQuality::High, 8, 36},   {{"#"}, MeshQuality::Low, 8, 36},
        {{"#"}, MeshQuality::High, 8, 36},    {{"#..", "..#"}, MeshQuality::High, 16, 72},
        {steps, MeshQuality::Medium, 16, 72}, {steps, MeshQuality::High, 14, 4 * 6 + 6 * 6},
    };
    for (const Case& testCase : cases) {
        auto mesh = PixelMeshBuilder(testCase.Quality).BuildMesh(Draw(testCase.Picture), Engine::Vector3::One);
        EXPECT_EQ(mesh->VertexCount(), testCase.Vertices);
        EXPECT_EQ(mesh->IndexCount(0), testCase.Indices);
        EXPECT_EQ(IsClosed(*mesh), testCase.Picture != steps || testCase.Quality != MeshQuality::High)
            << "stripes of different width share no edge";
    }
    auto cloud = PixelMeshBuilder(MeshQuality::Medium).BuildMesh(Draw({"#"}), Engine::Vector3::One, false, true);
    // Four vertices for each of the six sides, since with the last argument true they carry
    // colours of their own; normals are left out.
    EXPECT_EQ(cloud->VertexCount(), 24);
    EXPECT_EQ(cloud->Colors().size(), 24u);
    EXPECT_TRUE(IsClosed(*cloud));
    EXPECT_TRUE(cloud->Normals().empty());

    auto box = PixelMeshBuilder(MeshQuality::Medium).BuildMesh(Draw(square), Engine::Vector3::One, false);
    EXPECT_EQ(box->Vertices().front(), Engine::Vector3(-7.5f, 8.5f, -0.5f));
    EXPECT_EQ(box->Normals().back(), Engine::Vector3(0.6f, -0.6f, 0.6f));

    ExpectErrors(2);
    EXPECT_FALSE(PixelMeshBuilder(MeshQuality(5)).BuildMesh(Draw({"#"}), Engine::Vector3::One));
    EXPECT_FALSE(PixelMeshBuilder(MeshQuality::Low).BuildMesh(nullptr, Engine::Vector3::One));
}

TEST_F(PixelMeshTest, SidesShowThePixelsThatTheyEnd) {
    const auto sprite = Draw({"...", ".#.", "..."});
    for (MeshQuality quality : {MeshQuality::Low, MeshQuality::Medium, MeshQuality::High}) {
        const auto mesh = PixelMeshBuilder(quality).BuildMesh(sprite, Engine::Vector3::One);
        // The middle pixel covers 1/3 to 2/3. A coordinate of exactly 2/3 would give int(2) and
        // hit the clear pixel beside it, so the sides have to take their coordinates from inside
        // the pixel.
        for (Engine::Vector2 uv : mesh->Uv())
            EXPECT_EQ(sprite->GetTexture()->Pixel(int(uv.x * 3), int(uv.y * 3)).a, 255);
    }
}

TEST_F(PixelMeshTest, AComponentBuildsItsOwnMesh) {
    auto component = Engine::SceneObject::Create("Thing")->AddComponent<PMBComponent>();
    // Without a renderer the first call logs an error, and without a sprite so does the second;
    // neither leaves a mesh.
    component->GenerateMesh();
    const auto renderer = component->AddComponent<Engine::MeshRenderer>();
    component->GenerateMesh();
    ExpectErrors(2);
    EXPECT_FALSE(renderer->GetMesh());

    component->Sprite = Draw({"#"});
    component->Sprite->name = "dot";
    component->RunOnStart = true;
    Frames(1);
    EXPECT_EQ(renderer->GetMesh()->name, "mesh_dot");
    EXPECT_TRUE(renderer->SharedMaterial()->MainTexture() == component->Sprite->GetTexture());
    component->UseUnlit = false;
    component->Shader = Engine::Shader::Find("HandItem");
    component->GenerateMesh();
    EXPECT_TRUE(renderer->SharedMaterial()->GetShader() == component->Shader);
}

class ItemMeshTest : public GameTest {
protected:
    ItemMeshTest() : GameTest(Pictures::Options(960, 540)) {}
    RenderGame Game;
};

TEST_F(ItemMeshTest, EachItemHasItsModel) {
    // An empty Mesh or a Material of -1 means that it isn't compared. Blocks have no ready model
    // to compare with, so there only the type and the presence of a mesh are checked.
    struct Case {
        ItemId Id;
        uint8_t Decor;
        MeshType Type;
        Engine::Ref<Engine::Mesh> Mesh;
        int Material;
    };
    const WorldObjects& objects = *Game.WorldObjects();
    const Case cases[] = {
        {ItemId::Diamon_Pickaxe, 0, MeshType::Tool, objects.Tools.Pickaxe, 3},
        {ItemId::Wooden_Shovel, 0, MeshType::Tool, objects.Tools.Showel, 0},
        {ItemId::Golden_Axe, 0, MeshType::Tool, objects.Tools.Axe, 4},
        {ItemId::Iron_Sword, 0, MeshType::Tool, objects.Tools.Sword, 2},
        {ItemId::Bow, 0, MeshType::Tool, objects.Tools.Bow, 5},
        {ItemId::Trident, 0, MeshType::Tool, objects.Tools.Trident, 8},
        {ItemId::Fishing_Rod, 0, MeshType::Tool, objects.FishingRod, -1},
        {ItemId::Arrow, 0, MeshType::Tool, objects.Arrow, -1},
        {ItemId::Shield, 0, MeshType::Tool, objects.Shield, -1},
        {ItemId::Boat, 0, MeshType::Entity, objects.Boat, -1},
        {ItemId::PumpkinProjectile, 0, MeshType::Tool, objects.PumpkinProjectile, -1},
        {ItemId::Stone, 0, MeshType::Block, {}, -1},
        {ItemId::Furnace, 0, MeshType::Block, {}, -1},
    };
    ItemMeshBuilder builder;
    int place = 0;
    auto show = [&](const ItemMeshBuilder::Model& model, float scale) {
        auto renderer = Engine::SceneObject::Create("Item")->AddComponent<Engine::MeshRenderer>();
        renderer->SetMesh(model.Mesh);
        renderer->SetMaterials(model.Materials.empty() ? std::vector{objects.ChunkletMaterial(0, false)}
                                                       : model.Materials);
        // Six models to a row: the first icon, number 13 from zero, stands at x = 0.7 and y =
        // -1.4. The division for y must stay a whole-number one, or the rows would slope.
        renderer->GetTransform().SetPosition({float(place % 6) * 0.7f, float(place / 6) * -0.7f, 0});
        renderer->GetTransform().SetEulerAngles({20, 35, 0});
        renderer->GetTransform().SetLocalScale(Engine::Vector3::One * scale);
        place++;
    };
    for (const Case& testCase : cases) {
        auto item = ItemSet::GetItemClone(testCase.Id, testCase.Decor);
        ItemMeshBuilder::Model model = builder.GetMesh(item.get());
        EXPECT_EQ(model.Type, testCase.Type) << int(testCase.Id);
        ASSERT_TRUE(model.Mesh);
        if (testCase.Mesh) {
            EXPECT_TRUE(model.Mesh == testCase.Mesh) << int(testCase.Id);
        }
        if (testCase.Material >= 0) {
            EXPECT_TRUE(model.Materials.at(0) == objects.ToolMaterials.at(size_t(testCase.Material)));
        }
        show(model, testCase.Type == MeshType::Block || testCase.Id == ItemId::Boat ? 0.3f : 1);
    }
    const auto icons = Engine::Assets::Load<Engine::Atlas>("Art/Atlases/ItemsAtlas3");
    for (const char* name : {"260", "288", "325"}) {
        ItemMeshBuilder::Model icon = builder.GetSpriteMesh(icons->Find(name));
        EXPECT_EQ(icon.Type, MeshType::Sprite);
        EXPECT_GT(icon.Mesh->VertexCount(), 100);
        show(icon, 0.25f);
    }
    auto camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
    camera->GetTransform().SetPosition({1.75f, -0.6f, -2.3f});
    camera->SetBackground({0.45f, 0.6f, 0.75f});
    Engine::Shader::SetGlobalFloat("_GlobalSkyLight", 1);
    Pictures::Take("items");
}

TEST_F(ItemMeshTest, ModelsAreMadeOfCells) {
    const BlockData stone(ItemId::Stone);
    // The number of cells must match the size, or there is no mesh: none for one cell, 7 for 2 * 2
    // * 2 = 8. Air alone does give a result, with no layers, which the caller has to dispose of.
    EXPECT_FALSE(MeshBuilder::CreateMesh({}, {1, 1, 1}));
    EXPECT_FALSE(MeshBuilder::CreateMesh(std::vector(7, stone), {2, 2, 2}));
    MeshData* air = MeshBuilder::CreateMesh({BlockDatas::AirBlock}, {1, 1, 1});
    EXPECT_EQ(air->Layers(), 0);
    air->Dispose();

    auto renderer = Engine::SceneObject::Create("Blueprint")->AddComponent<Engine::MeshRenderer>();
    MeshBuilder::GetBlueprintMesh({stone, BlockData(ItemId::Glass)}, {1, 1, 2}, *renderer, {-1, 0, -1}, 0.5f);
    EXPECT_EQ(renderer->GetMesh()->SubMeshCount(), 2);
    EXPECT_EQ(renderer->SharedMaterials().size(), 2u);
    // Two cells in a row are 0.5 by 0.5 by 1 at a scale of 0.5, and extents are half of that.
    EXPECT_EQ(renderer->GetMesh()->Bounds().extents, Engine::Vector3(0.25f, 0.25f, 0.5f));
    const int vertices = renderer->GetMesh()->VertexCount();
    MeshBuilder::GetBlueprintMesh({BlockDatas::AirBlock}, {1, 1, 1}, *renderer, {}, 1);
    EXPECT_EQ(renderer->GetMesh()->VertexCount(), vertices) << "nothing to show leaves what was there";

    MeshBuilder::GetBlueprintMesh({stone}, {1, 1, 1}, *renderer, {}, 1, true);
    EXPECT_EQ(renderer->GetMesh()->SubMeshCount(), 1);
    EXPECT_EQ(renderer->SharedMaterials().size(), 2u) << "a new mesh keeps the materials";

    const auto floor =
        ItemMeshBuilder::GetMeshFromBlocks({stone, BlockDatas::AirBlock, stone, BlockData(ItemId::Glass)}, {2, 1, 2});
    EXPECT_EQ(floor->SubMeshCount(), 1);
    // All six sides of the three blocks are there, even where blocks touch, and glass shares the
    // sub-mesh with stone. The cells lie at -1 and 0, which puts the centre at -0.5.
    EXPECT_EQ(floor->IndexCount(0), 3 * 36);
    EXPECT_EQ(floor->Bounds().centre, Engine::Vector3(-0.5f, 0, -0.5f));
}

}  // namespace Vantor::Cubora
