/*
 * Lists the saved worlds and the blueprints of this device. Worlds are read through GameDatas,
 * which renews the shared list only when it has been marked stale; its callers hold _lockGameData
 * and hand out filtered copies of the list. Blueprints aren't cached: each request goes through
 * the folders again and tells the player's own from downloaded ones by the form of the folder's
 * name. A blueprint that can't be read is logged and left out, so it doesn't stop the others.
 */
#include "world/persistence/DataCache.h"

#include <filesystem>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "common/Utils.h"
#include "common/WholeNumber.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/tasks/TaskErrors.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

// --- Worlds

const DataCache::Worlds& DataCache::GameDatas() {
    // Call it with _lockGameData held. The flag is cleared after the reading, since reading a
    // world can set it again; cleared before, the list would be read anew on each request. If the
    // reading throws, the flag stays set and the next request tries again.
    if (_invalidGameDataCache) _gameDatas = WorldHelper::GetSavedWorldsFromFS(*_container, &_damaged);
    _invalidGameDataCache = false;
    return _gameDatas;
}

DataCache::Worlds DataCache::GetGameDatas() {
    return GetGameDatas([](const GameData&) { return true; });
}

DataCache::Worlds DataCache::GetGameDatas(const std::function<bool(const GameData&)>& filter) {
    std::lock_guard lock(_lockGameData);
    // A copy of the list, so that erasing leaves the cache whole. The records are shared, so a
    // change to one shows up for all holders. The filter runs under the lock.
    Worlds worlds = GameDatas();
    std::erase_if(worlds, [&](const auto& game) { return !Rules::KeepsWorld(*game) || !filter(*game); });
    return worlds;
}

// At least one of `survival` and `creative` must be set, or nothing passes. `pregenerated` picks
// one side or the other, never both.
DataCache::Worlds DataCache::GetGameDatas(WorldKinds kinds) {
    return GetGameDatas([kinds](const GameData& game) {
        const WorldData& world = game.WorldData;
        if (world.SharedInfo.IsBenchmark || world.SharedInfo.IsShared() != kinds.pregenerated) return false;
        if (Utils::IsMinigameWorld(world.MultiplayerType)) return false;
        return (kinds.creative && world.GameType == GameType::Creative) ||
               (kinds.survival && world.GameType == GameType::Survival);
    });
}

bool DataCache::FindNewlyDamagedWorlds() {
    std::lock_guard lock(_lockGameData);
    // Called only to bring _damaged up to date.
    GameDatas();
    const size_t known = _knownDamaged.size();
    // The set ignores folders it has and never shrinks. With two known and three damaged it grows
    // from 2 to 3 and the answer is true; the same call again finds 3 and 3, so false.
    _knownDamaged.insert(_damaged.begin(), _damaged.end());
    return _knownDamaged.size() > known;
}

void DataCache::InvalidateAllCache() {
    std::lock_guard lock(_lockGameData);
    _invalidGameDataCache = true;
}

// --- Blueprints

// As a Guid writes itself.
static bool IsCanonicalGuid(std::string_view text) {
    // Each x stands for a lower-case hex digit. Names of another length or with capital letters
    // fail.
    constexpr std::string_view Form = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx", Digits = "0123456789abcdef";
    return std::ranges::equal(text, Form, [&](char given, char wanted) {
        return wanted == '-' ? given == '-' : Digits.find(given) != Digits.npos;
    });
}

std::map<std::string, std::shared_ptr<Blueprint>> DataCache::GetBlueprints(bool local,
                                                                           std::vector<std::string>* unreadable) {
    std::lock_guard lock(Blueprint::SerializationLock);
    std::map<std::string, std::shared_ptr<Blueprint>> blueprints;
    for (const auto& [name, path] : BlueprintHelper::GetBlueprintsPathes(false)) {
        // Own blueprints have a Guid as folder name, downloaded ones a whole number; other folders
        // are skipped without a warning.
        if (local ? !IsCanonicalGuid(name) : !ParseWholeNumber(name)) continue;
        try {
            auto blueprint = std::make_shared<Blueprint>(path, Blueprint::Reading{});
            // Listing can write to disk: an own blueprint still marked as shared is reset and
            // saved. It is listed only afterwards, so a failed save puts it among the unreadable
            // ones.
            if (local && blueprint->SharedInfo.SharingType != SharedWorldSortType::None) {
                blueprint->SharedInfo.SharingType = SharedWorldSortType::None;
                blueprint->Serialize(false);
            }
            blueprints[name] = std::move(blueprint);
        } catch (const std::exception& error) {
            DebugVantor::LogWarning("The blueprint at " + path + " isn't listed: " + error.what());
            if (unreadable) unreadable->push_back(path);
        }
    }
    return blueprints;
}

std::shared_ptr<Blueprint> DataCache::GetLocalBlueprintById(const std::string& id) {
    // For an unknown id the brackets add a null entry to the temporary map, and that null is
    // returned.
    return GetBlueprints(true)[id];
}

std::shared_ptr<Blueprint> DataCache::GetCachedBlueprintById(const std::string& id) {
    for (const auto& [name, path] : BlueprintHelper::GetBlueprintsPathes(true)) {
        std::optional<int32_t> number = ParseWholeNumber(name);
        // Compares the number as text, so an id with leading zeros, such as "007", matches no
        // folder.
        if (!number || std::to_string(*number) != id) continue;
        try {
            return std::make_shared<Blueprint>(path, Blueprint::Reading{.caching = true});
        } catch (const std::exception& error) {
            DebugVantor::LogException();
            // Out of the way, so that it is fetched anew.
            if (!SafeFile::IsErrorOfSystem(error))
                LogErrorsOf([&] { std::filesystem::rename(path, SafeFile::AsidePath(path)); });
            return nullptr;
        }
    }
    return nullptr;
}

}  // namespace Vantor::Cubora
