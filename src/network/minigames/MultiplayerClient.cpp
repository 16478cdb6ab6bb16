/*
 * Holds one line to the game server at a time and sends on a thread of its own, which connects,
 * then at each interval empties the queue and adds the latest movement. Init makes the socket,
 * Start the thread, and Stop ends both before another line can follow. The lock guards the queue,
 * the movement, the subscriptions and two flags: _running keeps the thread going, and _started
 * stays set until Close, even after an error.
 */
#include "network/minigames/MultiplayerClient.h"

#include <fmt/format.h>
#include <pthread.h>

#include "frame/DebugVantor.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerTcpClient.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

constexpr float ReconnectPause = 15;

// Both kinds of message pack x and z into one number in the same way, so that an unsubscription
// names the very column that was subscribed to.
template <class Message>
static std::vector<uint8_t> AboutColumn(int64_t userId, Chunk2i column) {
    Message message;
    message.UserId = userId;
    message.Filter = Utils::MakeLong(column.Pos.x, column.Pos.z);
    message.Dimension = static_cast<uint8_t>(column.Dimension);
    return message.Serialize(MessageVersion);
}

MultiplayerClient::~MultiplayerClient() {
    // First, so that a delayed reconnect can't wake up on a client that is gone.
    Engine::StopDetached(_reconnecting);
    Stop();
}

// --- One line after the other

void MultiplayerClient::Init(const std::string& host, int port, int sendInterval) {
    Stop();
    _socket = std::make_shared<MultiplayerTcpClient>(host, port, false);
    _sendInterval = sendInterval;
    _socket->OnError.Add([this](const std::string& error, const std::string& place) { ClientOnError(error, place); });
    _socket->OnClose.Add(
        [](const std::string& reason) { DebugVantor::Log("The game server's line closed: " + reason); });
    _socket->OnMessage.Add([this](const std::vector<uint8_t>& message) { MessageReceived.Raise(message); });
}

void MultiplayerClient::Start() {
    {
        std::lock_guard lock(_queueLock);
        // Set before the thread exists, which would otherwise find _running false and leave its
        // loop at once.
        _started = _running = true;
    }
    _pushThread = std::thread([this] { PusherLoop(); });
}

void MultiplayerClient::Close() {
    {
        std::lock_guard lock(_queueLock);
        _started = _running = false;
    }
    // Wakes the push thread, which may be in the middle of its interval.
    _changed.notify_all();
    if (_socket) _socket->Close();
}

void MultiplayerClient::Stop() {
    Close();
    // The push thread uses the socket up to its last line, so it must end before the socket is let
    // go. Stop must not be called on that thread, which can't wait for itself.
    if (_pushThread.joinable()) _pushThread.join();
    _socket = nullptr;  // waits for its own threads
}

void MultiplayerClient::ClientOnError(const std::string& message, const std::string& place) {
    {
        std::lock_guard lock(_queueLock);
        if (!_running) return;
        // Later errors on the same line stop at the test above, so one is raised for each Start.
        // _started stays true: until Close is called, Reconnect does nothing.
        _running = false;
    }
    _changed.notify_all();
    DebugVantor::LogWarning(fmt::format("Error on socket: {}\n{}", message, place));
    ErrorOccurred.Raise();
}

void MultiplayerClient::Reconnect(bool withSleep) {
    // A new call replaces one that still waits, so two can't begin one after the other.
    Engine::StopDetached(_reconnecting);
    if (withSleep)
        _reconnecting = Engine::StartDetached(ReconnectLater());
    else
        BeginAgain();
}

Engine::Routine MultiplayerClient::ReconnectLater() {
    co_yield Engine::Seconds{ReconnectPause};
    BeginAgain();
}

void MultiplayerClient::BeginAgain() {
    {
        std::lock_guard lock(_queueLock);
        // Asked after the pause and not before it, so a line made in the meantime is left alone.
        if (_started) return;
        _globalMessageQueue.clear();
        _movementData.reset();
    }
    // Outside the lock, because listeners call Init and Start, which take it themselves.
    ReconnectStarted.Raise();
}

// --- What goes out

void MultiplayerClient::PusherLoop() {
    LogErrorsOf([this] {
        // Without the lock, so that other threads can queue messages while the connection is being
        // made.
        _socket->Connect();
        pthread_setname_np(pthread_self(), "PusherLoop");  // not before: the receiving thread would take it over
        std::unique_lock lock(_queueLock);
        while (_running) {
            Push();
            // The wait gives the lock free, which is when others can add messages. An interval of
            // 50 allows at most about 20 passes a second.
            _changed.wait_for(lock, std::chrono::milliseconds(_sendInterval), [this] { return !_running; });
        }
    });
    _socket->Close();  // when it was called before Connect, it did nothing
}

// Under the lock.
void MultiplayerClient::Push() {
    for (; !_globalMessageQueue.empty(); _globalMessageQueue.pop_front()) _socket->Send(_globalMessageQueue.front());
    if (_movementData) _socket->Send(_movementData->Serialize(MessageVersion));
    // A position goes out once; without a new one, the next pass sends none.
    _movementData.reset();
}

void MultiplayerClient::AddGlobalMessageToSendQueue(std::vector<uint8_t> message) {
    std::lock_guard lock(_queueLock);
    _globalMessageQueue.push_back(std::move(message));
}

void MultiplayerClient::UpdateMovementData(const PlayerDataMessage& message) {
    std::lock_guard lock(_queueLock);
    _movementData = message;
}

void MultiplayerClient::SendMessageImmediately(const std::vector<uint8_t>& message) {
    if (_socket) _socket->Send(message);
}

// --- Columns

void MultiplayerClient::AddSubscription(int64_t userId, Chunk2i chunkPos) {
    std::lock_guard lock(_queueLock);
    // Only the first request for a column is sent. Without a line it isn't even remembered, so it
    // can be made again later.
    if (_started && _subscriptions.insert(chunkPos).second)
        _globalMessageQueue.push_back(AboutColumn<SubscribeMessage>(userId, chunkPos));
}

void MultiplayerClient::RemoveSubscription(int64_t userId, Chunk2i chunkPos) {
    std::lock_guard lock(_queueLock);
    // The column is forgotten even without a line; only the message needs one.
    if (_subscriptions.erase(chunkPos) > 0 && _started)
        _globalMessageQueue.push_back(AboutColumn<UnsubscribeMessage>(userId, chunkPos));
}

void MultiplayerClient::ClearSubscriptions() {
    std::lock_guard lock(_queueLock);
    _subscriptions.clear();
}

}  // namespace Vantor::Cubora
