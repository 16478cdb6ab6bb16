/*
 * Ignores both the service locator and the player, then calls Pending.
 */
#include "ui/hud/ConsoleController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ConsoleController::ConsoleController(IServiceLocator*, ClientPlayerController*) {
    Pending("ConsoleController::ConsoleController");
}

}  // namespace Vantor::Cubora
