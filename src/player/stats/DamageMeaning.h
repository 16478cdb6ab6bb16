#pragma once
#include <string>

#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What each kind of damage means to a player.
namespace Helper {

// Hurts even a target that is immune otherwise.
bool DamageDespiteImmunity(DamageType damageType);
// The localized message; `enemy` is the name of a player who did it.
std::string GetCauseOfDeath(DamageType causeOfDeath, const std::string& enemy);

}  // namespace Helper

}  // namespace Vantor::Cubora
