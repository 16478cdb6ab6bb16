/*
 * Shows and moves the arms that hang below the camera. A change of item, armour, enabled state or
 * the show-hands setting ends in UpdateHandsVisibility, which works out both hands afresh instead
 * of patching the last result. Movements are written as parameters of one animator, while the bow
 * string and the trident are also placed by code, from the animator's state. Init must run before
 * the hands can follow the camera or the settings.
 */
#include "player/avatar/hands/FPHandController.h"

#include "engine/core/Engine.h"
#include "entities/effects/IEffectManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandMaterials.h"
#include "player/avatar/hands/ShieldController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(FPHandController);

void FPHandController::Fields(Engine::FieldList& fields) {
    BaseHandController::Fields(fields);
    fields("HandAnimator", _handAnimator)("BobbingShiftFactor", _bobbingShiftFactor);
    fields("LeftHand", _leftHand)("RightHand", _rightHand)("LeftArmor", _leftArmor)("RightArmor", _rightArmor);
}

void FPHandController::Init(ClientPlayerController* playerController, CameraController* cameraController,
                            std::shared_ptr<Cubora::ShieldController> shieldController) {
    // The shield controller is moved away here, so the parameter is empty for the rest of the
    // method.
    BaseHandController::Init(playerController, cameraController, std::move(shieldController));
    Engine::Transform& place = GetTransform();
    place.SetParent(&cameraController->GetTransform(), false);
    place.SetLocalRotation(Engine::Quat::Identity);
    place.SetLocalScale(Engine::Vector3::One);
    // Sets the resting place (0, -1.6, 0) at once, without waiting for the first bobbing event.
    OnBoggingAmountChanged(0);
    cameraController->OnBoggingAmountChanged.Add(this, &FPHandController::OnBoggingAmountChanged);
    IServiceLocator::Current().GameSettings()->OnShowHandsChange.Add(
        this, &FPHandController::OnShowHandsFromGameSettingsChanged);
    for (const auto& part : {_leftHand, _rightHand, _leftArmor, _rightArmor})
        HandMaterials::SetQueue(*part, HandItemRenderQueueFPC);
    _playerGo->InitFPHands(Engine::Ref(this));
}

// --- Looks

void FPHandController::SetIsEnable(bool value) {
    // The flag is stored first, because UpdateHandsVisibility reads it through IsEnable.
    BaseHandController::SetIsEnable(value);
    UpdateHandsVisibility();
}

void FPHandController::SetItem(std::shared_ptr<Item> item) {
    // The base goes first, since both calls below ask what the hand holds now.
    BaseHandController::SetItem(std::move(item));
    PlaceTrident();
    UpdateHandsVisibility();
}

void FPHandController::SetLight(const ModelLight& light) {
    BaseHandController::SetLight(light);
    for (const auto& part : {_leftHand, _rightHand, _leftArmor, _rightArmor}) HandMaterials::Light(*part, light);
}

void FPHandController::Tint(Engine::Color color) {
    BaseHandController::Tint(color);
    for (const auto& part : {_leftHand, _rightHand, _leftArmor, _rightArmor}) HandMaterials::Tint(*part, color);
}

void FPHandController::SetTexture(Engine::Ref<Engine::Texture> texture) {
    for (const auto& arm : {_leftHand, _rightHand}) arm->OwnMaterial()->SetMainTexture(texture);
}

void FPHandController::SetArmorMaterial(const Engine::Ref<Engine::Material>& material) {
    for (const auto& sleeve : {_leftArmor, _rightArmor}) {
        // A new material brings its own queue, so the first-person queue is set again after it.
        if (material) sleeve->SetMaterial(material);
        HandMaterials::SetQueue(*sleeve, HandItemRenderQueueFPC);
    }
    UpdateHandsVisibility();
}

void FPHandController::UpdateHandsVisibility() {
    // Without a player there are no effects or shields to ask, so the hands stay as they are.
    if (!_playerController) return;
    const bool show = IServiceLocator::Current().GameSettings()->ShowHands();
    const IEffectManager* effects = _playerController->PlayerMob().Effects();
    // A player without an effect manager counts as visible.
    const bool seen = IsEnable() && !(effects && effects->IsInvisible());
    const bool gripsItem = !IsBlockInHand() && !Holds(ItemId::Trident);
    const bool needsLeft =
        Holds(ItemId::Bow) || Holds(ItemId::Crossbow) || ShieldController().IsEquiped(ShieldType::ShieldLeft);
    // With the setting on, a block or a trident hides the right hand; with it off, that hand
    // appears only while nothing is held. A bow therefore shows both hands with the setting on and
    // neither with it off.
    _rightHand->SetEnabled(seen && (show ? gripsItem : !_item));
    _leftHand->SetEnabled(seen && show && needsLeft);
}

void FPHandController::OnBoggingAmountChanged(float translateChange) {
    // HandPositionY is negative, so a positive factor lifts the arms, equally for a shift to
    // either side. Shift 0.2 and factor 0.5 give 0.032, which moves y from -1.6 to -1.568.
    const float dip = -HandPositionY * translateChange * translateChange * _bobbingShiftFactor;
    GetTransform().SetLocalPosition({translateChange, HandPositionY + dip, 0});
}

// --- Movements

void FPHandController::PlayAttackAnimation() {
    constexpr float SecondsBetweenBlows = 0.22222222f;
    // Eating and digging end even when the blow itself comes too early to be played.
    PlayEatAnimation(false);
    PlayDigAnimation(false);
    // The time is renewed only by a blow that plays, so early calls don't prolong the wait: calls
    // at 0, 0.1, 0.2 and 0.3 s play at 0 and 0.3.
    if (Engine::Clock::Now() - _attackTime < SecondsBetweenBlows) return;
    _attackTime = Engine::Clock::Now();
    _handAnimator->SetTrigger("Attack");
}

void FPHandController::PlayBowShootAnimation(bool shoot, float charge) {
    constexpr Engine::Vector3 SlackString{0, 0, 0.2f};
    if (Holds(ItemId::Bow)) {
        // The string is found by its index, so the order of the bow model's children matters.
        Engine::Transform& string = *Bow()->GetTransform().Child(1);
        if (Engine::Approximately(charge, 0))
            string.SetLocalPosition(SlackString);
        else if (_handAnimator->State().tag == Engine::AnimationId("Charge"))
            string.SetPosition(Arrow()->GetTransform().Position());
        _handAnimator->SetFloat("ArcheryCharge", charge);
        // The draw flag is picked while _isShooting is still false, so a shield that changes once
        // it is set doesn't raise a second one.
        if (shoot && !_isShooting) {
            constexpr const char* DrawByShield[] = {"ArcheryEnabled", "ArcheryWithShieldIdle",
                                                    "ArcheryWithShieldActive"};
            const ShieldState shield = ShieldController().GetShield(ShieldType::ShieldLeft).State;
            // The shield state serves as the index, so the names above must stay in the order of
            // the enum's values.
            _handAnimator->SetBool(DrawByShield[static_cast<size_t>(shield)], true);
        }
    }
    // Also when the bow has left the hand meanwhile.
    if (!shoot) StopArchery();
    // Called last, so that the test of _isShooting above sees the value from before this call.
    BaseHandController::PlayBowShootAnimation(shoot, charge);
}

// Which flag was raised depended on the shield at that moment and isn't remembered, so all three
// are cleared.
void FPHandController::StopArchery() {
    for (const char* draw : {"ArcheryEnabled", "ArcheryWithShieldIdle", "ArcheryWithShieldActive"})
        _handAnimator->SetBool(draw, false);
}

void FPHandController::PlayTridentShootAnimation(bool value) {
    _handAnimator->SetBool("TridentEnabled", value);
    // The body's hand shares this item renderer, so disabled arms leave it alone. SetItem places
    // the trident when they come back into use.
    if (IsEnable()) PlaceTrident();
}

void FPHandController::PlaceTrident() {
    if (!Holds(ItemId::Trident)) return;
    Engine::Vector3 position = _tridentLocalPos;
    // Starts from the stored position, not the current one, so repeated calls don't flip it back:
    // a stored y of 0.3 gives -0.3 each time while the flag is set.
    if (_handAnimator->GetBool("TridentEnabled")) position.y = -position.y;
    _handItemRenderer->GetTransform().SetLocalPosition(position);
}

void FPHandController::PlayCrossbowShootAnimation(const CrossbowPose& pose) {
    BaseHandController::PlayCrossbowShootAnimation(pose);
    _handAnimator->SetBool("CrossbowLoading", pose.IsLoading());
    if (pose.isShooting) _handAnimator->SetTrigger("CrossbowShoot");
}

void FPHandController::PlayActivateShieldAnimation(ShieldType type, bool activate) {
    _handAnimator->SetBool(type == ShieldType::ShieldLeft ? "ShieldLeftActive" : "ShieldRightActive", activate);
}

void FPHandController::PlayIdleShieldAnimation(ShieldType type, bool activate) {
    _handAnimator->SetBool(type == ShieldType::ShieldLeft ? "ShieldLeftIdle" : "ShieldRightIdle", activate);
}

// The two shield idle flags are not touched, so a shield that is still carried keeps its pose.
void FPHandController::ResetAnimations() {
    for (const char* action : {"ResetToIdle", "Attack", "PutBlock", "CrossbowShoot", "Dig", "Eat", "ShieldLeftActive",
                               "ShieldRightActive", "CrossbowLoading"})
        _handAnimator->SetBool(action, false);
    StopArchery();
    // Goes through the whole method, so that enabled arms also turn a raised trident back to its
    // stored place.
    PlayTridentShootAnimation(false);
    _handAnimator->SetFloat("ArcheryCharge", 0);
}

}  // namespace Vantor::Cubora
