#include "player/CoinsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

CoinsController::CoinsController() {
    Pending("CoinsController::CoinsController");
}

}  // namespace Vantor::Cubora
