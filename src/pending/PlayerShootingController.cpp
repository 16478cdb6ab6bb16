/*
 * Shooting and throwing only note the call: no projectile is made, and both Try methods return
 * false whatever arguments they get. The constructor body stores neither the locator nor the
 * player controller, so the methods have no state to share.
 */
#include "player/controllers/PlayerShootingController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PlayerShootingController::PlayerShootingController(IServiceLocator&, ClientPlayerController&) {
    Pending("PlayerShootingController::PlayerShootingController");
}
void PlayerShootingController::ShootOnBuildBlock(float, Engine::Vector3) {
    Pending("PlayerShootingController::ShootOnBuildBlock");
}
bool PlayerShootingController::TryShootOnDigBlock(float, Engine::Vector3) {
    Pending("PlayerShootingController::TryShootOnDigBlock");
    return {};
}
bool PlayerShootingController::TryToThrow(Engine::Vector3) {
    Pending("PlayerShootingController::TryToThrow");
    return {};
}
void PlayerShootingController::PointerUp() {
    Pending("PlayerShootingController::PointerUp");
}

}  // namespace Vantor::Cubora
