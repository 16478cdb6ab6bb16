// Draws a generated world as the game shows it: meshed by the world library, lit, with the game's materials.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Assets.h"
#include "support/GeneratedWorld.h"
#include "support/TestColumns.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

namespace {

using namespace Engine;
using Vantor::Cubora::BlockMap;
using Vantor::Cubora::TileMap;

// By render layer.
const char* const Layers[] = {"BlocksTexture",       "ChunkletStillWater",     "ChunkletWater",         "ChunkletFire",
                              "ChunkletPainting",    "ChunkletStillLava",      "ChunkletLava",          "BlocksTextureTransparent",
                              "BlueprintBlocks",     "BlocksTextureLeaves",    "ChunkletBlueprintWater", "ChunkletBlueprintLava",
                              "ChunkletBlueprintPainting", "ChunkletBlueprintFire"};

// What the command line asks for; the values here hold for options that are left out. The height
// counts from the ground or the sea, the angles are degrees, and sky goes from 0 for night to 1
// for day.
struct Wish {
    long long seed = 1;
    std::string file = "world.png";
    int x = 0, z = 0, side = 12;  // the middle, and columns a side
    float height = 6, yaw = 30, pitch = 12, sky = 1;
};

// Turns one meshed section into an object of the scene. Its points count from the section's own
// corner, so the object is moved to where that corner lies in the world.
void Show(const Tests::BlockMesh& section, const std::vector<Ref<Material>>& layers, Vector3 corner) {
    if (section.positions.empty()) return;
    auto mesh = Make<Mesh>();
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Color32> colours;
    for (auto p : section.positions) vertices.push_back({p.x, p.y, p.z});
    for (auto p : section.uvs) uv.push_back({p.u, p.v});
    for (auto c : section.colours) colours.push_back({c.r, c.g, c.b, c.a});
    mesh->SetVertices(vertices);
    mesh->SetUv(uv);
    mesh->SetColors(std::span<const Color32>(colours));
    std::vector<Ref<Material>> materials;
    // Layers without triangles get no submesh, so the number of materials so far is the number of
    // the next submesh. If only layers 0 and 4 are filled, they become submeshes 0 and 1. The
    // triangles have to be set before the material is added, or the two lists would be off by one.
    for (size_t layer = 0; layer < section.indices.size(); layer++) {
        if (section.indices[layer].empty()) continue;
        mesh->SetTriangles(section.indices[layer], static_cast<int>(materials.size()));
        // Leaves are see-through near the player.
        materials.push_back(layers[layer == 9 ? 0 : layer]);
    }
    auto renderer = SceneObject::Create("section")->AddComponent<MeshRenderer>();
    renderer->GetTransform().SetPosition(corner);
    renderer->SetMesh(mesh);
    renderer->SetMaterials(materials);
}

void Draw(const Wish& wish) {
    Tests::GeneratedWorld world(wish.seed);
    Tests::TestColumns columns(wish.side);
    // The lowest corner of the square, on a column border also for negative places. With x = 5 and
    // 12 columns it runs from -96 to 95.
    int left = (wish.x & ~15) - wish.side / 2 * 16, back = (wish.z & ~15) - wish.side / 2 * 16, size = wish.side * 16;
    for (int x = 0; x < size; x++) {
        for (int z = 0; z < size; z++) {
            const auto& column = world.ColumnAt(left + x, back + z);
            // The copy counts from 0, while the world's columns are asked with world coordinates.
            // As the corner is a multiple of 16, the low four bits give the place within a column.
            for (int y = 0; y < 128; y++) columns.At(x, y, z) = column.At(x & 15, y, z & 15);
        }
    }
    // Needs the blocks of the whole square in place, since light crosses column borders, and has
    // to be done before the first section is meshed.
    columns.SpreadLight(BlockMap::config().data());
    Tests::MeshTables tables{BlockMap::config().data(), BlockMap::face_config().data(), TileMap::tile_coords().data(),
                             TileMap::remap_table().data()};
    std::vector<Ref<Material>> layers;
    // Keeps the order of Layers, because Show picks a material by its layer's number.
    for (const char* name : Layers) layers.push_back(Assets::Load<Material>(std::string("Materials/Blocks/") + name));
    for (int x = 0; x < wish.side; x++) {
        for (int z = 0; z < wish.side; z++) {
            // Eight sections of 16 make up the height of 128.
            for (int section = 0; section < 8; section++) {
                Show(Tests::BlockMesh::Make(columns.Request(tables, x, z, section)), layers,
                     {static_cast<float>(left + x * 16), static_cast<float>(section * 16), static_cast<float>(back + z * 16)});
            }
        }
    }
    auto camera = SceneObject::Create("camera")->AddComponent<Camera>();
    // Over low ground, such as the bottom of a sea, the camera's height counts from 62.
    float ground = static_cast<float>(std::max(world.HeightAt(wish.x, wish.z), 62));
    camera->GetTransform().SetPosition({static_cast<float>(wish.x), ground + wish.height, static_cast<float>(wish.z)});
    camera->GetTransform().SetEulerAngles({wish.pitch, wish.yaw, 0});
    camera->SetFieldOfView(70);
    Color day{162 / 255.0f, 195 / 255.0f, 206 / 255.0f}, night{0, 21 / 255.0f, 45 / 255.0f};
    // The background and the light on the blocks follow the same number, so that sky and land
    // match.
    camera->SetBackground(Lerp(night, day, wish.sky));
    Shader::SetGlobalFloat("_GlobalSkyLight", wish.sky);
    float end = static_cast<float>(wish.side / 2 * 16);
    // The fog takes squared distances. With 12 columns it begins at 80 blocks and is full at 96,
    // where the drawn land ends, and it has the background's colour, so that the edge can't be
    // seen.
    Graphics::Fog() = {true, camera->Background(), (end - 16) * (end - 16), end * end};
    Step(0);
    SaveScreenshot(wish.file);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts("worldview SEED PICTURE.png [--at X Z] [--look HEIGHT YAW PITCH] [--sky 0-1] [--size COLUMNS]");
        return 2;
    }
    Wish wish;
    wish.seed = std::atoll(arguments[1]);
    wish.file = arguments[2];
    // Moves on to the next argument and reads it. If there is none it gives 0 and stays where it
    // is, so the loop ends properly.
    auto number = [&](int& i) { return i + 1 < count ? static_cast<float>(std::atof(arguments[++i])) : 0; };
    for (int i = 3; i < count; i++) {
        std::string option = arguments[i];
        if (option == "--at") {
            wish.x = static_cast<int>(number(i));
            wish.z = static_cast<int>(number(i));
        } else if (option == "--look") {
            wish.height = number(i);
            wish.yaw = number(i);
            wish.pitch = number(i);
        } else if (option == "--sky") {
            wish.sky = number(i);
        } else if (option == "--size") {
            // The work grows with the square of this: 40 columns a side are 1600 columns of 8
            // sections each.
            wish.side = Clamp(static_cast<int>(number(i)), 1, 40);
        }
    }
    Options options;
    options.mode = RunMode::Offscreen;
    options.width = 1280;
    options.height = 720;
    options.assets = SOURCE_ASSETS;
    options.data = std::filesystem::temp_directory_path() / "worldview";
    // Has to come before Draw, which loads materials and makes objects. What Draw holds is let go
    // when it returns, before the engine stops.
    Start(options);
    Draw(wish);
    Stop();
}
