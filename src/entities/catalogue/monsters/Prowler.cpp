/*
 * Holds a creature to roaming or chasing by checking on every tick which of the two it is doing.
 * PlanAction is the way back to roaming, and Lurk lets a kind keep some other action for a while.
 */
#include "entities/catalogue/monsters/Prowler.h"

#include "entities/ai/actions/ChaseActions.h"
#include "entities/ai/actions/RoamActions.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

bool Prowler::IsChasing() const {
    return Doing<ChaseAndAttackCreatureAction>();
}

void Prowler::OnTick(int64_t tick) {
    Fighter::OnTick(tick);
    // Lurk isn't even asked where creatures have no habits.
    if (!Rules::CreaturesHaveHabits(*Container->GameData()) || Lurk()) return;
    if (!IsChasing() && !Doing<RoamCreatureActionExt>()) PlanAction();
}

void Prowler::PlanAction() {
    CreatureAction::Get<RoamCreatureActionExt>().Play(*this, nullptr);
}

void Prowler::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    // Fighter's reaction to a hit is skipped during a chase, so the chase goes on.
    if (!IsChasing()) Fighter::OnHit(damage, damageType, dir, attacker);
}

void Prowler::OnDead() {
    if (!IsAdult()) DoDeathDrop(WasLastHitByFire());
    Fighter::OnDead();
}

}  // namespace Vantor::Cubora
