/*
 * Offers two commands around a world of a fixed seed: RunCheck compares its land with the kept
 * copies, and RunSave writes new ones. Both create the world and load the land before they call
 * Check or Save, which read what is loaded.
 */
#include "tools/checks/TerrainChecks.h"

#include <cstdio>
#include <filesystem>

#include "tools/checks/GeneratorTester.h"
#include "tools/checks/LiquidChecker.h"
#include "tools/commands/ToolWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr Vector2i CheckedColumns[] = {{0, 0}, {-16, -16}};
constexpr ItemId CheckedLiquids[] = {ItemId::Flowing_Water, ItemId::Flowing_Lava};
// Spans x and z from -16 to 15, the four columns that LiquidChecker reads.
constexpr Vector3i Corner{-16, 0, -16}, FarCorner{15, 0, 15};

}  // namespace

bool TerrainChecks::Check() {
    bool isSame = true;
    // The &= calls the check even after a failure, so one run logs the differences of all columns
    // and liquids.
    for (const Vector2i column : CheckedColumns) isSame &= GeneratorTester::CheckChunk(column);
    for (const ItemId liquid : CheckedLiquids) isSame &= LiquidChecker::CheckLiquid(liquid);
    return isSame;
}

void TerrainChecks::Save(const std::string& folder) {
    std::filesystem::create_directories(folder);
    for (const Vector2i column : CheckedColumns)
        if (!GeneratorTester::SaveChunk(column, folder)) throw std::runtime_error("A column is missing");
    for (const ItemId liquid : CheckedLiquids) LiquidChecker::SaveLiquidBlocks(liquid, folder);
}

void TerrainChecks::RunCheck(const std::vector<std::string>&) {
    const ToolWorld world(ToolWorld::Seed{Seed});
    world.LoadAround(Corner, FarCorner);
    if (!Check()) throw std::runtime_error("The terrain has changed");
    std::puts("The terrain is what it was");
}

void TerrainChecks::RunSave(const std::vector<std::string>& arguments) {
    const std::string& folder = arguments[0];
    // Refuses a folder that exists, so earlier copies are not overwritten.
    if (std::filesystem::exists(folder)) throw std::runtime_error(folder + " is there already");
    const ToolWorld world(ToolWorld::Seed{Seed});
    world.LoadAround(Corner, FarCorner);
    Save(folder);
    std::printf("%s holds the land around the origin of the world %lld\n", folder.c_str(),
                static_cast<long long>(Seed));
}

}  // namespace Vantor::Cubora
