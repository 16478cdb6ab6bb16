/*
 * Runs a server in a forked child and 150 client connections, one after another, in the parent,
 * and checks that messages arrive in order and that both sides notice the end of a connection.
 * Both processes work out from the connection number alone who cuts it and when, so they need not
 * agree on it over the wire. A pipe carries two Result records from child to parent: the first
 * gives the port once the server listens, the second the totals. The parent must read them in that
 * order around its own run.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "shared/Eventually.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/MultiplayerTcpClient.h"
#include "shared/net/TcpServerAsync.h"

using namespace Vantor::Orbweave;
using Bytes = std::vector<uint8_t>;

namespace {

// Two of three connections live until both sides have everything: 100,000 messages in each direction.
constexpr int Connections = 150;
constexpr int MessagesEach = 1000;

enum class Cutter { None, Client, Server };

struct Plan {
    Cutter Who = Cutter::None;
    int After = 0;  // messages received by the one who cuts

    // Connections 0, 3, 6 and so on are cut, 50 of the 150. For connection 0 the seed is 1 and the
    // generator gives 48271, which is odd, so the server cuts; then 182605794, so it does so after
    // 1 + 794 = 795 messages.
    explicit Plan(int64_t connection) {
        if (connection % 3 != 0) return;
        std::minstd_rand random(static_cast<uint32_t>(connection) + 1);
        Who = random() % 2 == 0 ? Cutter::Client : Cutter::Server;
        After = 1 + static_cast<int>(random() % MessagesEach);
    }
};

// One side of a connection: checks that every message comes, once and in order.
struct Counter {
    int64_t Connection = -1;
    int Received = 0;
    bool Gap = false;

    // Receiver carries the running number and UserId the connection. A lost, repeated or swapped
    // message makes the number differ from Received, and Gap then stays set.
    void Take(const Peer2PeerMessage& message) {
        Connection = message.UserId;
        Gap = Gap || message.Receiver != Received || message.RawMessage != Payload(Connection, Received);
        ++Received;
    }

    // Sender and receiver compute the same bytes from the two numbers. Number 0 gives an empty
    // payload, 43 gives 301 % 300 = 1 byte, and 99, 199 and so on give 30,000. The fill byte wraps
    // at 256.
    static Bytes Payload(int64_t connection, int number) {
        size_t size = number % 100 == 99 ? 30'000 : static_cast<size_t>(number * 7 % 300);
        return Bytes(size, static_cast<uint8_t>(connection + number));
    }

    static void SendAll(int64_t connection, const std::function<void(const Bytes&)>& send) {
        Peer2PeerMessage message;
        message.UserId = connection;
        for (int i = 0; i < MessagesEach; ++i) {
            message.Receiver = i;
            message.RawMessage = Payload(connection, i);
            send(message.Serialize(4));
        }
    }
};

struct Result {
    int Port = 0;
    int Ended = 0;     // connections whose end this side noticed
    int Complete = 0;  // connections that delivered everything
    int Gaps = 0;
};

// Runs in the child and writes to the pipe twice. An ASSERT that fails here only leaves this
// function; the child's exit code passes the failure on.
void Serve(int output) {
    struct Peer {
        Counter Incoming;
        MultiplayerSocketStream Stream{false};
        std::shared_ptr<ITcpSessionAsync> Session;
    };
    std::mutex lock;
    std::vector<std::shared_ptr<Peer>> peers;
    std::atomic<int> ended{0};

    TcpServerAsync server("localhost", 0);
    server.OnConnect.Add([&](const std::shared_ptr<ITcpSessionAsync>& session) {
        auto peer = std::make_shared<Peer>();
        peer->Session = session;
        // The peer owns the session and the session owns this handler, so a shared pointer here
        // would close a circle that is never freed. The peers list keeps the peer alive meanwhile.
        session->OnReceive.Add([weak = std::weak_ptr(peer)](const Bytes& bytes) {
            auto peer = weak.lock();
            size_t offset = 0;
            Bytes message;
            // One chunk of bytes may hold several messages, so offset moves on until no further
            // message can be taken.
            while (peer->Stream.TryReceive(bytes, offset, message)) {
                peer->Incoming.Take(Peer2PeerMessage::Deserialize(message));
                int64_t connection = peer->Incoming.Connection;
                auto send = [&](const Bytes& answer) {
                    peer->Session->Send(MultiplayerSocketStream::PackMessage(answer));
                };
                // The connection number is known only from the first message, so the answers start
                // there, while the client may still be sending.
                if (peer->Incoming.Received == 1) Counter::SendAll(connection, send);
                // Comes after the answers sent above, so a client that sees it has been sent
                // everything before it.
                if (peer->Incoming.Received == MessagesEach) send(DisconnectMessage().Serialize(4));
                Plan plan(connection);
                if (plan.Who != Cutter::Server || plan.After != peer->Incoming.Received) continue;
                peer->Session->Close();
                // Leaves the rest of the chunk unread, so that Received stays at the planned
                // number.
                return;
            }
        });
        session->OnClose.Add([&] { ++ended; });
        {
            std::lock_guard guard(lock);
            peers.push_back(peer);
        }
        // Comes last, so that the handlers are in place and the peer is listed before bytes
        // arrive.
        session->StartListening();
    });
    server.StartListening();

    // The server was opened on port 0, which lets the system choose a free one; the parent learns
    // it from this record.
    Result result{.Port = server.Port()};
    ASSERT_EQ(write(output, &result, sizeof result), sizeof result);
    // Waits for one more end at a time, so the patience of Eventually starts afresh with each, and
    // gives up at the first that fails to come.
    for (int next = 1; next <= Connections && Eventually([&] { return ended >= next; });) ++next;
    server.Close();
    result.Ended = ended;
    for (const auto& peer : peers) {
        result.Complete += peer->Incoming.Received == MessagesEach;
        result.Gaps += peer->Incoming.Gap;
    }
    ASSERT_EQ(write(output, &result, sizeof result), sizeof result);
}

void Talk(int64_t connection, int port, Result& result) {
    Plan plan(connection);
    Counter incoming;
    std::atomic<bool> ended{false};
    bool confirmed = false;
    MultiplayerTcpClient client("localhost", port, false);
    client.OnError.Add([&](const std::string&, const std::string&) { client.Close(); });
    client.OnClose.Add([&](const std::string&) { ended = true; });
    client.OnMessage.Add([&](const Bytes& message) {
        // The byte at index 1 tells the message type. Disconnect is no numbered message and must
        // not reach Take, which would count it as a gap.
        confirmed = static_cast<MessageType>(message[1]) == MessageType::Disconnect;
        if (!confirmed) incoming.Take(Peer2PeerMessage::Deserialize(message));
        if (confirmed || (plan.Who == Cutter::Client && plan.After == incoming.Received)) client.Close();
    });
    client.Connect();
    Counter::SendAll(connection, [&](const Bytes& message) { client.Send(message); });
    result.Ended += Eventually([&] { return ended.load(); });
    result.Complete += confirmed && incoming.Received == MessagesEach;
    result.Gaps += incoming.Gap;
}

}  // namespace

TEST(TwoProcesses, LoseNothingAndNoticeEveryCut) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
        close(pipes[0]);
        Serve(pipes[1]);
        // Leaves without returning into the test runner, which would otherwise go on in the child
        // as well.
        _exit(HasFailure());
    }
    // While the parent held a writing end, its read would block forever if the child died early;
    // now it gets an end of file.
    close(pipes[1]);

    Result server;
    ASSERT_EQ(read(pipes[0], &server, sizeof server), sizeof server);
    Result client;
    for (int64_t connection = 0; connection < Connections; ++connection) Talk(connection, server.Port, client);
    ASSERT_EQ(read(pipes[0], &server, sizeof server), sizeof server);
    close(pipes[0]);
    int status = 0;
    EXPECT_EQ(waitpid(child, &status, 0), child);
    EXPECT_EQ(status, 0);

    for (const Result& side : {client, server}) {
        EXPECT_EQ(side.Ended, Connections);
        // At least, not exactly, 100: a connection may be cut only after the last message has
        // arrived.
        EXPECT_GE(side.Complete, Connections * 2 / 3);
        EXPECT_EQ(side.Gaps, 0);
    }
}
