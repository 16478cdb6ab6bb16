/*
 * Moves the player steadily through a streamed world and watches which chunks are missing and how
 * many are held. The worst values of the whole way are kept, so a short gap in the middle still
 * fails the test.
 */
#include "support/GameSession.h"

namespace Vantor::Cubora {

using Streaming = GameSession;

TEST_F(Streaming, TheWorldFollowsThePlayer) {
    StartProgram();
    CreateWorld(7);
    EnterWorld();
    Until([&] { return MissingChunks() == 0; });

    // 300 blocks at 20 blocks a second: what is near never runs out, and what is far goes.
    size_t most = 0;
    int missing = 0;
    for (int tick = 0; tick < 300; tick++) {
        // Each tick covers 20 * 0.05 = 1 block, so 300 ticks make the 300 blocks.
        Move(20, 0.05f);
        Engine::Step(0.05f);
        Engine::Settle();
        missing = std::max(missing, MissingChunks());
        most = std::max(most, World().GetAllChunksPos().size());
    }
    EXPECT_LE(missing, 2 * Player().SideSize() + 1) << "at most the row that came into reach";
    EXPECT_LE(most, 140u);
    Until([&] { return MissingChunks() == 0; });
    // After the way, a chunk left more than nine chunk widths behind along z (16 * 9 = 144 blocks)
    // fails here.
    for (Chunk2i address : World().GetAllChunksPos())
        EXPECT_LT(std::abs(address.Pos.z - Player().CurrentPosChunk().z), 16 * 9) << address.ToString();
    LeaveWorld();
    Close();
}

}  // namespace Vantor::Cubora
