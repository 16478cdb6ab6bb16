#pragma once

#include <string>

namespace Vantor::Cubora {

// What is known of every player, also of one on another device.
class INetworkPlayer {
public:
    virtual ~INetworkPlayer() = default;

    virtual std::string PlayerId() const = 0;
    // Writes the player's record into the game's data.
    virtual void SavePlayer() {}
};

}  // namespace Vantor::Cubora
