#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>
#include <unordered_set>

#include "engine/core/Routine.h"
#include "network/minigames/IMultiplayerClient.h"
#include "shared/messages/PlayerMessages.h"

namespace Vantor::Orbweave {
class MultiplayerTcpClient;
}

namespace Vantor::Cubora {

// A thread of its own connects, and then empties the queue once in each interval.
class MultiplayerClient : public IMultiplayerClient {
public:
    ~MultiplayerClient() override;

    void UpdateMovementData(const PlayerDataMessage& message) override;
    void Init(const std::string& host, int port, int sendInterval) override;
    void Start() override;
    void Stop() override;
    void AddGlobalMessageToSendQueue(std::vector<uint8_t> message) override;
    void Reconnect(bool withSleep) override;
    void SendMessageImmediately(const std::vector<uint8_t>& message) override;
    void Close() override;
    void AddSubscription(int64_t userId, Chunk2i chunkPos) override;
    void RemoveSubscription(int64_t userId, Chunk2i chunkPos) override;
    void ClearSubscriptions() override;

private:
    // Each pass of the sending thread.
    void PusherLoop();
    void Push();
    void BeginAgain();
    Engine::Routine ReconnectLater();
    void ClientOnError(const std::string& message, const std::string& place);

    std::shared_ptr<MultiplayerTcpClient> _socket;  // null until the first Init; only Init changes it
    std::thread _pushThread;
    Engine::Routine _reconnecting;

    std::mutex _queueLock;  // of what follows
    std::condition_variable _changed;
    bool _started = false, _running = false;
    int _sendInterval = 0;
    std::optional<PlayerDataMessage> _movementData;
    std::deque<std::vector<uint8_t>> _globalMessageQueue;
    std::unordered_set<Chunk2i> _subscriptions;
};

}  // namespace Vantor::Cubora
