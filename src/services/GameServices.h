#pragma once
#include "services/platform/GameServicesControllerBase.h"

namespace Vantor::Cubora {

// The way to the platform's services for games: sign-in, achievements, leaderboards and reminders.
class GameServices {
public:
    static GameServicesControllerBase& Instance();
};

}  // namespace Vantor::Cubora
