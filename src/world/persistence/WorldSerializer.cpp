#include "world/persistence/WorldSerializer.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "ui/menu/DataCache.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/WorldRecord.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

constexpr int WithOwnFurniture = 4;  // the version of the record that brought it

void LogFailureOf(const char* message, auto write) {
    try {
        write();
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string(message) + error.what());
    }
}

// Either copy may have missed the last save.
std::array<std::string, 2> NewerCopyFirst(const fs::path& folder, const SaveStore& files) {
    std::string primary = folder / WorldSerializer::PRIMARY, secondary = folder / WorldSerializer::SECONDARY;
    std::error_code missing;  // counts as the oldest
    if (files.IsUnwritten(primary) || fs::last_write_time(secondary, missing) < fs::last_write_time(primary, missing))
        return {primary, secondary};
    return {secondary, primary};
}

// What the two copies in a folder are good for.
struct Copies {
    std::vector<uint8_t> record;       // complete, also where it had to be made of a damaged copy
    std::vector<std::string> damaged;  // their paths
};

Copies Examine(const fs::path& folder, const SaveStore& files, IServiceLocator& container) {
    Copies copies;
    int32_t longestRest = 0;
    for (const std::string& path : NewerCopyFirst(folder, files)) {
        if (!files.IsUnwritten(path) && !fs::exists(path)) continue;
        std::vector<uint8_t> bytes;
        if (!LogErrorsOf([&] { bytes = files.Read(path); })) continue;
        GameData game;
        WorldRecord::Reading reading = WorldRecord::Read(bytes, game, container);
        if (reading.IsWhole) return {std::move(bytes), std::move(copies.damaged)};
        copies.damaged.push_back(path);
        if (!reading.HasSeed || reading.Length <= longestRest) continue;
        longestRest = reading.Length;
        copies.record = WorldRecord::Write(game, container);
    }
    if (copies.record.empty()) throw std::runtime_error("There is no readable record in " + folder.string());
    return copies;
}

}  // namespace

void WorldSerializer::Serialize(GameData& gameData) {
    const WorldData& world = gameData.WorldData;
    auto pathOf = [&](const char* name) { return PathHelper::WorldFilePath(name, world.WorldName, world.WorldId); };
    {
        std::lock_guard lock(_lock);
        std::vector<uint8_t> record;
        if (!LogErrorsOf([&] { record = WorldRecord::Write(gameData, _container); })) return;
        if (PathHelper::WorldExists(world.WorldName, world.WorldId))
            LogFailureOf("Cant save secondary", [&] { SafeFile::Write(pathOf(SECONDARY), record); });
        LogFailureOf("Cant save primary", [&] { _files->Write(pathOf(PRIMARY), std::move(record)); });
    }
    InvalidateWorldList();
}

void WorldSerializer::Deserialize(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS) {
    if (!DeserializeNbt(worldName, worldId, gameData, worldNameFromFS))
        DeserializeBinary(worldName, worldId, gameData, worldNameFromFS);
}

void WorldSerializer::DeserializeBinary(const std::string& worldName, int worldId, GameData& gameData,
                                        bool worldNameFromFS) {
    Deserialize(ReadBinaryGameData(worldName, worldId, worldNameFromFS), gameData);
}

bool WorldSerializer::Deserialize(std::span<const uint8_t> data, GameData& gameData) {
    bool isWhole = WorldRecord::Read(data, gameData, _container).IsWhole;
    const WorldData& world = gameData.WorldData;
    if (isWhole && world.DataVersion < WithOwnFurniture)
        LogErrorsOf([&] { UpdateFurniture(world.WorldName, world.WorldId); });
    InvalidateWorldList();
    return isWhole;
}

std::vector<uint8_t> WorldSerializer::ReadBinaryGameData(const std::string& worldName, int worldId,
                                                         bool worldNameFromFS) {
    std::lock_guard lock(_lock);
    Copies copies = Examine(PathHelper::WorldPath(worldName, worldId, worldNameFromFS), *_files, _container);
    // The next save would write over them. Each stays in its place until both its copy and its successor are written.
    for (const std::string& path : copies.damaged)
        LogErrorsOf([&] {
            _files->CopyAside(path, _files->Read(path));
            SafeFile::Write(path, copies.record);
        });
    return std::move(copies.record);
}

void WorldSerializer::UpdateFurniture(const std::string& worldName, int worldId) {
    fs::path own = PathHelper::GetFurnitureSavePath(worldName, worldId),
             shared = PathHelper::GetSharedFurnitureSavePath();
    if (fs::exists(own) || !fs::exists(shared)) return;
    PathHelper::CopyDirectory(shared, own, true, false);
}

// Never under the lock: the list holds its own while it reads worlds.
void WorldSerializer::InvalidateWorldList() const {
    if (DataCache* cache = _container.DataCache()) cache->InvalidateAllCache();
}

}  // namespace Vantor::Cubora
