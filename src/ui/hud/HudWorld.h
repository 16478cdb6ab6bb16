#pragma once
#include "shared/types/MultiplayerType.h"

namespace Vantor::Cubora {

// What kind of world is being played, as far as the HUD cares.
struct HudWorld {
    Orbweave::MultiplayerType Type = Orbweave::MultiplayerType::None;
    bool Creative = false;
    bool Multiplayer = false, Minigame = false;
    // Friends play along, whatever kind of world it is.
    bool Hosted = false;
    bool Shared = false, Downloaded = false;

    static HudWorld Current();
};

}  // namespace Vantor::Cubora
