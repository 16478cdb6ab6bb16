/*
 * Makes, lists, repairs and deletes the worlds below the save root, and passes questions on to the
 * native terrain generator. A world's folder follows from its id, so new worlds draw a free id
 * first, and listing begins by moving folders that don't match their record. The generator holds
 * one world at a time: PrepareGenerator must run before its spawn, temperature or village is asked
 * for. Deletion takes the folder away on a worker, removes the files there and reports to the main
 * thread.
 */
#include "world/generation/WorldHelper.h"

#include <algorithm>
#include <filesystem>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "engine/core/Engine.h"
#include "engine/platform/Device.h"
#include "engine/platform/Folders.h"
#include "engine/text/LowerCase.h"
#include "entities/LivingCreature.h"
#include "frame/RandomManager.h"
#include "frame/panels/IPanels.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/ILocalizationController.h"
#include "native/NativePlugin.h"
#include "network/p2p/INetworkContainer.h"
#include "network/sharing/PregeneratedWorldsController.h"
#include "network/webapi/UserData.h"
#include "player/WorldLedger.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/Guid.h"
#include "shared/types/PlayerData.h"
#include "shared/util/Encryption.h"
#include "world/blocks/kinds/FenceBlocks.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveStore.h"
#include "world/persistence/WorldsSizeCalc.h"

namespace Vantor::Cubora {

using Engine::Need;
namespace fs = std::filesystem;

namespace {

// Handed to the random draw for new worlds. CorrectWorldNames draws without this bound.
constexpr int WorldIds = 10'000'000;
// Callers give only x and z, so temperature is asked for at this height everywhere.
constexpr int ClimateHeight = 64;

// Folders beside the worlds that are none.
constexpr const char* ReservedNames[] = {"al", "cache"};

// Compared in lower case, so "Cache" is reserved as well.
bool IsReserved(const std::string& name) {
    return std::find(std::begin(ReservedNames), std::end(ReservedNames), Engine::LowerCase(name)) !=
           std::end(ReservedNames);
}

std::string Shorten(std::string name) {
    constexpr const char* Blanks = " \t\r\n\v\f";
    // A name of blanks only finds npos here; the minimum turns that into the whole length, and the
    // name becomes empty.
    name.erase(0, std::min(name.size(), name.find_first_not_of(Blanks)));
    // For an empty name npos + 1 wraps to 0, which erases nothing and is still a valid position.
    name.erase(name.find_last_not_of(Blanks) + 1);
    // A character begins with each byte that doesn't continue one.
    size_t characters = 0;
    // Bytes of the form 10xxxxxx continue a UTF-8 character. The cut falls on the first byte of
    // character 51, so no character is split, though the result may be longer than 50 bytes.
    for (size_t i = 0; i < name.size(); i++)
        if ((name[i] & 0xC0) != 0x80 && ++characters > WorldHelper::MaxNameLength) return name.substr(0, i);
    return name;
}

// Also when the system doesn't let us look.
bool MayExist(const fs::path& path) {
    // For a path that is plainly missing exists() clears the error, so only an undecided lookup
    // counts as present. That keeps an id from being handed out while its folder can't be seen.
    std::error_code error;
    return fs::exists(path, error) || error;
}

std::string FolderOf(int worldId) {
    return PathHelper::WorldPath("", worldId);
}

// The names of all folders that hold a world.
std::vector<std::string> WorldFolders() {
    std::vector<std::string> names = Engine::Folders::List(PathHelper::WorldsSavePath());
    // Either file is enough: a folder with only "level_buff" is still listed as a world.
    std::erase_if(names, [](const std::string& name) {
        fs::path folder = fs::path(PathHelper::WorldsSavePath()) / name;
        return name.starts_with("_") || IsReserved(name) ||
               !(MayExist(folder / "level") || MayExist(folder / "level_buff"));
    });
    return names;
}

bool HasSaveRoot() {
    // Callers stop on false, before they list or create anything below the root.
    if (!PathHelper::WorldsSavePath().empty()) return true;
    DebugVantor::LogError("The persistent data path is empty on " + Engine::Device::Model());
    return false;
}

// Calls visit(folder, record) for each world. One that fails is logged and left as it is; these are returned.
std::vector<std::string> ForSavedWorlds(IServiceLocator& container, auto visit) {
    std::vector<std::string> failed;
    // The names are gathered before the first visit, so a visit may rename or delete its folder
    // without disturbing the loop.
    for (const std::string& folder : WorldFolders()) {
        try {
            // A new record for each folder, shared so that the visitor may keep it after the loop
            // has gone on.
            auto game = std::make_shared<GameData>();
            container.SaveManager()->DeserializeWorld(folder, -1, *game, true);
            // Inside the try as well: an exception from the visitor marks this folder as failed,
            // and the next one still gets its turn.
            visit(fs::path(PathHelper::WorldsSavePath()) / folder, game);
        } catch (const std::exception& error) {
            DebugVantor::LogError("World is corrupted: " + folder + ": " + error.what());
            failed.push_back(folder);
        }
    }
    return failed;
}

// Where the terrain generator begins to look.
Vector3i SpawnPositionOf(int64_t seed) {
    using namespace Constants;
    constexpr int32_t Mix = 0x107559EA;
    // The lower half of the seed is used. The masks need sizes that are powers of two and then
    // give 0 to size - 1 even for negative seeds: with a size of 16, -1 & 15 is 15.
    return {int32_t(seed) & (SpawnSizeX - 1), MAX_AVAILABLE_HEIGHT, (int32_t(seed) ^ Mix) & (SpawnSizeZ - 1)};
}

std::string DeletingText() {
    return IServiceLocator::Current().LocalizationController()->GetDescription(UIElement::Deleting);
}

}  // namespace

// --- New worlds

GameData& WorldHelper::CreateRandomWorld(GameType gameType, IServiceLocator& container, std::string worldName) {
    GameData& game = *container.GameData();
    WorldData& world = game.WorldData;
    worldName = Shorten(worldName);
    ILocalizationController* texts = container.LocalizationController();
    // The localized name is shortened too, as it may exceed the limit. Without a localization
    // controller the name stays empty.
    if (worldName.empty() && texts) worldName = Shorten(texts->GetRandomWorldName());
    world.LevelDifficulty = container.GameSettings()->Difficulty();
    world.GameType = gameType;
    world.WorldType = WorldType::Endless;
    world.RandomSeed = RandomManager::Next(INT32_MIN, INT32_MAX);
    world.GeneratorData = {.Version = 1};
    // Last, because it reads the game type, world type, seed and generator data set above.
    CompleteNewWorld(game, worldName);
    return game;
}

void WorldHelper::CompleteNewWorld(GameData& game, const std::string& worldName) {
    WorldData& world = game.WorldData;
    // The id comes before the name, which is built from both.
    world.WorldId = DrawFreeWorldId();
    world.WorldName = PathHelper::GetComplexDirName(worldName, world.WorldId);
    world.Time = 600;
    world.DataVersion = 10;
    world.BiomeMapVersion = 3;
    world.IsNew = true;
    world.WasCreative = world.GameType == GameType::Creative;
    world.WorldSpawnPosition = SpawnPositionOf(world.RandomSeed);

    // The order matters: leftovers of the last world go first, then the generator gets this
    // world's seed, and only then can it be asked for the spawn position.
    PrepareLoadWorld();
    PrepareGenerator(world);
    GetSpawnPosition(world.WorldSpawnPosition);
    bool isNewPlayer = false;
    // Called for its effect: the record has its own player afterwards, so the loop below has
    // somebody to place. Whether he is new doesn't matter here.
    game.GetOwnPlayerData(isNewPlayer);
    for (auto& player : game.GetPlayers()) player->SpawnPosition = player->RespawnPosition = world.WorldSpawnPosition;
}

void WorldHelper::PrepareGenerator(const WorldData& world) {
    // Kept in a local so that the pointer from c_str() stays valid throughout the native call.
    // Other generator versions pass an empty text.
    const std::string options = world.GeneratorVersion == ChosenOptionsVersion ? world.GeneratorData.PackJson() : "";
    NativePlugin::nInitServer(world.RandomSeed, int16_t(DimensionType::Upper), int32_t(world.WorldType),
                              options.c_str(), Version);
}

bool WorldHelper::CheckName(std::string& worldName) {
    if (worldName.empty()) return false;
    // Changes the caller's text, so a name that is refused below still comes back trimmed and cut.
    worldName = Shorten(worldName);
    // Nor a character that takes four bytes, as emoji do.
    bool isPlain = std::none_of(worldName.begin(), worldName.end(), [](char c) { return uint8_t(c) >= 0xF0; });
    return isPlain && !IsReserved(worldName) && worldName.find_first_of("/\\@<>.,*&^%$\"") == std::string::npos;
}

bool WorldHelper::IsWorldExist(const std::string& worldName) {
    return MayExist(FolderOf(PathHelper::GetIdFromWorldName(worldName)));
}

bool WorldHelper::IsFreeWorldId(int worldId) {
    // A folder that can't be looked at counts as taken, so the doubt never leads to one world
    // written over another.
    return worldId >= 0 && !MayExist(FolderOf(worldId));
}

int WorldHelper::DrawFreeWorldId() {
    // Draws again until an id is free; it would not return if each draw were taken.
    while (true)
        if (int id = RandomManager::Next(WorldIds); IsFreeWorldId(id)) return id;
}

void WorldHelper::PrepareLoadWorld() {
    // These tables are static and outlive a world, so entries of the last one would otherwise show
    // up in the next.
    BlockFence::LeadKnots().clear();
    LivingCreature::EnemyTable.clear();
    IServiceLocator* locator = IServiceLocator::Instance();
    // Each step may be missing, as when no locator exists yet; then only the tables above are
    // cleared.
    INetworkContainer* network = locator ? locator->Network() : nullptr;
    if (PregeneratedWorldsController* shared = network ? network->PregeneratedWorlds() : nullptr)
        shared->ClearIconCache();
}

// --- Saved worlds

std::vector<std::shared_ptr<GameData>> WorldHelper::GetSavedWorldsFromFS(IServiceLocator& container,
                                                                         std::vector<std::string>* unreadable) {
    std::vector<std::shared_ptr<GameData>> worlds;
    if (!HasSaveRoot()) return worlds;
    fs::create_directories(PathHelper::WorldsSavePath());
    // Before the listing, so that the records read below already carry the ids of their folders.
    CorrectWorldNames(container);
    ISaveManager& saver = *container.SaveManager();
    auto failed = ForSavedWorlds(container, [&](const fs::path& folder, const std::shared_ptr<GameData>& game) {
        // Saved only when the icon changed the record, and before the size is reset, so that the
        // reset stays in memory.
        if (ImportLagacyIcon(*game)) saver.SerializeWorld(*game);
        game->WorldData.Size = 0;
        if (Rules::KeepsWorld(*game)) return worlds.push_back(game);
        // The save manager lets go of the folder before it is deleted.
        saver.Files().Forget(folder);
        WorkFolder::Delete(folder);
    });
    if (unreadable) *unreadable = std::move(failed);
    return worlds;
}

void WorldHelper::CorrectWorldNames(IServiceLocator& container) {
    ForSavedWorlds(container, [&](const fs::path& folder, const std::shared_ptr<GameData>& game) {
        WorldData& world = game->WorldData;
        // Normalized, so that another spelling of the same path causes no move. A mismatched world
        // keeps its recorded id if that is nonzero and free: of two folders with id 7 the first
        // moves to 7, and the second draws until it finds a free one. Negative draws are turned
        // down by IsFreeWorldId.
        if (folder.lexically_normal() == fs::path(FolderOf(world.WorldId)).lexically_normal()) return;
        while (world.WorldId == 0 || !IsFreeWorldId(world.WorldId)) world.WorldId = RandomManager::NextInt();
        world.WorldName = PathHelper::GetComplexDirName(world.WorldName, world.WorldId);
        // The move comes before the save, as the record already names the new id. If it throws,
        // nothing was saved and the record on disk keeps its old id.
        fs::rename(folder, FolderOf(world.WorldId));
        container.SaveManager()->SerializeWorld(*game);
        if (WorldsSizeCalc* sizes = container.WorldsSizeCalc()) sizes->RecalculateSizes();
    });
}

bool WorldHelper::ImportLagacyIcon(GameData& gameData) {
    WorldData& world = gameData.WorldData;
    if (!world.SharedInfo.IsShared() || IsLegacy(gameData)) return false;
    // The picture is looked for under the world's shared id, first in the old place, then in the
    // cache.
    FilePathInfo found = PathHelper::LegacyPreviewIconPath(world.SharedInfo.UniqeId);
    if (!found.Exists()) found = PathHelper::CachedIconPath(world.SharedInfo.UniqeId);
    if (!found.Exists()) return false;
    std::vector<uint8_t> icon = SafeFile::Read(found.FilePath);
    auto copyTo = [&](const fs::path& target) {
        // A picture that is already there wins over the imported one.
        if (fs::exists(target)) return;
        fs::create_directories(target.parent_path());
        SafeFile::Write(target, icon);
    };
    copyTo(PathHelper::WorldExtraFilePath(Constants::PreviewIconName, world.WorldName, world.WorldId,
                                          PathType::Screenshot));
    // The cache file is named by the digest of its bytes, so worlds with the same picture share
    // one file.
    world.IconDigest = Encryption::GetDigestAsString(icon);
    copyTo(PathHelper::CachedIconPath(world.IconDigest).FilePath);
    return true;
}

bool WorldHelper::SavesExist() {
    return HasSaveRoot() && !WorldFolders().empty();
}

void WorldHelper::SortWorldsByLastPlayedTime(std::vector<std::shared_ptr<GameData>>& worlds) {
    // After each round the latest of the remaining worlds stands at first: times 3, 5, 9 become 9,
    // 3, 5 and then 9, 5, 3. The time grows with the square of the count, and worlds with equal
    // times may change their order.
    for (auto first = worlds.begin(); first != worlds.end(); ++first)
        for (auto later = first + 1; later != worlds.end(); ++later)
            if ((*later)->WorldData.LastTimePlayed > (*first)->WorldData.LastTimePlayed) std::iter_swap(first, later);
}

void WorldHelper::DeleteData(const GameData& gameData, std::function<void(bool)> onComplete) {
    FirebaseAnalyticsController::Instance().SendWorldDeleted(gameData);
    GameAnalyticsController::Instance().SendWorldDeleted(gameData);
    IPanels::Current().LoadingScreen().OpenBlocker(DeletingText(), CancelStrategy::None);
    // Only the path and the callback go into the task, by value, since it runs after this call has
    // returned and the caller's record may be gone.
    const std::string path = FolderOf(gameData.WorldData.WorldId);
    IServiceLocator::Current().SaveManager()->Files().Forget(path);
    auto deleteFiles = [onComplete, path] {
        fs::path files;
        // The outcome is settled here: once the folder is taken away the world counts as gone,
        // even if removing its files fails later.
        const bool isGone = LogErrorsOf([&] { files = WorkFolder::TakeAway(path); });
        if (isGone) DeleteWorld(files);
        // Queued after the messages of DeleteWorld. The cache is dropped before the callback, so a
        // callback that asks for the worlds gets them read anew.
        ScheduleToMainThread([onComplete, isGone] {
            if (!isGone) IPanels::Current().LoadingScreen().Close(false);  // no file will be reported
            if (DataCache* cache = IServiceLocator::Current().DataCache()) cache->InvalidateAllCache();
            if (onComplete) onComplete(isGone);
        });
    };
    ThreadProcessor::Instance().AddTask(deleteFiles, Priority::High);
}

void WorldHelper::DeleteWorld(const std::string& path) {
    // What is left after a failure goes with the next start.
    LogErrorsOf([&] {
        std::vector<fs::path> files;
        // All files are listed before the first is removed, because the screen needs the total for
        // its progress.
        GetFiles(path, files);
        ScheduleToMainThread([count = int(files.size())] {
            IPanels::Current().LoadingScreen().Open({.ScreenState = LoadingScreenState::Show,
                                                     .ScreenType = LoadingScreenType::DeleteFile,
                                                     .Count = count,
                                                     .Text = DeletingText(),
                                                     .RemoveBlocker = true});
        });
        // From the end, so the world's own files go after those of its folders: level, a/1, a/b/2
        // are removed as 2, 1, level.
        for (auto file = files.rbegin(); file != files.rend(); ++file) {
            fs::remove(*file);
            ScheduleToMainThread([] { IPanels::Current().LoadingScreen().Advance(LoadingScreenType::DeleteFile); });
        }
        // The list holds no folders, so the emptied ones are left for this call.
        fs::remove_all(path);
    });
}

void WorldHelper::GetFiles(const fs::path& directory, std::vector<fs::path>& files) {
    // Set aside until the loop is done, which puts a folder's own files before the deeper ones.
    std::vector<fs::path> folders;
    // A link counts as a file: what it leads to isn't the world's.
    for (const fs::directory_entry& entry : fs::directory_iterator(directory))
        (fs::is_directory(entry.symlink_status()) ? folders : files).push_back(entry.path());
    for (const fs::path& folder : folders) GetFiles(folder, files);
}

bool WorldHelper::IsLegacy(const GameData& gameData) {
    const ClientSharedWorldInfo& info = gameData.WorldData.SharedInfo;
    // The prefix is in lower case, so the id is lowered first: "Legacy_12" matches.
    return info.IsShared() && Engine::LowerCase(info.UniqeId).starts_with(LegacyPrefix);
}

std::shared_ptr<GameData> WorldHelper::UpdateDownloadedGameData(const GameData& data,
                                                                const SharedWorldInfo& worldInfo) {
    IServiceLocator& container = IServiceLocator::Current();
    const WorldData& old = data.WorldData;
    // Starts from what the download brought, then puts back what belongs to this device: name, id,
    // icon digest and sharing identity come from the old record, the counters from worldInfo.
    auto game = std::make_shared<GameData>();
    container.SaveManager()->DeserializeWorld(old.WorldName, old.WorldId, *game, false);
    WorldLedger::Drop(old.WorldId);
    WorldData& world = game->WorldData;
    world.WorldName = old.WorldName;
    world.WorldId = old.WorldId;
    world.IconDigest = old.IconDigest;
    world.MultiplayerType = old.MultiplayerType;
    game->Peer2PeerId = Guid::NewGuid().ToString();  // its friends don't meet in the original's room
    world.ChangedBlocksCount = 0;
    world.LastTimePlayed = Engine::Clock::LocalTicks();
    ClientSharedWorldInfo& info = world.SharedInfo;
    info.UniqeId = old.SharedInfo.UniqeId;
    info.SharingType = old.SharedInfo.SharingType;
    info.ServerVersion = old.SharedInfo.ServerVersion;
    info.IsDownloaded = true;
    info.IsReviewed = false;
    info.NeedReview = false;
    info.IsBenchmark = old.SharedInfo.IsBenchmark;  // such a world is never saved: no stranger decides that
    info.Likes = worldInfo.Likes;
    info.Downloads = worldInfo.Downloads;
    info.Url = worldInfo.Url;
    std::shared_ptr<PlayerData> owner;
    // Finds the owner's record by the key that came with the world; it then becomes the local
    // player's, who so continues with the owner's state.
    GetActualPlayerData(*game, owner);
    owner->PlayerId = UserData::Instance().PlayerId();
    container.SaveManager()->SerializeWorld(*game);

    // Only now: listing the worlds would have moved the folder to the id that its record came with.
    info.IsReviewed = std::ranges::any_of(container.DataCache()->GetGameDatas(), [&](auto& other) {
        return other->WorldData.SharedInfo.IsReviewed && other->WorldData.SharedInfo.UniqeId == info.UniqeId;
    });
    // The first save wrote false, so a second one is needed only when another copy turns out to be
    // reviewed.
    if (info.IsReviewed) container.SaveManager()->SerializeWorld(*game);
    return game;
}

bool WorldHelper::GetActualPlayerData(GameData& gameData, std::shared_ptr<PlayerData>& player) {
    std::vector<std::shared_ptr<PlayerData>> players = gameData.GetPlayers();
    if (players.empty()) {
        bool isNewPlayer = false;
        player = gameData.GetOwnPlayerData(isNewPlayer);
        return !isNewPlayer;
    }
    auto owner = std::find_if(players.begin(), players.end(), [&](auto& record) {
        return record->PlayerId == gameData.WorldData.SharedInfo.OwnerPublicKey;
    });
    // If nobody matches the owner's key, the last player stands in, and the result is still true
    // because no record had to be made.
    player = owner == players.end() ? players.back() : *owner;
    return true;
}

// --- Questions to the generator

void WorldHelper::GetSpawnPosition(Vector3i& position) {
    NativePlugin::nGetSpawnPosition(&position);
    // The generator's own height is replaced, so only its x and z count.
    position.y = Constants::MAX_AVAILABLE_HEIGHT;
}

int WorldHelper::GetTemperature(Vector2i pos) {
    Vector3i place(pos.x, ClimateHeight, pos.z);
    float temperature = 0;
    NativePlugin::nGetTemperature(&place, &temperature);
    // The fraction is cut off toward zero: 0.156 gives 15, and -0.018 gives -1.
    return int(temperature * 100);
}

int WorldHelper::FindNearestVillage(Vector2i pos, int radius, Vector2i& villagePos) {
    // Cleared first, so the caller's earlier value can't pass for a find.
    villagePos = {};
    int32_t found = 0;
    NativePlugin::nFindNearestVillage(&pos, radius, &villagePos, &found);
    return found;
}

}  // namespace Vantor::Cubora
