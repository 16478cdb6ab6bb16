/*
 * Sets up a trader that exists only for its panel, and runs one that walks about and suffers in
 * water. The first takes its offers from the season and leaves out the rest of a trader's start.
 * The second checks on each tick whether water stings it, then plans anew unless it already roams
 * or panics.
 */
#include "entities/catalogue/humans/SeasonTraders.h"

#include "entities/EntityData.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "entities/movement/MovementController.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

// Trader::Init isn't called, so neither chunk nor view is needed here.
void EventTraderBrains::Init(Cubora::Chunk*, const EntityData& entityData, bool) {
    SetTraderConfiguration(TraderSet::GetEventTraderConfiguration(_season), entityData);
}

void EventTraderLivingCreature::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    SetId(entityData.Id);
    Engine::Need(Controller()).Init(chunk, entityData, options.loaded);
}

// --- CookieGood

void CookieGood::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _wetSpell = {};
    Trader::Init(chunk, entityData, loaded);
}

void CookieGood::PlanAction() {
    // In a vehicle the feet count as being in air, so it doesn't flee from the liquid below.
    const ItemId feet = Vehicle() ? ItemId::Air : MovementController().FeetPtr().BlockData().ItemId();
    if (feet == ItemId::Flowing_Water) return CreatureActions::PlayGoFromHazard(*this, HazardKind::Water);
    if (feet == ItemId::Flowing_Lava) return CreatureActions::PlayGoFromHazard(*this, HazardKind::Lava);
    CreatureAction::Get<RoamCreatureActionExt>().Play(*this, nullptr);
}

void CookieGood::OnTick(int64_t tick) {
    Trader::OnTick(tick);
    CheckWater(tick);
    if (Rules::CreaturesHaveHabits(*Container->GameData()) && !Doing<RoamCreatureActionExt>() &&
        !Doing<PanicCreatureAction>())
        PlanAction();
}

void CookieGood::CheckWater(int64_t tick) {
    // The spell is asked before the boat, so it follows every tick even while the boat keeps the
    // harm away.
    if (!_wetSpell.Stings(Body().InWater(), tick) || IsInBoat()) return;
    CreatureActions::PlayGoFromHazard(*this, HazardKind::Water);
    // The harm passes through Trader::ProduceImpact, so listeners of Damaged hear of it when
    // health drops.
    ProduceImpact(WetSpell::Damage, {}, nullptr, DamageType::Natural, nullptr);
}

void CookieGood::OnDead() {
    if (!IsAdult()) DoDeathDrop(WasLastHitByFire());
    Trader::OnDead();
}

}  // namespace Vantor::Cubora
