/*
 * Takes a client from dialing to closing and turns the byte stream into message events. Connect
 * blocks its caller and gives the new socket to Open, which sends the frames collected so far and
 * starts the receiving; from then on a Receiver cuts the chunks into messages on the connection's
 * thread. The state, the connection and the waiting frames change under _lock, but events are
 * raised outside it, so that handlers can call the client.
 */
#include "shared/net/MultiplayerTcpClient.h"

#include "shared/messages/MessageType.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/TcpConnection.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Orbweave {

namespace {

constexpr size_t ReceiveBufferSize = 64 << 10;

// Names the message that the last received bytes began with, if they did begin with one.
std::string Place(uint8_t version, uint8_t type) {
    return "Msg version = " + std::to_string(version) + " Msg type = " + ToString(static_cast<MessageType>(type)) +
           ", Stack trace = ";
}

// Turns received bytes into messages. Lives as long as the receiving, which may outlast the client by a moment.
struct Receiver {
    std::weak_ptr<TcpConnection> Connection;
    // Shared with the client, so a new limit reaches a running receiver and the value outlives the
    // client.
    std::shared_ptr<const std::atomic<int32_t>> LargestMessage;
    NetEvent<const std::vector<uint8_t>&> OnMessage;
    NetEvent<size_t> OnPart;
    NetEvent<const std::string&, const std::string&> OnError;
    MultiplayerSocketStream Stream{false};
    uint8_t MessageVersion = 0;
    uint8_t MessageKind = 0;

    void Receive(std::span<const uint8_t> bytes) {
        // When a chunk starts with a frame, bytes 0 to 4 are its header and the message begins at
        // 5. Otherwise these two are arbitrary bytes; they only feed the error text.
        if (bytes.size() > 5) MessageVersion = bytes[5];
        if (bytes.size() > 6) MessageKind = bytes[6];
        size_t offset = 0;
        std::vector<uint8_t> message;
        Stream.SetLargest(*LargestMessage);
        while (Stream.TryReceive(bytes, offset, message)) {
            OnMessage.Raise(message);
            auto connection = Connection.lock();
            // A handler may have closed the client; the messages left in this chunk are then
            // dropped.
            if (!connection || !connection->IsOpen()) return;
            Stream.SetLargest(*LargestMessage);
        }
        if (const size_t length = Stream.Length()) OnPart.Raise(length);
    }

    void Fail(const std::exception& error) const { OnError.Raise(error.what(), Place(MessageVersion, MessageKind)); }
};

}  // namespace

MultiplayerTcpClient::MultiplayerTcpClient(std::string host, int32_t port, bool fixedSize)
    : _host(std::move(host)),
      _port(port),
      _largest(std::make_shared<std::atomic<int32_t>>(fixedSize ? MultiplayerSocketStream::LargestFixedMessage
                                                                : MultiplayerSocketStream::LargestMessage)) {}

MultiplayerTcpClient::~MultiplayerTcpClient() {
    // Called without _lock: the handler being waited for may itself be in Send or Close, which
    // need it.
    if (_connection) _connection->Stop();
}

bool MultiplayerTcpClient::IsConnecting() const {
    std::lock_guard lock(_lock);
    return _state == State::Connecting;
}

bool MultiplayerTcpClient::BeginConnecting() {
    std::lock_guard lock(_lock);
    if (_state != State::Unconnected) return false;
    _state = State::Connecting;
    return true;
}

void MultiplayerTcpClient::Connect() {
    if (!BeginConnecting()) return OnError.Raise("A client connects only once", "");
    try {
        // Close from another thread changes the state, which ends the waiting here; an empty
        // socket means just that, and Close raises the event.
        Socket socket = Socket::Connect(_host, _port, [this] { return IsConnecting(); });
        if (socket) Open(std::make_shared<TcpConnection>(std::move(socket)));
    } catch (const std::exception& error) {
        {
            std::lock_guard lock(_lock);
            if (_state == State::Closed) return;
            // An exception from a handler of OnOpen ends up here too, with the connection already
            // set, so it is dropped before another try is allowed.
            _state = State::Unconnected;
            if (_connection) _connection->Close();
            _connection.reset();
        }
        OnError.Raise(error.what(), "");
    }
}

void MultiplayerTcpClient::Open(std::shared_ptr<TcpConnection> connection) {
    {
        std::lock_guard lock(_lock);
        // Close may have come after the dialing succeeded; the unused connection is then closed by
        // its destructor.
        if (_state != State::Connecting) return;
        _state = State::Connected;
        _connection = connection;
        // Sent before the lock is released, so that no later frame can overtake those that waited.
        _connection->Send(_waiting);
        _waiting = {};
    }
    // A handler may drop the client.
    auto receiver = std::make_shared<Receiver>(Receiver{connection, _largest, OnMessage, OnPart, OnError});
    // Raised before the receiving starts, so it comes ahead of the first OnMessage.
    OnOpen.Raise();
    connection->Receive(
        ReceiveBufferSize, "Read 0 bytes!", [receiver](std::span<const uint8_t> bytes) { receiver->Receive(bytes); },
        [receiver](const std::exception& error) { receiver->Fail(error); });
}

void MultiplayerTcpClient::Send(std::span<const uint8_t> message) {
    SendFrames(MultiplayerSocketStream::PackMessage(message));
}

void MultiplayerTcpClient::SendTogether(std::span<const std::vector<uint8_t>> messages) {
    std::vector<uint8_t> frames;
    for (const auto& message : messages) {
        // A message that is too long throws here, before any of the others has gone out.
        const std::vector<uint8_t> frame = MultiplayerSocketStream::PackMessage(message);
        frames.insert(frames.end(), frame.begin(), frame.end());
    }
    SendFrames(frames);
}

void MultiplayerTcpClient::SendFrames(std::span<const uint8_t> frames) {
    std::lock_guard lock(_lock);
    // After Close a connection is still set and ignores the frames itself; a client closed while
    // dialing has none and drops them here.
    if (_connection)
        _connection->Send(frames);
    else if (_state != State::Closed)
        _waiting.insert(_waiting.end(), frames.begin(), frames.end());
}

size_t MultiplayerTcpClient::Unsent() const {
    std::lock_guard lock(_lock);
    // Headers count too: a message of 10 bytes that waits for the connection adds 15.
    return _connection ? _connection->Unsent() : _waiting.size();
}

void MultiplayerTcpClient::Close() {
    {
        std::lock_guard lock(_lock);
        if (_state != State::Connecting && _state != State::Connected) return;
        _state = State::Closed;
        // Closed but kept, because the destructor still has to wait for its threads.
        if (_connection) _connection->Close();
        _waiting = {};
    }
    OnClose.Raise("OK");
}

}  // namespace Vantor::Orbweave
