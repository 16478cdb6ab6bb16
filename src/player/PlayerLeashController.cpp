/*
 * Remembers which creatures are on the player's leads; entries whose creature is gone or whose
 * knot lost its player are dropped when the list is read.
 */
#include "player/PlayerLeashController.h"

#include "entities/LivingCreature.h"

namespace Vantor::Cubora {

void PlayerLeashController::LeadKnotUpdated(LivingCreature& creature) {
    // Dropping the old entry first keeps a creature from being listed twice.
    LeadKnotRemove(creature);
    _leashedCreatures.emplace_back(&creature);
}

void PlayerLeashController::LeadKnotRemove(LivingCreature& creature) {
    std::erase_if(_leashedCreatures, [&](const auto& led) { return led.Get() == &creature; });
}

std::vector<LivingCreature*> PlayerLeashController::LeashedCreatures() {
    std::erase_if(_leashedCreatures, [](const auto& led) { return !led || !led->LeadKnot || !led->LeadKnot->player; });
    std::vector<LivingCreature*> creatures;
    for (const auto& led : _leashedCreatures) creatures.push_back(led.Get());
    return creatures;
}

void PlayerLeashController::UnleashAll() {
    const std::vector<LivingCreature*> creatures = LeashedCreatures();
    // The loop below walks a copy, so a lead reported as taken off can't disturb it.
    _leashedCreatures.clear();
    for (LivingCreature* creature : creatures) creature->RemoveLeadLine(true);
}

}  // namespace Vantor::Cubora
