/*
 * Blueprint setup and the three stop calls only note themselves, each under its own name. No
 * download, upload or unpacking is running to be ended, so a stop may come before Init or be
 * repeated.
 */
#include "network/webapi/PregeneratedBlueprintsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PregeneratedBlueprintsController::Init(IServiceLocator*) {
    Pending("PregeneratedBlueprintsController::Init");
}

void PregeneratedBlueprintsController::StopDownloading() {
    Pending("PregeneratedBlueprintsController::StopDownloading");
}

void PregeneratedBlueprintsController::StopUploading() {
    Pending("PregeneratedBlueprintsController::StopUploading");
}

void PregeneratedBlueprintsController::StopUnpacking() {
    Pending("PregeneratedBlueprintsController::StopUnpacking");
}

}  // namespace Vantor::Cubora
