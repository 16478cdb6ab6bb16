#include "tools/converter/WorldRepacker.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "engine/platform/Folders.h"
#include "network/sharing/packs/PackController.h"
#include "tools/converter/ConverterServiceLocator.h"
#include "world/generation/WorldHelper.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

struct KnownPack {
    std::string_view Name;
    Vector3i Spawn;
};

constexpr KnownPack KnownPacks[] = {
    {"pack-40", {4, 70, 3}},        {"pack-46", {-479, 6, 92}},  {"pack-45", {987, 11, -60}},
    {"pack-44", {-45, 81, 88}},     {"pack-41", {705, 6, 106}},  {"pack-48", {10, 65, 0}},
    {"pack-49", {128, 60, -107}},   {"pack-42", {455, 4, -9}},   {"pack-47", {1, 107, 10}},
    {"pak-beta4", {155, 57, -225}}, {"pak-21", {42, 64, 63}},    {"pak-22", {-1, 28, 66}},
    {"pak-23", {8, 34, -199}},      {"pak-24", {-89, 89, 89}},   {"pak-25_rev2", {-118, 77, -879}},
    {"pak-26", {35, 27, 12}},       {"pak-27", {854, 23, -178}}, {"pak-28", {-202, 112, 617}},
    {"pak-29", {6, 98, 0}},         {"pack-51", {923, 85, 71}},  {"pak-31", {12, 88, 11}},
    {"pak-32", {-8, 95, -134}},     {"pak-33", {4, 73, 8}},      {"pak-34", {-282, 38, -95}},
    {"pak-35", {12, 67, 14}},       {"pak-36", {8, 51, 2}},
};

Vector3i SpawnOf(const std::string& pack) {
    const auto known = std::ranges::find(KnownPacks, pack, &KnownPack::Name);
    if (known == std::end(KnownPacks)) throw std::invalid_argument("No place to begin is known for " + pack);
    return known->Spawn;
}

// A world among the others for as long as it is worked on.
struct TemporaryWorld {
    const int Id = WorldHelper::DrawFreeWorldId();
    const fs::path Folder = PathHelper::WorldPath("", Id);
    ~TemporaryWorld() {
        std::error_code ignored;
        fs::remove_all(Folder, ignored);
    }
};

}  // namespace

void WorldRepacker::Convert(const fs::path& pack, const fs::path& result) {
    const Vector3i spawn = SpawnOf(pack.filename());
    if (fs::exists(result)) throw std::runtime_error("It is there already: " + result.string());

    ConverterServiceLocator locator;
    PackControllerWorld packs;
    packs.Init(&locator);
    const TemporaryWorld temporary;
    packs.PackControllerBase::Unpack(pack, true, [&](const std::string& volume, const std::string& file) {
        const bool isFurniture = volume.starts_with(PackControllerWorld::FurnitureVolume);
        return (isFurniture ? temporary.Folder / PathHelper::FurnitureSavePath : temporary.Folder) / file;
    });

    GameData game;
    ISaveManager& saves = *locator.SaveManager();
    saves.DeserializeWorld("", temporary.Id, game, false);
    game.WorldData.WorldId = temporary.Id;
    game.WorldData.WorldName = PathHelper::GetComplexDirName(game.WorldData.WorldName, temporary.Id);
    game.WorldData.WorldSpawnPosition = spawn;
    game.ClearPlayers();
    saves.SerializeWorld(game);
    if (saves.Files().UnwrittenCount() > 0) throw std::runtime_error("The disk doesn't take the world");
    packs.Pack(game, false, false);

    const fs::path made = packs.GetPakDirectoryPath(game, false);
    for (const std::string& name : Engine::Folders::List(pack))
        if (name.ends_with(".png")) fs::copy_file(pack / name, made / name, fs::copy_options::skip_existing);
    fs::create_directories(result.parent_path());
    const fs::path arriving = result.string() + ".new";
    fs::copy(made, arriving);
    fs::rename(arriving, result);
}

void WorldRepacker::Run(const std::vector<std::string>& arguments) {
    const fs::path packs = arguments[0], results = arguments[1];
    for (const std::string& name : Engine::Folders::List(packs)) {
        if (!fs::is_directory(packs / name)) continue;
        Convert(packs / name, results / name);
        std::printf("%s\n", (results / name).c_str());
    }
    std::printf("Convertation ended :)\n");
}

}  // namespace Vantor::Cubora
