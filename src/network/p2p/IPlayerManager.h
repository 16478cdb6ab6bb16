#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class INetworkPlayer;
class IClientPlayerController;

// The players in the loaded world: the one of this device, and in a hosted world the others' avatars. Whatever depends
// on how near players are asks here, and only camera, sound and interface ask for the local player. Main thread.
class IPlayerManager {
public:
    virtual ~IPlayerManager() = default;

    // Both are told the player. Whoever was added before the game scene was ready is told again then.
    Engine::Event<INetworkPlayer*> OnPlayerAdded;
    Engine::Event<INetworkPlayer*> OnPlayerRemoved;

    virtual const std::vector<INetworkPlayer*>& GetPlayers() const = 0;
    int Count() const { return static_cast<int>(GetPlayers().size()); }  // spare
    // Those in the local player's dimension, whose surroundings this device plays.
    virtual std::vector<INetworkPlayer*> GetPlayersHere() const = 0;
    // In blocks, from the cell to the nearest of them; infinite where there is none. Any thread.
    virtual float DistanceToNearest(Orbweave::Vector3i cell) const = 0;
    // Null outside a world. The game asks IServiceLocator::LocalPlayer.
    virtual IClientPlayerController* GetLocalPlayer() const = 0;
    // Null for an empty or unknown id.
    virtual INetworkPlayer* GetPlayer(const std::string& id) const = 0;
    // Whom the record of a creature or a vehicle means: also the local player, by an id that he had before.
    virtual INetworkPlayer* GetSavedPlayer(const std::string& id) const = 0;

    virtual void AddLocalPlayer(IClientPlayerController* player) = 0;
    // Of several objects with one id the first stays listed.
    virtual void AddPlayer(INetworkPlayer* player) = 0;
    virtual void RemovePlayer(INetworkPlayer* player) = 0;
    virtual void RemovePlayer(const std::string& playerId) = 0;
};

}  // namespace Vantor::Cubora
