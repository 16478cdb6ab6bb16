/*
 * Takes download requests for worlds and blueprints from the first check to the final callback.
 * Download refuses or queues a request, HandOutRequests starts the waiting ones, and
 * DownloadInternal steps a ContentTransfer, installs its result and reports the outcome through
 * DownloadCompleted. The routines and the public methods share the queue, the list of running
 * transfers and the client pointer. A null client marks a controller that isn't initialised or is
 * disposed: Download then refuses, and running routines leave without a callback. So Init has to
 * come before the first Download.
 */
#include "network/sharing/downloads/DownloadController.h"

#include <fmt/format.h>
#include <algorithm>

#include "blueprints/Blueprint.h"
#include "common/PathHelper.h"
#include "common/Utils.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/Task.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "network/sharing/FailedOperationException.h"
#include "services/AdvertisingController.h"
#include "ui/LoadingScreenPanel.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using Outcome = Catalogue::DownloadResult;

template <class T>
void DownloadControllerBase<T>::Init(IDownloadControllerClient<T>* client,
                                     std::shared_ptr<Cubora::PackController<T>> packController) {
    // Kept as a plain pointer, so the client has to live until Dispose.
    _client = client;
    PackController = std::move(packController);
}

template <class T>
void DownloadControllerBase<T>::Dispose() {
    // Comes first, while DownloadCanceled still has its listeners.
    StopDownloading();
    // Running transfers look at this pointer after each frame and end without touching the events
    // or the callback.
    _client = nullptr;
    _downloadQueue.Clear();
    _transfers.clear();
    DownloadCanceled.Clear();
    DownloadAborted.Clear();
    DownloadEvent.Clear();
}

// --- Requests

static double FreeBytes() {
    // Megabytes to bytes: 3 free megabytes give 3145728. A double holds large disks without
    // overflow.
    return double(Engine::Folders::FreeDiskMegabytes(PathHelper::ApplicationPersistentDataPath())) * (1 << 20);
}

template <class T>
bool DownloadControllerBase<T>::Download(IServiceLocator& container, std::shared_ptr<T> data, const Info& dataInfo,
                                         Downloaded onComplete, bool caching, DownloadPriority priority) {
    if (!onComplete) onComplete = [](Outcome, const std::shared_ptr<T>&) {};
    // An entry of 100 MB needs 500 MB free.
    const bool hasRoom = FreeBytes() >= double(dataInfo.Size) * AvailableSpaceToDataSizeRatio;
    if (!data || !_client || !hasRoom) {
        // Lack of space is named as the reason just when the record and the client are there; a
        // missing one of these gives Failed.
        onComplete(data && _client ? Outcome::FailedNotEnoughFreeSpace : Outcome::Failed, nullptr);
        return false;
    }
    if (priority == DownloadPriority::None) priority = caching ? DownloadPriority::Caching : DownloadPriority::Player;
    // Captures a plain this, since a shared pointer inside the controller's own queue would keep
    // it alive in a circle. The shared one is taken when the request starts. The container is held
    // by address and has to outlive the request.
    auto start = [this, request = Request{&container, data, dataInfo, std::move(onComplete), caching}] {
        Task(DownloadInternal(this->shared_from_this(), request));
    };
    _downloadQueue.Add({_client->GetUniqueId(*data), start}, priority);
    // One routine at a time empties the queue. While it runs, a new request is just added and gets
    // picked up by it.
    if (!std::exchange(_handingOut, true)) Task(HandOutRequests(this->weak_from_this()));
    return true;
}

template <class T>
Engine::Routine DownloadControllerBase<T>::HandOutRequests(Self self) {
    // The strong reference lasts for one pass, the wait for the next frame included. If it was the
    // last one, the controller goes with it, the next lock fails and the loop ends.
    while (auto controller = self.lock()) {
        // Cleared before leaving, so that the next Download starts a new routine.
        controller->_handingOut = !controller->_downloadQueue.IsEmpty();
        if (!controller->_handingOut) break;
        controller->_downloadQueue.TakeNext().Action();
        co_yield Engine::NextFrame;
    }
}

template <class T>
bool DownloadControllerBase<T>::StopDownloading() {
    // count_if calls Stop on each transfer, where any_of would end at the first that agrees.
    // Requests that still wait in the queue are left there.
    if (std::ranges::count_if(_transfers, &ContentTransfer::Stop) == 0) return false;
    DownloadCanceled.Raise();
    return true;
}

template <class T>
bool DownloadControllerBase<T>::DownloadingForCaching() const {
    // all_of is true for an empty list, hence the first test.
    return !_transfers.empty() && std::ranges::all_of(_transfers, &ContentTransfer::IsCaching);
}

// --- One transfer

template <class T>
Engine::Routine DownloadControllerBase<T>::DownloadInternal(std::shared_ptr<DownloadControllerBase> self,
                                                            Request request) {
    // Disposed between the request and its start.
    if (!self->_client) co_return;
    std::shared_ptr<ContentTransfer> transfer;
    std::shared_ptr<T> downloaded;
    Outcome result = Outcome::Failed;
    try {
        transfer = self->StartTransfer(request);
        // The client is tested before each step, so a transfer isn't driven on after Dispose.
        for (const Engine::Routine steps = transfer->Run(); self->_client && steps.Step();) co_yield Engine::NextFrame;
        // The list of transfers was emptied by Dispose already, so there is nothing to tidy.
        if (!self->_client) co_return;
        downloaded = self->Install(*transfer, request);
        // Set after Install has returned: a record that couldn't be read or saved leaves the
        // result at Failed.
        result = Outcome::Succeeded;
    } catch (const FailedOperationException& failure) {
        if (failure.Aborted) result = Outcome::Aborted;
        // An empty message means there is nothing to log, as when StartTransfer finds the cache up
        // to date.
        if (*failure.what()) DebugVantor::LogWarning(failure.what());
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("DownloadCompleted error:\n") + error.what());
    }
    // Taken off the list and let go before anyone is told, so a listener that asks
    // DownloadingForCaching doesn't count it. If StartTransfer threw, the pointer is null and
    // nothing is removed.
    std::erase(self->_transfers, std::exchange(transfer, nullptr));
    if (result == Outcome::Aborted) self->DownloadAborted.Raise(request.Data);
    self->DownloadCompleted(result, request, downloaded);
}

template <class T>
std::shared_ptr<ContentTransfer> DownloadControllerBase<T>::StartTransfer(const Request& request) {
    const std::string dataPath = PackController->GetDataPath(*request.Data, request.Caching);
    // A filled cache folder of the right version needs no transfer. The request then ends as
    // Failed with a null record, and quietly.
    if (request.Caching && !Engine::Folders::List(dataPath).empty() &&
        CheckDataServerVersion(dataPath, request.DataInfo))
        throw FailedOperationException("");

    ContentTransfer::Limits limits = Limits;  // the size that was announced may be a lie
    // One entry may take half of the free space at most: with 1000 MB free, a limit of 2000 MB
    // becomes 500 MB, while one of 300 MB stays.
    limits.EntryBytes = size_t(std::clamp(FreeBytes() / 2, 0.0, double(limits.EntryBytes)));
    const std::string name = PathHelper::GetPureName(_client->GetDataName(*request.Data));
    // Listed before its first step, so StopDownloading can reach it from the start.
    return _transfers.emplace_back(std::make_shared<ContentTransfer>(
        ContentTransfer::Order{.Url = request.DataInfo.Url,
                               .Size = request.DataInfo.Size,
                               .Caching = request.Caching,
                               .Message = fmt::format("{0} {1}", Localized(_kind.DownloadingMessage), name),
                               .StopStrategy = _kind.StopDownloadStrategy,
                               .Context = _kind.Context,
                               .Limits = limits,
                               .Packs = PackController,
                               .FolderOfVolume = _kind.FolderOfVolume}));
}

template <class T>
std::shared_ptr<T> DownloadControllerBase<T>::Install(ContentTransfer& transfer, const Request& request) {
    // A world arrives with its author's id.
    std::unique_lock<std::recursive_mutex> listing;
    // Held until this method returns, and so past the save. For blueprints the lock stays empty.
    if constexpr (std::is_same_v<T, GameData>) listing = request.Container->DataCache()->HoldListing();
    std::shared_ptr<T> downloaded;
    // The record is read from the installed files and then saved. An exception from either step
    // keeps it from being returned as a success.
    transfer.Install(PackController->GetDataPath(*request.Data, request.Caching), [&] {
        downloaded = _client->UpdateDataOnDownloaded(*request.Data, request.DataInfo, request.Caching);
        Save(request, *downloaded);
    });
    return downloaded;
}

// --- Versions in the cache

template <class T>
bool DownloadControllerBase<T>::CheckDataServerVersion(const std::string& dataPath, const Info& dataInfo) {
    const std::string path = PathHelper::GetVersionFilePath(dataPath);
    // A folder without a version file counts as version 0.
    if (!std::filesystem::exists(path)) return dataInfo.ServerVersion == 0;
    const std::vector<uint8_t> version = SafeFile::Read(path);
    return !version.empty() && version.front() == dataInfo.ServerVersion;
}

template <class T>
void DownloadControllerBase<T>::UpdateDataServerVersion(const std::string& dataPath, const Info& dataInfo) {
    SafeFile::Write(PathHelper::GetVersionFilePath(dataPath), std::array{uint8_t(dataInfo.ServerVersion)});
}

// The members are defined in this source file, so a further record type needs its own line here to
// link.
template class DownloadControllerBase<GameData>;
template class DownloadControllerBase<Blueprint>;

// --- Worlds

static std::string FolderOfWorldVolume(const std::string& pakFileName) {
    // PackControllerWorld::Pack puts a number behind this prefix, so the start of the name
    // decides.
    return pakFileName.starts_with(PackControllerWorld::FurnitureVolume) ? PathHelper::FurnitureSavePath : "";
}

DownloadWorldController::DownloadWorldController()
    : DownloadControllerBase({DownloadHelper::WebClient, CancelStrategy::StopDownloadWorld, UIElement::DownloadingWorld,
                              FolderOfWorldVolume}) {}

bool DownloadWorldController::Download(IServiceLocator& container, std::shared_ptr<GameData> data, const Info& dataInfo,
                                       Downloaded onComplete, bool caching, DownloadPriority priority) {
    // Gets a copy of the pointer, as data is still needed below. A true result also means that it
    // isn't null.
    if (!DownloadControllerBase::Download(container, data, dataInfo, std::move(onComplete), caching, priority))
        return false;
    // Minigames neither show an advertisement nor count as the first download.
    if (Utils::IsMinigameWorld(data->WorldData.MultiplayerType)) return true;
    // The first accepted request just sets the key; later ones find it. This happens on
    // acceptance, not when the transfer ends.
    if (auto& firstDownload = PrefsManager::I().FirstDownload; firstDownload.HasKey()) {
        AdvertisingController::Instance().ShowInterstitial(false);
    } else {
        firstDownload.Set(true);
    }
    return true;
}

void DownloadWorldController::Save(const Request& request, GameData& downloaded) {
    request.Container->SaveManager()->SerializeWorld(downloaded);
}

void DownloadWorldController::DownloadCompleted(Outcome result, const Request& request,
                                                std::shared_ptr<GameData> downloaded) {
    // The blocker is asked for before the callback runs, and only when there is a world to go on
    // with.
    if (downloaded) ContentHelper::WithLoadingScreen([](LoadingScreenPanel& screen) { screen.OpenBlocker(); });
    request.OnComplete(result, std::move(downloaded));
}

// --- Blueprints

DownloadBlueprintController::DownloadBlueprintController()
    : DownloadControllerBase({DownloadHelper::EngineWebRequest, CancelStrategy::StopDownloadBlueprint,
                              UIElement::DownloadingBlueprint, [](const std::string&) { return std::string(); }}) {}

void DownloadBlueprintController::Save(const Request& request, Blueprint& downloaded) {
    // Turned into an exception so that Install fails and the download is reported as Failed.
    if (!downloaded.Serialize(request.Caching).Success) throw std::runtime_error("The blueprint couldn't be saved");
    // Noted after the save: were it written first, a failed save could leave a folder that
    // StartTransfer takes for up to date.
    if (request.Caching) UpdateDataServerVersion(PackController->GetDataPath(*request.Data, true), request.DataInfo);
}

void DownloadBlueprintController::DownloadCompleted(Outcome result, const Request& request,
                                                    std::shared_ptr<Blueprint> downloaded) {
    // The steps that were announced will never be reported.
    if (!downloaded && !request.Caching)
        ContentHelper::WithLoadingScreen([](LoadingScreenPanel& screen) { screen.Close(false); });
    request.OnComplete(result, std::move(downloaded));
    DownloadEvent.Raise(result, request.Data);
}

}  // namespace Vantor::Cubora
