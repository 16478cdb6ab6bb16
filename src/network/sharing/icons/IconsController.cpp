/*
 * Finds the icon of a record in memory, then on the device, and for shared records at last on the
 * server. GetIconTexture makes that choice and answers at once unless it has to download. Waiters
 * for the same record share one Fetch, which their routines own and the request map merely
 * observes. WaitForIcon drives it once a frame, and KeepIcon stores what arrived under the digest
 * of its bytes. Dispose clears the controller pointer, which ends the waiting routines without a
 * callback.
 */
#include "network/sharing/icons/IconsController.h"

#include "blueprints/Blueprint.h"
#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/text/LowerCase.h"
#include "frame/RandomManager.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/tasks/EnumeratorTask.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "network/sharing/ContentHelper.h"
#include "network/webapi/DownloadHelper.h"
#include "network/webapi/RestApiClient.h"
#include "shared/util/Encryption.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Ticks.h"
#include "world/generation/WorldHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using Engine::Ref;
using Engine::Texture;

constexpr int ShortestPenalty = 30, LongestPenalty = 59;  // seconds

// The download of one record's picture, held by all who wait for it.
template <class T>
struct IconsControllerBase<T>::Fetch {
    // Keeps the record alive, so its address, the key in _iconRequests, can't pass to another
    // record meanwhile.
    std::shared_ptr<T> data;
    std::shared_ptr<SignalHandler> abortSignal = std::make_shared<SignalHandler>();
    // Index of the next file name to try.
    size_t attempts = 0;
    DataDownload download;
    Ref<Texture> texture;

    // Runs when the last waiter lets go, which ends a download still under way.
    ~Fetch() { abortSignal->Raise(); }
};

template <class T>
void IconsControllerBase<T>::Init(IDataController<T>* controller,
                                  std::shared_ptr<Cubora::PackController<T>> packController) {
    _controller = controller;
    _packController = std::move(packController);
}

template <class T>
void IconsControllerBase<T>::Dispose() {
    ClearIconCache();
    _controller = nullptr;
}

template <class T>
std::shared_ptr<EnumeratorTask> IconsControllerBase<T>::GetIconTexture(std::shared_ptr<T> data,
                                                                       IconLoaded onIconLoaded) {
    // The one case where null is returned and nobody is called back.
    if (!onIconLoaded || !_controller) return nullptr;
    Ref<Texture> texture;
    if (const std::string key = StoredIconKey(*data); !key.empty()) {
        texture = GetStoredIcon(*data, key);
    } else {
        // Computed digests are compared in lower case, so the record's own is brought to that form
        // before the lookup.
        const std::string digest = Engine::LowerCase(_controller->GetIconDigest(*data));
        texture = GetCachedIcon(digest);
        // Without a web address, or during a penalty, the callback gets a null texture at once.
        if (!texture && ContentHelper::IsWebAddress(_controller->GetDataInfo(*data).Url) &&
            CheckIconDownloadPenalty(digest))
            return DownloadIcon(std::move(data), std::move(onIconLoaded));
    }
    onIconLoaded(data, texture);
    return nullptr;
}

// --- On the device

template <class T>
Ref<Texture> IconsControllerBase<T>::GetStoredIcon(const T& data, const std::string& key) {
    Ref<Texture> texture = _textureCache.GetTexture(key);
    if (texture) return texture;
    // If loading throws, the texture stays null. It isn't cached then, and the next request tries
    // again.
    LogErrorsOf([&] { texture = _packController->LoadScreenshot(data, false); });
    if (texture) _textureCache.Add(key, texture);
    return texture;
}

template <class T>
Ref<Texture> IconsControllerBase<T>::GetCachedIcon(const std::string& digest) {
    // Tested before the digest is made into a file path.
    if (!PathHelper::ValidateDigest(digest)) return nullptr;
    Ref<Texture> texture = _textureCache.GetTexture(digest);
    const FilePathInfo file = PathHelper::CachedIconPath(digest);
    if (texture || !file.Exists()) return texture;

    texture = PackControllerBase::LoadTexture(file);
    if (texture) _textureCache.Add(digest, texture);
    if (std::error_code ignored; !texture) std::filesystem::remove(file.FilePath, ignored);  // to be fetched anew
    return texture;
}

// --- From the server

template <class T>
std::shared_ptr<EnumeratorTask> IconsControllerBase<T>::DownloadIcon(std::shared_ptr<T> data, IconLoaded onIconLoaded) {
    // A cancelled wait doesn't get to the erase in WaitForIcon, so its entry is swept out here.
    std::erase_if(_iconRequests, [](const auto& request) { return request.second.expired(); });
    // For a new record this creates an empty entry, whose lock gives null.
    std::shared_ptr<Fetch> fetch = _iconRequests[data.get()].lock();
    if (!fetch) {
        // The address is read here, before data is moved away in the next step.
        _iconRequests[data.get()] = fetch = std::make_shared<Fetch>();
        fetch->data = std::move(data);
    }
    // Each caller gets a task of its own around the shared fetch, so cancelling one leaves the
    // others waiting.
    auto task = std::make_shared<EnumeratorTask>(
        DownloadHelper::EngineWebRequest.PreferredPriority(),
        WaitForIcon(this->shared_from_this(), std::move(fetch), std::move(onIconLoaded)));
    ThreadProcessor::Instance().AddTask(task);
    return task;
}

// Each waiter steps the shared fetch. Once that is finished StepFetch keeps answering false, so
// the later waiters get the same texture without a second download.
template <class T>
Engine::Routine IconsControllerBase<T>::WaitForIcon(std::shared_ptr<IconsControllerBase> self,
                                                    std::shared_ptr<Fetch> fetch, IconLoaded onIconLoaded) {
    while (self->_controller && self->StepFetch(*fetch)) co_yield Engine::NextFrame;
    if (!self->_controller) co_return;
    self->_iconRequests.erase(fetch->data.get());
    onIconLoaded(fetch->data, fetch->texture);
}

// False once there is a picture, or no name left to try.
template <class T>
bool IconsControllerBase<T>::StepFetch(Fetch& fetch) {
    if (fetch.download && !fetch.download->Completed) return true;
    // The exchange empties the slot, so a finished download is evaluated once.
    if (const DataDownload done = std::exchange(fetch.download, nullptr))
        fetch.texture = KeepIcon(*fetch.data, done->Result);
    // Tested after the last result was evaluated. With two names, a useless first file starts the
    // second download, and a useless second one ends the fetch with a null texture.
    if (fetch.attempts == _fileNames.size() || fetch.texture) return false;

    const std::string url =
        PathHelper::CombineUri(_controller->GetDataInfo(*fetch.data).Url, _fileNames[fetch.attempts++]);
    fetch.download = DownloadHelper::DownloadDataAsync(DownloadHelper::EngineWebRequest, url, TimeoutSeconds,
                                                       fetch.abortSignal, MaxIconBytes);
    return true;
}

template <class T>
Ref<Texture> IconsControllerBase<T>::KeepIcon(T& data, const std::vector<uint8_t>& file) {
    // Decoded first: bytes that are no picture change neither the caches nor the record.
    Ref<Texture> texture = PackControllerBase::LoadTexture(file);
    if (!texture) return nullptr;
    // Taken from the bytes that arrived, which may differ from what the record announced.
    const std::string digest = Encryption::GetDigestAsString(file);
    _textureCache.Add(digest, texture);
    // Trouble with the disk is kept apart here, since the texture can be shown without the file.
    LogErrorsOf([&] {
        const FilePathInfo cached = PathHelper::CachedIconPath(digest);
        std::filesystem::create_directories(cached.DirPath);
        // A file with other content under this digest is replaced; an equal one isn't written
        // again.
        if (!cached.Exists() || SafeFile::Read(cached.FilePath) != file) SafeFile::Write(cached.FilePath, file);
    });
    UpdateIconDigest(_controller->GetDataSharingType(data), data, digest);
    return texture;
}

template <class T>
bool IconsControllerBase<T>::CheckIconDownloadPenalty(const std::string& digest) {
    // Ended penalties are removed at each check, so being in the map means that one is running.
    std::erase_if(_iconDownloadPenalty, [](const auto& penalty) { return penalty.second < Engine::Clock::UtcTicks(); });
    return !_iconDownloadPenalty.contains(digest);
}

template <class T>
void IconsControllerBase<T>::SetIconDownloadPenalty(const std::string& digest) {
    // A running penalty isn't prolonged.
    if (!CheckIconDownloadPenalty(digest)) return;
    _iconDownloadPenalty[digest] =
        Engine::Clock::UtcTicks() + RandomManager::Next(ShortestPenalty, LongestPenalty + 1) * TicksPerSecond;
}

template class IconsControllerBase<GameData>;
template class IconsControllerBase<Blueprint>;

// --- Worlds

std::string IconsControllerWorlds::StoredIconKey(const GameData& data) const {
    // Legacy worlds use their stored picture even when they are shared, so this test comes first.
    if (WorldHelper::IsLegacy(data)) return data.WorldData.SharedInfo.UniqeId;
    return data.WorldData.SharedInfo.IsShared() ? "" : std::to_string(data.WorldData.WorldId);
}

void IconsControllerWorlds::UpdateIconDigest(SharedWorldSortType sharingType, GameData& data,
                                             const std::string& digest) {
    WorldData& world = data.WorldData;
    // The server is told just when the digest changed, not after each download.
    if (Engine::LowerCase(world.IconDigest) == digest) return;
    world.IconDigest = digest;
    RestApiClient::Instance().UpdateWordIconDigest(ToString(sharingType), world.SharedInfo.UniqeId, digest);
}

// --- Blueprints

std::string IconsControllerBlueprints::StoredIconKey(const Blueprint& data) const {
    return data.SharedInfo.IsShared() ? "" : data.Uid();
}

void IconsControllerBlueprints::UpdateIconDigest(SharedWorldSortType, Blueprint& data, const std::string& digest) {
    // The exchange stores the new digest and hands back the old one, so the comparison is with
    // what the record said before.
    if (Engine::LowerCase(std::exchange(data.IconDigest, digest)) != digest) SetIconDownloadPenalty(digest);
}

}  // namespace Vantor::Cubora
