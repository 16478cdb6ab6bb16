#pragma once
#include <array>
#include <memory>
#include "engine/graphics/Renderer.h"
#include "entities/views/CellLight.h"
#include "player/avatar/CamType.h"
#include "player/avatar/hands/ShieldType.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

class CameraController;
class ClientPlayerController;
class CrossbowController;
class Item;
class ParticleInHandManager;
class PlayerGo;
class ShieldController;
enum class MeshType;

// What a crossbow is doing.
struct CrossbowPose {
    bool isArming = false, isShooting = false;
    // Seconds of loading; 0 when it is loaded, 1 when it is empty.
    float duration = 1;
    std::shared_ptr<Item> projectile;

    bool IsLoading() const { return isArming && !Engine::Approximately(duration, 1); }
};

// Shows what a player holds, in the light of the place: the base of the first-person arms and of the body's hand.
class BaseHandController : public Engine::Component {
public:
    using RendererRef = Engine::Ref<Engine::Renderer>;
    static constexpr int HandItemRenderQueueFPC = 3100, HandItemRenderQueueTPC = 2000;

    void Fields(Engine::FieldList& fields) override;
    virtual void Init(ClientPlayerController* playerController, CameraController* cameraController,
                      std::shared_ptr<Cubora::ShieldController> shieldController);

    virtual Cubora::CamType CamType() const = 0;
    virtual bool IsEnable() const { return _isEnable; }
    virtual void SetIsEnable(bool value) { _isEnable = value; }
    // Anything but a tool or a weapon.
    bool IsBlockInHand() const { return _isBlockInHand; }
    // The hand of another player, or of a spectator.
    bool IsDummy = false;
    Cubora::ShieldController& ShieldController() const { return Engine::Need(_shieldController.get()); }

    // --- The item; null for an empty hand.
    virtual void SetItem(std::shared_ptr<Item> item);
    void SetItemVisibility(bool isVisible);
    void SetItemLayer(int layer);
    virtual void SetLight(const ModelLight& light);
    // Of the whole hand with what it holds, as long as a blink lasts; white is none.
    virtual void Tint(Engine::Color color);
    virtual void SetTexture(Engine::Ref<Engine::Texture> texture) {}
    Engine::Vector3 HandItemPos() const;
    // The tip of a fishing rod.
    Engine::Vector3 FishingRodPos() const;

    // --- Movements
    virtual void PlayBowShootAnimation(bool shoot, float charge);
    virtual void PlayTridentShootAnimation(bool value) {}
    virtual void PlayCrossbowShootAnimation(const CrossbowPose& pose);
    virtual void PlayDigAnimation(bool isDigging) = 0;
    virtual void PlayPutAnimation() = 0;
    virtual void PlayEatAnimation(bool isEating) = 0;
    virtual void PlayAttackAnimation() = 0;
    virtual void PlayActivateShieldAnimation(ShieldType type, bool activate) = 0;
    virtual void PlayIdleShieldAnimation(ShieldType type, bool activate) = 0;
    virtual void PlayIdleAnimation() = 0;
    // The loading movement has brought the projectile to the crossbow.
    void CrossbowArrowAnimationEvent() { canShowChargeAnim = true; }
    bool canShowChargeAnim = false;

    // --- Parts
    const RendererRef& Bow() const { return _bow; }
    const RendererRef& Arrow() const { return _arrow; }
    const RendererRef& ShieldLeft() const { return _shieldLeft; }
    const Engine::Ref<Engine::MeshRenderer>& HandItemRenderer() const { return _handItemRenderer; }
    const Engine::Ref<Engine::Transform>& HandItemHolder() const { return _handItemHolder; }
    const Engine::Ref<Engine::Material>& BlockMaterial() const { return _blockMaterial; }
    const Engine::Ref<ParticleInHandManager>& ParticleManager() const { return _particleManager; }
    Engine::Ref<CrossbowController> Crossbow;

protected:
    virtual void SetDefaultItemLayer() = 0;
    int CurItemRenderQueue() const;
    void InitView(Engine::Ref<PlayerGo> view, std::shared_ptr<Cubora::ShieldController> shieldController);
    bool Holds(Orbweave::ItemId id) const;

    ClientPlayerController* _playerController = nullptr;  // null for another player's hand
    Engine::Ref<PlayerGo> _playerGo;
    Engine::Ref<Engine::MeshRenderer> _handItemRenderer;
    Engine::Ref<ParticleInHandManager> _particleManager;
    Engine::Vector3 _tridentLocalPos;
    std::shared_ptr<Item> _item;
    bool _isShooting = false;

private:
    std::array<RendererRef, 5> Gear() const { return {_bow, _arrow, _arrowLeftHand, _rocketLeftHand, _shieldLeft}; }
    void PutAway();
    void ShowBow();
    void ShowCrossbow();
    void ShowModel();
    void DressModel(MeshType type, const std::vector<Engine::Ref<Engine::Material>>& materials);
    void PlaceModel(MeshType type);
    void ShowFlame();
    void SetArrowMaterial();

    Engine::Ref<Engine::Transform> _handItemHolder;
    // Below it, where flat things would else be seen from their edge; may be left out.
    Engine::Ref<Engine::Transform> _iconHolder;
    Engine::Ref<Engine::Material> _blockMaterial, _transparentBlockMaterial;
    RendererRef _bow, _arrow, _arrowLeftHand, _rocketLeftHand, _shieldLeft;
    Engine::Vector3 _handItemToolLocalPos;
    bool _isCubeOwner = false;  // holds blocks and icons smaller

    std::shared_ptr<Cubora::ShieldController> _shieldController;
    bool _isEnable = false, _isBlockInHand = false;
    ModelLight _light = ModelLight::OfSky(1);
};

}  // namespace Vantor::Cubora
