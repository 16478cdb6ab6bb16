/*
 * Accepts liquid updates meant to run before exit; both methods call Pending and simulate no flow,
 * and the constructor keeps no locator.
 */
#include "world/processes/WaterFlowController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

WaterFlowController::WaterFlowController(IServiceLocator&) {
    Pending("WaterFlowController::WaterFlowController");
}
void WaterFlowController::UpdateBeforeExit() {
    Pending("WaterFlowController::UpdateBeforeExit");
}
void WaterFlowController::SimulateLiquidsBeforeExit() {
    Pending("WaterFlowController::SimulateLiquidsBeforeExit");
}

}  // namespace Vantor::Cubora
