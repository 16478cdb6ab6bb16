/*
 * Describes a hand view made of two arms, two sleeves and one animator. Its overrides extend the
 * shared base, so that light and tint reach the arms as well as the thing held, and its movements
 * become animator parameters. The animator and the four renderers are bound through Fields and
 * used without a null check, so they must be set before Init or a movement is called.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "player/avatar/hands/BaseHandController.h"

namespace Vantor::Cubora {

// The local player's arms, as it sees them itself. They hang below the camera.
class FPHandController : public BaseHandController {
public:
    // Resting height relative to the camera; bobbing is added to it.
    static constexpr float HandPositionY = -1.6f;

    void Fields(Engine::FieldList& fields) override;
    void Init(ClientPlayerController* playerController, CameraController* cameraController,
              std::shared_ptr<Cubora::ShieldController> shieldController) override;

    Cubora::CamType CamType() const override { return Cubora::CamType::FPC; }
    void SetIsEnable(bool value) override;
    void SetItem(std::shared_ptr<Item> item) override;
    void SetLight(const ModelLight& light) override;
    void Tint(Engine::Color color) override;
    void SetTexture(Engine::Ref<Engine::Texture> texture) override;
    // Of the sleeves; null keeps theirs.
    void SetArmorMaterial(const Engine::Ref<Engine::Material>& material);
    // Does nothing without a player controller. Call it after a change this class isn't told of,
    // such as a left shield put on or taken off.
    void UpdateHandsVisibility();

    void PlayBowShootAnimation(bool shoot, float charge) override;
    void PlayTridentShootAnimation(bool value) override;
    void PlayCrossbowShootAnimation(const CrossbowPose& pose) override;
    // Digging and eating last until a call with false, whereas putting and idling fire a trigger
    // once.
    void PlayDigAnimation(bool isDigging) override { _handAnimator->SetBool("Dig", isDigging); }
    void PlayPutAnimation() override { _handAnimator->SetTrigger("PutBlock"); }
    void PlayEatAnimation(bool isEating) override { _handAnimator->SetBool("Eat", isEating); }
    void PlayAttackAnimation() override;
    void PlayActivateShieldAnimation(ShieldType type, bool activate) override;
    void PlayIdleShieldAnimation(ShieldType type, bool activate) override;
    void PlayIdleAnimation() override { _handAnimator->SetTrigger("ResetToIdle"); }
    void ResetAnimations();

    const RendererRef& LeftHand() const { return _leftHand; }
    const RendererRef& RightHand() const { return _rightHand; }
    const RendererRef& LeftArmor() const { return _leftArmor; }
    const RendererRef& RightArmor() const { return _rightArmor; }

protected:
    void SetDefaultItemLayer() override { SetItemLayer(Engine::Layer::Hand); }

private:
    // The argument is not used: the setting is read again, so it must already hold its new value
    // when the event comes.
    void OnShowHandsFromGameSettingsChanged(bool show) { UpdateHandsVisibility(); }
    void OnBoggingAmountChanged(float translateChange);
    void PlaceTrident();
    void StopArchery();

    Engine::Ref<Engine::Animator> _handAnimator;
    RendererRef _leftHand, _rightHand, _leftArmor, _rightArmor;
    // Scales the square of the sideways shift; 0 keeps the arms at a constant height.
    float _bobbingShiftFactor = 0;
    // Clock time of the last blow played. At -1 even a blow at time 0 is let through, since 0 -
    // (-1) = 1 s is longer than the wait.
    float _attackTime = -1;
};

}  // namespace Vantor::Cubora
