/*
 * Keeps two views of the same hands in step and gives the item to the one in use. A change of
 * camera swaps the enabled view and hands the item over again. Shield changes arrive as events
 * from the shared shield controller, set the poses of both views and may ask for another
 * activation. Init has to run first, since it joins the views and subscribes to both sources.
 */
#include "player/avatar/hands/HandsController.h"

#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/ClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandMaterials.h"
#include "world/render/ParticleInHandManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

// _currentHand is copied from _fpHand, which works because the header declares _fpHand earlier. It
// is replaced once Init applies the setting.
HandsController::HandsController(Engine::Ref<FPHandController> fpHandController,
                                 Engine::Ref<TPHandController> tpHandController, ClientPlayerController* player,
                                 CameraController* camera)
    : _fpHand(std::move(fpHandController)),
      _tpHand(std::move(tpHandController)),
      _currentHand(_fpHand),
      _player(player),
      _camera(camera) {}

void HandsController::Init() {
    _fpHand->Init(_player, _camera, _shieldController);
    // One item mesh and one particle manager serve both views, so the body's hand receives them
    // before its own Init.
    _tpHand->SetItemMesh(_fpHand->HandItemRenderer());
    _tpHand->SetParticleManager(_fpHand->ParticleManager());
    _tpHand->Init(_player, _camera, _shieldController);
    // No camera event has come yet, so the setting is applied by hand.
    ResetCamType();
    _camera->CamTypeChanged.Add(this, &HandsController::OnCamTypeChanged);
    _shieldController->ShieldStateChanged.Add(this, &HandsController::OnShieldStateChanged);
}

void HandsController::ResetCamType() {
    OnCamTypeChanged(IServiceLocator::Current().GameSettings()->CamType());
}

void HandsController::OnCamTypeChanged(int val) {
    const auto [first, third] = Both();
    const bool inFirstPerson = static_cast<CamType>(val) == CamType::FPC;
    _currentHand = inFirstPerson ? first : third;
    (inFirstPerson ? third : first)->SetIsEnable(false);
    // For a dead player both views end up disabled, as the other one was switched off just before.
    _currentHand->SetIsEnable(!Engine::Need(_player->PlayerStats()).IsDead() && !_player->Deceased());
    // The view coming in missed the items chosen while it was out, because SetItem reaches just
    // the current one.
    SetItem(_itemInHand);
}

void HandsController::SetItem(std::shared_ptr<Item> item) {
    _itemInHand = std::move(item);
    _currentHand->SetItem(_itemInHand);
    // Whatever is held is offered as a right shield, even null. If it is refused the slot is
    // emptied, so a shield that has left the hand doesn't stay equipped.
    if (!_shieldController->TryEquipShield(ShieldType::ShieldRight, _itemInHand))
        _shieldController->UnequipShield(ShieldType::ShieldRight);
}

void HandsController::SetLight(const ModelLight& light) {
    OnBoth(&Hand::SetLight, light);
}

void HandsController::ShowShieldLeft(bool show) {
    // Passing true can't bring up a shield that isn't equipped, so callers may pass it after any
    // change.
    for (Hand* hand : Both())
        hand->ShieldLeft()->SetEnabled(show && _shieldController->IsEquiped(ShieldType::ShieldLeft));
}

void HandsController::OnShieldStateChanged(ShieldType type, ShieldState previous, ShieldState state) {
    const bool left = type == ShieldType::ShieldLeft;
    // Activated sets both flags, Equiped just the idle one, and Unequiped clears both.
    PlayActivateShieldAnimation(type, state == ShieldState::Activated);
    PlayIdleShieldAnimation(type, state != ShieldState::Unequiped);
    if (left) {
        ShowShieldLeft(true);
        UpdateLeftShieldMaterial();
        _fpHand->UpdateHandsVisibility();
    }
    // A left shield going from Activated to Unequiped sets rightTakesOver, while the same step on
    // the right sets none of the three.
    const bool takenWhileSneaking = state == ShieldState::Equiped && _player->PlayerMob().IsSneaking();
    const bool rightTakesOver = left && state == ShieldState::Unequiped && previous == ShieldState::Activated;
    const bool leftGoesFirst = !left && state == ShieldState::Activated;
    // Comes last, so that an event raised by it finds the poses of this one already set.
    if (takenWhileSneaking || rightTakesOver || leftGoesFirst) _shieldController->ActivateShield();
}

void HandsController::UpdateLeftShieldMaterial() {
    HandMaterials::Dress(*_fpHand->ShieldLeft(),
                         HandMaterials::Opaque(_shieldController->IsEnchanted(ShieldType::ShieldLeft)));
    _tpHand->DressShieldLeft();
}

}  // namespace Vantor::Cubora
