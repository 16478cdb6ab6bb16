/*
 * Receives season event setup, along with blocks and drops restored from a save, calling Pending
 * for each. No arguments are kept, so Init, Start and the register calls have no order dependency
 * here.
 */
#include "services/SeasonEventsController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SeasonEventsController::SeasonEventsController(IServiceLocator*) {
    Pending("SeasonEventsController::SeasonEventsController");
}
void SeasonEventsController::RegisterBlockFromSave(ItemId, uint8_t, Vector3i) {
    Pending("SeasonEventsController::RegisterBlockFromSave");
}

void SeasonEventsController::RegisterDropFromSave(ItemId, uint8_t, const Guid&, Vector3i) {
    Pending("SeasonEventsController::RegisterDropFromSave");
}

void SeasonEventsController::Init(ClientPlayerController*) {
    Pending("SeasonEventsController::Init");
}
void SeasonEventsController::Start() {
    Pending("SeasonEventsController::Start");
}

}  // namespace Vantor::Cubora
