/*
 * Constructs the controller with its members' default values and passes the constructor's name to
 * Pending.
 */
#include "network/webapi/BlueprintsProgressController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BlueprintsProgressController::BlueprintsProgressController() {
    Pending("BlueprintsProgressController::BlueprintsProgressController");
}

}  // namespace Vantor::Cubora
