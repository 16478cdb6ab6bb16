#pragma once
#include <memory>
#include <string>

#include "network/transport/GlobalEventListener.h"
#include "shared/types/Vector3i.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ChatEventController;
class ChunkEventController;
class GameDataEventController;
class GameSettingsEventController;
class HandshakeEventController;
class HitPlayerEventController;
class ShowAdEventController;
class SyncTimeEventController;
class TileEventController;
class WorldEventController;

namespace Peer2Peer {
// Of a line of the chat.
NAMED_ENUM(MessageType, int32_t, Player = 0, System = 1)
}  // namespace Peer2Peer

// What host and guests of a world tell each other alike. A controller for each matter sends it, and hears of it from
// the others; the two roles are ServerCallbacks and ClientCallbacks. Sending is for any thread.
class GlobalCallbacks : public GlobalEventListener {
public:
    GlobalCallbacks();
    ~GlobalCallbacks() override;

    // Everything that concerns this role comes here from now on. Main thread.
    virtual void Listen();

    // To everybody, or to the player with this id.
    void SendChatMessage(const std::string& message, Peer2Peer::MessageType type, const std::string& recipient = "");

    HandshakeEventController& Handshake() const { return *_handshake; }
    GameDataEventController& GameData() const { return *_gameData; }
    ChunkEventController& Chunk() const { return *_chunk; }
    WorldEventController& World() const { return *_world; }
    Cubora::TileEventController& TileEventController() const { return *_tile; }

    // --- GlobalEventListener
    void Connected(int64_t connectionId) override;
    void ConnectFailed() override;
    void ConnectionLost() override;
    void PlaceTaken() override;
    void RoomTaken() override;
    void HostCame() override;
    void WorldClosed() override;
    void PlayerLeft(int64_t connectionId) override;
    const Engine::SceneObject* PlayerTemplate() override;

protected:
    const std::unique_ptr<HandshakeEventController> _handshake;
    const std::unique_ptr<GameDataEventController> _gameData;
    const std::unique_ptr<ChunkEventController> _chunk;
    const std::unique_ptr<WorldEventController> _world;
    const std::unique_ptr<SyncTimeEventController> _syncTime;
    const std::unique_ptr<ChatEventController> _chat;
    const std::unique_ptr<HitPlayerEventController> _hitPlayer;
    const std::unique_ptr<ShowAdEventController> _showAd;
    const std::unique_ptr<GameSettingsEventController> _gameSettings;
    const std::unique_ptr<Cubora::TileEventController> _tile;
};

}  // namespace Vantor::Cubora
