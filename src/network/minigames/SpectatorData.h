#pragma once
#include <string>

#include "shared/types/Team.h"

namespace Vantor::Cubora {

// What is known of another player.
struct SpectatorData {
    std::string NickName;
    uint8_t Gender = 1;  // 0 girl, 1 boy
    Orbweave::Team Team = Orbweave::Team::None;
    bool Active = false;
    bool IsPlayer = false;  // plays along; the others watch
};

}  // namespace Vantor::Cubora
