/*
 * Turns presses on the screen into actions in the world. DigBlock offers a resting finger to
 * shooting, fishing, eating and riding before the build manager gets it, while BuildBlock ends a
 * shot and treats a short press as a tap. Entities are found by CheckHitTarget, whose ray starts
 * at the camera, and are then weighed against the nearest block. The two press flags carry what
 * has happened from one DigBlock call to the next, until PointerUp resets them.
 */
#include "player/controllers/PlayerTouchController.h"

#include "common/Vector3Extension.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "entities/IVehicle.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/PrimedTNT.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/views/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/panels/IPanels.h"
#include "frame/records/Constants.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/ItemSet.h"
#include "network/minigames/Spectator.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IPlayerStats.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerAnimationController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/BuildManager.h"
#include "player/controllers/PlayerEatingController.h"
#include "player/controllers/PlayerFishingController.h"
#include "player/controllers/PlayerShootingController.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/types/BlockDatas.h"
#include "world/storage/AABBHelper.h"

namespace Vantor::Cubora {

using Engine::Vector3;

namespace {

// Measured from the player in IsWithinUse, but along the ray from the camera in CheckHitVehicle.
constexpr float MaxHitVehicleDistance = 5;
constexpr uint8_t NoEgg = 255;

constexpr std::pair<EntityId, ItemId> ItemsOfVehicles[]{
    {EntityId::Boat, ItemId::Boat},           {EntityId::Cart, ItemId::Minecart},
    {EntityId::CartChest, ItemId::CartChest}, {EntityId::CartHopper, ItemId::CartHopper},
    {EntityId::CartTNT, ItemId::CartTNT},
};

// Blocks that are made with another item.
constexpr std::pair<ItemId, ItemId> ItemsOfBlocks[]{
    {ItemId::Flowing_Water, ItemId::Water_Bucket},   {ItemId::Flowing_Lava, ItemId::Lava_Bucket},
    {ItemId::Fire, ItemId::Flint_and_Steel},         {ItemId::Burning_Furnace, ItemId::Furnace},
    {ItemId::Nether_Wart, ItemId::Nether_Wart_Item}, {ItemId::Tripwire, ItemId::String},
};

// Vehicles are looked up first, then spawn eggs; null when the entity has neither.
std::shared_ptr<Item> ItemThatMakes(EntityId entity) {
    for (auto [vehicle, item] : ItemsOfVehicles)
        if (vehicle == entity) return ItemSet::GetItemClone(item, 0);
    const uint8_t egg = SpawnEgg::GetDecorId(entity);
    return egg == NoEgg ? nullptr : ItemSet::GetItemClone(ItemId::Spawn_Egg, egg);
}

// Null for cells that hold nothing to pick. Blocks in the table above give their item with variant
// 0, whatever the variant of the cell.
std::shared_ptr<Item> ItemThatMakes(const BlockData& cell) {
    const ItemId id = cell.ItemId();
    if (id == ItemId::Air || id == ItemId::Portal || id == ItemId::Void) return nullptr;
    for (auto [block, item] : ItemsOfBlocks)
        if (block == id) return ItemSet::GetItemClone(item, 0);
    try {
        return ItemSet::GetItemClone(id, cell.DecorId());
    } catch (const std::exception&) {
        // The cell's variant tells a state that items don't have.
        return ItemSet::GetItemClone(id, 0);
    }
}

// Whether the block, if the ray met one, lies beyond what is so far away.
bool IsBeyond(const AABBRaycastResult& block, float distance) {
    // A tie counts as blocked. For an entity at 2.5, a block at 3 leaves it in view, while one at
    // 2 or at 2.5 hides it.
    return block == AABBRaycastResult::None || block.Distance > distance;
}

// Aiming goes by what the player sees, so the position of the view wins over that of the entity
// where there is a view.
Vector3 ShownPosition(const Entity& entity) {
    return entity.View() ? entity.View()->Position() : entity.Position();
}

}  // namespace

PlayerTouchController::PlayerTouchController(IServiceLocator& container, ClientPlayerController& player,
                                             PlayerShootingController& shooting, PlayerFishingController& fishing,
                                             PlayerEatingController& eating)
    : _container(container),
      _player(player),
      _shooting(shooting),
      _fishing(fishing),
      _eating(eating),
      _entityEnumerator(&container) {}

// --- Aiming

Engine::Ray PlayerTouchController::RayThrough(Vector3 screenPos) const {
    return Engine::Need(_player.Camera()->MainCamera()).ScreenRay(screenPos.XY());
}

// Use the distance only together with a returned entity: it is 0 without a camera, and may still
// be that of an entity which was rejected at the end.
Entity* PlayerTouchController::CheckHitTarget(Vector3 screenPos, float& distance, HitQuery query) {
    distance = 0;
    if (!_player.Camera() || !_player.Camera()->MainCamera()) return nullptr;
    const Engine::Ray ray = RayThrough(screenPos);
    _entityEnumerator.Reset();
    // The enumerator is shared by all queries, hence the reset above. A named target is then the
    // only candidate; otherwise the search starts from the block around the camera.
    if (query.targEntity) {
        _entityEnumerator.Set(*query.targEntity);
    } else {
        _entityEnumerator.Set(RoundToV3i(ray.origin));
    }

    // Filtering the candidates, rather than the result, keeps an entity without a use from hiding
    // a usable one behind it.
    if (query.onlyOfUse)
        _entityEnumerator.Filter(
            [&](Entity& entity) { return OffersUse(entity, Engine::Distance(entity.Position(), ray.origin)); });

    // A negative maximum stands for the melee distance. That is counted from the player, so in
    // third person it has to be converted for a ray that starts at the camera.
    float reach = query.maxDist < 0 ? static_cast<float>(_player.PlayerStats()->MeleeAttackDistance()) : query.maxDist;
    const bool isThirdPerson = _player.Camera()->CamType() != CamType::FPC;
    if (isThirdPerson) reach = _player.BuildManager()->ReachFromCamera(reach);

    using namespace AABBHelper;
    Entity* entity =
        query.angle > 0
            ? AabbEntityRaycastWithAngle(ray.origin, ray.direction, reach, query.angle, _entityEnumerator, distance)
            : AabbEntityRaycast(ray.origin, ray.direction, reach, _entityEnumerator, distance, query.onlyHead);
    // A third-person ray can meet something between the camera and the player's back, which the
    // player itself couldn't reach.
    const bool isOutOfReach = entity && isThirdPerson && _player.BuildManager()->IsBehindPlayer(entity->Position());
    return isOutOfReach ? nullptr : entity;
}

// When the ray meets the ridden vehicle the answer is null; the search doesn't go on to what lies
// behind it.
Entity* PlayerTouchController::OtherEntityAt(Vector3 screenPos, float& distance) {
    Entity* entity = CheckHitTarget(screenPos, distance);
    IVehicle* vehicle = _player.PlayerMob().Vehicle();
    return vehicle && entity == &vehicle->Entity() ? nullptr : entity;
}

bool PlayerTouchController::IsWithinUse(Vector3 position) const {
    // Compares squares to spare the root: an offset of (3, 4, 0) gives 25, which is just within
    // reach.
    return SquareDistanceTo(position, _player.TrPosition()) <= MaxHitVehicleDistance * MaxHitVehicleDistance;
}

void PlayerTouchController::ShowCursor(Vector3 screenPos, bool show) {
    if (!_player.Camera() || _player.Deceased()) return;
    const Entity* selected = _player.EntitySelected();
    if (selected && !IsWithinUse(selected->Position())) _player.SetEntitySelected(nullptr);
    SelectEntityInView(screenPos);
    // Follows the selection, so that the button can reflect the entity chosen for this cursor.
    _player.UpdateActionButton();
    _player.BuildManager()->ProcessShowCursor(screenPos.XY(), show);
}

// Of what offers the player something: what is under the finger, or else the nearest on the screen.
void PlayerTouchController::SelectEntityInView(Vector3 screenPos) {
    const Engine::Camera& camera = Engine::Need(_player.Camera()->MainCamera());
    const Vector3 centre(static_cast<float>(camera.PixelWidth()) / 2, static_cast<float>(camera.PixelHeight()) / 2);
    float distance;
    Entity* entity = CheckHitTarget(screenPos, distance);
    if (entity && !OffersUse(*entity, distance)) entity = nullptr;
    // Whoever rides wants the button to get off.
    if (!entity && !_player.PlayerMob().Vehicle())
        entity = CheckHitTarget(centre, distance, {.angle = _player.FieldOfView(), .onlyOfUse = true});
    _player.SetEntitySelected(entity);
}

// `distance`: from the camera.
bool PlayerTouchController::OffersUse(Entity& entity, float distance) const {
    const Vector3 position = ShownPosition(entity);
    if (!IsWithinUse(position) || entity.GetUsableAction(_player.ItemInHand().get(), _player) == UIElement::None)
        return false;
    const Engine::Camera& camera = Engine::Need(_player.Camera()->MainCamera());
    // Looks for a block at the entity's own point on the screen, not under the finger, because the
    // wide search from the centre finds entities away from both.
    return IsBeyond(_player.BuildManager()->GetNearestCollider(camera.WorldToScreen(position).XY()), distance);
}

// --- A tap

void PlayerTouchController::BuildBlock(Vector3 screenPos, float holdDuration) {
    if (_player.Deceased()) return;
    const Vector3 direction = RayThrough(screenPos).direction;
    // Told of the lift whatever its length, since a long hold may be a drawn weapon. Only a press
    // below the threshold goes on as a tap.
    _shooting.ShootOnBuildBlock(holdDuration, direction);
    if (holdDuration < Constants::INPUT_TIME_HELDDOWN_THRESHOLD) Tap(direction, screenPos);
}

void PlayerTouchController::Tap(Vector3 direction, Vector3 screenPos) {
    float distance;
    if (Entity* entity = OtherEntityAt(screenPos, distance)) {
        const AABBRaycastResult block = _player.BuildManager()->GetNearestCollider(screenPos.XY());
        // A nearer block normally shields the entity, but not when the entity is shown in the very
        // cell that surrounds the point hit.
        if (IsBeyond(block, distance) || RoundToV3i(ShownPosition(*entity)) == block.SurroundingBlock.Position())
            return Attack(*entity, direction);
        // Behind a block, a boat swallows the tap, and so does primed TNT while an item is held.
        // Other shielded entities leave the tap to the build manager.
        if (dynamic_cast<Boat*>(entity) || (dynamic_cast<PrimedTNT*>(entity) && _player.ItemInHand())) return;
    }
    // Ends what the press had started before the build manager acts on the lift.
    PointerUp();
    _player.BuildManager()->ProcessUp(screenPos.XY());
}

void PlayerTouchController::Attack(Entity& entity, Vector3 direction) {
    const int64_t now = _container.EngineEvents()->Time();
    // Too early a blow returns before the animation and before the item is used, so it costs
    // nothing.
    if (now - _lastAttackTime < PlayerMob::AttackCooldown) return;
    _player.EnableRun(false);
    _player.Animator().PlayAttackAnimation();
    _lastAttackTime = now;
    const auto* spectator = dynamic_cast<Spectator*>(&entity);
    // A blow at a teammate still shows the swing and starts the cooldown, but deals no damage and
    // doesn't use the item.
    if (spectator && spectator->Team() == _player.Team) return;

    // In a hosted world the host deals the damage.
    const GameData& game = *_container.GameData();
    const auto held = _player.ItemInHand();
    const float damage = _player.PlayerStats()->Damage();
    // With a damage of 7, whoever runs the creatures applies 7 here. Otherwise the local impact
    // gets 0, while the message below still carries the 7.
    const bool isHit = entity.ProduceImpact(Rules::RunsCreatures(game) ? damage : 0, direction, held.get(),
                                            DamageType::Player, &_player.PlayerMob());
    // Creatures and vehicles never say that they were hit.
    const bool isCreature = dynamic_cast<LivingCreature*>(&entity) != nullptr;
    if ((isHit || dynamic_cast<DamageableEntity*>(&entity)) && Rules::IsShared(game)) {
        _container.Network()->Peer2PeerManager()->EntityRpc().SendHit(entity, damage, direction, held.get(),
                                                                      DamageType::Player, _player.PlayerId());
        // The guest's own impact carried no damage, so the blink is played here.
        if (Rules::IsGuest(game) && isCreature && entity.View()) entity.View()->PlayBlinkOnHit();
    }
    // Comes last, so that the impact and the message are given the item as it was when it struck.
    _player.UseItemInHand(false, ItemAction::Hitting, BlockDatas::AirBlock);
}

void PlayerTouchController::PickSameBlock(Vector3 screenPos) {
    float distance;
    const Entity* entity = CheckHitTarget(screenPos, distance);
    const auto item =
        entity
            ? ItemThatMakes(entity->Id())
            : ItemThatMakes(_player.BuildManager()->GetNearestNonLiquid(screenPos.XY()).SurroundingBlock.BlockData());
    if (!item) return;
    _player.SelectItemInCreativeBackpack(item.get());
    if (!entity) FirebaseAnalyticsController::Instance().SendEyedropperUse(item->ItemId);
}

// --- A held press

void PlayerTouchController::DigBlock(Vector3 screenPos, float holdDuration) {
    if (_player.Deceased() || _isPressSpent) return;
    // Has to precede the shooting controller, which could otherwise throw the potion. The press is
    // then spent, so the message shows once and not on each call while the finger rests.
    if (HoldsPotionInVain()) return SayThatItRests();
    // The first to claim the press ends the chain. A throw that comes too soon claims it too, so
    // nothing is dug between throws, and a meal in progress isn't started anew.
    if (_shooting.TryShootOnDigBlock(holdDuration, RayThrough(screenPos).direction) ||
        _fishing.TryFishOnDigBlock(screenPos, holdDuration) || _shooting.TryToThrow() || _eating.IsInProgress())
        return;
    if (_eating.CanEat()) return _eating.StartEat();
    if (_eating.CanDrink()) return _eating.StartDrink();
    // Sneaking is tested before the call, so it doesn't use up the one try that each press has.
    if (_canHitVehicle && !_player.PlayerMob().IsSneaking() && CheckHitVehicle(screenPos)) return;
    _player.BuildManager()->ProcessHold(screenPos.XY());
}

bool PlayerTouchController::CheckHitVehicle(Vector3 screenPos) {
    // Cleared even if nothing is found: a finger that began by digging doesn't mount a cart that
    // it meets later in the same press.
    _canHitVehicle = false;
    float distance;
    Entity* entity = OtherEntityAt(screenPos, distance);
    if (!entity || distance > MaxHitVehicleDistance) return false;
    if (!IsBeyond(_player.BuildManager()->GetNearestCollider(screenPos.XY()), distance)) return false;
    if (RestsNow(*entity)) {
        SayThatItRests();
        return true;
    }
    _player.SetEntitySelected(entity);
    _player.UseEntity();
    // Without this, the finger still resting after the use would go on to dig.
    _isPressSpent = true;
    return true;
}

// What it offers to whoever plays alone.
bool PlayerTouchController::RestsNow(const Entity& entity) const {
    using Kinds = SpawnManagerExtentions;
    const GameData& game = *_container.GameData();
    // Vehicles and creatures follow separate rules; an entity that is neither vehicle, animal nor
    // trader never rests.
    if (dynamic_cast<const IVehicle*>(&entity)) return !Rules::MayUseVehicles(game);
    return (Kinds::IsAnimal(entity.Id()) || Kinds::IsTrader(entity.Id())) && !Rules::MayUseCreatures(game);
}

// It would be used up without an effect.
bool PlayerTouchController::HoldsPotionInVain() const {
    const auto held = _player.ItemInHand();
    // Splash potions count whatever their variant, drinkable ones only with a variant other than
    // 0.
    const bool isPotion =
        held && (held->ItemId == ItemId::Splash_Potion || (held->ItemId == ItemId::Potion && held->DecorId != 0));
    return isPotion && !Rules::PotionsWork(*_container.GameData());
}

void PlayerTouchController::SayThatItRests() {
    _isPressSpent = true;
    IPanels::Current().ShowPopUp(UIElement::RestsWhileOpen);
}

void PlayerTouchController::PointerUp() {
    _canHitVehicle = true;
    _isPressSpent = false;
    _eating.StopEating();
    _shooting.PointerUp();
    _fishing.PointerUp();
}

}  // namespace Vantor::Cubora
