#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;
class LivingCreature;

// What is known of every player, also of one on another device.
class INetworkPlayer {
public:
    virtual ~INetworkPlayer() = default;

    uint8_t Gender = 1;  // 0 girl, 1 boy

    virtual std::string PlayerId() const = 0;
    virtual std::string Nickname() const = 0;
    virtual void SetNickname(const std::string& value) = 0;
    // The cell of the feet. Any thread.
    virtual Vector3i CurrentPosWorld() const = 0;
    // The corner of the chunk that the player is in. Any thread.
    virtual Vector3i CurrentPosChunk() const = 0;
    // The player's render distance, in chunks.
    virtual int WorldSize() const = 0;
    // Of the body.
    virtual Engine::Vector3 TrPosition() const = 0;
    virtual Engine::Quat TrRotation() const = 0;
    // What creatures, shots and blasts meet of the player, and hurt; null while he has no body.
    virtual LivingCreature* Creature() const = 0;
    // The record that the player is stored as.
    virtual Orbweave::PlayerData* PlayerData() const = 0;
    // Writes the player's record into the game's data.
    virtual void SavePlayer() = 0;
    // Null empties the hand.
    virtual void TakeItemInHand(std::shared_ptr<Item> item) = 0;

    Engine::Event<INetworkPlayer*> OnPlayerInited;
    Engine::Event<INetworkPlayer*> NicknameChanged;
    // The player, the old and the new position; the player still answers with the old one.
    Engine::Event<INetworkPlayer*, Vector3i, Vector3i> OnPlayerChunkPosChange;
    Engine::Event<INetworkPlayer*, Vector3i, Vector3i> OnPlayerWorldPosChange;
};

}  // namespace Vantor::Cubora
