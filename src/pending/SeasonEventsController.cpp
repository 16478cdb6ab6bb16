#include "services/SeasonEventsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SeasonEventsController::SeasonEventsController(IServiceLocator*) {
    Pending("SeasonEventsController::SeasonEventsController");
}

}  // namespace Vantor::Cubora
