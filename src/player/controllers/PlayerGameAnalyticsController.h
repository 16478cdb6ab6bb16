#pragma once

#include <optional>

#include "services/GameTypeExt.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Counts the minutes played in one kind of game.
class PlayerGameAnalyticsController {
public:
    explicit PlayerGameAnalyticsController(IServiceLocator& container) : _container(container) {}

    // Each tick.
    void InGameTimerUpdate();

private:
    IServiceLocator& _container;
    std::optional<GameTypeExt> _lastGameType;
    float _inGameTimerStart = -1, _inGameTimerNextSend = 0;  // real seconds
};

}  // namespace Vantor::Cubora
