#pragma once

#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "engine/maths/Maths.h"
#include "entities/DamageableEntity.h"

namespace Vantor::Cubora {

class IClientPlayerController;

class LivingCreature : public DamageableEntity {
public:
    // Who or what holds the creature's lead.
    struct LeadData {
        // Null when it is tied to a fence.
        IClientPlayerController* player = nullptr;
        // The fence, or the hand of the player.
        Engine::Vector3 Pos;
    };

    // Who takes whom for an enemy.
    static inline std::unordered_map<LivingCreature*, std::unordered_set<LivingCreature*>> EnemyTable;

    // Null while the creature is on no lead.
    std::shared_ptr<LeadData> LeadKnot;

    // Takes the lead off, in a while.
    virtual void RemoveLeadLine(bool drop) = 0;
};

}  // namespace Vantor::Cubora
