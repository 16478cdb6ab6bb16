/*
 * Hands a panel its sign, which it co-owns, and the player, who is merely pointed to.
 */
#pragma once

#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

class IClientPlayerController;
class Sign;

struct SignPanelOptions : PanelOptions {
    std::shared_ptr<Cubora::Sign> Sign;
    IClientPlayerController* Player = nullptr;
};

}  // namespace Vantor::Cubora
