#include "network/webapi/PregeneratedWorldsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PregeneratedWorldsController::Init(IServiceLocator*) {
    Pending("PregeneratedWorldsController::Init");
}
void PregeneratedWorldsController::ClearIconCache() {
    Pending("PregeneratedWorldsController::ClearIconCache");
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
