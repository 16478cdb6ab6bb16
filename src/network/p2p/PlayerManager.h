/*
 * A list of plain pointers to the players, with a lock for readers on other threads. It deletes
 * none of them, so a player has to be taken off the list before he is destroyed.
 */
#pragma once
#include <mutex>

#include "network/p2p/IPlayerManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

class PlayerManager : public IPlayerManager, public Engine::Subscriber {
public:
    explicit PlayerManager(IServiceLocator* container);

    // The live list, not a copy: adding or removing a player while going through it invalidates
    // the iterators.
    const std::vector<INetworkPlayer*>& GetPlayers() const override { return _players; }
    std::vector<INetworkPlayer*> GetPlayersHere() const override;
    float DistanceToNearest(Orbweave::Vector3i cell) const override;
    IClientPlayerController* GetLocalPlayer() const override { return _localPlayer; }
    INetworkPlayer* GetPlayer(const std::string& id) const override;
    INetworkPlayer* GetSavedPlayer(const std::string& id) const override;
    void AddLocalPlayer(IClientPlayerController* player) override;
    void AddPlayer(INetworkPlayer* player) override;
    void RemovePlayer(INetworkPlayer* player) override;
    void RemovePlayer(const std::string& playerId) override;

private:
    INetworkPlayer* Find(const std::string& id) const;
    bool IsHere(const INetworkPlayer& player) const;
    void OnInjectedGame();
    void OnEjectedGame();

    IServiceLocator* const _container;
    // Held while the list changes, and by other threads while they read it.
    mutable std::mutex _lock;
    std::vector<INetworkPlayer*> _players;
    // Null until AddLocalPlayer, and again once the game is ejected.
    IClientPlayerController* _localPlayer = nullptr;
};

}  // namespace Vantor::Cubora
