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
struct InfoPanelData;
class IPlayerManager;
class Peer2PeerManager;
class PregeneratedBlueprintsController;
class PregeneratedWorldsController;

// Where every part of the game finds the network's services.
class INetworkContainer {
public:
    virtual ~INetworkContainer() = default;

    virtual IPlayerManager* PlayerManager() const = 0;
    virtual INetRoot* NetRoot() const = 0;
    virtual Cubora::Peer2PeerManager* Peer2PeerManager() const = 0;
    virtual PregeneratedWorldsController* PregeneratedWorlds() const = 0;
    virtual PregeneratedBlueprintsController* PregeneratedBlueprints() const = 0;
    virtual Cubora::BenchmarkController* BenchmarkController() const = 0;
    // Of a server minigame or a watched one; null in other worlds.
    virtual BaseMultiplayerModeManager* MultiplayerManager() const = 0;
    // While there are others to talk to; else null.
    virtual Cubora::ChatManager* ChatManager() const = 0;
    // The maker's links; null until somebody sets them.
    virtual std::shared_ptr<Cubora::InfoPanelData> InfoPanelData() const = 0;        // spare
    virtual void SetInfoPanelData(std::shared_ptr<Cubora::InfoPanelData> data) = 0;  // spare

    // The local user's id in every session.
    virtual std::string UserId() const = 0;
    virtual bool IsRenderOff() const = 0;
    // The root says so when it is taken down.
    virtual void Disconnect() = 0;
    // Saves a new world and enters it.
    virtual void CreateWorld(GameData& gameData) = 0;
    virtual void RegisterMultiplayerComponents(MultiplayerType type, bool peer2peer) = 0;
};

}  // namespace Vantor::Cubora
