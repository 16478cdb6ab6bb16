#pragma once
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class ClientPlayerController;

// Runs a server minigame, or the watching of one.
class BaseMultiplayerModeManager {
public:
    virtual ~BaseMultiplayerModeManager() = default;
    virtual void Init(ClientPlayerController* player) = 0;
    // Tells the game server that the player leaves.
    virtual void SendDisconnectMessage() = 0;
    // The column gets its light once the manager has brought it up to date.
    void Subscribe(Chunk2i chunkPos);

    // Local time in units of 100 ns since the year 1.
    int64_t GameStartedTime() const;
};

}  // namespace Vantor::Cubora
