/*
 * World list, download and icon requests end without a result in a way callers can handle: a
 * callback goes to Engine::RunOnMain with a failure or null, while the return value says that no
 * request is running. The setup and stop calls only note themselves.
 */
#include "network/webapi/PregeneratedWorldsController.h"

#include "engine/core/Engine.h"
#include "network/webapi/RestApiClient.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void PregeneratedWorldsController::Init(IServiceLocator*) {
    Pending("PregeneratedWorldsController::Init");
}
std::shared_ptr<IRESTApiRequest> PregeneratedWorldsController::GetList(int, int, bool, const SortingData&,
                                                                       std::function<void(Worlds, int)>,
                                                                       WebFailure onFail) {
    Pending("PregeneratedWorldsController::GetList");
    // Only the failure callback is used, and an empty one is skipped. It is captured by copy, so
    // the lambda stays valid even if it runs after this call has returned.
    if (onFail) Engine::RunOnMain([onFail] { onFail(RestApiClient::HttpErrorCode); });
    return nullptr;
}
bool PregeneratedWorldsController::Download(IServiceLocator&, std::shared_ptr<GameData>,
                                            const Orbweave::SharedWorldInfo&, Downloaded onComplete, bool,
                                            DownloadPriority) {
    Pending("PregeneratedWorldsController::Download");
    // The callback gets Failed with a null second argument. It isn't tested first, so it must hold
    // a target.
    Engine::RunOnMain([onComplete] { onComplete(Catalogue::DownloadResult::Failed, nullptr); });
    return false;
}
std::string PackControllerWorlds::GetPakDirectoryPath(const GameData&, bool) const {
    Pending("PackControllerWorlds::GetPakDirectoryPath");
    // An empty path, so test it before joining a file name to it.
    return {};
}
std::shared_ptr<EnumeratorTask> IconsControllerWorlds::GetSharedIcon(std::shared_ptr<GameData> data,
                                                                     IconLoaded onIconLoaded) {
    Pending("IconsControllerWorlds::GetSharedIcon");
    // Copying `data` into the lambda keeps the GameData alive until the callback gets it back with
    // a null icon.
    Engine::RunOnMain([=] { onIconLoaded(data, nullptr); });
    return nullptr;
}

void PregeneratedWorldsController::StopDownloading() {
    Pending("PregeneratedWorldsController::StopDownloading");
}

void PregeneratedWorldsController::StopUploading() {
    Pending("PregeneratedWorldsController::StopUploading");
}

void PregeneratedWorldsController::StopUnpacking() {
    Pending("PregeneratedWorldsController::StopUnpacking");
}

}  // namespace Vantor::Cubora
