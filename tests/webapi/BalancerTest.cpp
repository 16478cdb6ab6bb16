/*
 * Plays the balancer's socket client against a listener on localhost, feeds refusals to the error
 * handler that guards the stored keys, and asks the mock web client for an address that fails. The
 * socket test holds both ends itself: it opens the client, accepts the connection by hand and
 * reads the handshake before it sends frames. Events reach the test through callbacks that write
 * into its locals.
 */
#include <gmock/gmock.h>

#include <future>

#include "network/spare/BalancerErrorHandler.h"
#include "network/spare/BalancerRecords.h"
#include "network/spare/TCPSocket.h"
#include "network/webapi/UserData.h"
#include "network/webapi/WebClientWrapperMock.h"
#include "support/GameTest.h"
#include "support/StandInServer.h"

namespace Vantor::Network {

using Bytes = std::vector<uint8_t>;
using Balancer = GameTest;

// A promise carries the final error, so waiting for it also makes sure that the earlier frames
// have been handled.
TEST_F(Balancer, TheFirstFrameOpensAndAnOversizedOneEnds) {
    const auto listener = Orbweave::Socket::Listen(Orbweave::Socket::ParseLocalAddress("localhost"), 0, 1);
    std::vector<std::string> told;
    std::promise<std::string> ended;
    TCPSocket client("localhost", listener.LocalPort());
    client.OnOpen.Add([&] { told.push_back("open"); });
    client.OnMessage.Add([&](const ByteStringMessage& message) { told.push_back(message.GetStringFromBytes()); });
    client.OnError.Add([&](const std::string& reason) { ended.set_value(reason); });
    client.OpenConnection();

    const auto server = listener.Accept();
    Bytes handshake(5);
    server.Receive(handshake);
    EXPECT_EQ(handshake, Bytes({4, 0, 0, 0, 0}));
    // A frame is a zero byte, a four-byte length with the lowest byte first, and the content. The
    // first two parts make one frame of length 1 with "s", which opens the connection; the third
    // is "hi"; the last announces 0, 0, 1, 0, that is 65536 bytes, and is refused by its length
    // alone.
    for (const Bytes& part : {Bytes{0, 1, 0}, {0, 0, 's'}, {0, 2, 0, 0, 0, 'h', 'i'}, {0, 0, 0, 1, 0}})
        server.Send(part);
    EXPECT_THAT(ended.get_future().get(), testing::HasSubstr("Invalid message size"));
    EXPECT_THAT(told, testing::ElementsAre("open", "hi"));
    EXPECT_FALSE(client.IsConnected());
}

TEST_F(Balancer, OnlyARefusedSignInForgetsTheKeys) {
    auto& user = Cubora::UserData::Instance();
    user.SetPlayerPublicKey("oldhand");
    user.SetPlayerPrivateKey("open sesame");
    // Rename has to come first: it must leave the keys in place, and Authorization then clears
    // them.
    for (Actions action : {Actions::Rename, Actions::Authorization}) {
        BaseData refusal(action);
        refusal.Error = Orbweave::Error::UnauthorizedException;
        BalancerErrorHandler().OnError(refusal);
        EXPECT_EQ(user.PlayerRegistered(), action == Actions::Rename);
    }
    EXPECT_THROW(BanData(Actions::Rename, "7"), std::invalid_argument);
}

TEST_F(Balancer, TheMockClientReportsAFailureWithoutAResult) {
    StandInServer server;
    Cubora::WebClientWrapperMock client;
    Cubora::VantorDownloadStringCompletedEventArgs report;
    client.DownloadStringCompleted.Add([&](const auto& told) { report = told; });
    client.DownloadStringAsync(server.Url() + "/nothing");
    Engine::Settle();
    EXPECT_FALSE(report.Result || report.Error.empty() || report.Cancelled);
}

}  // namespace Vantor::Network
