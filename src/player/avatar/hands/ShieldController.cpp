/*
 * Keeps the state of two shield slots and settles what a raised shield does to a hit. State
 * changes go through SetState, which raises ShieldStateChanged only when the state differs. A hit
 * takes two calls that the caller has to join: CheckNegateDamage decides whether it is blocked and
 * wears the shield, then PerformOnNegateAction deals out the push, the rebound or the deflected
 * arrow.
 */
#include "player/avatar/hands/ShieldController.h"

#include <cmath>
#include "entities/LivingCreature.h"
#include "items/ItemSet.h"
#include "items/projectiles/Arrow.h"
#include "player/avatar/hands/HandMaterials.h"

namespace Vantor::Cubora {

bool ShieldController::TryEquipShield(ShieldType type, std::shared_ptr<Item> item) {
    if (!item || item->ItemId != ItemId::Shield) return false;
    Shield& shield = Slot(type);
    // A different shield is taken off first, so listeners hear of Unequiped before the new
    // Equiped. The same item again skips this and merely lowers the shield if it was raised.
    if (shield.ShieldItem && !shield.ShieldItem->IsSameItem(*item)) UnequipShield(type);
    shield.ShieldItem = std::move(item);
    SetState(shield, ShieldState::Equiped);
    return true;
}

void ShieldController::UnequipShield(ShieldType type) {
    // Emptied before the event goes out, so a listener that looks into the slot finds no item.
    Slot(type).ShieldItem = nullptr;
    SetState(Slot(type), ShieldState::Unequiped);
}

void ShieldController::ActivateShield() {
    Turn(_left, ShieldState::Equiped, ShieldState::Activated);
    // Looks at the left state after its turn: with the left slot empty, an equipped right shield
    // is raised; with the left one up, a raised right one is lowered.
    if (_left.State == ShieldState::Activated)
        Turn(_right, ShieldState::Activated, ShieldState::Equiped);
    else
        Turn(_right, ShieldState::Equiped, ShieldState::Activated);
}

void ShieldController::DeactivateShield() {
    for (Shield* shield : {&_left, &_right}) Turn(*shield, ShieldState::Activated, ShieldState::Equiped);
}

void ShieldController::Turn(Shield& shield, ShieldState from, ShieldState to) {
    if (shield.State == from) SetState(shield, to);
}

void ShieldController::SetState(Shield& shield, ShieldState state) {
    const ShieldState previous = std::exchange(shield.State, state);
    if (previous != state) ShieldStateChanged.Raise(shield.Type, previous, state);
}

bool ShieldController::IsEnchanted(ShieldType type) const {
    return HandMaterials::IsEnchanted(GetShield(type).ShieldItem.get());
}

const ShieldController::Shield* ShieldController::TryGetActiveShield() const {
    for (const Shield* shield : {&_left, &_right})
        if (shield->State == ShieldState::Activated) return shield;
    return nullptr;
}

bool ShieldController::CheckNegateDamage(float damage, Vector3 faceDir, Vector3 attackDir) {
    constexpr float LeastWearingDamage = 4;
    const Shield* shield = TryGetActiveShield();
    // The dot product is negative when the hit runs against the view: facing (0, 0, 1), an attack
    // along (0, 0, -1) gives -1 and is blocked, one from the side gives 0 and is not.
    if (!shield || Dot(faceDir, attackDir) >= 0) return false;
    if (damage < LeastWearingDamage) return true;
    // Copies: whoever hears of the wear may empty the slot.
    const auto [type, state, item] = *shield;
    // A raised shield has an item, since only TryEquipShield leads out of Unequiped and it stores
    // the item first.
    ItemProperties& properties = item->ItemProperties;
    // Damage of 4 costs 5 durability, and so does 4.7; anything below 4 has already returned
    // without wear.
    properties.SetDurability(properties.Durability() - (std::trunc(damage) + 1));
    if (properties.Durability() <= 0) ShieldBroke.Raise(type, item);
    return true;
}

void ShieldController::PerformOnNegateAction(DamageType damageType, float damage, Vector3 faceDir, Vector3 attackDir,
                                             LivingCreature* attackerCreature, const Item* attackerItem,
                                             LivingCreature& underAttackCreature) {
    constexpr float BlastForce = 1, ReboundForce = 2, ReboundLift = 0.25f, GlanceLift = 0.3f;
    // Any attacking item ends the choice here, so a hit with something other than an arrow brings
    // neither push nor rebound.
    if (attackerItem) {
        if (attackerItem->ItemId == ItemId::Arrow)
            DeflectArrow(underAttackCreature, (faceDir + Vector3::Up * GlanceLift).Normalised(), damage, damageType,
                         attackerCreature);
    } else if (damageType == DamageType::Blast || damageType == DamageType::RocketBlast) {
        underAttackCreature.Propel(attackDir, BlastForce);
    } else if (attackerCreature && !attackerCreature->IsDead()) {
        const Vector3 back = -attackDir.Normalised();
        // Only the horizontal part of the way back is kept: an attack along (0, 0, -1) throws the
        // attacker along (0, 0.25, 1).
        attackerCreature->Propel({back.x, ReboundLift, back.z}, ReboundForce);
    }
}

void ShieldController::DeflectArrow(LivingCreature& defender, Vector3 direction, float damage, DamageType damageType,
                                    LivingCreature* attacker) {
    constexpr float Speed = 15;
    const Vector3 start = defender.Position() + Vector3::Up * 0.5f + direction * 0.5f;
    const auto arrow = std::make_shared<Arrow>(*defender.Container, start, *ItemSet::GetItemClone(ItemId::Arrow, 0, 1));
    // The handler refers to the arrow by reference, because a shared_ptr held in the arrow's own
    // event would keep the arrow alive.
    arrow->OnFlyFinish.Add([=, &flying = *arrow, shooter = Pooled(attacker)](bool, Entity* entity, Vector3i) {
        if (entity) entity->ProduceImpact(damage, flying.LastDirection, &flying, damageType, shooter.Get());
    });
    arrow->Shoot(Speed, Engine::Quat::LookRotation(direction).EulerAngles(), direction,
                 ShotOptions{.canDrop = true}.From(defender));
}

}  // namespace Vantor::Cubora
