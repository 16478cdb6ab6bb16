#pragma once
#include "player/avatar/hands/BaseHandController.h"

namespace Vantor::Cubora {

// The hand of a player's body.
class TPHandController : public BaseHandController {
public:
    using BaseHandController::Init;
    // For another player's body, which has shields of its own.
    void Init(PlayerGo& playerGo);
    // The local player has one item and one flame, which go to the hand that is on show.
    void SetItemMesh(Engine::Ref<Engine::MeshRenderer> meshRenderer) { _handItemRenderer = std::move(meshRenderer); }
    void SetParticleManager(const Engine::Ref<ParticleInHandManager>& manager) { _particleManager = manager; }
    void SetBowLayer(int layer);  // spare
    // On the left arm of another player; null takes it off.
    void WearShield(std::shared_ptr<Item> item);
    void DressShieldLeft();

    Cubora::CamType CamType() const override { return Cubora::CamType::TPC; }
    void PlayBowShootAnimation(bool shoot, float charge) override;
    void PlayTridentShootAnimation(bool value) override;
    void PlayCrossbowShootAnimation(const CrossbowPose& pose) override;
    void PlayDigAnimation(bool isDigging) override;
    void PlayPutAnimation() override;
    void PlayEatAnimation(bool isEating) override;
    void PlayAttackAnimation() override;
    void PlayActivateShieldAnimation(ShieldType type, bool activate) override;
    void PlayIdleShieldAnimation(ShieldType type, bool activate) override {}
    void PlayIdleAnimation() override;

protected:
    void SetDefaultItemLayer() override { SetItemLayer(IsDummy ? Engine::Layer::Entity : Engine::Layer::Player); }
};

}  // namespace Vantor::Cubora
