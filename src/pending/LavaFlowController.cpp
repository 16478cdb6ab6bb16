/*
 * Construction and the two steps meant for exit only note themselves, so no lava is simulated;
 * neither step calls the other.
 */
#include "world/processes/LavaFlowController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

LavaFlowController::LavaFlowController(IServiceLocator&) {
    Pending("LavaFlowController::LavaFlowController");
}
void LavaFlowController::UpdateBeforeExit() {
    Pending("LavaFlowController::UpdateBeforeExit");
}
void LavaFlowController::SimulateLiquidsBeforeExit() {
    Pending("LavaFlowController::SimulateLiquidsBeforeExit");
}

}  // namespace Vantor::Cubora
