#include "world/storage/LightController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

LightController::LightController(IServiceLocator*) {
    Pending("LightController::LightController");
}

}  // namespace Vantor::Cubora
