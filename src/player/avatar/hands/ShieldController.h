#pragma once
#include <memory>
#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "player/avatar/hands/ShieldType.h"
#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

class Item;
class LivingCreature;

// A player's two shields: which one is raised, what it blocks, and what it does to the attacker. Main thread.
class ShieldController {
public:
    using Vector3 = Engine::Vector3;
    using DamageType = Orbweave::DamageType;

    struct Shield {
        ShieldType Type;
        ShieldState State = ShieldState::Unequiped;
        std::shared_ptr<Item> ShieldItem;
    };

    Engine::Event<ShieldType, ShieldState, ShieldState> ShieldStateChanged;  // previous, new
    // The shield stays in its slot.
    Engine::Event<ShieldType, std::shared_ptr<Item>> ShieldBroke;

    // False, and nothing changes, for anything but a shield.
    bool TryEquipShield(ShieldType type, std::shared_ptr<Item> item);
    void UnequipShield(ShieldType type);
    // At most one is raised; the left one goes first.
    void ActivateShield();
    void DeactivateShield();

    const Shield& GetShield(ShieldType type) const { return type == ShieldType::ShieldLeft ? _left : _right; }
    bool IsEquiped(ShieldType type) const { return GetShield(type).State != ShieldState::Unequiped; }
    bool IsActivated(ShieldType type) const { return GetShield(type).State == ShieldState::Activated; }  // spare
    bool IsEnchanted(ShieldType type) const;
    // Null while none is raised.
    const Shield* TryGetActiveShield() const;
    bool IsAnyShieldActivated() const { return TryGetActiveShield(); }  // spare

    // Whether the raised shield blocks a hit that goes along `attackDir`; a hard one wears it.
    bool CheckNegateDamage(float damage, Vector3 faceDir, Vector3 attackDir);
    // After a blocked hit: a blast still pushes, an attacker is thrown back, an arrow glances off.
    void PerformOnNegateAction(DamageType damageType, float damage, Vector3 faceDir, Vector3 attackDir,
                               LivingCreature* attackerCreature, const Item* attackerItem,
                               LivingCreature& underAttackCreature);

private:
    // A new arrow that flies off the shield, and hurts as the blocked one would have.
    static void DeflectArrow(LivingCreature& defender, Vector3 direction, float damage, DamageType damageType,
                             LivingCreature* attacker);
    Shield& Slot(ShieldType type) { return type == ShieldType::ShieldLeft ? _left : _right; }
    void SetState(Shield& shield, ShieldState state);
    void Turn(Shield& shield, ShieldState from, ShieldState to);

    Shield _left{ShieldType::ShieldLeft}, _right{ShieldType::ShieldRight};
};

}  // namespace Vantor::Cubora
