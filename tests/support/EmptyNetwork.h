/*
 * Answers the network interface with null, false, an empty string or no effect, so a subclass has
 * to write only the functions its test uses.
 */
#pragma once
#include "network/p2p/INetworkContainer.h"

namespace Vantor::Cubora {

// A network without services. Tests derive from it and override what they need.
class EmptyNetwork : public INetworkContainer {
public:
    IPlayerManager* PlayerManager() const override { return nullptr; }
    INetRoot* NetRoot() const override { return nullptr; }
    Cubora::Peer2PeerManager* Peer2PeerManager() const override { return nullptr; }
    PregeneratedWorldsController* PregeneratedWorlds() const override { return nullptr; }
    PregeneratedBlueprintsController* PregeneratedBlueprints() const override { return nullptr; }
    Cubora::BenchmarkController* BenchmarkController() const override { return nullptr; }
    BaseMultiplayerModeManager* MultiplayerManager() const override { return nullptr; }
    Cubora::ChatManager* ChatManager() const override { return nullptr; }
    std::shared_ptr<Cubora::InfoPanelData> InfoPanelData() const override { return nullptr; }
    // Doesn't keep the data; InfoPanelData returns null afterwards too.
    void SetInfoPanelData(std::shared_ptr<Cubora::InfoPanelData> data) override {}
    std::string UserId() const override { return {}; }
    bool IsRenderOff() const override { return false; }
    // Neither this nor the calls below change any state, so they can come in any order and number.
    void Disconnect() override {}
    // Leaves gameData as it was passed in.
    void CreateWorld(GameData& gameData) override {}
    void RegisterMultiplayerComponents(MultiplayerType type, bool peer2peer) override {}
};

}  // namespace Vantor::Cubora
