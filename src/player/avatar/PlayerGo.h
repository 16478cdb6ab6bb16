#pragma once
#include <array>
#include <functional>
#include "entities/views/AnimatorUser.h"
#include "entities/views/EntityGo.h"
#include "player/avatar/hands/ShieldType.h"
#include "shared/types/ArmorType.h"
#include "shared/types/ItemMaterial.h"

namespace Vantor::Cubora {

class FPHandController;
class HeadController;
class Item;

// The animator's parameter "MoveState".
enum class MoveAnimState {
    Idle = 0,
    WalkWithBow = 1,
    Sneak = 2,
    Walk = 3,
    Run = 4,
    FlyMove = 5,
    FlyIdle = 6,
    Death = 10,
    OnHorse = 20,
    InMinecart = 30,
    InBoatIdle = 40,
    InBoatLeft = 41,
    InBoatRight = 42,
    InBoatRun = 43,
    OnPig = 50,
};

struct ArmorLook {
    bool enchanted = false;
    bool enable = true;
};

// The model of a player's body: its movements, skin, hair, clothes and armour.
class PlayerGo : public EntityGo {
public:
    using RendererRef = Engine::Ref<Engine::Renderer>;
    using MaterialRef = Engine::Ref<Engine::Material>;
    using ArmorType = Orbweave::ArmorType;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;
    // It is ready to be driven.
    Engine::Event<> Started;
    // The body calls it in every frame.
    void FollowBody();

    // As of a player.
    uint8_t Gender() const { return uint8_t(_gender); }

    // --- Parts
    // Where the player looks from.
    Engine::Transform* Head() const { return _head.Get(); }
    Engine::Transform* HandItemHolderR() const { return _handHolderR.Get(); }
    Engine::Transform* HandItemHolderL() const { return _handHolderL.Get(); }
    const RendererRef& Allbody() const { return _allbody; }
    const RendererRef& Quiver() const { return _quiver; }
    const RendererRef& Helmet() const { return _helmet; }
    const RendererRef& Chestplate() const { return _chestplate; }
    const RendererRef& Leggings() const { return _leggins; }
    const RendererRef& Boots() const { return _boots; }
    const RendererRef& Shield() const { return _shield; }
    std::array<RendererRef, 4> AllCloth() const { return {_shirt, _pants, _socks, _shoes}; }

    // --- How it gets about
    MoveAnimState MoveState() const { return _curMoveAnimState; }
    void PlayMoveState(MoveAnimState state);
    void PlayIdleState() { PlayMoveState(MoveAnimState::Idle); }
    void PlayWalkWithBowState() { PlayMoveState(MoveAnimState::WalkWithBow); }
    void PlaySneakState() { PlayMoveState(MoveAnimState::Sneak); }
    void PlayWalkState() { PlayMoveState(MoveAnimState::Walk); }
    void PlayRunState() { PlayMoveState(MoveAnimState::Run); }
    void PlayOnHorseState() { PlayMoveState(MoveAnimState::OnHorse); }
    void PlayOnPigState() { PlayMoveState(MoveAnimState::OnPig); }
    void PlayInMinecartState() { PlayMoveState(MoveAnimState::InMinecart); }
    // Rows on the left (1), on the right (2), on both sides (3), or not at all.
    void PlayInBoatState(int type);
    void PlayFlyMoveState(Engine::Vector3 input);
    void PlayFlyIdleState();
    // Calls back once it lies; an empty callback keeps the earlier one.
    void PlayDeath(std::function<void()> onAnimFinish);
    void OnDeathAnimFinished();
    // The legs follow what slows the body.
    void CheckMoveAnimSpeed();
    // In every frame out of flight: it stands up again.
    void ResetOffset();
    void ActivateHeadRotation(bool active);
    // Clears the ground around it as for a new portal.
    void ExplodeForPortal();  // spare

    // --- What it does meanwhile
    void PlayDigAnimation(bool isDigging) { _animatorUser.SetBool("Dig", isDigging); }
    void PlayEatAnimation(bool isEating) { _animatorUser.SetBool("Eat", isEating); }
    void PlayPutAnimation() { _animatorUser.SetTrigger("PutBlock"); }
    void PlayAttackAnimation() { _animatorUser.SetTrigger("Attack"); }
    void PlayJumpAnimation() { _animatorUser.SetBool("Jump", true); }
    void StopJumpAnimation() { _animatorUser.SetBool("Jump", false); }
    void EnableTrident(bool value) { _animatorUser.SetBool("TridentEnabled", value); }
    void PlayCrossbowLoadingAnimation(bool loading) { _animatorUser.SetBool("CrossbowLoading", loading); }
    void PlayCrossbowAnimation() { _animatorUser.SetTrigger("CrossbowShoot"); }
    void EnableBow(bool isShooting, float charge, ShieldState leftShield);
    void PlayShieldAnimation(ShieldType shieldType, bool activate);
    void ResetAnimations();

    // --- Looks
    void EnableArmor(ArmorType type, Orbweave::ItemMaterial material, ArmorLook look);
    void Wear(const Item& armor);
    // Null, with a warning, for what isn't worn.
    MaterialRef GetArmorMaterial(ArmorType armorType) const;
    // Null without a chestplate.
    MaterialRef ChestplateArmorMaterial() const;
    void SetTexture(Engine::Ref<Engine::Texture> texture);
    void SetHairColor(Engine::Color color);
    void SetHairColorFromSkinData(Engine::Color color);
    void CheckHairVisibility(bool isVisible);
    // Only the first skin wears the model's clothes; the others have theirs painted on.
    bool ShowClothRequired() const { return _showClothRequired; }
    void SetShowClothRequired(bool value);
    // Skin, hair and clothes; armour stays.
    void ShowBody(bool visible);
    // Everything.
    void HideBody();
    void SetLight(const ModelLight& light) override;
    using EntityGo::SetLight;
    void SetShadowVisibility();
    // They blink with the body.
    void InitFPHands(Engine::Ref<FPHandController> hands) { _fpHands = hands; }

protected:
    void InitEntityCloneData() override {}
    void InitShadow() override;
    Engine::Routine BlinkOnHitRoutine() override;
    // The local player's skin.
    virtual void LoadLocalTextures();

private:
    static Engine::Routine BlinkWithHairAndHands(Engine::Ref<PlayerGo> self, Engine::Routine bodyBlink);
    void FlyRotation(Engine::Vector3 input, bool upright);
    void EaseModel(Engine::Quat rotation, Engine::Vector3 position, float share);
    RendererRef PieceOf(ArmorType type) const;
    MaterialRef MaterialOf(Orbweave::ItemMaterial material) const;

    Engine::Ref<Engine::Transform> _head, _handHolderR, _handHolderL;
    // Stands on the model's root, which is tilted in flight.
    Engine::Ref<Cubora::HeadController> _lookAt;
    RendererRef _allbody, _helmet, _chestplate, _leggins, _boots, _shield, _quiver;
    RendererRef _hair, _shirt, _pants, _socks, _shoes;
    MaterialRef _leather, _iron, _golden, _diamond;
    int _gender = 0;  // any other hides its hair under a helmet

    AnimatorUser _animatorUser;
    MoveAnimState _curMoveAnimState = MoveAnimState::Idle;
    std::function<void()> _onDeathAnimFinished;
    int _shieldLayerIndex = -1;
    float _shieldLayerWeight = 1;
    Engine::Vector3 _oldCamPosition;
    float _oldHeadWeight = 1;

    Engine::Color _hairColorFromSkinData = Engine::Color::White;
    bool _showClothRequired = true;
    Engine::Ref<FPHandController> _fpHands;  // of the local player alone
};

}  // namespace Vantor::Cubora
