#pragma once

#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "engine/maths/Maths.h"
#include "entities/DamageableEntity.h"
#include "entities/ai/ICreatureController.h"

namespace Vantor::Cubora {

class IClientPlayerController;

class LivingCreature : public DamageableEntity {
public:
    using DamageableEntity::DamageableEntity;

    // Its brains.
    ICreatureController* Controller() const { return _controller.get(); }
    void SetController(std::unique_ptr<ICreatureController> controller) {
        _controller = std::move(controller);
        _controller->SetCreature(this);
    }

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
    virtual void RemoveLeadLine(bool drop);

private:
    std::unique_ptr<ICreatureController> _controller;
};

}  // namespace Vantor::Cubora
