/*
 * Runs the events, the framing, the client and the server of the network code against each other
 * on the local machine. EchoServer returns what it gets and records errors and closes in Notes;
 * the client tests connect to it and wait with Eventually, because the answers come from other
 * threads. Handlers are added before a connection or a listener starts, so that nothing is missed.
 * Tests with exact lists of errors and log lines also pin their order and number.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include "shared/Eventually.h"
#include "shared/Hex.h"
#include "shared/net/MultiplayerSocketStream.h"
#include "shared/net/MultiplayerTcpClient.h"
#include "shared/net/TcpServerAsync.h"
#include "shared/util/Errors.h"
#include "shared/util/ThreadSafeQueue.h"

using namespace Vantor::Orbweave;
using testing::ElementsAre;

namespace {

// Takes out the whole messages that the bytes complete. The stream keeps an unfinished rest for
// the next call, so one connection needs one stream.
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

// What a server's handlers note. They share it, since they may outlast the test by a moment.
struct Notes {
    std::shared_ptr<QuietLogger> Log = std::make_shared<QuietLogger>();
    ThreadSafeQueue<std::string> Errors;
    std::atomic<int> Closes{0};
};

// Sends every message back.
struct EchoServer {
    EchoServer() {
        Server.RegisterLogger(Seen->Log);
        Server.OnConnect.Add([this](const std::shared_ptr<ITcpSessionAsync>& session) {
            auto stream = std::make_shared<MultiplayerSocketStream>(false);
            // The session is captured by reference: a shared pointer inside its own handler would
            // keep it alive forever. The stream belongs to this handler, as each session has its
            // own unfinished messages.
            session->OnReceive.Add([stream, &to = *session](const Bytes& bytes) {
                for (const Bytes& message : ReadAll(*stream, bytes))
                    to.Send(MultiplayerSocketStream::PackMessage(message));
            });
            session->OnError.Add([seen = Seen](const std::exception& error) { seen->Errors.Enqueue(error.what()); });
            session->OnClose.Add([seen = Seen] { ++seen->Closes; });
            Sessions.Enqueue(session);
            // Comes last, when the handlers are in place and NextSession can find the session.
            session->StartListening();
        });
        Server.StartListening();
    }

    std::shared_ptr<ITcpSessionAsync> NextSession() {
        // A session appears on the server a little after the client's Connect has returned.
        Eventually([&] { return Sessions.Count() > 0; });
        return Sessions.Dequeue();
    }

    // Members are destroyed from the last to the first, so the server goes before the queue that
    // its handler fills.
    const std::shared_ptr<Notes> Seen = std::make_shared<Notes>();
    ThreadSafeQueue<std::shared_ptr<ITcpSessionAsync>> Sessions;
    // Port 0 lets the system choose a free one, which Port then tells.
    TcpServerAsync Server{"localhost", 0};
};

// Nobody listens on it, and nobody else can take it.
struct ClosedPort {
    ClosedPort() {
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(Handle, reinterpret_cast<sockaddr*>(&address), size), 0);
        // The port was given as 0, so the chosen one has to be asked for.
        getsockname(Handle, reinterpret_cast<sockaddr*>(&address), &size);
        Number = ntohs(address.sin_port);
    }
    ~ClosedPort() { close(Handle); }

    const int Handle = socket(AF_INET, SOCK_STREAM, 0);
    int32_t Number = 0;
};

std::vector<std::string> Drained(ThreadSafeQueue<std::string>& queue) {
    std::vector<std::string> all;
    for (std::string one; queue.TryDequeue(one);) all.push_back(one);
    return all;
}

}  // namespace

TEST(NetEvent, HandlersMayComeAndGoDuringARaise) {
    NetEvent<> event;
    std::string heard;
    // The name is too long to be stored inside the string object. If Remove destroyed the running
    // handler, the last use of the name would read freed memory.
    NetEvent<>::Token first = event.Add([&, name = std::string(40, 'a')] {
        event.Remove(first);
        event.Add([&] { heard += 'c'; });
        heard += name.back();
    });
    event.Add([&] { heard += 'b'; });
    event.Raise();
    event.Raise();
    // The first raise gives ab, since the handler added during it has to wait; the second gives
    // bc, without the removed one.
    EXPECT_EQ(heard, "abbc");
}

TEST(SocketStream, JoinsFramesHoweverTheyAreCut) {
    // 258 is 0x0102, sent as 02 01 00 00 after the leading 00.
    EXPECT_EQ(MultiplayerSocketStream::PackMessage(Bytes(258, 7)), FromHex("00 02 01 00 00 07x258"));
    Bytes bytes;
    std::vector<Bytes> sent = {{1, 2, 3}, {}, Bytes(300, 9), {4}};
    for (const Bytes& message : sent) {
        Bytes frame = MultiplayerSocketStream::PackMessage(message);
        bytes.insert(bytes.end(), frame.begin(), frame.end());
    }
    // The cut passes through each place, headers included, and the empty message must not get
    // lost. A new stream starts each round.
    for (size_t cut = 0; cut <= bytes.size(); ++cut) {
        MultiplayerSocketStream stream(true);
        std::vector<Bytes> received = ReadAll(stream, Bytes(bytes.begin(), bytes.begin() + cut));
        for (const Bytes& message : ReadAll(stream, Bytes(bytes.begin() + cut, bytes.end())))
            received.push_back(message);
        ASSERT_EQ(received, sent) << "cut at " << cut;
    }
}

TEST(SocketStream, RefusesLengthsThatNoMessageHas) {
    // The largest message passes, and one byte more is refused.
    Bytes message(MultiplayerSocketStream::LargestFixedMessage, 1);
    MultiplayerSocketStream fixed(true);
    EXPECT_EQ(ReadAll(fixed, MultiplayerSocketStream::PackMessage(message)).size(), 1u);
    message.push_back(1);
    EXPECT_THROW(ReadAll(fixed, MultiplayerSocketStream::PackMessage(message)), FormatError);
    // As signed numbers, the lengths are -1 and 2147483647. Even a stream without the fixed limit
    // refuses both, before any content has come.
    for (const char* length : {"00 FF FF FF FF", "00 FF FF FF 7F"}) {
        MultiplayerSocketStream growing(false);
        EXPECT_THROW(ReadAll(growing, FromHex(length)), FormatError);
    }
}

TEST(TcpClient, SendsWhatWaitedAndReceivesInOrder) {
    EchoServer server;
    ThreadSafeQueue<Bytes> received;
    MultiplayerTcpClient client("localhost", server.Server.Port(), false);
    std::atomic<int> opened{0};
    std::string closed;
    client.OnOpen.Add([&] { ++opened; });
    client.OnMessage.Add([&](const Bytes& message) { received.Enqueue(message); });
    client.OnClose.Add([&](const std::string& reason) { closed += reason; });
    // Sent before there is a connection, so it has to wait and still arrive first.
    client.Send(Bytes{0});
    client.Connect();
    for (uint8_t i = 1; i < 200; ++i) client.Send(Bytes(i * 20, i));
    ASSERT_TRUE(Eventually([&] { return received.Count() == 200; }));
    EXPECT_EQ(received.Dequeue(), Bytes{0});
    for (uint8_t i = 1; i < 200; ++i) ASSERT_EQ(received.Dequeue(), Bytes(i * 20, i));
    EXPECT_EQ(opened, 1);
    client.Close();
    client.Close();
    // The second Close raises nothing.
    EXPECT_EQ(closed, "OK");
    EXPECT_TRUE(Eventually([&] { return server.Seen->Closes == 1; }));
    // The server sees the client's end as a read of 0 bytes, and reports it before it counts the
    // close.
    EXPECT_THAT(Drained(server.Seen->Errors), ElementsAre("read 0 bytes"));
    EXPECT_THAT(Drained(server.Seen->Log->Lines), ElementsAre("Read 0 bytes"));

    int refusals = 0;
    client.OnError.Add([&](const std::string&, const std::string&) { ++refusals; });
    // A closed client doesn't connect again, but says so through OnError before Connect returns.
    client.Connect();
    EXPECT_EQ(refusals, 1) << "whoever waits for an answer gets one";
}

TEST(TcpClient, ReportsWhyItHasNoConnection) {
    ClosedPort port;
    MultiplayerTcpClient client("localhost", port.Number, false);
    std::vector<std::string> errors;
    client.OnError.Add([&](const std::string& message, const std::string&) { errors.push_back(message); });
    client.OnClose.Add([&](const std::string&) { errors.push_back("closed"); });
    client.Connect();
    client.Close();
    // A connection that was not opened is not reported as closed either.
    EXPECT_THAT(errors, ElementsAre("Connection refused"));
}

TEST(TcpClient, NoticesTheEndAndWhatHandlersThrow) {
    EchoServer server;
    for (bool handlerThrows : {false, true}) {
        ThreadSafeQueue<std::string> errors;
        // Declared after the queue, so the client is gone before the queue that its handlers use.
        MultiplayerTcpClient client("localhost", server.Server.Port(), false);
        client.OnError.Add(
            [&](const std::string& message, const std::string& place) { errors.Enqueue(message + place); });
        client.OnMessage.Add([&](const Bytes&) {
            if (handlerThrows) throw std::runtime_error("Bad message");
            server.NextSession()->Close();
        });
        client.Connect();
        // The first byte is the version and the second the type, 5 for Ping. The error text below
        // names them as the last message received.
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
    // The client is destroyed while it runs this handler, so its end must not wait for the handler
    // to return. The line after the reset still needs the captured variables.
    client->OnMessage.Add([&](const Bytes&) {
        client.reset();
        dropped = true;
    });
    // Queued before connecting, because from then on the handler may destroy the client at any
    // moment.
    client->Send(Bytes{1});
    client->Connect();
    EXPECT_TRUE(Eventually([&] { return dropped.load(); }));
}

TEST(TcpServer, OutlivesABadConnection) {
    auto log = std::make_shared<QuietLogger>();
    std::atomic<int> connections{0};
    int closes = 0;
    TcpServerAsync server("localhost", 0);
    server.RegisterLogger(log);
    server.OnError.Add([](const std::exception&) { throw std::runtime_error("Fails too"); });
    server.OnClose.Add([&] { ++closes; });
    server.OnConnect.Add([&](const std::shared_ptr<ITcpSessionAsync>&) {
        try {
            if (++connections == 1) throw std::runtime_error("Full");
        } catch (const std::exception&) {
            // The log has to show both the outer error and the one nested in it.
            std::throw_with_nested(std::runtime_error("Refused"));
        }
    });
    server.StartListening();
    for (int i = 0; i < 2; ++i) MultiplayerTcpClient("localhost", server.Port(), false).Connect();
    ASSERT_TRUE(Eventually([&] { return connections == 2; }));
    server.Close();
    server.Close();
    EXPECT_EQ(closes, 1);
    // One bad connection leaves four lines: the error, its cause, the error again, and what the
    // error handler threw. The second connection adds none.
    EXPECT_THAT(Drained(log->Lines), ElementsAre("2 TcpServerError Refused at ", "2 TcpServerErrorInner Full",
                                                 "Refused at ", "Fails too at "));
}

TEST(TcpServer, SaysWhyItCannotListen) {
    EchoServer first;
    auto log = std::make_shared<QuietLogger>();
    for (const char* address : {"no address", "localhost"}) {
        TcpServerAsync second(address, first.Server.Port());
        second.RegisterLogger(log);
        second.OnError.Add([&](const std::exception&) { log->LogError("OnError"); });
        second.OnClose.Add([&] { log->LogError("OnClose"); });
        EXPECT_THROW(second.StartListening(), std::runtime_error);
    }
    // The four entries come from the port in use. The bad address before it throws as well, but
    // leaves no line and raises no event.
    EXPECT_THAT(Drained(log->Lines), ElementsAre("1 TcpServerError Address already in use at ",
                                                 "Address already in use at ", "OnError", "OnClose"));
    EXPECT_THROW(first.Server.StartListening(), InvalidOperationError);
}

TEST(TcpSession, RefusesToSendOnceClosed) {
    EchoServer server;
    MultiplayerTcpClient client("localhost", server.Server.Port(), false);
    client.Connect();
    auto session = server.NextSession();
    session->Close();
    session->Close();
    // Sending now throws nothing; it reports an error and writes a log line. The session's own
    // Close counts once and is no error.
    session->Send(Bytes{1});
    EXPECT_EQ(server.Seen->Closes, 1);
    EXPECT_THAT(Drained(server.Seen->Errors), ElementsAre("can't send message to already closed socket"));
    EXPECT_THAT(Drained(server.Seen->Log->Lines), ElementsAre("Can't send message to already closed socket"));
}

TEST(TcpSession, CutsAPeerThatDoesNotRead) {
    EchoServer server;
    // Connects but doesn't read, so the server's data piles up.
    const Socket deaf = Socket::Connect("localhost", server.Server.Port(), [] { return true; });
    auto session = server.NextSession();
    const Bytes megabyte(1 << 20);
    // Up to 200 megabytes, more than the buffers between the two ends should take; it stops once
    // the session is cut.
    for (int sent = 0; sent < 200 && server.Seen->Closes == 0; ++sent) session->Send(megabyte);
    ASSERT_TRUE(Eventually([&] { return server.Seen->Closes == 1; }));
    EXPECT_EQ(server.Seen->Errors.Dequeue(), "The other side doesn't read");
}
