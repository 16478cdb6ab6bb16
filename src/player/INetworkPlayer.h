#pragma once

#include <string>

#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class Transform;
}

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

using namespace Orbweave;

// What is known of every player, also of one on another device.
class INetworkPlayer {
public:
    virtual ~INetworkPlayer() = default;

    uint8_t Gender = 1;  // 0 girl, 1 boy

    virtual std::string PlayerId() const = 0;
    // The cell of the feet.
    virtual Orbweave::Vector3i CurrentPosWorld() const;
    // The record that the player is stored as.
    virtual Orbweave::PlayerData* PlayerData() const;
    // The corner of the chunk that the player is in.
    virtual Vector3i CurrentPosChunk() const;
    // Of the body.
    virtual Engine::Vector3 TrPosition() const;
    virtual Engine::Vector3 TrForward() const;
    virtual Engine::Transform* Head() const;
    // Writes the player's record into the game's data.
    virtual void SavePlayer();
};

}  // namespace Vantor::Cubora
