/*
 * Holds the network services behind one interface and hands them out as plain pointers. What it
 * makes itself it owns through unique_ptr; the service locator, the root and the two pregenerated
 * controllers are borrowed and have to outlive it. The pointers to the chat and the mode manager
 * are good only for the moment, since the objects behind them are replaced and dropped during
 * play.
 */
#pragma once
#include "engine/core/Event.h"
#include "network/p2p/INetworkContainer.h"

namespace Vantor::Cubora {

class IServiceLocator;

class NetworkContainer : public INetworkContainer, public Engine::Subscriber {
public:
    // Throws without a root.
    NetworkContainer(IServiceLocator* container, INetRoot* netRoot);
    ~NetworkContainer() override;

    IPlayerManager* PlayerManager() const override { return _playerManager.get(); }
    INetRoot* NetRoot() const override { return _netRoot; }
    Cubora::Peer2PeerManager* Peer2PeerManager() const override { return _peer2PeerManager.get(); }
    PregeneratedWorldsController* PregeneratedWorlds() const override { return _pregeneratedWorlds; }
    PregeneratedBlueprintsController* PregeneratedBlueprints() const override { return _pregeneratedBlueprints; }
    Cubora::BenchmarkController* BenchmarkController() const override { return _benchmarkController.get(); }
    // Null until RegisterMultiplayerComponents makes one for a mode, and again from the menu on.
    BaseMultiplayerModeManager* MultiplayerManager() const override { return _multiplayerManager.get(); }
    // May be null: it goes when a session stops or the game is ejected.
    Cubora::ChatManager* ChatManager() const override { return _chatManager.get(); }
    std::shared_ptr<Cubora::InfoPanelData> InfoPanelData() const override { return _infoPanelData; }
    void SetInfoPanelData(std::shared_ptr<Cubora::InfoPanelData> data) override { _infoPanelData = std::move(data); }

    std::string UserId() const override;
    bool IsRenderOff() const override;
    void Disconnect() override {}  // sessions and mode managers close their own connections
    void CreateWorld(GameData& gameData) override;
    void RegisterMultiplayerComponents(MultiplayerType type, bool peer2peer) override;

private:
    IServiceLocator* const _container;
    // Has to stay declared ahead of the pregenerated controllers: members are set in this order,
    // and the null check is made here.
    INetRoot* const _netRoot;
    std::unique_ptr<IPlayerManager> _playerManager;
    std::unique_ptr<Cubora::Peer2PeerManager> _peer2PeerManager;
    PregeneratedWorldsController* _pregeneratedWorlds;
    PregeneratedBlueprintsController* _pregeneratedBlueprints;
    std::unique_ptr<Cubora::BenchmarkController> _benchmarkController;
    std::unique_ptr<BaseMultiplayerModeManager> _multiplayerManager;
    std::unique_ptr<Cubora::ChatManager> _chatManager;
    std::shared_ptr<Cubora::InfoPanelData> _infoPanelData;
};

}  // namespace Vantor::Cubora
