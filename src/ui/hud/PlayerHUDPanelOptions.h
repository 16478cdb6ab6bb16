/*
 * Carries the player for whom the HUD opens, as a plain pointer without ownership, null by
 * default.
 */
#pragma once
#include "frame/panels/PanelOptions.h"

namespace Vantor::Cubora {

class IClientPlayerController;

struct PlayerHUDPanelOptions : PanelOptions {
    IClientPlayerController* Player = nullptr;

    explicit PlayerHUDPanelOptions(IClientPlayerController* player = nullptr) : Player(player) {}
};

}  // namespace Vantor::Cubora
