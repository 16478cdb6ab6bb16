#include "network/transport/PlayerState.h"

#include <gtest/gtest.h>

#include "shared/Hex.h"

using namespace Vantor::Cubora;

namespace {

Bytes Written(PlayerState& state) {
    UdpPacket packet;
    state.Write(packet);
    return packet.Take();
}

}  // namespace

TEST(PlayerState, OfOneWhoStandsIsTwentyNineZeros) {
    PlayerState state;
    EXPECT_EQ(Written(state), Bytes(29));
}
