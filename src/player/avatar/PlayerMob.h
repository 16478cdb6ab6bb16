#pragma once

#include "entities/LivingCreature.h"

namespace Vantor::Cubora {

// The body through which the world meets a player.
class PlayerMob : public LivingCreature {};

}  // namespace Vantor::Cubora
