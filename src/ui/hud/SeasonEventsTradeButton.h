#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

class IClientPlayerController;

// Calls the trader of a season's event; shows itself only while one runs.
class SeasonEventsTradeButton : public Engine::Component {
public:
    void Init(IClientPlayerController& player);
};

}  // namespace Vantor::Cubora
