#pragma once
#include <string>

#include "shared/messages/MinigameRecords.h"

namespace Vantor::Cubora {

// What is known of another player.
struct SpectatorData {
    std::string NickName;
    uint8_t Gender = 1;  // 0 girl, 1 boy
    uint8_t Skin = 0;
    // Air where there is nothing.
    Orbweave::MinigameItem Helmet, Chestplate, Leggings, Boots, ItemInHand;
    Orbweave::Team Team = Orbweave::Team::None;
    bool Active = false;    // these are told, not guessed
    bool IsPlayer = false;  // plays along; the others watch
};

}  // namespace Vantor::Cubora
