#pragma once

#include <memory>

#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

class BaseProjectile;
class CreatureBrains;
class LivingCreature;

// From where the missile is: in an arc, or straight where no arc reaches the target. Whoever it hits takes the
// shooter's damage.
void LobMissile(CreatureBrains& shooter, const std::shared_ptr<BaseProjectile>& missile, const LivingCreature& target,
                Orbweave::DamageType damageType);

}  // namespace Vantor::Cubora
