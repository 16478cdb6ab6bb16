#include "RenderGame.h"
#include "engine/graphics/Sprite.h"
#include "items/ItemSet.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/render/MeshBuilder.h"
#include "world/render/PixelMeshBuilder.h"

namespace Vantor::Cubora {

namespace {

// '#' is opaque; the first line is the top one.
Engine::Ref<Engine::Sprite> Draw(const std::vector<std::string>& lines) {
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
    const Case cases[] = {
        {square, MeshQuality::Low, 128, 576},     {square, MeshQuality::Medium, 8, 36},
        {square, MeshQuality::High, 8, 36},       {{"#"}, MeshQuality::Low, 8, 36},
        {{"#"}, MeshQuality::High, 8, 36},        {{"#..", "..#"}, MeshQuality::High, 16, 72},
        {steps, MeshQuality::Medium, 16, 60 + 6}, {steps, MeshQuality::High, 14, 4 * 6 + 6 * 6},
    };
    for (const Case& testCase : cases) {
        auto mesh = PixelMeshBuilder(testCase.Quality).BuildMesh(Draw(testCase.Picture), Engine::Vector3::One);
        EXPECT_EQ(mesh->VertexCount(), testCase.Vertices);
        EXPECT_EQ(mesh->IndexCount(0), testCase.Indices);
        EXPECT_EQ(IsClosed(*mesh), testCase.Picture != steps) << "stripes of different width only touch";
    }
    auto cloud = PixelMeshBuilder(MeshQuality::Medium).BuildMesh(Draw({"#"}), Engine::Vector3::One, true);
    EXPECT_EQ(cloud->VertexCount(), 24);
    EXPECT_EQ(cloud->Colors().size(), 24u);
    EXPECT_TRUE(IsClosed(*cloud));
    ExpectErrors(1);
    EXPECT_FALSE(PixelMeshBuilder(MeshQuality::Low).BuildMesh(nullptr, Engine::Vector3::One));
}

}  // namespace Vantor::Cubora
