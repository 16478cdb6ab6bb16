/*
 * Sleeping calls only note themselves, so a player is never put into a bed or taken out of one.
 * SleepInBed doesn't go through PutPlayerToBed, nor CancelSleep through GetPlayerOutOfBed; each
 * logs its own name.
 */
#include "player/controllers/PlayerSleepingController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PlayerSleepingController::PlayerSleepingController(IServiceLocator&, ClientPlayerController&) {
    Pending("PlayerSleepingController::PlayerSleepingController");
}
void PlayerSleepingController::SleepInBed(Orbweave::Vector3i, Orbweave::SleepingFail) {
    Pending("PlayerSleepingController::SleepInBed");
}
void PlayerSleepingController::PutPlayerToBed(Orbweave::Vector3i, Orbweave::SleepingFail) {
    Pending("PlayerSleepingController::PutPlayerToBed");
}
void PlayerSleepingController::CancelSleep(bool) {
    Pending("PlayerSleepingController::CancelSleep");
}
void PlayerSleepingController::GetPlayerOutOfBed() {
    Pending("PlayerSleepingController::GetPlayerOutOfBed");
}

}  // namespace Vantor::Cubora
