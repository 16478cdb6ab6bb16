/*
 * Hands a trade panel its player and trader. The player is held by reference and must outlive
 * these options.
 */
#pragma once

#include "common/pools/Pooled.h"
#include "entities/catalogue/humans/Trader.h"
#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

struct TradePanelOptions : PanelOptions {
    TradePanelOptions(IPlayerController& player, Cubora::Trader& trader)
        : PlayerController(player), _trader(&trader), _body(&trader.Body()) {}

    IPlayerController& PlayerController;
    // Null once it has left the world.
    Cubora::Trader* Trader() const { return _body ? _trader : nullptr; }

private:
    // Read it through Trader(), which first asks _body whether the creature is still there.
    Cubora::Trader* _trader;
    Pooled<LivingCreature> _body;
};

}  // namespace Vantor::Cubora
