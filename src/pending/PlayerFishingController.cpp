/*
 * Fishing input, updates and drawing only note the call, and no bobber exists at any point. The
 * methods share no state, so their order doesn't matter here.
 */
#include "player/controllers/PlayerFishingController.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PlayerFishingController::PlayerFishingController(IServiceLocator&, ClientPlayerController&) {
    Pending("PlayerFishingController::PlayerFishingController");
}
// Null before and after UseFishingRod, since no cast is recorded; test it before use.
Cubora::Bobber* PlayerFishingController::Bobber() const {
    Pending("PlayerFishingController::Bobber");
    return {};
}
void PlayerFishingController::OnUpdate() {
    Pending("PlayerFishingController::OnUpdate");
}
bool PlayerFishingController::TryFishOnDigBlock(Engine::Vector3, float) {
    Pending("PlayerFishingController::TryFishOnDigBlock");
    return {};
}
void PlayerFishingController::PointerUp() {
    Pending("PlayerFishingController::PointerUp");
}
void PlayerFishingController::UseFishingRod() {
    Pending("PlayerFishingController::UseFishingRod");
}
void PlayerFishingController::DrawFishingLine() {
    Pending("PlayerFishingController::DrawFishingLine");
}
// Neither item pointer is read, so either may be null.
void PlayerFishingController::TakeItemInHand(const Item*, const Item*) {
    Pending("PlayerFishingController::TakeItemInHand");
}

}  // namespace Vantor::Cubora
