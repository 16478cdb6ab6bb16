#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Orbweave {
struct PlayerDataMessage;
}

namespace Vantor::Cubora {

using namespace Orbweave;

// The line to the game server. Its owner greets anew on each ReconnectStarted, with Init and Start. Any thread may
// call; none waits for the network but in Stop.
class IMultiplayerClient {
public:
    virtual ~IMultiplayerClient() = default;

    Engine::Event<const std::vector<uint8_t>&> MessageReceived;  // on a thread of the network, in order
    Engine::Event<> ReconnectStarted;                            // on the main thread
    Engine::Event<> ErrorOccurred;                               // on a thread of the network

    // Where the player is; only the latest such message goes out with each pass.
    virtual void UpdateMovementData(const PlayerDataMessage& message) = 0;
    // A new line to this address; what waits to be sent goes out on it. The interval is in milliseconds.
    virtual void Init(const std::string& host, int port, int sendInterval) = 0;
    virtual void Start() = 0;
    // Close, and wait until it has ended.
    virtual void Stop() = 0;
    virtual void AddGlobalMessageToSendQueue(std::vector<uint8_t> message) = 0;
    // Begins anew, at once or after 15 seconds, and drops what waits to be sent. Does nothing while there is a line, or
    // one is being made. Main thread.
    virtual void Reconnect(bool withSleep) = 0;
    // Past the queue.
    virtual void SendMessageImmediately(const std::vector<uint8_t>& message) = 0;
    virtual void Close() = 0;

    // What happens in a chunk column is sent only to those who ask for it.
    virtual void AddSubscription(int64_t userId, Chunk2i chunkPos) = 0;
    virtual void RemoveSubscription(int64_t userId, Chunk2i chunkPos) = 0;
    // Without a word to the server, which has forgotten them too.
    virtual void ClearSubscriptions() = 0;
};

}  // namespace Vantor::Cubora
