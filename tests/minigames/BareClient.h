#pragma once
#include <gtest/gtest.h>

#include "shared/net/MultiplayerTcpClient.h"
#include "shared/util/EnumNames.h"
#include "support/StandInGameServer.h"

namespace Vantor::Cubora {

constexpr int64_t WorldId = 7;

// A client that only remembers what it is told.
struct BareClient {
    BareClient(StandInGameServer& server, int64_t id, std::string name) : Server(server), Id(id) {
        Greeting.UserId = id;
        Greeting.WorldId = WorldId;
        Greeting.NickName = std::move(name);
        Connect();
    }
    ~BareClient() { Client->Close(); }

    void Connect() {
        Client = std::make_unique<MultiplayerTcpClient>("127.0.0.1", Server.Port(), false);
        // Added before Connect, so that nothing the server says first is missed. The second byte
        // of a message is its type. A ping is answered before the lock is taken, so nothing is
        // sent while it is held.
        Client->OnMessage.Add([this](const MessageBytes& message) {
            if (message[1] == uint8_t(MessageType::Ping)) Say(PingMessage());
            std::lock_guard lock(Lock);
            Heard.push_back(message);
        });
        Client->Connect();
    }
    template <class M>
    void Say(M message) {
        // The message came by value, so the caller's own keeps its id.
        message.UserId = Id;
        Client->Send(message.Serialize(GameServerProtocol));
    }
    template <class Init>
    void Greet(MultiplayerType type, const Init& init) {
        Greeting.MultiplayerType = type;
        Say(Greeting);
        Client->Send(init.Serialize(GameServerProtocol));
    }
    std::vector<MessageBytes> All(MessageType type) {
        std::lock_guard lock(Lock);
        std::vector<MessageBytes> found;
        for (const MessageBytes& message : Heard)
            if (message[1] == uint8_t(type)) found.push_back(message);
        return found;
    }
    // Waits for the n-th message of that kind.
    template <class M>
    M Await(MessageType type, size_t number = 1) {
        // The server is stepped here, as it would otherwise not get on while the test waits. After
        // 2000 rounds the test fails but goes on with an empty message. Numbers count from 1.
        for (int i = 0; i < 2000 && All(type).size() < number; i++) {
            Server.Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        const auto found = All(type);
        EXPECT_GE(found.size(), number) << ToString(type) << " for " << Greeting.NickName;
        return found.size() < number ? M() : M::Deserialize(found[number - 1]);
    }
    // Afterwards Await counts from the first message again.
    void Forget() {
        std::lock_guard lock(Lock);
        Heard.clear();
    }

    StandInGameServer& Server;
    const int64_t Id;
    HelloMessage Greeting;
    std::mutex Lock;
    std::vector<MessageBytes> Heard;
    // Declared last and so destroyed first, while the lock and the list that its handler uses
    // still exist.
    std::unique_ptr<MultiplayerTcpClient> Client;
};

}  // namespace Vantor::Cubora
