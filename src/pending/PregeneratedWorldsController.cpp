#include "network/webapi/PregeneratedWorldsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PregeneratedWorldsController::Init(IServiceLocator*) {
    Pending("PregeneratedWorldsController::Init");
}
void PregeneratedWorldsController::ClearIconCache() {
    Pending("PregeneratedWorldsController::ClearIconCache");
}

}  // namespace Vantor::Cubora
