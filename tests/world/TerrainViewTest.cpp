/*
 * Copies a square of 15 by 15 chunks of generated terrain into test columns, lights it, turns it
 * into meshes and saves a picture of them. The order matters: light needs all blocks in place, and
 * the meshes need the light. Nothing is compared, so the picture itself is the result.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "support/GameTables.h"
#include "support/GeneratedWorld.h"
#include "support/MeshPicture.h"
#include "world/tables/BlockMap.h"

// The generated world as the game's mesher draws it, to look at:
// PICTURES=folder VIEW="seed x z height yaw pitch [upper|under|nether|flat [name]]" test_world
// --gtest_filter='TerrainView*' `height` counts from the ground, except under it and in the Nether. Without VIEW a few
// places are drawn.

using namespace Vantor::Cubora;
using namespace Tests;

namespace {

struct View {
    std::string name;
    int64_t seed = 1;
    int x = 0, z = 0;
    float height = 10, yaw = 0, pitch = 10;
    GeneratedWorld::Dimension dimension = GeneratedWorld::Upper;
    bool isFlat = false, isUnder = false;
};

void Draw(const View& view) {
    constexpr int Side = 15;
    const MeshTables tables = GameTables();
    GeneratedWorld world(view.seed, view.dimension, view.isFlat);
    // Most of the square lies before the camera.
    const float ahead = 80;
    const float turn = view.yaw * 3.14159265f / 180;
    // The square is 240 blocks wide and its middle lies 80 ahead of the camera. & ~15 rounds down
    // to a chunk border, below zero too: for the village x is 60 + 56 - 120 = -4, which becomes
    // -16.
    const int x0 = (view.x + int(ahead * std::sin(turn)) - 8 * Side) & ~15;
    const int z0 = (view.z + int(ahead * std::cos(turn)) - 8 * Side) & ~15;
    TestColumns columns(Side);
    for (int x = 0; x < 16 * Side; x++)
        for (int z = 0; z < 16 * Side; z++)
            for (int y = 0; y < 128; y++) columns.At(x, y, z) = world.At(x0 + x, y, z0 + z);
    columns.SpreadLight(BlockMap::config().data());

    const bool isNether = view.dimension == GeneratedWorld::Nether, isEnclosed = isNether || view.isUnder;
    // In enclosed places the height is absolute, elsewhere it is added to the ground's. The loop
    // then lifts an enclosed camera until it is in air, and gives up at 120.
    float y = view.height + (isEnclosed ? 0 : float(world.HeightAt(view.x, view.z)));
    while (isEnclosed && y < 120 && world.IdAt(view.x, int(y), view.z) != ItemId::Air) y++;
    const MeshPicture::Camera camera{
        {float(view.x - x0) + 0.5f, y + (isEnclosed ? 0.7f : 1.6f), float(view.z - z0) + 0.5f},
        view.yaw,
        view.pitch,
        70};
    MeshPicture picture(1280, 720, isNether ? Engine::Color32{60, 14, 10, 255} : Engine::Color32{150, 190, 235, 255});
    // Far columns first, so that water shows what lies behind it.
    std::vector<std::pair<float, std::pair<int, int>>> order;
    for (int x = 0; x < Side; x++)
        for (int z = 0; z < Side; z++) {
            const float dx = float(16 * x + 8) - camera.eye.x, dz = float(16 * z + 8) - camera.eye.z;
            // Negated, so that the ascending sort puts the farthest column first. Squares sort
            // just as the distances would.
            order.push_back({-(dx * dx + dz * dz), {x, z}});
        }
    std::sort(order.begin(), order.end());
    for (const auto& [distance, at] : order)
        for (int section = 0; section < 8; section++)
            picture.Draw(BlockMesh::Make(columns.Request(tables, at.first, at.second, section)),
                         {float(16 * at.first), float(16 * section), float(16 * at.second)}, camera);
    picture.Save(view.name);
}

}  // namespace

TEST(TerrainView, Draw) {
    if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
    if (const char* text = std::getenv("VIEW")) {
        View view{.name = "view"};
        std::string kind;
        // Where the text ends early, the remaining fields keep their values: "6 10 20" leaves the
        // height at 10 and the name at "view".
        std::istringstream(text) >> view.seed >> view.x >> view.z >> view.height >> view.yaw >> view.pitch >> kind >>
            view.name;
        view.isFlat = kind == "flat";
        view.isUnder = kind == "under";
        if (kind == "nether") view.dimension = GeneratedWorld::Nether;
        return Draw(view);
    }
    Draw({.name = "village", .seed = 1, .x = 60, .z = 90, .height = 20, .yaw = 45, .pitch = 22});
    Draw({.name = "valley", .seed = 6, .x = -200, .z = 250, .height = 25, .yaw = 100});
    Draw({.name = "nether",
          .seed = 2,
          .x = 40,
          .z = -200,
          .height = 50,
          .yaw = 90,
          .dimension = GeneratedWorld::Nether});
}
