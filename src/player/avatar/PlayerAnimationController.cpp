/*
 * Passes an action of the local player on to up to three receivers: the listeners of the animation
 * event, the hands and the network peers. The hands must exist when an action is shown on them,
 * whereas peers may be missing and are then skipped. Flags for digging and shooting keep a
 * repeated call from raising the same event again.
 */
#include "player/avatar/PlayerAnimationController.h"

#include "engine/core/Engine.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/hands/HandsController.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

using Engine::Need;

NetworkBehaviourProxy* PlayerAnimationController::Peers() const {
    return _player.NetworkProxy() ? _player.NetworkProxy()->Entity() : nullptr;
}

// Under another panel the hands stay still, but the peers hear of the block all the same.
void PlayerAnimationController::PlayPutAnimation() {
    const Panel* panel = UIManager::Instance().ActivePanel();
    if (panel && panel->Type() == PanelType::PlayerHUDPanel) {
        _player.RaiseAnimationChanged(AnimantionType::Put, true);
        Need(_player.HandsController()).PlayPutAnimation();
    }
    if (NetworkBehaviourProxy* peers = Peers()) peers->SendPutBlock();
}

void PlayerAnimationController::PlayAttackAnimation() {
    _player.RaiseAnimationChanged(AnimantionType::Attack, true);
    Need(_player.HandsController()).PlayAttackAnimation();
    if (NetworkBehaviourProxy* peers = Peers()) peers->SendAttack();
}

void PlayerAnimationController::PlayDigAnimation(bool isDigging) {
    // Callers may repeat the same value; only a change goes further.
    if (std::exchange(_isDigAnimationPlaying, isDigging) == isDigging) return;
    _player.RaiseAnimationChanged(AnimantionType::Dig, isDigging);
    Need(_player.HandsController()).PlayDigAnimation(isDigging);
    TellOfDig();
}

void PlayerAnimationController::KeepDigging() {
    constexpr float ReminderSeconds = 0.3f;
    // Told at 10.0 seconds, the peers hear nothing at 10.2 and are told again at 10.4.
    if (_isDigAnimationPlaying && Engine::Clock::Now() - _toldOfDig > ReminderSeconds) TellOfDig();
}

void PlayerAnimationController::TellOfDig() {
    _toldOfDig = Engine::Clock::Now();
    if (NetworkBehaviourProxy* peers = Peers()) peers->SendDig();
}

void PlayerAnimationController::PlayBowAnimation(bool isShooting, float charge) {
    // The event is raised on a change only; hands and peers get each call, because the charge
    // grows during a draw.
    if (std::exchange(_isShootAnimationPlaying, isShooting) != isShooting)
        _player.RaiseAnimationChanged(AnimantionType::Shoot, isShooting);
    Need(_player.HandsController()).PlayBowShootAnimation(isShooting, charge);
    if (NetworkBehaviourProxy* peers = Peers()) peers->SendBowChanged(isShooting, charge);
}

// Shown on the hands alone.
void PlayerAnimationController::PlayTridentAnimation(bool value) {
    Need(_player.HandsController()).PlayTridentShootAnimation(value);
}

void PlayerAnimationController::PlayCrossbowAnimation(const CrossbowPose& pose) {
    _player.RaiseAnimationChanged(AnimantionType::Crossbow, pose.isShooting);
    Need(_player.HandsController()).PlayCrossbowShootAnimation(pose);
}

}  // namespace Vantor::Cubora
