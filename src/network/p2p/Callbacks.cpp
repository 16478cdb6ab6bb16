// The two roles of a session: who hears what.
#include "frame/services/IServiceLocator.h"
#include "network/PlayerCodes.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/GameDataEventController.h"
#include "network/p2p/controllers/GameEventControllers.h"
#include "network/p2p/controllers/HandshakeEventController.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/p2p/controllers/WorldEventController.h"
#include "network/transport/RelayNetwork.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

template <class E, class Controller>
static void Hear(Controller& controller) {
    RelayNetwork::RegisterEventListener<E>(Engine::Ref<IRelayMessageListener<E>>(&controller));
}

GlobalCallbacks::GlobalCallbacks()
    : _handshake(std::make_unique<HandshakeEventController>()),
      _gameData(std::make_unique<GameDataEventController>()),
      _chunk(std::make_unique<ChunkEventController>()),
      _world(std::make_unique<WorldEventController>()),
      _syncTime(std::make_unique<SyncTimeEventController>()),
      _chat(std::make_unique<ChatEventController>()),
      _hitPlayer(std::make_unique<HitPlayerEventController>()),
      _showAd(std::make_unique<ShowAdEventController>()),
      _gameSettings(std::make_unique<GameSettingsEventController>()),
      _tile(std::make_unique<Cubora::TileEventController>()) {}
GlobalCallbacks::~GlobalCallbacks() = default;

void GlobalCallbacks::Listen() {
    RelayNetwork::RegisterGlobalEventListener(this);
    Hear<ChatMessageEvent>(*_chat);
    Hear<HitPlayerEvent>(*_hitPlayer);
    Hear<WorldChangeEvent>(*_world);
    Hear<ShowAdEvent>(*_showAd);
    Hear<RequestTileEvent>(*_tile);
    Hear<ResponseTileEvent>(*_tile);
}

void ServerCallbacks::Listen() {
    GlobalCallbacks::Listen();
    _chunk->ForgetAll();  // of another world, perhaps
    Hear<HandshakeEvent>(*_handshake);
    Hear<RequestChunkEvent>(*_chunk);
}

bool ServerCallbacks::IsPlayer(int64_t connectionId) const {
    return Peer2PeerManager::Current().Find(Helper::DecodePlayerId(connectionId)) != nullptr;
}

void ClientCallbacks::Listen() {
    GlobalCallbacks::Listen();
    _tile->ForgetMissed();
    Hear<GameDataEvent>(*_gameData);
    Hear<ResponseChunkEvent>(*_chunk);
    Hear<ChunkDataEvent>(*_chunk);
    Hear<SyncTimeEvent>(*_syncTime);
    Hear<GameSettingsChangeEvent>(*_gameSettings);
}

// --- The connection

void GlobalCallbacks::Connected(int64_t) {
    Peer2PeerManager::Current().OnConnected();
}
void GlobalCallbacks::ConnectFailed() {
    Peer2PeerManager::Current().OnConnectFailed();
}
void GlobalCallbacks::ConnectionLost() {
    Peer2PeerManager::Current().OnConnectionLost();
}
void GlobalCallbacks::PlaceTaken() {
    Peer2PeerManager::Current().OnPlaceTaken();
}
void GlobalCallbacks::RoomTaken() {
    Peer2PeerManager::Current().OnRoomTaken();
}
void GlobalCallbacks::HostCame() {
    Peer2PeerManager::Current().OnHostCame();
}
void GlobalCallbacks::WorldClosed() {
    Peer2PeerManager::Current().OnWorldClosed();
}
void GlobalCallbacks::PlayerLeft(int64_t connectionId) {
    Peer2PeerManager::Current().OnPlayerLeft(connectionId);
}
const Engine::SceneObject* GlobalCallbacks::PlayerTemplate() {
    return IServiceLocator::Current().WorldObjects()->NetworkPlayer.Get();
}

// --- Sending

void GlobalCallbacks::SendChatMessage(const std::string& message, Peer2Peer::MessageType type,
                                      const std::string& recipient) {
    _chat->Send(message, type, recipient);
}
void ServerCallbacks::SendSyncTime(int64_t time) {
    _syncTime->Send(time);
}
void ServerCallbacks::SendUpdateGameSettings() {
    _gameSettings->Send();
}
void ServerCallbacks::SendShowAd(int delay) {
    _showAd->Send(delay);
}
void ClientCallbacks::SendChunkRequest(Chunk2i chunkPos) {
    _chunk->SendChunkRequest(chunkPos);
}

}  // namespace Vantor::Cubora
