#pragma once

#include <memory>

#include "shared/types/DamageType.h"

namespace Vantor::Cubora {

class BaseProjectile;
class CreatureBrains;
class Entity;
class LivingCreature;

// How creatures shoot and throw. Main thread.
namespace Missiles {

// From where the missile is: in an arc, or straight where no arc reaches the target. Whoever it hits takes the shooter's
// damage.
void Lob(CreatureBrains& shooter, const std::shared_ptr<BaseProjectile>& missile, const LivingCreature& target,
         Orbweave::DamageType damageType);
// What it rides, which its missiles pass through; null on foot.
Entity* MountOf(const CreatureBrains& shooter);

}  // namespace Missiles

}  // namespace Vantor::Cubora
