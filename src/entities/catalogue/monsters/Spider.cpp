/*
 * Decides whom a spider fights and when. A target other than an angering player must stand in the
 * dark, and so must the spider itself. A player's hit sets the temper, which lifts the light test
 * for players, and starts the chase at once.
 */
#include "entities/catalogue/monsters/Spider.h"

#include "entities/CreatureInfo.h"
#include "entities/ai/actions/ChaseActions.h"
#include "entities/movement/MovementController.h"
#include "entities/views/CellLight.h"

namespace Vantor::Cubora {

// A new creature's view hasn't told it its light yet.
static bool IsInTheDark(const LivingCreature& creature) {
    const VoxelPtr head = creature.MovementController().HeadPtr();
    // A level of 0 is taken as not told yet and worked out from the head's voxel; with no such
    // voxel the 0 stands and counts as dark.
    const bool isUnlit = creature.CurrentLightLevel() == 0 && head.HasValue();
    return (isUnlit ? VisualLightOf(head, *creature.Container).Level : creature.CurrentLightLevel()) <
           Spider::LIGHTING_LEVEL_FOR_ATTACK;
}

void Spider::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _temper.Begin();
    Fighter::Init(chunk, entityData, loaded);
}

bool Spider::WillAttack(const LivingCreature& who) const {
    if (who.Id() == EntityId::Player && IsAngry()) return true;
    return (Fighter::WillAttack(who) || who.Id() == EntityId::IronGolem) && IsInTheDark(Body()) && IsInTheDark(who);
}

void Spider::OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) {
    Fighter::OnHit(damage, damageType, dir, attacker);
    const IPlayerController* player = PlayerOf(attacker);
    if (!player || IsCreativeWorld() || !WillHitBack(*player)) return;
    // Anger comes before the chase, so WillAttack already accepts the player in daylight when the
    // action starts.
    _temper.SetIsAngry(true);
    CreatureAction::Get<SpiderOnHitCreatureAction>().Play(*this, *attacker, Info().MaxChaseDistance);
}

}  // namespace Vantor::Cubora
