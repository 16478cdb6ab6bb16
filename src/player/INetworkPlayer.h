#pragma once

#include <string>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// What is known of every player, also of one on another device.
class INetworkPlayer {
public:
    virtual ~INetworkPlayer() = default;

    virtual std::string PlayerId() const = 0;
    // The cell of the feet.
    virtual Orbweave::Vector3i CurrentPosWorld() const { return {}; }
    // Writes the player's record into the game's data.
    virtual void SavePlayer() {}
};

}  // namespace Vantor::Cubora
