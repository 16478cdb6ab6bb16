#include "network/p2p/controllers/HandshakeEventController.h"

#include "common/helpers/Helper.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/GameDataEventController.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

void HandshakeEventController::Send() {
    IServiceLocator& locator = IServiceLocator::Current();
    auto handshake = HandshakeEvent::Create(GlobalTargets::OnlyServer);
    handshake.UserId = locator.Network()->UserId();
    handshake.Performance = locator.GameSettings()->GetPerformance();
    handshake.Send();
}

void HandshakeEventController::OnEvent(const HandshakeEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    int64_t sender = 0;
    const bool isHimself = Helper::CodePlayerId(event.UserId, sender) && sender == event.RaisedBy;
    if (!isHimself || event.UserId == locator.Network()->UserId())
        return DebugVantor::LogError("A handshake names somebody else");
    AddClientPlayer(event.UserId);
    auto& session = Engine::Need(locator.Network()->Peer2PeerManager());
    session.CreateClientPlayer(event.UserId)->Performance = event.Performance;
    session.ServerRpc().Chunk().Forget(event.RaisedBy);
    session.ServerRpc().GameData().Send(event.RaisedBy);
    session.ServerRpc().SendUpdateGameSettings();  // who was away for a moment keeps his copy of the world
}

void HandshakeEventController::AddClientPlayer(const std::string& playerId) {
    GameData& game = *IServiceLocator::Current().GameData();
    bool isNew = false;
    const auto record = game.GetPlayerData(playerId, isNew);
    if (isNew) record->SpawnPosition = record->RespawnPosition = game.WorldData.WorldSpawnPosition;
}

}  // namespace Vantor::Cubora
