/*
 * Drives the visible body of a player: its place, animations, armour, clothes, hair, tint and
 * shadow. FollowBody moves the object after its entity, while the flying tilt is applied to the
 * model below it, so the two don't disturb each other. Movement goes through PlayMoveState, which
 * also sets the legs' speed for the ground underfoot. OnCreate records the resting head position,
 * head weight, shield layer weight and hair colour, and later methods use these to undo flying,
 * shooting and blinks. Hair depends on body, helmet and effects, so CheckHairVisibility has to run
 * after a change to any of them.
 */
#include "player/avatar/PlayerGo.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/IVehicle.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "entities/views/Shadow.h"
#include "frame/DebugVantor.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/HeadController.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/SkinsManager.h"
#include "player/avatar/hands/HandsController.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/explosions/ExplosionController.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PlayerGo);
CLIP_FUNCTION(PlayerGo, OnDeathAnimFinished);

using Engine::Quat;
using Engine::Vector3;

namespace {

constexpr float FollowSeconds = 0.04f;

// The model's root, from the body's position.
constexpr Vector3 StandingOffset{0, -0.5f, 0};
// A full tilt of 90 degrees takes 23 calls, whatever the frame rate.
constexpr float FlyingSpeedRotation = 4;  // degrees a frame
constexpr float FlyingHeadWeight = 0.1f;
constexpr Vector3 FlyingCamShift{0, 0, -0.5f};

// Of the legs' speed.
constexpr float EatingPace = 0.65f, WaterPace = 0.5f, CobwebPace = 0.3f, SoulSandPace = 0.5f;
constexpr float PaceOf(MoveAnimState state) {
    switch (state) {
        case MoveAnimState::WalkWithBow: return 0.55f;
        case MoveAnimState::Sneak: return 0.75f;
        case MoveAnimState::Walk: return 1.2f;
        default: return 1;
    }
}

// A slope is first led back to its full block, so slopes of soul sand slow the legs too.
bool IsSoulSand(const BlockData& ground) {
    uint8_t decor = ground.DecorId();
    const ItemId id = ground.ItemId();
    return (BlockHelper::IsSlope(ground) ? Helper::ConvertSlopeIdToDefaultId(id, decor) : id) ==
           ItemId::Soul_Sand_Block;
}

bool IsFirstPersonChosen() {
    return static_cast<CamType>(IServiceLocator::Current().GameSettings()->CamType()) == CamType::FPC;
}

}  // namespace

void PlayerGo::Fields(Engine::FieldList& fields) {
    EntityGo::Fields(fields);
    fields("Head", _head)("HeadController", _lookAt)("HandHolderR", _handHolderR)("HandHolderL", _handHolderL);
    fields("Allbody", _allbody)("Shield", _shield)("Quiver", _quiver)("Gender", _gender);
    fields("Helmet", _helmet)("Chestplate", _chestplate)("Leggings", _leggins)("Boots", _boots);
    fields("Leather", _leather)("Iron", _iron)("Golden", _golden)("Diamond", _diamond);
    fields("Hair", _hair)("Shirt", _shirt)("Pants", _pants)("Socks", _socks)("Shoes", _shoes);
}

void PlayerGo::OnCreate() {
    // HideBody and SetLight walk this list: a part left out would stay visible on a hidden body
    // and keep its old tint.
    EntityRenderers = {_allbody, _helmet, _chestplate, _leggins, _boots, _quiver,
                       _hair,    _shirt,  _pants,      _socks,   _shoes};
    EntityGo::OnCreate();
    // Light and blinks are this body's alone.
    _allbody->OwnMaterial();
    _animator = GetObject().GetComponentInChildren<Engine::Animator>();
    _animatorUser.Init([animator = _animator] { return animator.Get(); });
    _shieldLayerIndex = _animator->LayerIndex("ShieldLayer");
    // Kept because EnableBow sets the layer to 0 and has to bring this weight back.
    _shieldLayerWeight = _animator->LayerWeight(_shieldLayerIndex);
    // The resting position and weight must be read before the first flight changes them;
    // ResetOffset returns to them.
    _oldCamPosition = _head->LocalPosition();
    _oldHeadWeight = _lookAt->Weight;
    _hairColorFromSkinData = _hair->SharedMaterial()->GetColor(Constants::Color2ColorPropId);
    // Skin 0 is the one that wears separate clothes. This goes through ShowBody and so sets the
    // hair as well.
    SetShowClothRequired(IServiceLocator::Current().GameSettings()->GetSavedSkinIdForCurGender() == 0);
}

void PlayerGo::OnStart() {
    IServiceLocator& locator = IServiceLocator::Current();
    locator.SkinsManager()->Initialized().Subscribe(this, &PlayerGo::LoadLocalTextures);
    locator.EjectedGame().Subscribe(this, [this] { DropSubscriptions(); });
    // Ties the end of the death clip to the method that runs PlayDeath's callback.
    _animatorUser.AddEvent("death", "OnDeathAnimFinished", 1);
    Started.Raise();
}

void PlayerGo::FollowBody() {
    Cubora::Entity* body = Entity();
    if (!body) return;
    Engine::Transform& place = GetTransform();
    Vector3 velocity;
    place.SetPosition(SmoothDamp(place.Position(), body->Position(), velocity, FollowSeconds, Engine::Clock::Delta()));

    const auto* rider = dynamic_cast<const DamageableEntity*>(body);
    const Cubora::Entity* vehicle = rider && rider->Vehicle() ? &rider->Vehicle()->Entity() : nullptr;
    // On foot the model turns with the body, on a vehicle with the vehicle's view. In a cart, or
    // when the vehicle has no view, it keeps the rotation it has.
    if (!vehicle)
        place.SetRotation(body->Rotation());
    else if (vehicle->View() && !dynamic_cast<const Cart*>(vehicle))
        place.SetRotation(vehicle->View()->Rotation());
    // Comes last, so the body hears of the view's new place and rotation.
    body->OnViewTransformUpdated();
}

// --- How it gets about

void PlayerGo::PlayMoveState(MoveAnimState state) {
    // Callers may ask for the same state in each frame; the animator is touched only when it
    // changes.
    if (std::exchange(_curMoveAnimState, state) == state) return;
    _animatorUser.SetInteger("MoveState", static_cast<int>(state));
    CheckMoveAnimSpeed();
}

void PlayerGo::PlayInBoatState(int type) {
    // Types 1 to 3 rely on three states that follow InBoatIdle in the enum: 2 gives idle + 2,
    // while 0 or 4 gives plain idle.
    const int idle = static_cast<int>(MoveAnimState::InBoatIdle);
    PlayMoveState(static_cast<MoveAnimState>(type >= 1 && type <= 3 ? idle + type : idle));
}

// The state sets the pace and the blocks at and below the feet multiply it: walking on soul sand
// gives 1.2 * 0.5 = 0.6. Eating replaces the state's pace instead, so eating in water gives 0.65 *
// 0.5 = 0.325. A body without an entity looks its cells up in the world by its own position.
void PlayerGo::CheckMoveAnimSpeed() {
    float pace = PaceOf(_curMoveAnimState);
    BlockData feet, ground;
    if (Entity()) {
        const MovementController& movement = Entity()->MovementController();
        feet = movement.FeetPtr().BlockData();
        ground = movement.GroundPtr().BlockData();
        if (movement.HandState() == HandsState::Eat) pace = EatingPace;
    } else if (const auto world = IServiceLocator::Current().World()) {
        const Vector3i cell = RoundToV3i(GetTransform().Position());
        feet = world->GetBlockData(cell);
        ground = world->GetBlockData({cell.x, cell.y - 1, cell.z});
    }
    if (feet.ItemId() == ItemId::Flowing_Water) pace *= WaterPace;
    if (feet.ItemId() == ItemId::Cobweb) pace *= CobwebPace;
    if (IsSoulSand(ground)) pace *= SoulSandPace;
    _animatorUser.SetFloat("SpeedMultiplier", pace);
}

void PlayerGo::PlayFlyMoveState(Vector3 input) {
    PlayMoveState(MoveAnimState::FlyMove);
    StopJumpAnimation();
    // There may be no camera controller, and then the saved setting alone decides.
    const auto camera = CameraController::Instance();
    FlyRotation(input, IsFirstPersonChosen() || (camera && camera->CamType() == CamType::FPC));
}

void PlayerGo::PlayFlyIdleState() {
    FlyRotation({}, true);
    StopJumpAnimation();
    PlayMoveState(MoveAnimState::FlyIdle);
}

// Upright is for hovering and first person; else the model tips by 90 degrees to lie in the air,
// and moves 2 back while it climbs. Each call goes only a tenth of the rest of the way, from y
// -0.5 to -0.4 and then -0.31, so it has to be called in each frame.
void PlayerGo::FlyRotation(Vector3 input, bool upright) {
    constexpr float Share = 0.1f;
    if (upright)
        EaseModel(Quat::Identity, StandingOffset, Share);
    else
        EaseModel(Quat::Euler(90, 0, 0), {0, 0.5f, input.y > 0 ? -2.0f : 0}, Share);
    _head->SetLocalPosition(_oldCamPosition + FlyingCamShift);
    _lookAt->Weight = FlyingHeadWeight;
}

// The model eases back and needs repeated calls to arrive; the head's position and weight return
// at once.
void PlayerGo::ResetOffset() {
    constexpr float Share = 0.2f;
    EaseModel(Quat::Identity, StandingOffset, Share);
    _head->SetLocalPosition(_oldCamPosition);
    _lookAt->Weight = _oldHeadWeight;
}

void PlayerGo::EaseModel(Quat rotation, Vector3 position, float share) {
    // The model below is moved, not this object, whose own place FollowBody overwrites.
    Engine::Transform& model = _lookAt->GetTransform();
    model.SetLocalRotation(RotateTowards(model.LocalRotation(), rotation, FlyingSpeedRotation));
    model.SetLocalPosition(Lerp(model.LocalPosition(), position, share));
}

void PlayerGo::ActivateHeadRotation(bool active) {
    _lookAt->Weight = active ? FlyingHeadWeight : 0;
}

void PlayerGo::ExplodeForPortal() {
    IServiceLocator& locator = IServiceLocator::Current();
    // Collects the blocks that the blast changes, so the world can apply and redraw them together.
    EvolvedBlocks updated;
    locator.ExplosionManager()->ActivateController().ExcavateSemisphere(GetTransform().Position(), updated);
    locator.World()->UpdateBlockWithRender(updated);
}

void PlayerGo::PlayDeath(std::function<void()> onAnimFinish) {
    PlayMoveState(MoveAnimState::Death);
    // An empty callback doesn't clear one that still waits.
    if (onAnimFinish) _onDeathAnimFinished = std::move(onAnimFinish);
}

// The callback is cleared even when the body is no longer in the death state, so an old one can't
// fire at the next death.
void PlayerGo::OnDeathAnimFinished() {
    // The clip also ends while it fades out of a body that came back early.
    const auto finished = std::exchange(_onDeathAnimFinished, nullptr);
    if (finished && _curMoveAnimState == MoveAnimState::Death) finished();
}

// --- What it does meanwhile

void PlayerGo::EnableBow(bool isShooting, float charge, ShieldState leftShield) {
    _animatorUser.SetFloat("ArcheryCharge", charge);
    const bool raised = leftShield == ShieldState::Activated;
    // A raised shield would hold the arm during a draw, so its layer is off until the shot ends.
    _animator->SetLayerWeight(_shieldLayerIndex, raised && isShooting ? 0 : _shieldLayerWeight);
    // All three, since the shield may change in the middle of a draw.
    _animatorUser.SetBool("ArcheryWithShieldActive", isShooting && raised);
    _animatorUser.SetBool("ArcheryWithShieldIdle", isShooting && leftShield == ShieldState::Equiped);
    _animatorUser.SetBool("ArcheryEnabled", isShooting && leftShield == ShieldState::Unequiped);
}

void PlayerGo::PlayShieldAnimation(ShieldType shieldType, bool activate) {
    _animatorUser.SetBool(shieldType == ShieldType::ShieldLeft ? "ShieldLeft" : "ShieldRight", activate);
}

void PlayerGo::ResetAnimations() {
    const auto* rider = dynamic_cast<const DamageableEntity*>(Entity());
    // A rider keeps its move state, since idling would make it stand up in the vehicle.
    if (!rider || !rider->Vehicle()) PlayIdleState();
    for (const char* action : {"Dig", "Attack", "PutBlock", "CrossbowShoot", "Eat", "ArcheryEnabled",
                               "ArcheryWithShieldIdle", "ArcheryWithShieldActive", "CrossbowLoading"})
        _animatorUser.SetBool(action, false);
}

// --- Armour

PlayerGo::RendererRef PlayerGo::PieceOf(ArmorType type) const {
    switch (type) {
        case ArmorType::Helmet: return _helmet;
        case ArmorType::Chestplate: return _chestplate;
        case ArmorType::Leggings: return _leggins;
        case ArmorType::Boots: return _boots;
        default: return nullptr;
    }
}

PlayerGo::MaterialRef PlayerGo::MaterialOf(ItemMaterial material) const {
    switch (material) {
        case ItemMaterial::Leather: return _leather;
        case ItemMaterial::Iron: return _iron;
        case ItemMaterial::Golden: return _golden;
        case ItemMaterial::Dimond: return _diamond;
        default: return nullptr;
    }
}

// A type without a piece is ignored, and a material without a match hides the piece. The plain
// material is set anew each time, which also drops the enchanted shader of what was worn before.
void PlayerGo::EnableArmor(ArmorType type, ItemMaterial material, ArmorLook look) {
    const RendererRef piece = PieceOf(type);
    if (!piece) return;
    const MaterialRef plain = MaterialOf(material);
    piece->SetEnabled(look.enable && plain);
    // Has to follow SetEnabled, because the hair check reads whether the helmet is on.
    if (type == ArmorType::Helmet) CheckHairVisibility(true);
    if (!plain) return;
    piece->SetMaterial(plain);
    Engine::Material& own = *piece->OwnMaterial();
    // The fresh material doesn't have the light's tint yet.
    own.SetColor(LightColor());
    if (!look.enchanted) return;
    const ShaderBox& shaders = IServiceLocator::Current().WorldObjects()->Shaders;
    own.SetShader(shaders.ArmorEnchanted);
    own.SetTexture(Constants::EnchantTexPropId, shaders.EnchantTex);
}

void PlayerGo::Wear(const Item& armor) {
    const ItemProperties& properties = armor.ItemProperties;
    EnableArmor(properties.Armor.ArmorType, properties.Armor.ItemMaterial,
                {.enchanted = !properties.Enchantment.Enchantments.empty()});
}

PlayerGo::MaterialRef PlayerGo::GetArmorMaterial(ArmorType armorType) const {
    // The shield is asked for here only; PieceOf doesn't know it, so EnableArmor leaves it alone.
    if (const RendererRef piece = armorType == ArmorType::Shield ? _shield : PieceOf(armorType))
        return piece->OwnMaterial();
    DebugVantor::LogWarning("No material is found for armor type " + ToString(armorType));
    return nullptr;
}

// Null while no chestplate is shown.
PlayerGo::MaterialRef PlayerGo::ChestplateArmorMaterial() const {
    return _chestplate->Enabled() ? _chestplate->OwnMaterial() : nullptr;
}

// --- Skin, hair and clothes

void PlayerGo::LoadLocalTextures() {
    const IServiceLocator& locator = IServiceLocator::Current();
    const auto settings = locator.GameSettings();
    const auto skin = locator.SkinsManager()->SkinOrDefault(settings->Gender(), settings->GetSavedSkinIdForCurGender());
    if (!skin) return;
    SetTexture(skin->Texture());
    SetHairColorFromSkinData(skin->HairColor());
    SetShowClothRequired(skin->Id() == 0);
    const auto player = locator.LocalPlayer();
    if (player && player->HandsController()) player->HandsController()->SetTexture(skin->Texture());
}

void PlayerGo::SetTexture(Engine::Ref<Engine::Texture> texture) {
    _allbody->OwnMaterial()->SetMainTexture(std::move(texture));
}

// Changes only what is shown; blinks use it and leave the stored colour untouched.
void PlayerGo::SetHairColor(Engine::Color color) {
    _hair->OwnMaterial()->SetColor(Constants::Color2ColorPropId, color);
}

// Stores the colour as well, so that a blink ends in the new one.
void PlayerGo::SetHairColorFromSkinData(Engine::Color color) {
    _hairColorFromSkinData = color;
    SetHairColor(color);
}

// True is only a permission: a hidden body, invisibility or a helmet still hides the hair. With
// _gender 0 the hair stays under the helmet.
void PlayerGo::CheckHairVisibility(bool isVisible) {
    const auto* body = dynamic_cast<const PlayerMob*>(Entity());
    const bool invisible = body && body->Effects() && body->Effects()->IsInvisible();
    const bool covered = _gender != 0 && _helmet->Enabled();
    _hair->SetEnabled(isVisible && _allbody->Enabled() && !invisible && !covered);
}

void PlayerGo::SetShowClothRequired(bool value) {
    _showClothRequired = value;
    // Applies the new choice to the clothes without changing whether the body is seen.
    ShowBody(_allbody->Enabled());
}

void PlayerGo::ShowBody(bool visible) {
    // Has to come before the hair check, which reads whether the body is enabled.
    _allbody->SetEnabled(visible);
    for (const RendererRef& cloth : AllCloth()) cloth->SetEnabled(visible && _showClothRequired);
    CheckHairVisibility(visible);
}

void PlayerGo::HideBody() {
    for (const RendererRef& part : EntityRenderers) part->SetEnabled(false);
    if (_shadow) _shadow->GetObject().SetActive(false);
}

// --- Light and shade

void PlayerGo::SetLight(const ModelLight& light) {
    EntityGo::SetLight(light);
    for (const RendererRef& part : EntityRenderers) part->OwnMaterial()->SetColor(light.Tint);
}

void PlayerGo::InitShadow() {
    const IServiceLocator& locator = IServiceLocator::Current();
    // Weaker devices get no shadow, so _shadow may stay null and is tested wherever it is used
    // later.
    if (_shadow || locator.GameSettings()->Performance() < DevicePerformance::Medium) return;
    MakeShadow();
    _shadow->SetScale(1, 1, false);
}

void PlayerGo::SetShadowVisibility() {
    if (Entity() && _shadow)
        _shadow->GetObject().SetActive(!IsFirstPersonChosen() && !Entity()->InSoarState() && !Entity()->InLiquid());
}

Engine::Routine PlayerGo::BlinkOnHitRoutine() {
    return BlinkWithHairAndHands(this, EntityGo::BlinkOnHitRoutine());
}

// Colours hair and hands for as long as the body's own blink lasts. It holds a Ref and not a bare
// this, because the body may be destroyed while the routine waits.
Engine::Routine PlayerGo::BlinkWithHairAndHands(Engine::Ref<PlayerGo> self, Engine::Routine bodyBlink) {
    if (!self) co_return;
    self->SetHairColor(self->GetBlinkColor());
    if (self->_fpHands) self->_fpHands->Tint(self->GetBlinkColor());
    co_yield bodyBlink;
    // Tested again after the wait, since the object may have gone in the meantime.
    if (!self) co_return;
    // The stored colour, not the one shown before, so a skin that changed during the blink counts.
    self->SetHairColor(self->_hairColorFromSkinData);
    if (self->_fpHands) self->_fpHands->Tint(Engine::Color::White);
}

}  // namespace Vantor::Cubora
