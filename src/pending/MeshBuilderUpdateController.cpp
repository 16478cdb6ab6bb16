/*
 * Construction and StopRunning only note the call; the service locator isn't read, and no thread
 * is started or stopped.
 */
#include "world/render/MeshBuilderUpdateController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

MeshBuilderUpdateController::MeshBuilderUpdateController(IServiceLocator*) {
    Pending("MeshBuilderUpdateController::MeshBuilderUpdateController");
}
void MeshBuilderUpdateController::StopRunning() {
    Pending("MeshBuilderUpdateController::StopRunning");
}

}  // namespace Vantor::Cubora
