/*
 * Moves data left by earlier versions into the form the running one expects. The constructor
 * starts three steps: the purchase import answers through network callbacks, the multiplayer
 * worlds are handled in a queued task, and the old caches are removed before the constructor
 * returns. Each step first reads its own mark in PrefsManager, a flag or a version compared by
 * IsBelow, and returns early if the work is recorded there.
 */
#include "start/UpgradeController.h"

#include <fmt/format.h>

#include <charconv>
#include <filesystem>
#include <regex>

#include "blueprints/BlueprintHelper.h"
#include "common/PathHelper.h"
#include "engine/platform/Preferences.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "network/webapi/RestApiClient.h"
#include "shared/util/Utils.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

UpgradeController::UpgradeController(IServiceLocator* container) : _container(container) {
    FixBlueprintPurchases();
    ThreadProcessor::Instance().AddTask([this] { FixMultiplayerWorlds(); });
    DeleteCaches430();
}

// Splits at the dots and drops zeros at the end, so "4.3" and "4.3.0" both give {4, 3}. In
// "4.10.0" the parts start at 0, 2 and 5 and read 4, 10 and 0, which leaves {4, 10}. An empty text
// gives an empty list, which is below any list with a number in it.
static std::vector<int> NumbersOf(const std::string& version) {
    std::vector<int> numbers;
    for (size_t start = 0; start <= version.size();) {
        size_t dot = std::min(version.find('.', start), version.size());
        int number = 0;  // also for what isn't one
        std::from_chars(version.data() + start, version.data() + dot, number);
        numbers.push_back(number);
        start = dot + 1;
    }
    while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
    return numbers;
}

bool UpgradeController::IsBelow(const std::string& version, const std::string& other) {
    return NumbersOf(version) < NumbersOf(other);
}

void UpgradeController::UpgradeBlueprints() {
    for (bool cached : {true, false}) BlueprintHelper::GetSavedBlueprintsFromFS(false, cached, {}, false);
}

// --- Blueprints that were bought on the device alone

static std::string PurchaseKey(int64_t id) {
    return fmt::format("Blueprints._{}.Purchased", id);
}

void UpgradeController::FixBlueprintPurchases() {
    // Only the success callback in ImportPurchases sets this flag, so after a failure the next
    // start asks the server again.
    if (PrefsManager::I().BlueprintPurchasesImported.Get()) return;
    auto failed = [](int code) {
        DebugVantor::LogDebugError(
            fmt::format("Blueprints purchases import onto the server failed: errorCode={}", code));
    };
    auto arrived = [](int, const AllBlueprintsIdsViewModel& all) { ImportPurchases(all.Ids); };
    RestApiClient::Instance().RequestAllBlueprintsIds(arrived, failed, false);
}

void UpgradeController::ImportPurchases(const std::vector<int64_t>& ids) {
    std::vector<int64_t> owned;
    for (int64_t id : ids) {
        if (Engine::Preferences::GetInt(PurchaseKey(id)) == 1) owned.push_back(id);
    }
    if (owned.empty()) return DebugVantor::Log("Nothing to synchronize.");

    // The callback keeps its own copy of the ids, as the local list is gone once this method
    // returns. The marks on the device are deleted only here, so a failed request leaves them for
    // the next attempt.
    auto stored = [owned](int, const CoinsViewModel&) {
        for (int64_t id : owned) Engine::Preferences::Delete(PurchaseKey(id));
        DebugVantor::Log("All purchases was successfully synchronized.");
        PrefsManager::I().BlueprintPurchasesImported.Set(true);
    };
    auto failed = [](int code, const ErrorViewModel& reason) {
        DebugVantor::LogDebugError(fmt::format(
            "Blueprints purchases import onto the server failed: errorCode2={} reason='{}'", code, reason.ToString()));
    };
    RestApiClient::Instance().StoreBlueprints({owned}, stored, failed);
}

// --- Files of versions before 4.3.0

void UpgradeController::DeleteCaches430() {
    constexpr const char* Version = "4.3.0";
    auto& removed = PrefsManager::I().CacheRemoved;
    if (!IsBelow(removed.Get(), Version)) return;
    std::error_code error;
    fs::remove(PathHelper::GetPregeneratedWorldCachePath(), error);
    fs::remove(PathHelper::GetPregeneratedBlueprintsCachePath(), error);
    fs::remove_all(PathHelper::GetAssetBundlesCacheSavePath(), error);
    removed.Set(Version);
}

// --- Multiplayer worlds that older versions downloaded as a whole

// Worlds that came with the game have small ids.
static bool IsPregenerated(const GameData& world) {
    // The whole id has to be a number: "57" passes, while "57a" stops before the end, "1000" is
    // too large and an empty id yields an error code.
    const ClientSharedWorldInfo& info = world.WorldData.SharedInfo;
    const char* end = info.UniqeId.data() + info.UniqeId.size();
    int64_t id = 0;
    auto read = std::from_chars(info.UniqeId.data(), end, id);
    return info.IsDownloaded && read.ec == std::errc() && read.ptr == end && id < 1000;
}

static fs::path FolderOf(const GameData& world) {
    return PathHelper::WorldPath(world.WorldData.WorldName, world.WorldData.WorldId);
}

// Finds names such as "c.4.-2.mult.scs" or "cn.0.3.mult.lcf", but not a plain "c.4.-2.scs". A
// folder that can't be opened gives an empty list. The paths are gathered first, so nothing is
// deleted during the directory walk.
static std::vector<fs::path> MultiplayerFiles(const GameData& world) {
    static const std::regex name(R"(cn?\.-?\d+\.-?\d+\.mult\.(scs|lcf))");
    std::vector<fs::path> files;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(FolderOf(world), error)) {
        if (std::regex_match(entry.path().filename().string(), name)) files.push_back(entry.path());
    }
    return files;
}

// The chunk was saved after it had been downloaded.
static bool WasPlayed(const fs::path& multiplayerFile) {
    std::error_code error;
    // The first call strips the last ending, the second swaps ".mult" for the new one:
    // "c.4.-2.mult.lcf" becomes "c.4.-2.scs", and legacy is then "c.4.-2.lcf".
    fs::path chunk = fs::path(multiplayerFile).replace_extension().replace_extension(".scs");
    fs::path legacy = fs::path(chunk).replace_extension(".lcf");
    if (fs::exists(chunk, error)) {
        fs::remove(legacy, error);
    } else {
        chunk = legacy;
    }
    return fs::exists(chunk, error) && fs::last_write_time(chunk) > fs::last_write_time(multiplayerFile);
}

static bool Delete(const GameData& world) {
    std::error_code error;
    fs::remove_all(FolderOf(world), error);
    if (error) {
        DebugVantor::LogError("Could not delete old pregenerated world on 430 convertation! Message: " +
                              error.message());
    }
    return !error;
}

static bool KeepOrDelete(GameData& world, ISaveManager& saveManager) {
    std::vector<fs::path> files = MultiplayerFiles(world);
    if (files.empty()) return true;
    bool played = false;
    // The |= calls WasPlayed for every file even after one said yes, since each call also removes
    // a .lcf that has a .scs beside it. One played chunk is enough to keep the world.
    for (const fs::path& file : files) played |= WasPlayed(file);
    if (!played) return Delete(world);
    // The new type is saved before the .mult files go. In the other order, a stop in between would
    // leave no files to find, and the next run would take the world for finished with its old type
    // still stored.
    world.WorldData.MultiplayerType = MultiplayerType::None;
    saveManager.SerializeWorld(world);
    std::error_code error;
    for (const fs::path& file : files) fs::remove(file, error);
    return true;
}

void UpgradeController::FixMultiplayerWorlds() {
    auto& done = PrefsManager::I().PregeneratedWorldsRemoved;
    if (!IsBelow(done.Get(), Constants::ProtocolVersion)) return;
    bool complete = FixMultiplayerWorlds(_container->DataCache()->GetGameDatas(), *_container->SaveManager());
    _container->DataCache()->InvalidateAllCache();
    if (complete) done.Set(Constants::ProtocolVersion);
}

bool UpgradeController::FixMultiplayerWorlds(const std::vector<std::shared_ptr<GameData>>& worlds,
                                             ISaveManager& saveManager) {
    constexpr int PlayedWorld = -1;  // as a path it means whatever world is being played
    bool complete = true;
    for (const auto& world : worlds) {
        const WorldData& record = world->WorldData;
        if (record.WorldId == PlayedWorld) continue;
        if (IsPregenerated(*world) && !KeepOrDelete(*world, saveManager)) complete = false;
        // The record refers to the live data: a world that KeepOrDelete has just kept shows the
        // type None here, so it isn't judged by its old type and deleted after all.
        bool isMinigame = Utils::IsMinigameWorld(record.MultiplayerType);
        if (record.SharedInfo.IsDownloaded && isMinigame && !Delete(*world)) complete = false;
    }
    return complete;
}

}  // namespace Vantor::Cubora
