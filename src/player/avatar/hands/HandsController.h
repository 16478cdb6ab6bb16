/*
 * Forwards calls for the local player to two hand views and keeps the item and the shield
 * controller they work with. Movements and light go to both views, an item goes to the current
 * one, and a texture goes to the first-person arms. Player and camera are plain pointers that are
 * not owned, so they must outlive this object. Call Init once after construction, as a second call
 * would subscribe again.
 */
#pragma once
#include <array>
#include "player/avatar/hands/FPHandController.h"
#include "player/avatar/hands/ShieldController.h"
#include "player/avatar/hands/TPHandController.h"

namespace Vantor::Cubora {

// The local player's hands. The camera decides which of the two views holds the item; both make every movement, so
// that a change of view shows no stale pose.
class HandsController : public Engine::Subscriber {
public:
    HandsController(Engine::Ref<FPHandController> fpHandController, Engine::Ref<TPHandController> tpHandController,
                    ClientPlayerController* player, CameraController* camera);
    void Init();

    // Changes with the camera, so don't keep the reference across a change of view.
    BaseHandController& CurrentHand() const { return *_currentHand; }
    FPHandController& FpHand() const { return *_fpHand; }
    TPHandController& TpHand() const { return *_tpHand; }
    Cubora::ShieldController& ShieldController() const { return *_shieldController; }
    const std::shared_ptr<Item>& ItemInHand() const { return _itemInHand; }

    void SetItem(std::shared_ptr<Item> item);
    // The body's hand whatever the setting says, and back.
    void SetCamTypeTp() { OnCamTypeChanged(static_cast<int>(CamType::TPC)); }
    // Reads the setting again, which ends SetCamTypeTp. It also checks anew whether the player is
    // dead, and enables or disables the view to match.
    void ResetCamType();
    void ShowShieldLeft(bool show);
    void SetLight(const ModelLight& light);
    void SetTexture(Engine::Ref<Engine::Texture> texture) { _fpHand->SetTexture(std::move(texture)); }

    void PlayDigAnimation(bool isDigging) { OnBoth(&Hand::PlayDigAnimation, isDigging); }
    void PlayEatAnimation(bool isEating) { OnBoth(&Hand::PlayEatAnimation, isEating); }
    void PlayAttackAnimation() { OnBoth(&Hand::PlayAttackAnimation); }
    void PlayPutAnimation() { OnBoth(&Hand::PlayPutAnimation); }
    void PlayBowShootAnimation(bool shoot, float charge) { OnBoth(&Hand::PlayBowShootAnimation, shoot, charge); }
    void PlayTridentShootAnimation(bool value) { OnBoth(&Hand::PlayTridentShootAnimation, value); }
    void PlayCrossbowShootAnimation(const CrossbowPose& pose) { OnBoth(&Hand::PlayCrossbowShootAnimation, pose); }
    void PlayIdleAnimation() { OnBoth(&Hand::PlayIdleAnimation); }  // spare
    void PlayActivateShieldAnimation(ShieldType type, bool on) { OnBoth(&Hand::PlayActivateShieldAnimation, type, on); }
    void PlayIdleShieldAnimation(ShieldType type, bool on) { OnBoth(&Hand::PlayIdleShieldAnimation, type, on); }

private:
    using Hand = BaseHandController;

    // The first-person view must stay first, because OnCamTypeChanged unpacks the pair by
    // position.
    std::array<Hand*, 2> Both() const { return {&*_fpHand, &*_tpHand}; }
    // The movement is a pointer to a method of the base, so a virtual one runs each view's own
    // override. Arguments are passed on as constants and not moved, since the second view needs
    // them as well.
    void OnBoth(auto movement, const auto&... arguments) {
        for (Hand* hand : Both()) (hand->*movement)(arguments...);
    }
    void OnCamTypeChanged(int val);
    void OnShieldStateChanged(ShieldType type, ShieldState previous, ShieldState state);
    void UpdateLeftShieldMaterial();

    Engine::Ref<FPHandController> _fpHand;
    Engine::Ref<TPHandController> _tpHand;
    Engine::Ref<Hand> _currentHand;
    ClientPlayerController* _player;
    CameraController* _camera;
    // Exists from construction on, so that Init can give the same one to both views.
    std::shared_ptr<Cubora::ShieldController> _shieldController = std::make_shared<Cubora::ShieldController>();
    // Kept here, apart from the views, so that it can be handed to the next one when the camera
    // changes; null for an empty hand.
    std::shared_ptr<Item> _itemInHand;
};

}  // namespace Vantor::Cubora
