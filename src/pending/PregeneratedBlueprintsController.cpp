#include "network/webapi/PregeneratedBlueprintsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PregeneratedBlueprintsController::Init(IServiceLocator*) {
    Pending("PregeneratedBlueprintsController::Init");
}

}  // namespace Vantor::Cubora
