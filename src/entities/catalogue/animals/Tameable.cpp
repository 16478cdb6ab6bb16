/*
 * Gives tameable animals their owner, collar, sitting and company. Flags and collar colour are
 * kept in data entries, the owner's id in the body. TryTame sets the owner and hands over to
 * OnTamed of the subclass; from then on OnTick first teleports a pet that was left far behind and
 * then lets it react to the local player. Orders and state changes end in PlanAction, which
 * subclasses extend, for instance with KeepSitting.
 */
#include "entities/catalogue/animals/Tameable.h"

#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/IVehicle.h"
#include "entities/ai/CreatureActions.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "entities/views/ColorExtra.h"
#include "entities/views/EntityGo.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "services/FirebaseAnalyticsController.h"

namespace Vantor::Cubora {

namespace {

constexpr const char* CollarName = "Collar";
// In blocks.
constexpr float HeelDistance = 3, TeleportDistance = 48;
// From here on it would soon leave with its column, and nobody would store it.
constexpr float LongestDistanceToOwner = 2 * TeleportDistance;
constexpr int DeepDrop = 3;
// Food takes this part off the time that a young one has to grow.
constexpr int GrowthDivisor = 10;

}  // namespace

// --- Its state

void Tameable::SetOwnerId(const std::string& id) {
    // Setting the same owner again doesn't run InitOwner a second time.
    if (id == OwnerId()) return;
    Body().OwnerId = id;
    InitOwner();
}

// Searches the players on each call and keeps no pointer, so a player who has left is never
// returned. Callers must expect null even when HasOwner is true.
IPlayerController* Tameable::Owner() const {
    if (!HasOwner()) return nullptr;
    for (INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayers())
        if (auto* controller = dynamic_cast<IPlayerController*>(player); controller && IsOwner(*controller))
            return controller;
    return nullptr;
}

void Tameable::InitOwner() {
    ShowPart(CollarName, Owner());
}

// Clears SelfDecidedSit, so whoever wants the mode Self must set it after this call. Only getting
// up touches the animation here; KeepSitting switches it on once sitting is really possible.
void Tameable::SetIsSitting(bool value) {
    SetSitMode(SitModeType::Owner);
    SetFlag(Sitting, value);
    if (!value) Body().AnimatorUser.SetBool(AnimProp::SitId, false);
    // Who sits is stored with the chunk, who stands with the owner.
    MarkChunkAsChanged();
    // Last, because the plan depends on the flag set above.
    PlanAction();
}

SitModeType Tameable::SitMode() const {
    if (!IsSitting()) return SitModeType::None;
    return HasFlag(SelfDecidedSit) ? SitModeType::Self : SitModeType::Owner;
}

void Tameable::SetCollarColor(ColorId color) {
    SetData(CollarEntry, int32_t(color));
    // The collar is tinted along with the light, so the last light is applied again to show the
    // new colour.
    if (View()) SetLight(View()->LastLight());
}

// An empty id stands for whichever owner it has.
bool Tameable::NeedSaveWithPlayer(const std::string& playerId) const {
    return HasOwner() && !IsSitting() && !Vehicle() && (playerId.empty() || playerId == OwnerId());
}

// --- Life

void Tameable::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    // In the order of Entry: no flags, a red collar, -1 for the texture.
    SetDefaultData({0, int32_t(ColorId::Red), -1});
    Animal::Init(chunk, entityData, loaded);
    InitOwner();
}

void Tameable::OnTick(int64_t tick) {
    Animal::OnTick(tick);
    if (!HasHabits()) return;
    // Before the reaction to the player, so that one measures from the new place. Breeding holds
    // up only the reaction.
    TryTeleportToOwner();
    if (const auto player = Container->LocalPlayer(); player && !Doing<BreedingCreatureAction>())
        IteractWithPlayer(*player);
}

void Tameable::PlanAction() {
    if (IsInBoat()) return CreatureActions::PlayIdle(*this);
    if (!TrySetFollowAction()) CreatureActions::PlayRoamTameable(*this);
}

// Dry feet, or a vehicle, let it sit. In water or lava it must get up first: SetIsSitting plans
// anew, and the way out then replaces that plan. The other way round, the plan would replace the
// escape.
void Tameable::KeepSitting() {
    const ItemId feet = MovementController().FeetPtr().BlockData().ItemId();
    if (Vehicle() || (feet != ItemId::Flowing_Water && feet != ItemId::Flowing_Lava)) {
        Body().AnimatorUser.SetBool(AnimProp::SitId, true);
        return CreatureActions::PlayIdle(*this);
    }
    SetIsSitting(false);
    CreatureActions::PlayGoFromHazard(*this, feet == ItemId::Flowing_Water ? HazardKind::Water : HazardKind::Lava);
}

void Tameable::RaiseInWaterStateChanged(InLiquidState state) {
    if (!HasOwner() || IsSitting()) Animal::RaiseInWaterStateChanged(state);
}

bool Tameable::TryBreed(LivingCreature& entity) {
    const auto* partner = dynamic_cast<const Tameable*>(entity.Controller());
    // Both must be of the same kind, and neither may sit.
    return partner && partner->Id() == Id() && !IsSitting() && !partner->IsSitting() && Animal::TryBreed(entity);
}

void Tameable::TuneChildData(CreatureBrains&, EntityData& data) {
    // The young one belongs to the owner of this parent, whoever owns the other; from a wild
    // parent the id is empty.
    data.StrData = OwnerId();
}

void Tameable::Bite(LivingCreature& target, DamageType type) {
    Animal::Attack(target);
    target.ProduceImpact(float(AttackDamage()), target.Position() - Position(), nullptr, type, &Body());
}

void Tameable::OnDead() {
    Animal::OnDead();
    if (IsInLove()) Body().DisableLoveMode();
}

// --- Staying near

void Tameable::IteractWithPlayer(IPlayerController& player) {
    if (!HasOwner()) return;
    const float sqrDistance = SquareDistanceTo(player.PlayerMob().Position(), Position());
    const auto held = player.ItemInHand();
    if (sqrDistance > DistToPlayerToFollow * DistToPlayerToFollow) {
        // A fight is finished first.
        if (!IsSitting() && !Doing<FollowOwnerCreatureAction>() && !Doing<ChaseAndAttackCreatureAction>())
            CreatureActions::PlayFollowOwner(*this, player.PlayerMob(), OwnerFollowDistance);
    } else if (held && IsFood(held->ItemId) && !Doing<PanicCreatureAction>()) {
        if (IsSitting()) SetIsSitting(false);
        FollowItem(player);
    } else if (sqrDistance < HeelDistance * HeelDistance && Doing<FollowOwnerCreatureAction>()) {
        PlanAction();
    }
}

void Tameable::FollowItem(IPlayerController& player) {
    // Called each tick while food is held, so a running action must not be restarted.
    if (Doing<FollowItemCreatureAction>()) return;
    CreatureAction::Get<FollowItemCreatureAction>().Play(
        *this, player, DistToPlayerToFollow, [this](const IPlayerController&, ItemId id) { return IsFood(id); });
}

void Tameable::RoamAround(LivingCreature& owner) {
    CreatureAction::Get<RoamCreatureActionExt>().Play(*this, &owner);
}

// Up to 48 blocks it walks. From there to 96 it jumps only if the owner stands on solid ground
// with no hazard below, and otherwise tries again on a later tick. Beyond 96 it no longer waits
// for that: under an owner high in the air it looks for the ground and lands there.
void Tameable::TryTeleportToOwner() {
    const IPlayerController* owner = Owner();
    if (!owner || IsSitting() || Vehicle()) return;
    const LivingCreature& body = owner->PlayerMob();
    const float sqrDistance = SquareDistanceTo(body.Position(), Position());
    if (sqrDistance <= TeleportDistance * TeleportDistance) return;
    VoxelPtr cell = body.MovementController().FeetPtr();
    Vector3 place = body.Position();
    if (sqrDistance > LongestDistanceToOwner * LongestDistanceToOwner) {
        while (cell.HasValue() && cell.GetDown().BlockData().ItemId() == ItemId::Air) cell.GoDown();
        // The search ran out of the world, or ended above lava: no jump this time.
        if (!cell.HasValue() || cell.GetDown().BlockData().ItemId() == ItemId::Flowing_Lava) return;
        // Only the height changes; the rest is the owner's position.
        place.y = float(cell.WorldPos().y);
    } else if (!cell.GetDown().IsCollider() || NeedCorrectPathAtHazard(body.MovementController().HeadPtr())) {
        return;
    }
    // Drops all enemies, so one that it should fight after the jump must be added afterwards.
    Body().ClearEnemyData();
    SetPosition(place);
    // Movement, body and view each have to learn of the new place before the next plan starts from
    // it.
    MovementController().UpdateInPlace();
    Body().Moved(place, true);
    if (View()) View()->JumpToPosition();
    PlanAction();
}

// The cell is a copy, so walking it down leaves the caller's alone. Solid ground right below is
// fine, and lava there counts unless it is in a boat. Below air or water up to three more cells
// are read, and the first that isn't air decides: water one deep over stone is no hazard, water
// two deep is. Four cells of air in a row count as a deep drop.
bool Tameable::NeedCorrectPathAtHazard(VoxelPtr cell) const {
    auto nextBelow = [&] {
        cell.GoDown();
        return cell.BlockData().ItemId();
    };
    const ItemId ground = nextBelow();
    if (ground != ItemId::Air && ground != ItemId::Flowing_Water) return ground == ItemId::Flowing_Lava && !IsInBoat();
    for (int depth = 0; depth < DeepDrop; depth++)
        if (const ItemId id = nextBelow(); id != ItemId::Air)
            return id == ItemId::Flowing_Water || id == ItemId::Flowing_Lava;
    return true;
}

// --- Uses

void Tameable::Perform(UIElement action, Item* item, IPlayerController& player) {
    if (action == UIElement::UseMobTame) {
        TryTame(*item, player);
    } else if (action == UIElement::UseMobFeed) {
        Feed(*item);
        UseUp(*item, player);
    } else if (action != UIElement::UsePaint) {
        // Painting it the colour it already wears spends no dye.
        SetIsSitting(!IsSitting());
    } else if (const ColorId color = ColorExtra::DyeDecorToColorId(item->DecorId); color != CollarColor()) {
        ReportAndUseUp(*item, player);
        SetCollarColor(color);
    }
}

bool Tameable::WantsToEat() const {
    return !IsAdult() || CurHealth() < MaxHealth() || CanLove();
}

// A young one grows by a tenth of its remaining time: at an age of -6000 that is Grow(600). A
// grown one is healed first, so the meal that fills its health can also put it in love.
void Tameable::Feed(const Item& food) {
    Body().RestoreHealth(float(food.ItemProperties.Food.FoodPoints));
    if (!IsAdult()) return Grow(-AgeLove() / GrowthDivisor);
    if (CurHealth() >= MaxHealth() && CanLove()) EnableLoveMode();
}

void Tameable::TryTame(const Item& bait, IPlayerController& player) {
    // Rolled before the reports, which carry the result. The bait is used up even if it refuses.
    const bool givesIn = GivesIn();
    ReportUse(bait, player);
    FirebaseAnalyticsController::Instance().SendMobTame(Id(), &bait, givesIn ? ResultType::Success : ResultType::Fail);
    UseUp(bait, player);
    if (!givesIn) return;
    // The owner must be set before OnTamed, where a subclass may rely on it, as the wolf does for
    // its health.
    SetOwnerId(player.PlayerOfflineId());
    OnTamed(player);
}

// --- Its collar

void Tameable::SetMeshRendererVisibility(bool value, EntityGo*, bool) {
    // Showing the mesh again must not give a collar to one whose owner isn't in the world.
    ShowPart(CollarName, value && Owner());
}

void Tameable::SetLight(const ModelLight& light) {
    const auto dye = ColorExtra::ColorMap().find(CollarColor());
    // A stored colour that the map doesn't know is shown as white.
    TintPart(CollarName, light, dye == ColorExtra::ColorMap().end() ? Engine::Color::White : dye->second);
}

}  // namespace Vantor::Cubora
