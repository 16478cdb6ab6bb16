#pragma once
#include <memory>
#include <string>

#include "shared/types/MultiplayerType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class BaseMultiplayerModeManager;
class BenchmarkController;
class ChatManager;
struct GameData;
class INetRoot;
class IPlayerManager;
class Peer2PeerManager;
class PregeneratedBlueprintsController;
class PregeneratedWorldsController;

// Where every part of the game finds the network's services.
class INetworkContainer {
public:
    virtual ~INetworkContainer() = default;

    virtual IPlayerManager* PlayerManager() const { return nullptr; }
    virtual INetRoot* NetRoot() const { return nullptr; }
    virtual Cubora::Peer2PeerManager* Peer2PeerManager() const { return nullptr; }
    virtual PregeneratedWorldsController* PregeneratedWorlds() const { return nullptr; }
    virtual PregeneratedBlueprintsController* PregeneratedBlueprints() const { return nullptr; }
    virtual Cubora::BenchmarkController* BenchmarkController() const { return nullptr; }
    // Of a server minigame or a watched one; null in other worlds.
    virtual BaseMultiplayerModeManager* MultiplayerManager() const { return nullptr; }
    virtual Cubora::ChatManager* ChatManager() const { return nullptr; }

    // The local user's id in every session.
    virtual std::string UserId() const { return {}; }
    virtual bool IsRenderOff() const { return false; }
    // Saves a new world and enters it.
    virtual void CreateWorld(GameData& gameData) {}
    virtual void RegisterMultiplayerComponents(MultiplayerType type, bool peer2peer) {}
};

}  // namespace Vantor::Cubora
