#pragma once

#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Entity;
class IPlayerController;

// What is left of a hit after armour and effects.
struct DamageCalculator {
    static constexpr int ToughnessOfDiamondPiece = 2;

    static float CalculateDamage(float value, int armor, int toughness);
    // To a creature or a vehicle; `attacker` is null unless a player hit it.
    static float CalculateDamageWithArmor(int armor, float value, const IPlayerController* attacker,
                                          const Entity& entity);
    static float CalculatePlayerDamageWithArmor(const IPlayerController& player, float value, DamageType damageType);
};

}  // namespace Vantor::Cubora
