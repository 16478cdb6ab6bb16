/*
 * Makes a pig that is steered by a carrot on a stick instead of by the rider's controls. The ride
 * runs on one counter, _burstNoCarrotTicks: above 0 a boost is running, 0 is a normal lured walk,
 * and below 0 it counts the time without a carrot. Boost sets it, RideTick moves it on, and
 * RunSpeedUp and RideUpdate read it.
 */
#include "entities/catalogue/animals/Pig.h"

#include "engine/core/Transform.h"
#include "entities/ai/actions/SimpleCreatureActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/Item.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {
constexpr const char* PigSaddle = "Sedlo";
constexpr int BoostTicks = 100, TicksWithoutCarrot = 60, CarrotOnStickUse = -1;
constexpr float BoostSpeedUp = 2, CarrotDistance = 5;
}  // namespace

bool Pig::IsFood(ItemId id) const {
    return IsOneOf(id, {ItemId::Carrot_Item, ItemId::Potato_Item, ItemId::Beetroot_item});
}

bool Pig::IsItemAttracted(const IPlayerController&, ItemId id) const {
    return IsFood(id) || id == ItemId::Carrot_On_A_Stick;
}

void Pig::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    SetDefaultData({0});
    Mount::Init(chunk, entityData, loaded);
}

void Pig::SetIsSaddled(bool value) {
    SetFlag(Saddled, value);
    ShowPart(PigSaddle, value);
}

// --- Uses

UIElement Pig::Offer(ItemId held, const IPlayerController& player) const {
    if (player.PlayerMob().IsSneaking()) return UIElement::None;
    // Food comes first, so a rider who holds a carrot isn't offered to get off.
    if (IsFood(held)) return Mount::Offer(held, player);
    // Without a saddle it can't be boarded at all.
    if (!IsSaddled()) return held == ItemId::Saddle && IsAdult() ? UIElement::UseMobSaddle : UIElement::None;
    const bool canBoost =
        Rider() == &player.PlayerMob() && held == ItemId::Carrot_On_A_Stick && _burstNoCarrotTicks < 1;
    return canBoost ? UIElement::UseMobBoost : BoardOrLeave(player);
}

void Pig::Perform(UIElement action, Item* item, IPlayerController& player) {
    switch (action) {
        case UIElement::UseMobFeed: return Mount::Perform(action, item, player);
        case UIElement::UseMobBoost: return Boost(*item);
        case UIElement::UseMobSaddle:
            SetIsSaddled(true);
            ReportUse(*item, player);
            return UseUp(*item, player);
        default: return ToggleRider(player);
    }
}

void Pig::Boost(Item& carrot) {
    // Each boost wears the stick by one, except in a creative world.
    if (!IsCreativeWorld()) carrot.ChangeDurability(CarrotOnStickUse);
    _burstNoCarrotTicks = BoostTicks;
    Container->SoundsManager()->PlayPigBoost(Position());
}

// --- Riding

bool Pig::IsLured() const {
    // False without a player on its back or with an empty hand, so callers needn't check for a
    // rider.
    const IPlayerController* player = PlayerOf(Rider());
    const auto held = player ? player->ItemInHand() : nullptr;
    return held && held->ItemId == ItemId::Carrot_On_A_Stick;
}

float Pig::RunSpeedUp() const {
    return Rider() && _burstNoCarrotTicks > 0 ? BoostSpeedUp : 1;
}

void Pig::SetRider(LivingCreature& rider) {
    Mount::SetRider(rider);
    // A boost or a count left over from an earlier ride must not carry over.
    _burstNoCarrotTicks = 0;
    if (IsLured() && !Vehicle()) PlayRideAction();
}

void Pig::OnTick(int64_t tick) {
    // Catches a rider who takes out the carrot only after mounting. An action that is already
    // running is left alone, so it doesn't start anew each tick.
    if (IsLured() && HasHabits() && !Vehicle() && !Doing<DelegateCreatureAction>()) PlayRideAction();
    Mount::OnTick(tick);
}

CreatureAction::TickResult Pig::RideTick() {
    if (!Rider() || Rider()->IsDead()) return CreatureAction::TickResult::Break;
    // With a carrot, 0 drops to -1 and the next line puts it back to 0. Without one, 0 becomes -2
    // in the first tick and then falls by 1 per tick, so it passes -60 in the 60th tick and the
    // ride action ends.
    if (_burstNoCarrotTicks >= 0) _burstNoCarrotTicks--;
    if (_burstNoCarrotTicks <= 0) _burstNoCarrotTicks = IsLured() ? 0 : _burstNoCarrotTicks - 1;
    if (_burstNoCarrotTicks < -TicksWithoutCarrot) return CreatureAction::TickResult::Break;
    // The action still yields here, and the next tick ends it for want of a rider.
    if (MovementController().IsHeadInLiquid()) ResetRider();
    return CreatureAction::TickResult::Yield;
}

void Pig::RideUpdate() {
    // With the carrot it turns to where the rider looks. During a boost without it, the pig keeps
    // its direction and runs on. With neither, it stands idle.
    if (IsLured())
        LookAtTarget(Rider()->Position() + Rider()->Forward() * CarrotDistance);
    else if (_burstNoCarrotTicks < 0)
        return PlayAnimation(AnimantionType::Idle);
    // Up is (0, 1), straight ahead, as the rider's own input isn't used.
    Body().Move(Engine::Vector2::Up, _burstNoCarrotTicks >= 0);
}

// --- Its saddle

Engine::Vector3 Pig::Seat() const {
    const Engine::Renderer* saddle = Part(PigSaddle);
    // The lift follows the world's up, not the saddle's, so a tilted saddle doesn't shift the
    // rider sideways.
    return (saddle ? saddle->GetTransform().Position() : View()->Position()) + Vector3::Up * SeatLift;
}

void Pig::InitView() {
    Mount::InitView();
    ShowPart(PigSaddle, IsSaddled());
}

void Pig::SetMeshRendererVisibility(bool value, EntityGo*, bool) {
    // Becoming visible must not put a saddle on a pig that has none.
    ShowPart(PigSaddle, value && IsSaddled());
}

void Pig::SetLight(const ModelLight& light) {
    TintPart(PigSaddle, light);
}

}  // namespace Vantor::Cubora
