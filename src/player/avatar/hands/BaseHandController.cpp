/*
 * Shows what a player holds. SetItem puts everything away, shows the bow, the crossbow or a
 * general model, and then sets the flame and the light again. A general model gets its mesh from
 * the item mesh builder, its shaders from DressModel and its place in the hand from PlaceModel.
 * _isShooting and canShowChargeAnim outlast a change of item, so the bow and the crossbow can take
 * up a pose that has already begun. InitView has to come before SetItem, because putting things
 * away needs the player's view for the quiver.
 */
#include "player/avatar/hands/BaseHandController.h"

#include "entities/catalogue/CrossbowHelper.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/EngineUtils.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/CrossbowController.h"
#include "player/avatar/hands/HandMaterials.h"
#include "world/blocks/Is.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/render/ParticleInHandManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

CLIP_FUNCTION(BaseHandController, CrossbowArrowAnimationEvent);

using Engine::Vector3;
namespace Look = HandMaterials;

namespace {

// How an item lies in the hand.
struct Grip {
    Vector3 position, angles, scale = Vector3::One;
};

Grip StandardGrip(MeshType type, bool small) {
    switch (type) {
        case MeshType::None: return {{}, {}, Vector3::One * 0.005f};
        case MeshType::Tool: return {};
        case MeshType::Block:
        case MeshType::Furniture: return {{}, {-11, 10, -20}, Vector3::One * (small ? 0.125f : 0.2f)};
        case MeshType::Sprite: return {{}, {30, -70, 0}, Vector3::One * (small ? 0.14f : 0.2f)};
        case MeshType::Entity: return {{0.1f, 0, -0.05f}, {-110, -10, 0}, Vector3::One * 0.15f};
    }
    // The switch has no default, so a mesh type without a grip ends here.
    throw std::out_of_range("No value for this mesh type!");
}

constexpr Grip RocketGrip{{0, 0, -0.04f}, {0, 180, 0}, Vector3::One * 0.5f};
constexpr Grip ShieldGrip{{0.022f, 0, -0.03f}, {0, -5, -170}, {2.25f, 2.25f, 1}};
constexpr Vector3 SlopeAngles{0, -170, 10}, PickerAngles{30, 0, 0};
constexpr Vector3 FishingRodTip{0, 1.05f, 0};  // in the rod's model

}  // namespace

void BaseHandController::Fields(Engine::FieldList& fields) {
    fields.Optional("HandItemRenderer", _handItemRenderer).Optional("ParticleManager", _particleManager);
    fields("HandItemHolder", _handItemHolder)("IsCubeOwner", _isCubeOwner).Optional("IconHolder", _iconHolder);
    fields("BlockMaterial", _blockMaterial)("TransparentBlockMaterial", _transparentBlockMaterial);
    fields("Bow", _bow)("Arrow", _arrow)("Crossbow", Crossbow)("RocketLeftHand", _rocketLeftHand);
    fields("ArrowLeftHand", _arrowLeftHand)("ShieldLeft", _shieldLeft);
    fields("HandItemToolLocalPos", _handItemToolLocalPos)("TridentLocalPos", _tridentLocalPos);
}

void BaseHandController::Init(ClientPlayerController* playerController, CameraController* cameraController,
                              std::shared_ptr<Cubora::ShieldController> shieldController) {
    _playerController = playerController;
    InitView(playerController->PlayerMob().PlayerGo(), std::move(shieldController));
}

void BaseHandController::InitView(Engine::Ref<PlayerGo> view,
                                  std::shared_ptr<Cubora::ShieldController> shieldController) {
    _playerGo = std::move(view);
    _shieldController = std::move(shieldController);
    // Shows the present item again, now that the view and its quiver are known.
    SetItem(_item);
    // ShowModel sets the queue of the item renderer only, so the other parts and the crossbow get
    // theirs here.
    for (const auto& part : Gear()) Look::SetQueue(*part, CurItemRenderQueue());
    Crossbow->SetRenderQueue(CurItemRenderQueue());
    Crossbow->UpdateSortingOrder();
}

int BaseHandController::CurItemRenderQueue() const {
    return CamType() == Cubora::CamType::FPC ? HandItemRenderQueueFPC : HandItemRenderQueueTPC;
}

bool BaseHandController::Holds(ItemId id) const {
    return _item && _item->ItemId == id;
}

// --- The item

void BaseHandController::SetItem(std::shared_ptr<Item> item) {
    _item = std::move(item);
    // Everything is hidden first, so each Show method needs to switch on only its own parts.
    PutAway();
    if (Holds(ItemId::Bow))
        ShowBow();
    else if (Holds(ItemId::Crossbow))
        ShowCrossbow();
    else if (_item)
        ShowModel();
    ShowFlame();
    // The item may have new materials by now, so the last known light is applied to them again.
    SetLight(_light);
}

void BaseHandController::PutAway() {
    // PlaceModel may have hung the renderer on the icon holder; the next item has to start from
    // the hand's own holder.
    _handItemRenderer->GetTransform().SetParent(_handItemHolder.Get(), false);
    _handItemRenderer->SetMesh(nullptr);
    SetDefaultItemLayer();
    _isBlockInHand = false;
    for (const auto& part : {_bow, _arrow, _arrowLeftHand, _rocketLeftHand, _playerGo->Quiver()})
        part->SetEnabled(false);
    Crossbow->EnableRenderer(false);
}

void BaseHandController::ShowBow() {
    for (const auto& part : {_bow, _arrow}) Look::Dress(*part, Look::Opaque(Look::IsEnchanted(_item.get())));
    // Passing the present state brings back the arrow that PutAway hid if a shot is being drawn.
    // As the state doesn't change, SetArrowMaterial isn't run, and the arrow keeps the look it got
    // above.
    PlayBowShootAnimation(_isShooting, 0);
    _bow->SetEnabled(true);
    _playerGo->Quiver()->SetEnabled(true);
}

void BaseHandController::ShowCrossbow() {
    const bool loaded = _item->DecorId != 0, enchanted = Look::IsEnchanted(_item.get());
    // The duration works as a sign here: PlayCrossbowShootAnimation takes 0 without arming as
    // charged, so an unloaded crossbow passes 1.
    PlayCrossbowShootAnimation(
        {.duration = loaded ? 0.0f : 1.0f, .projectile = loaded ? CrossbowHelper::GetProjectile(*_item) : nullptr});
    Crossbow->EnableRenderer(true);
    _playerGo->Quiver()->SetEnabled(true);

    const auto main = Look::Opaque(enchanted);
    // The look of an enchanted crossbow wins over the rocket's own colours.
    const auto rocket = enchanted ? main : Look::Shaders().UnlitColoredTextureColorizer;
    Crossbow->SetShader(main, rocket);
    Look::Dress(*_arrowLeftHand, main);
    Look::Dress(*_rocketLeftHand, rocket);
}

void BaseHandController::ShowModel() {
    const auto model = IServiceLocator::Current().ItemMeshBuilder()->GetMesh(_item.get());
    // The hand stays empty then, as PutAway has already removed the old mesh.
    if (!model.Mesh) return;
    // Sprites and entities count as well as blocks and furniture; tools and rockets don't.
    _isBlockInHand = model.Type != MeshType::Tool && model.Type != MeshType::None && !Holds(ItemId::Rocket);
    _handItemRenderer->SetMesh(model.Mesh);
    _handItemRenderer->SetEnabled(true);
    DressModel(model.Type, model.Materials);
    // The queue belongs to the materials, which DressModel has just replaced, so it is set after
    // that.
    Look::SetQueue(*_handItemRenderer, CurItemRenderQueue());
    PlaceModel(model.Type);
}

// Picks materials and shaders by mesh type. Blocks use this controller's own two materials, while
// other types bring theirs from the mesh builder.
void BaseHandController::DressModel(MeshType type, const std::vector<Engine::Ref<Engine::Material>>& materials) {
    Engine::MeshRenderer& renderer = *_handItemRenderer;
    const ShaderBox& shaders = Look::Shaders();
    const bool onBody = CamType() != Cubora::CamType::FPC, enchanted = Look::IsEnchanted(_item.get());
    if (type == MeshType::Block) {
        const bool clear =
            Is::OneOf(_item->ItemId, ItemId::Leaves, ItemId::Glass, ItemId::Glass_Pane, ItemId::SlopeGlass);
        // One entry for each submesh, all with the same material.
        renderer.SetMaterials(std::vector(static_cast<size_t>(renderer.GetMesh()->SubMeshCount()),
                                          clear ? _transparentBlockMaterial : _blockMaterial));
        // In first person the two block materials keep the shaders they came with; only a hand
        // seen on the body gets others.
        if (onBody) Look::Dress(renderer, clear ? shaders.HandItemTransparent : shaders.HandItem);
        return;
    }
    renderer.SetMaterials(materials);
    // Tested before the mesh type, as a rocket needs its colouring shader whatever its type is.
    if (Holds(ItemId::Rocket)) {
        Look::Dress(renderer, shaders.UnlitColoredTextureColorizer);
        return Look::ColourRocket(renderer, *_item);
    }
    switch (type) {
        // A potion gives a tool the enchanted look too; for sprites only a real enchantment
        // counts.
        case MeshType::Tool: return Look::Dress(renderer, Look::Opaque(enchanted || Look::HasPotion(_item.get())));
        case MeshType::Sprite: return Look::Dress(renderer, Look::Opaque(enchanted));
        case MeshType::Entity: return Look::Dress(renderer, shaders.HandItemOpaque);
        default: return Look::Dress(renderer, shaders.HandItem);
    }
}

// Starts from the usual grip of the mesh type and lets later lines override earlier ones. A slope
// or a picker changes only the angles, while a shield or a rocket replaces the whole grip, its
// scale included. A plain block is scaled to 0.125 if _isCubeOwner is set and to 0.2 otherwise.
void BaseHandController::PlaceModel(MeshType type) {
    Grip grip = StandardGrip(type, _isCubeOwner);
    if (type == MeshType::Tool) grip.position = Holds(ItemId::Trident) ? _tridentLocalPos : _handItemToolLocalPos;
    if (type == MeshType::Block && BlockHelper::IsSlope(_item->MakeBlockData())) grip.angles = SlopeAngles;
    if (Holds(ItemId::Picker)) grip.angles = PickerAngles;
    if (Holds(ItemId::Shield)) grip = ShieldGrip;
    if (Holds(ItemId::Rocket)) grip = RocketGrip;

    Engine::Transform& place = _handItemRenderer->GetTransform();
    // The parent is chosen before the local values are set, as they count from it.
    if (type == MeshType::Sprite && _iconHolder) place.SetParent(_iconHolder.Get(), false);
    place.SetLocalPosition(grip.position);
    place.SetLocalEulerAngles(grip.angles);
    place.SetLocalScale(grip.scale);
}

void BaseHandController::ShowFlame() {
    // The particle manager is an optional field, so a hand may have no flame at all.
    if (!_particleManager) return;
    if (Holds(ItemId::Torch))
        _particleManager->ShowParticle(ParticleType::TorchInHand);
    else if (Holds(ItemId::Redstone_Torch_active))
        _particleManager->ShowParticle(ParticleType::TorchElectriumInHand);
    else
        _particleManager->HideActiveParticle();
}

void BaseHandController::SetItemVisibility(bool isVisible) {
    if (Holds(ItemId::Bow)) {
        _bow->SetEnabled(isVisible);
        // The arrow comes back only if a shot is being drawn; otherwise a bow would show one at
        // rest.
        _arrow->SetEnabled(isVisible && _isShooting);
    } else if (Holds(ItemId::Crossbow)) {
        Crossbow->EnableRenderer(isVisible);
    } else if (_item) {
        _handItemRenderer->SetEnabled(isVisible);
    }
}

void BaseHandController::SetItemLayer(int layer) {
    EngineUtils::SetLayer(_handItemRenderer->GetObject(), layer);
}

void BaseHandController::SetLight(const ModelLight& light) {
    // Kept so that SetItem can light the next item without a new call from outside.
    _light = light;
    if (_handItemRenderer) Look::Light(*_handItemRenderer, light);
    for (const auto& part : Gear()) Look::Light(*part, light);
    Crossbow->SetLight(light);
}

void BaseHandController::Tint(Engine::Color color) {
    Look::Tint(*_handItemRenderer, color);
    for (const auto& part : Gear()) Look::Tint(*part, color);
    Crossbow->Tint(color);
}

Vector3 BaseHandController::HandItemPos() const {
    return _handItemRenderer->GetTransform().Position();
}

Vector3 BaseHandController::FishingRodPos() const {
    // The tip goes through the renderer's position, angles and scale, so it follows the rod's
    // grip.
    return _handItemRenderer->GetTransform().ToWorld(FishingRodTip);
}

// --- Bow and crossbow

void BaseHandController::PlayBowShootAnimation(bool shoot, float charge) {
    if (Holds(ItemId::Bow)) {
        _arrow->SetEnabled(shoot);
        // Only the start of a draw chooses the material. _isShooting still has its old value here,
        // so further calls during the same draw skip this.
        if (shoot && !_isShooting) SetArrowMaterial();
    }
    // Recorded even if no bow is held, as ShowBow reads it when one is taken up.
    _isShooting = shoot;
}

void BaseHandController::SetArrowMaterial() {
    // A hand that was set up through InitView alone has no player to ask for arrows; then only the
    // bow's enchantment counts.
    const auto arrow = _playerController ? _playerController->GetShootingItem(ItemId::Arrow, ItemId::Void) : nullptr;
    Look::Dress(*_arrow, Look::Opaque(Look::IsEnchanted(_item.get()) || Look::HasPotion(arrow.get())));
}

// Divides the projectile between hand and crossbow. While the crossbow is being armed and
// canShowChargeAnim is false, the projectile is shown in the left hand and the crossbow is left as
// it is. Once the flag is set, the left hand is emptied and the crossbow shows both the charge and
// the projectile.
void BaseHandController::PlayCrossbowShootAnimation(const CrossbowPose& pose) {
    const bool charged = !pose.isArming && Engine::Approximately(pose.duration, 0);
    if (Holds(ItemId::Crossbow) && (canShowChargeAnim || !pose.isArming)) {
        Crossbow->SetCharge(pose.isArming, charged, pose.duration);
        // Without the flag only a charged crossbow shows its projectile; in other poses it is
        // cleared.
        Crossbow->SetRenderer(canShowChargeAnim || charged ? pose.projectile.get() : nullptr);
    }
    const bool onItsWay = pose.projectile && pose.isArming && !canShowChargeAnim;
    // `onItsWay` is tested first, as it makes sure that there is a projectile to read the id from.
    _arrowLeftHand->SetEnabled(onItsWay && pose.projectile->ItemId == ItemId::Arrow);
    _rocketLeftHand->SetEnabled(onItsWay && pose.projectile->ItemId == ItemId::Rocket);
    // An enabled rocket also means that the pose has a projectile, so it can be read here.
    if (_rocketLeftHand->Enabled()) Look::ColourRocket(*_rocketLeftHand, *pose.projectile);
    // Loading is over, so the next projectile starts in the left hand again.
    if (charged) canShowChargeAnim = false;
}

}  // namespace Vantor::Cubora
