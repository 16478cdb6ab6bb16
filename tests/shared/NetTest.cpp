#include <gmock/gmock.h>

#include "shared/Eventually.h"
#include "shared/Hex.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/MultiplayerTcpClient.h"
#include "shared/net/TcpServerAsync.h"
#include "shared/util/Errors.h"
#include "shared/util/ThreadSafeQueue.h"

using namespace Vantor::Orbweave;

namespace {

std::vector<Bytes> ReadAll(MultiplayerSocketStream& stream, const Bytes& bytes) {
    std::vector<Bytes> messages;
    Bytes message;
    size_t offset = 0;
    while (stream.TryReceive(bytes, offset, message)) messages.push_back(message);
    return messages;
}

struct QuietLogger : ITcpLogger {
    ThreadSafeQueue<std::string> Lines;
    void LogError(const std::string& message) override { Lines.Enqueue(message); }
};

// Sends every message back.
class EchoServer {
public:
    EchoServer() : Server("localhost", 0) {
        Server.RegisterLogger(Log);
        Server.OnConnect.Add([this](const std::shared_ptr<ITcpSessionAsync>& session) {
            auto stream = std::make_shared<MultiplayerSocketStream>(false);
            session->OnReceive.Add([stream, weak = std::weak_ptr(session)](const Bytes& bytes) {
                for (const Bytes& message : ReadAll(*stream, bytes))
                    if (auto to = weak.lock()) to->Send(MultiplayerSocketStream::PackMessage(message));
            });
            session->OnError.Add([this](const std::exception&) { ++Errors; });
            session->OnClose.Add([this] { ++Closes; });
            Sessions.Enqueue(session);
            session->StartListening();
        });
        Server.StartListening();
    }

    ThreadSafeQueue<std::shared_ptr<ITcpSessionAsync>> Sessions;
    std::shared_ptr<QuietLogger> Log = std::make_shared<QuietLogger>();
    std::atomic<int> Errors{0};
    std::atomic<int> Closes{0};
    TcpServerAsync Server;
};

}  // namespace

TEST(SocketStream, JoinsFramesHoweverTheyAreCut) {
    EXPECT_EQ(MultiplayerSocketStream::PackMessage(Bytes(258, 7)), FromHex("00 02 01 00 00 07x258"));
    Bytes bytes;
    std::vector<Bytes> sent = {{1, 2, 3}, {}, Bytes(300, 9), {4}};
    for (const Bytes& message : sent) {
        Bytes frame = MultiplayerSocketStream::PackMessage(message);
        bytes.insert(bytes.end(), frame.begin(), frame.end());
    }
    for (size_t cut = 0; cut <= bytes.size(); ++cut) {
        MultiplayerSocketStream stream(true);
        std::vector<Bytes> received = ReadAll(stream, Bytes(bytes.begin(), bytes.begin() + cut));
        for (const Bytes& message : ReadAll(stream, Bytes(bytes.begin() + cut, bytes.end())))
            received.push_back(message);
        ASSERT_EQ(received, sent) << "cut at " << cut;
    }
}

TEST(SocketStream, RefusesLengthsThatNoMessageHas) {
    Bytes message(MultiplayerSocketStream::LargestFixedMessage, 1);
    MultiplayerSocketStream fixed(true);
    EXPECT_EQ(ReadAll(fixed, MultiplayerSocketStream::PackMessage(message)).size(), 1u);
    message.push_back(1);
    EXPECT_THROW(ReadAll(fixed, MultiplayerSocketStream::PackMessage(message)), FormatError);
    for (const char* length : {"00 FF FF FF FF", "00 FF FF FF 7F"}) {
        MultiplayerSocketStream growing(false);
        EXPECT_THROW(ReadAll(growing, FromHex(length)), FormatError);
    }
}

TEST(TcpClient, SendsWhatWaitedAndReceivesInOrder) {
    EchoServer server;
    MultiplayerTcpClient client("localhost", server.Server.Port(), false);
    ThreadSafeQueue<Bytes> received;
    std::atomic<int> opened{0};
    std::string closed;
    client.OnOpen.Add([&] { ++opened; });
    client.OnMessage.Add([&](const Bytes& message) { received.Enqueue(message); });
    client.OnClose.Add([&](const std::string& reason) { closed += reason; });
    client.Send(Bytes{0});
    client.Connect();
    for (uint8_t i = 1; i < 200; ++i) client.Send(Bytes(i * 20, i));
    ASSERT_TRUE(Eventually([&] { return received.Count() == 200; }));
    EXPECT_EQ(received.Dequeue(), Bytes{0});
    for (uint8_t i = 1; i < 200; ++i) ASSERT_EQ(received.Dequeue(), Bytes(i * 20, i));
    EXPECT_EQ(opened, 1);
    client.Close();
    client.Close();
    EXPECT_EQ(closed, "OK");
    EXPECT_TRUE(Eventually([&] { return server.Closes == 1; }));
    EXPECT_EQ(server.Errors, 1);
    EXPECT_EQ(server.Log->Lines.Dequeue(), "Read 0 bytes");
}

TEST(TcpClient, ReportsWhyItHasNoConnection) {
    int32_t freePort = EchoServer().Server.Port();
    MultiplayerTcpClient client("localhost", freePort, false);
    std::vector<std::string> errors;
    client.OnError.Add([&](const std::string& message, const std::string&) { errors.push_back(message); });
    client.OnClose.Add([&](const std::string&) { errors.push_back("closed"); });
    client.Connect();
    client.Close();
    EXPECT_THAT(errors, testing::ElementsAre("Connection refused"));
}

TEST(TcpClient, NoticesTheEndAndWhatHandlersThrow) {
    EchoServer server;
    for (bool handlerThrows : {false, true}) {
        MultiplayerTcpClient client("localhost", server.Server.Port(), false);
        ThreadSafeQueue<std::string> errors;
        client.OnError.Add(
            [&](const std::string& message, const std::string& place) { errors.Enqueue(message + place); });
        client.OnMessage.Add([&](const Bytes&) {
            if (handlerThrows) throw std::runtime_error("Bad message");
            std::shared_ptr<ITcpSessionAsync> session;
            if (server.Sessions.TryDequeue(session)) session->Close();
        });
        client.Connect();
        client.Send(Bytes{4, 5});
        ASSERT_TRUE(Eventually([&] { return errors.Count() == 1; }));
        EXPECT_EQ(errors.Dequeue(), std::string(handlerThrows ? "Bad message" : "Read 0 bytes!") +
                                        "Msg version = 4 Msg type = Ping, Stack trace = ");
    }
}

TEST(TcpClient, MayBeDroppedByItsOwnHandler) {
    EchoServer server;
    auto client = std::make_unique<MultiplayerTcpClient>("localhost", server.Server.Port(), false);
    std::atomic<bool> dropped{false};
    client->OnMessage.Add([&](const Bytes&) {
        client.reset();
        dropped = true;
    });
    client->Send(Bytes{1});
    client->Connect();
    EXPECT_TRUE(Eventually([&] { return dropped.load(); }));
}

TEST(TcpServer, OutlivesABadConnection) {
    TcpServerAsync server("localhost", 0);
    std::atomic<int> connections{0};
    std::atomic<int> closes{0};
    server.OnError.Add([](const std::exception&) { throw std::runtime_error("A handler that fails too"); });
    server.OnClose.Add([&] { ++closes; });
    server.OnConnect.Add([&](const std::shared_ptr<ITcpSessionAsync>&) {
        if (++connections == 1) throw std::runtime_error("Refused");
    });
    server.StartListening();
    for (int i = 0; i < 2; ++i) MultiplayerTcpClient("localhost", server.Port(), false).Connect();
    EXPECT_TRUE(Eventually([&] { return connections == 2; }));
    server.Close();
    server.Close();
    EXPECT_EQ(closes, 1);
}

TEST(TcpServer, SaysWhenItsPortIsTaken) {
    EchoServer first;
    TcpServerAsync second("localhost", first.Server.Port());
    std::atomic<int> errors{0};
    second.OnError.Add([&](const std::exception&) { ++errors; });
    EXPECT_THROW(second.StartListening(), std::system_error);
    EXPECT_EQ(errors, 1);
}

TEST(TcpSession, RefusesToSendOnceClosed) {
    EchoServer server;
    MultiplayerTcpClient client("localhost", server.Server.Port(), false);
    client.Connect();
    std::shared_ptr<ITcpSessionAsync> session;
    ASSERT_TRUE(Eventually([&] { return server.Sessions.TryDequeue(session); }));
    session->Close();
    session->Close();
    session->Send(Bytes{1});
    EXPECT_EQ(server.Closes, 1);
    EXPECT_EQ(server.Errors, 1);
    EXPECT_EQ(server.Log->Lines.Dequeue(), "Can't send message to already closed socket");
}
