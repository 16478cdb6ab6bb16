#pragma once

#include "entities/LivingCreature.h"

namespace Vantor::Cubora {

class IPlayerController;

// The body through which the world meets a player.
class PlayerMob : public LivingCreature {
public:
    // Whose body it is.
    IPlayerController* PlayerController = nullptr;
};

}  // namespace Vantor::Cubora
