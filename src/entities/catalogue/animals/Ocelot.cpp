/*
 * Drives a shy wild animal that can be won over with fish, and the cat it then becomes. While it
 * is wild, IteractWithPlayer compares the player with the previous call and chooses between
 * begging and running away, and Offer allows taming only during begging. With an owner, PlanAction
 * chooses between sitting, staying and roaming. Two time stamps in engine seconds space out the
 * begging and the sitting.
 */
#include "entities/catalogue/animals/Ocelot.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/AnimProp.h"
#include "entities/views/Coats.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {
// In seconds.
constexpr float MinStandingTime = 60, BeggingPause = 15;
// In blocks.
constexpr float ShyDistance = 10, SafeBeggingDistance = 6, StillSqrDistance = 0.02f;
// Counted in cells to each side. The search leaves out the far edge, so x and z run from -4 to 3.
constexpr int SeatSearchReach = 4, CatColors = 4;
constexpr float FishTamingChance = 0.33f, GroomingChance = 0.01f;
}  // namespace

// --- Life

void Ocelot::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _beggingMode = false;
    // Set back by a whole pause, so that a new animal needn't wait: at second 1 the difference is
    // 16, more than 15. The sitting time works the same way.
    _lastBeggingTime = -BeggingPause;
    _lastSittingTime = -MinStandingTime;
    Tameable::Init(chunk, entityData, loaded);
}

void Ocelot::InitOwner() {
    Tameable::InitOwner();
    constexpr int WildCoat = 0, AnyCatsCoat = -1;
    // Without an owner it wears coat 0. A cat with a coat above 0 keeps it, and one still at 0
    // asks SetCatTexture with -1. The coat that comes back is stored.
    const int coat = !HasOwner() ? WildCoat : TextureVariant() > WildCoat ? TextureVariant() : AnyCatsCoat;
    if (View()) SetData(TextureEntry, Helper::SetCatTexture(*View(), coat));
}

void Ocelot::PlanAction() {
    // Following comes before all else, but a sitting cat is not asked.
    if (!IsSitting() && TrySetFollowAction()) return;
    if (!HasOwner()) return Tameable::PlanAction();
    if (CanSitDown()) {
        SetIsSitting(true);
        SetSitMode(SitModeType::Self);
    } else if (IsSitting()) {
        Body().AnimatorUser.SetBool(AnimProp::SitActionId, RandomManager::NextFloat() < GroomingChance);
        // It stays seated, and now and then the sitting animation is varied, in about 1 plan of
        // 100.
        KeepSitting();
    } else if (!Owner()) {
        // It has an owner on record, but Owner() gives no player.
        TurnWild();
    } else if (CanSitOn(MovementController().GroundPtr())) {
        // It stands on a seat but may not sit yet, for instance because it got up less than 60
        // seconds ago.
        ReleaseAction();
    } else {
        RoamAround(Owner()->PlayerMob());
    }
}

void Ocelot::TurnWild() {
    // Clears every entry, so the flags go together with the coat.
    std::ranges::fill(AdditionalData(), 0);
    SetOwnerId("");
    MarkChunkAsChanged();
}

// --- Sitting

void Ocelot::SetIsSitting(bool value) {
    // Must run before the base changes the state. The pause is counted from the moment of getting
    // up.
    if (IsSitting()) _lastSittingTime = Engine::Clock::Now();
    Tameable::SetIsSitting(value);
}

bool Ocelot::CanSitOn(const VoxelPtr& cell) {
    return IsOneOf(cell.BlockData().ItemId(), {ItemId::Chest, ItemId::Bed, ItemId::Burning_Furnace});
}

bool Ocelot::CanSitDown() const {
    return !IsSitting() && !Vehicle() && CanSitOn(MovementController().GroundPtr()) &&
           Engine::Clock::Now() - _lastSittingTime > MinStandingTime;
}

// Takes the first fitting seat in the order of x and then z, not the nearest. The cell above it
// must be free, and that cell is the target. Without a seat, pos stays zero and the result is
// false.
bool Ocelot::ForceMoveTo(Vector3i& pos, bool need) {
    pos = Vector3i::Zero;
    if (!HasOwner() || need) return false;
    for (int x = -SeatSearchReach; x < SeatSearchReach; x++) {
        for (int z = -SeatSearchReach; z < SeatSearchReach; z++) {
            const VoxelPtr seat(*Container, VoxelPosition() + Vector3i(x, z));
            if (!CanSitOn(seat) || seat.GetUp().IsCollider()) continue;
            pos = seat.WorldPos() + Vector3i::Up;
            return true;
        }
    }
    return false;
}

void Ocelot::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    constexpr DamageType Endured[] = {DamageType::Cactus, DamageType::Suffocation, DamageType::Anvil, DamageType::Magma,
                                      DamageType::RocketBlast};
    // A sitting cat bears these kinds of damage without getting up. Any other kind makes it stand,
    // and the next line then sends it into panic.
    if (IsSitting() && std::ranges::count(Endured, damageType) == 0) SetIsSitting(false);
    if (!IsSitting()) StartPanic(dir);
    Tameable::OnHit(damage, damageType, dir, attacker);
}

void Ocelot::RaiseNearCactusStateChanged(bool state) {
    if (!IsSitting()) Tameable::RaiseNearCactusStateChanged(state);
}

void Ocelot::RaiseSuffocatingStateChanged(bool state) {
    // The end is passed on even while it sits, so suffocation that began earlier can stop.
    if (!IsSitting() || !state) Tameable::RaiseSuffocatingStateChanged(state);
}

// --- Begging

void Ocelot::IteractWithPlayer(IPlayerController& player) {
    if (HasOwner()) return Tameable::IteractWithPlayer(player);
    const Vector3 away = Position() - player.TrPosition();
    if (away.Length() >= ShyDistance) {
        _beggingMode = false;
    } else if (DaresToBeg(player, away.Length())) {
        _beggingMode = true;
        FollowItem(player);
    } else {
        // The pause starts only when begging has just ended. Setting the time on each call would
        // keep putting off the next begging.
        if (std::exchange(_beggingMode, false)) _lastBeggingTime = Engine::Clock::Now();
        // A run that is already under way is not started again.
        if (!IsCreativeWorld() && !Doing<RunAwayCreatureAction>())
            CreatureAction::Get<RunAwayCreatureAction>().Play(*this, away, ShyDistance);
    }
    // Saved after the decision, since DaresToBeg compares with the previous call.
    _lastPlayerPos = player.TrPosition();
    _lastPlayerRot = player.TrRotation();
}

// Beyond 6 blocks the player may move. Closer than that, the player must hold the same rotation
// and shift by less than about 0.14 blocks (the root of 0.02) between two calls. A creative world
// asks for neither stillness nor a pause.
bool Ocelot::DaresToBeg(const IPlayerController& player, float distance) const {
    const auto held = player.ItemInHand();
    if (!held || !IsFood(held->ItemId) || Doing<PanicCreatureAction>()) return false;
    const bool keepsStill = SquareDistanceTo(player.TrPosition(), _lastPlayerPos) < StillSqrDistance &&
                            player.TrRotation() == _lastPlayerRot;
    return IsCreativeWorld() ||
           (Engine::Clock::Now() - _lastBeggingTime > BeggingPause && (distance > SafeBeggingDistance || keepsStill));
}

// --- Uses

UIElement Ocelot::Offer(ItemId held, const IPlayerController& player) const {
    if (Doing<PanicCreatureAction>()) return UIElement::None;
    // Comes before taming, so a hungry kitten is fed even while it begs.
    if (IsFood(held) && (HasOwner() || !IsAdult()) && WantsToEat()) return UIElement::UseMobFeed;
    if (IsFood(held) && _beggingMode) return UIElement::UseMobTame;
    if (held == ItemId::Dye && HasOwner()) return UIElement::UsePaint;
    return IsOwner(player) ? SitOrFollow() : UIElement::None;
}

void Ocelot::Perform(UIElement action, Item* item, IPlayerController& player) {
    Tameable::Perform(action, item, player);
    // Asked after the base has acted, so IsSitting() tells the new state and standing up makes no
    // sound.
    if (action == UIElement::UseMobSit && IsSitting()) Container->SoundsManager()->PlayOcelotSit(Position());
}

bool Ocelot::GivesIn() const {
    return RandomManager::NextFloat() < FishTamingChance;
}

void Ocelot::OnTamed(IPlayerController& player) {
    // The old colour bits are cleared first, or they would mix with the new ones. The draw starts
    // at 1, so some colour bit is always set.
    SetFlag(CatColor1 | CatColor2, false);
    SetFlag(RandomManager::Next(1, CatColors) * CatColor1, true);
    RoamAround(player.PlayerMob());
}

}  // namespace Vantor::Cubora
