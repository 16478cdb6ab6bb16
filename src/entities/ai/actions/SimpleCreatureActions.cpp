/*
 * Holds the plain actions: one idles until it is replaced, the other passes ticks and frames on to
 * callbacks given in Play.
 */
#include "entities/ai/actions/SimpleCreatureActions.h"

#include "entities/LivingCreature.h"

namespace Vantor::Cubora {

void IdleCreatureAction::Play(CreatureBrains& creature, bool playIdle) {
    _playIdle = playIdle;
    PlayOnCreature(creature);
}

void IdleCreatureAction::Update() {
    if (_playIdle) Creature().PlayAnimation(AnimantionType::Idle);
}

void DelegateCreatureAction::Play(CreatureBrains& creature, std::function<TickResult()> tickCallback,
                                  std::function<void()> updateCallback) {
    _tickCallback = std::move(tickCallback);
    _updateCallback = std::move(updateCallback);
    PlayOnCreature(creature);
}

// Copies are called: a callback may end this action, which clears it.
CreatureAction::TickResult DelegateCreatureAction::Tick() {
    const auto tick = _tickCallback;
    return tick();
}

void DelegateCreatureAction::Update() {
    // An empty callback is skipped here, but Tick calls its own untested, so that one has to be
    // set.
    if (const auto update = _updateCallback) update();
}

void DelegateCreatureAction::Reset() {
    // This also lets go of whatever the callbacks captured.
    _tickCallback = nullptr;
    _updateCallback = nullptr;
}

}  // namespace Vantor::Cubora
