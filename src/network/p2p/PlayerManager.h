#pragma once
#include "network/p2p/IPlayerManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

class PlayerManager : public IPlayerManager, public Engine::Subscriber {
public:
    explicit PlayerManager(IServiceLocator* container);

    const std::vector<INetworkPlayer*>& GetPlayers() const override { return _players; }
    IClientPlayerController* GetLocalPlayer() const override { return _localPlayer; }
    INetworkPlayer* GetPlayer(const std::string& id) const override;
    INetworkPlayer* GetSavedPlayer(const std::string& id) const override;
    void AddLocalPlayer(IClientPlayerController* player) override;
    void AddPlayer(INetworkPlayer* player) override;
    void RemovePlayer(INetworkPlayer* player) override;
    void RemovePlayer(const std::string& playerId) override;

private:
    INetworkPlayer* Find(const std::string& id) const;
    void OnInjectedGame();
    void OnEjectedGame();

    IServiceLocator* const _container;
    std::vector<INetworkPlayer*> _players;
    IClientPlayerController* _localPlayer = nullptr;
};

}  // namespace Vantor::Cubora
