#pragma once
#include "engine/core/Event.h"
#include "shared/messages/WorldChangesRepository.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ClientPlayerController;
struct MinigameResurrectPanelOptions;
struct SpectatorData;

// Runs a server minigame, or the watching of one.
class BaseMultiplayerModeManager {
public:
    // The local player has died, and will be back.
    Engine::Event<std::shared_ptr<MinigameResurrectPanelOptions>> ResurrectRequest;
    // The others, by the number of their id.
    Engine::Event<int64_t, const SpectatorData&> SpectatorConnected;
    Engine::Event<int64_t> SpectatorDisconnected;
    Engine::Event<int64_t, const std::string&> SpectatorNameChanged;

    virtual ~BaseMultiplayerModeManager() = default;
    virtual void Init(ClientPlayerController* player) = 0;
    // Tells the game server that the player leaves.
    virtual void SendDisconnectMessage() = 0;
    // The column gets its light once the manager has brought it up to date.
    void Subscribe(Chunk2i chunkPos);
    bool IsConnected() const;
    // To everybody, or only to one player.
    void SendChatMessage(bool isPrivate, int64_t receiver, const std::string& message);
    // What players have built and dropped.
    Orbweave::WorldChangesRepository& WorldChangesRepository() { return _changes; }
    // What a team defends, and a tap destroys.
    virtual bool IsDestroyableSacredObject(Vector3i position, ItemId itemId, uint8_t decorId) const { return false; }
    // Sends the cell with what its tile entity holds.
    void UpdateTileEntityData(ItemId itemId, Vector3i worldPos, const BlockData& cell);
    int64_t GameStartedTime() const;
    void OnApplicationPause(bool paused);

private:
    Orbweave::WorldChangesRepository _changes;
};

}  // namespace Vantor::Cubora
