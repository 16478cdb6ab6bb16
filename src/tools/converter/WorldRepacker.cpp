/*
 * Makes new packs out of old ones. Run goes through the folders of packs and calls Convert for
 * each, carrying on after a failure. Convert checks the pack, unpacks it into a world folder of
 * its own, changes and saves the world's record there, and packs that world again. The new pack is
 * then copied next to its destination and renamed. Both the unpacked world and the unfinished copy
 * are TemporaryFolders, so they go away on failure as well.
 */
#include "tools/converter/WorldRepacker.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "network/sharing/packs/PackController.h"
#include "network/sharing/packs/PackVolumes.h"
#include "shared/types/Guid.h"
#include "tools/commands/ToolCommands.h"
#include "tools/converter/ConverterServiceLocator.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

struct KnownPack {
    std::string_view Name;
    Vector3i Spawn;
};

// The names are compared whole with that of the pack's folder, so a renamed folder isn't found.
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

// Unpacking takes damaged files as they are, and packing would then vouch for them.
void ExpectSound(const fs::path& pack) {
    for (const std::string& name : Engine::Folders::List(pack)) {
        if (!name.ends_with(".pak")) continue;
        // Each volume is read as a pair: "a.pak" needs an "a.map" beside it.
        const std::vector<uint8_t> map = SafeFile::Read((pack / name).replace_extension(".map")),
                                   pak = SafeFile::Read(pack / name);
        for (const PackVolumes::Entry& entry : PackVolumes::ReadEntries(map, pak))
            if (!entry.IsSound()) throw std::runtime_error("The file " + entry.Name + " is damaged");
    }
}

// Is there for as long as it is worked on.
struct TemporaryFolder {
    const fs::path Path;
    ~TemporaryFolder() {
        // With an error code remove_all doesn't throw, which would end the program if it happened
        // in a destructor. A path that is already gone is no error to it.
        std::error_code ignored;
        fs::remove_all(Path, ignored);
    }
};

}  // namespace

void WorldRepacker::Convert(const fs::path& pack, const fs::path& result) {
    // The checks come before anything is unpacked, the cheapest first.
    const Vector3i spawn = SpawnOf(pack.filename());
    ToolCommands::ExpectNothingAt(result);
    ExpectSound(pack);

    ConverterServiceLocator locator;
    PackControllerWorld packs;
    packs.Init(&locator);
    const int worldId = WorldHelper::DrawFreeWorldId();
    const TemporaryFolder world{PathHelper::WorldPath("", worldId)};
    // The callback decides where each file goes: those of furniture volumes into the world's
    // furniture folder, the others directly into the world's folder.
    packs.PackControllerBase::Unpack(pack, true, [&](const std::string& volume, const std::string& file) {
        const bool isFurniture = volume.starts_with(PackControllerWorld::FurnitureVolume);
        return (isFurniture ? world.Path / PathHelper::FurnitureSavePath : world.Path) / file;
    });

    GameData game;
    ISaveManager& saves = *locator.SaveManager();
    saves.DeserializeWorld("", worldId, game, false);
    // The record still has the values from the pack. It gets the number drawn above, also as part
    // of its name, before it is saved.
    game.WorldData.WorldId = worldId;
    game.WorldData.WorldName = PathHelper::GetComplexDirName(game.WorldData.WorldName, worldId);
    game.WorldData.WorldSpawnPosition = spawn;
    game.ClearPlayers();
    saves.SerializeWorld(game);
    // This has to stand before Pack, or a world that is only partly on the disk could become a
    // pack.
    if (saves.Files().UnwrittenCount() > 0) throw std::runtime_error("The disk doesn't take the world");
    packs.Pack(game, false, false);

    const fs::path made = packs.GetPakDirectoryPath(game, false);
    // Pictures are taken over from the old pack, but one that the new pack already has under that
    // name stays.
    for (const std::string& name : Engine::Folders::List(pack))
        if (name.ends_with(".png")) fs::copy_file(pack / name, made / name, fs::copy_options::skip_existing);
    fs::create_directories(result.parent_path());
    // The copy lies in the same folder as the result, so the rename stays within one file system
    // and the result is either whole or not there. For "pack-40" it is "pack-40." and a new Guid.
    const TemporaryFolder arriving{result.string() + "." + Guid::NewGuid().ToString()};
    // Without the recursive option only the files directly in the folder are copied, not those in
    // subfolders.
    fs::copy(made, arriving.Path);
    fs::rename(arriving.Path, result);
}

void WorldRepacker::Run(const std::vector<std::string>& arguments) {
    const fs::path packs = arguments[0], results = arguments[1];
    if (!fs::is_directory(packs)) throw std::invalid_argument("There is no such folder: " + packs.string());
    int found = 0, leftOut = 0;
    for (const std::string& name : Engine::Folders::List(packs)) {
        if (!fs::is_directory(packs / name)) continue;
        // Counted before the look at the results, so that a repeated run with nothing left to do
        // isn't taken for an empty folder.
        found++;
        if (fs::exists(results / name)) {
            std::printf("%s was there already\n", (results / name).c_str());
            continue;
        }
        try {
            Convert(packs / name, results / name);
            std::printf("%s\n", (results / name).c_str());
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", name.c_str(), error.what());
            leftOut++;
        }
    }
    if (found == 0) throw std::invalid_argument("There are no folders of packs in " + packs.string());
    // Thrown only after each pack had its turn. A later run tries just the failed ones again,
    // since finished results are skipped.
    if (leftOut > 0) throw std::runtime_error("Packs that had to be left out: " + std::to_string(leftOut));
    std::printf("Convertation ended :)\n");
}

}  // namespace Vantor::Cubora
