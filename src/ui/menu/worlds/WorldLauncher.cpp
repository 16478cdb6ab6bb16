/*
 * Brings a world from the menu into play, by loading a save, downloading a shared world or copying
 * a saved one. Downloads and copies first get a record with a fresh id, then their files, and end
 * in LoadData, which reads the save and starts the game. Copying runs on a worker and sends its
 * screen updates and the final load to the main thread. If a copy fails, its remains are removed
 * and the world is downloaded instead.
 */
#include "ui/menu/worlds/WorldLauncher.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "common/WorkFolder.h"
#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "services/AdvertisingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "ui/menu/worlds/WorldCatalogue.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SaveStore.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

LoadingScreenPanel& LaunchScreen() {
    return UIManager::Instance().LoadingScreenPanel();
}

// Depends on the WorldId alone, so a copy needs its new id before any files are put in its folder.
std::string FolderOfWorld(const GameData& game) {
    return PathHelper::WorldPath("", game.WorldData.WorldId);
}

// The save store is told to forget the folder before the files go. A folder that doesn't exist is
// no error, so this also serves to clean up after a copy that never got that far.
void RemoveWorldFolder(const GameData& game) {
    IServiceLocator::Current().SaveManager()->Files().Forget(FolderOfWorld(game));
    if (fs::exists(FolderOfWorld(game))) WorkFolder::Delete(FolderOfWorld(game));
}

// The record of a world to come, under an id that no other has.
std::shared_ptr<GameData> CopyAsNewWorld(const GameData& game, bool singleplayer) {
    auto copy = game.Copy();
    WorldData& world = copy->WorldData;
    auto isReviewedCopy = [&](const GameData& other) {
        const ClientSharedWorldInfo& info = other.WorldData.SharedInfo;
        return info.IsReviewed && info.UniqeId == world.SharedInfo.UniqeId;
    };
    // Taken from the saves on this device, not from the given record: one reviewed save with the
    // same UniqeId is enough to mark the new copy as reviewed too.
    world.SharedInfo.IsReviewed = !IServiceLocator::Current().DataCache()->GetGameDatas(isReviewedCopy).empty();
    // The id comes before the name, because the directory name is built from both.
    world.WorldId = WorldHelper::DrawFreeWorldId();
    world.WorldName = PathHelper::GetComplexDirName(world.WorldName, world.WorldId);
    if (singleplayer) world.MultiplayerType = MultiplayerType::None;
    return copy;
}

void OnDownloadSucceeded(const GameData& requested, const GameData& saved) {
    GameAnalyticsController::Instance().SendWorldDownloaded(saved);
    // The downloaded pack is no longer needed once the world is saved. Failing to remove it is
    // logged and doesn't keep the world from loading.
    LogErrorsOf(
        [&] { fs::remove_all(WorldCatalogue::Controller().PackController().GetPakDirectoryPath(requested, false)); });
    WorldLauncher::LoadData(saved);
}

void OnDownloadAborted(const GameData& requested, Catalogue::DownloadResult result) {
    // Errors are caught here so that the loading screen is closed and the player told, even when
    // the cleanup fails.
    LogErrorsOf([&] { RemoveWorldFolder(requested); });
    LaunchScreen().Close(false);
    switch (result) {
        case Catalogue::DownloadResult::Failed: return Menus::ShowPopUp(UIElement::NotConnectedMessage);
        case Catalogue::DownloadResult::Aborted: return GameAnalyticsController::Instance().SendUnpackingCanceled();
        case Catalogue::DownloadResult::FailedNotEnoughFreeSpace:
            return Menus::ShowNotice(UIElement::NotEnoughFreeSpace, Localized(UIElement::Continue));
        default: throw std::runtime_error("Not implemented: " + ToString(result));
    }
}

// On a worker.
void CopyWorldFiles(const std::vector<fs::path>& files, const fs::path& source, const fs::path& target) {
    for (const fs::path& file : files) {
        // Keeps the layout below the source: "source/a/b" becomes "target/a/b". The parent folder
        // is made first, as copy_file doesn't create it.
        const fs::path copy = target / file.lexically_relative(source);
        fs::create_directories(copy.parent_path());
        fs::copy_file(file, copy);
        // The loading screen belongs to the main thread, so the worker only schedules the step.
        ScheduleToMainThread([] { LaunchScreen().Advance(LoadingScreenType::CopyFile); });
    }
}

// What was copied becomes a world.
void Install(const fs::path& files, const GameData& copy) {
    const auto listing = IServiceLocator::Current().DataCache()->HoldListing();  // it still has the other's id
    // The files get the world's folder name in one move after all are copied, so a half copy is
    // never found under it. A rename can't cross file systems, so the work folder has to be on the
    // same one.
    fs::rename(files, FolderOfWorld(copy));
    WorldHelper::UpdateDownloadedGameData(copy, copy.WorldData.SharedInfo);
}

}  // namespace

bool WorldLauncher::LoadData(const GameData& listed) {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.MenuInjected()) return false;  // another world was first

    auto game = std::make_shared<GameData>();
    auto read = [&] {
        locator.SaveManager()->DeserializeWorld(listed.WorldData.WorldName, listed.WorldData.WorldId, *game, false);
    };
    // Reading comes before anything else is changed, so a failure leaves the player in the menu.
    // The cache is dropped because it listed a world that can't be read.
    if (!LogErrorsOf(read)) {
        locator.DataCache()->InvalidateAllCache();
        Menus::ShowNotice(UIElement::WorldUnreadable, Localized(UIElement::Continue));
        return false;
    }
    WorldHelper::PrepareLoadWorld();
    LaunchScreen().OpenBlocker();
    // Must come before SetGameData, which takes over the record and leaves game null.
    WorldHelper::PrepareGenerator(game->WorldData);
    GameAnalyticsController::Instance().SendWorldLoaded(listed);
    locator.SetGameData(std::move(game));
    locator.LoadGame();
    return true;
}

void WorldLauncher::DownloadData(const GameData& listed, bool singleplayer) {
    auto copy = CopyAsNewWorld(listed, singleplayer);
    // A copy, which the callback keeps along with the record itself, since both are needed long
    // after this method may have returned.
    const ClientSharedWorldInfo info = copy->WorldData.SharedInfo;
    GameAnalyticsController::Instance().SendSharedWorldDownload(ToString(info.SharingType));
    LaunchScreen().OpenBlocker(Localized(UIElement::DownloadingWorld));

    auto onComplete = [copy, info, start = Engine::Clock::Now()](Catalogue::DownloadResult result,
                                                                 std::shared_ptr<GameData> saved) {
        LaunchScreen().Advance(LoadingScreenType::Blocker);
        // Success needs a saved record, which is dereferenced here. The report below falls back on
        // the requested one when there is none.
        result == Catalogue::DownloadResult::Succeeded ? OnDownloadSucceeded(*copy, *saved)
                                                       : OnDownloadAborted(*copy, result);
        FirebaseAnalyticsController::Instance().SendWorldDownload(saved ? *saved : *copy, ToString(info.SharingType),
                                                                  info.Size, Engine::Clock::Now() - start,
                                                                  ToString(result), info.Online);
    };
    WorldCatalogue::Controller().Download(IServiceLocator::Current(), copy, info, onComplete, false,
                                          DownloadPriority::None);
}

// The listed record is the way out when copying fails, so it must not be null.
void WorldLauncher::CopySingleplayerWorld(const GameData& saved, std::shared_ptr<GameData> listed) {
    AdvertisingController::Instance().ShowInterstitial(false);
    auto copy = CopyAsNewWorld(saved, true);
    const fs::path source = FolderOfWorld(saved);
    std::vector<fs::path> files;
    LogErrorsOf([&] { WorldHelper::GetFiles(source, files); });
    // Count equals the number of files and CopyWorldFiles advances once for each, so 40 files take
    // 40 steps.
    LaunchScreen().Open({.ScreenState = LoadingScreenState::Show,
                         .ScreenType = LoadingScreenType::CopyFile,
                         .Count = int(files.size()),
                         .Text = Localized(UIElement::DownloadingWorld)});

    // Everything is captured by value, because the task runs on after this method has returned and
    // its locals are gone.
    ThreadProcessor::Instance().AddTask(
        [=] {
            const fs::path unfinished = WorkFolder::New();
            try {
                CopyWorldFiles(files, source, unfinished);
                Install(unfinished, *copy);
                ScheduleToMainThread([copy] { LoadData(*copy); });
            } catch (const std::exception& error) {
                DebugVantor::LogError(std::string("Could not copy pregenerated world! Message: ") + error.what());
                // The failure may have come before or after the rename, so both places are
                // cleared. They are guarded separately, so that trouble with one doesn't spare the
                // other.
                LogErrorsOf([&] { fs::remove_all(unfinished); });
                LogErrorsOf([&] { RemoveWorldFolder(*copy); });
                ScheduleToMainThread([listed] {
                    LaunchScreen().Close(false);  // the files that weren't copied would keep it open
                    DownloadData(*listed, true);
                });
            }
        },
        Priority::High);
}

bool WorldLauncher::DeleteOldCopy(const GameData& saved) try {
    RemoveWorldFolder(saved);
    // The cached listing still holds the deleted world, so it is dropped after the files are gone.
    IServiceLocator::Current().DataCache()->InvalidateAllCache();
    return true;
} catch (const std::exception& error) {
    DebugVantor::LogError(std::string("Could not delete old pregenerated world! Message: ") + error.what());
    return false;
}

}  // namespace Vantor::Cubora
