#pragma once

#include "engine/core/Event.h"

namespace Vantor::Cubora {

class CreatureBrains;

// The anger of a creature that leaves players alone until they provoke it. It is stored with the creature, as the first
// of its additional data, and lasts until the local player dies.
class Temper : public Engine::Subscriber {
public:
    enum class Enemies { AreKept, AreForgotten };

    // `enemies`: when the player dies.
    Temper(CreatureBrains& brains, Enemies enemies) : _brains(brains), _enemies(enemies) {}

    // With each life of the creature.
    void Begin();
    void End() { DropSubscriptions(); }

    bool IsAngry() const;
    void SetIsAngry(bool angry);
    // A player who looks it in the face angers it and becomes its enemy.
    void CheckPlayersLookAtHead();

private:
    void OnPlayerDied();

    CreatureBrains& _brains;
    const Enemies _enemies;
};

}  // namespace Vantor::Cubora
