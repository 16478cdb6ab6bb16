/*
 * Drives the hand on a player's body by passing most animations straight to PlayerGo; the bow and
 * the crossbow run the base class's part first. WearShield changes the left slot of the shield
 * controller and then brings the shield's visibility and material into line with it.
 */
#include "player/avatar/hands/TPHandController.h"

#include "player/avatar/EngineUtils.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/hands/HandMaterials.h"
#include "player/avatar/hands/ShieldController.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TPHandController);

void TPHandController::Init(PlayerGo& playerGo) {
    // Each call makes a fresh controller with both slots empty.
    InitView(&playerGo, std::make_shared<Cubora::ShieldController>());
}

void TPHandController::SetBowLayer(int layer) {
    // A dummy stays on the Entity layer whatever layer is asked for.
    for (const auto& part : {Bow(), _playerGo->Quiver()})
        EngineUtils::SetLayer(part->GetObject(), IsDummy ? Engine::Layer::Entity : layer);
}

void TPHandController::WearShield(std::shared_ptr<Item> item) {
    // TryEquipShield refuses null and anything that isn't a shield but leaves the old one in its
    // slot, so the refusal has to be followed by taking that one off.
    if (!ShieldController().TryEquipShield(ShieldType::ShieldLeft, std::move(item)))
        ShieldController().UnequipShield(ShieldType::ShieldLeft);
    // Read back from the controller, not from the item, which has been moved away by now.
    ShieldLeft()->SetEnabled(ShieldController().IsEquiped(ShieldType::ShieldLeft));
    DressShieldLeft();
}

void TPHandController::DressShieldLeft() {
    // The material is picked once per call, so a worn item that gains or loses its enchantment
    // needs another call to show it.
    const bool enchanted = ShieldController().IsEnchanted(ShieldType::ShieldLeft);
    HandMaterials::Dress(*ShieldLeft(),
                         enchanted ? HandMaterials::Shaders().ArmorEnchanted : HandMaterials::Opaque(false));
}

void TPHandController::PlayBowShootAnimation(bool shoot, float charge) {
    BaseHandController::PlayBowShootAnimation(shoot, charge);
    // The left shield's state goes along with the bow's pose.
    _playerGo->EnableBow(shoot, charge, ShieldController().GetShield(ShieldType::ShieldLeft).State);
}

void TPHandController::PlayTridentShootAnimation(bool value) {
    _playerGo->EnableTrident(value);
    // The item may be in the other view's hand, or another one by now.
    if (Holds(ItemId::Trident) && _handItemRenderer->GetTransform().Parent() == HandItemHolder().Get())
        _handItemRenderer->GetTransform().SetLocalEulerAngles({value ? 180.0f : 0.0f, 0, 0});
}

void TPHandController::PlayCrossbowShootAnimation(const CrossbowPose& pose) {
    BaseHandController::PlayCrossbowShootAnimation(pose);
    // Passed on in every call, so a pose that isn't loading also ends the loading animation.
    _playerGo->PlayCrossbowLoadingAnimation(pose.IsLoading());
    if (pose.isShooting) _playerGo->PlayCrossbowAnimation();
}

void TPHandController::PlayDigAnimation(bool isDigging) {
    _playerGo->PlayDigAnimation(isDigging);
}

void TPHandController::PlayPutAnimation() {
    _playerGo->PlayPutAnimation();
}

void TPHandController::PlayEatAnimation(bool isEating) {
    _playerGo->PlayEatAnimation(isEating);
}

void TPHandController::PlayAttackAnimation() {
    _playerGo->PlayAttackAnimation();
}

void TPHandController::PlayActivateShieldAnimation(ShieldType type, bool activate) {
    _playerGo->PlayShieldAnimation(type, activate);
}

void TPHandController::PlayIdleAnimation() {
    _playerGo->PlayIdleState();
}

}  // namespace Vantor::Cubora
