#include "GameSession.h"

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
        Player.Move(20, 0.05f);
        Engine::Step(0.05f);
        Engine::Settle();
        missing = std::max(missing, MissingChunks());
        most = std::max(most, World().GetAllChunksPos().size());
    }
    EXPECT_LE(missing, 2 * Player.Side + 1) << "at most the row that came into reach";
    EXPECT_LE(most, 140u);
    Until([&] { return MissingChunks() == 0; });
    for (Chunk2i address : World().GetAllChunksPos())
        EXPECT_LT(std::abs(address.Pos.z - Player.CurrentPosChunk().z), 16 * 9) << address.ToString();
    LeaveWorld();
    Close();
}

// Everything at once: chunks come, are lit, meshed and saved, and go, while a builder writes near the player. SECONDS
// says for how long, else 3.
TEST_F(Streaming, NothingIsLostWhileAllThreadsWork) {
    StartProgram();
    CreateWorld(11);
    EnterWorld();
    Until([&] { return MissingChunks() == 0; });

    std::atomic<bool> isOver{false};
    std::map<std::pair<int, int>, int> built;  // by x and z: the height of the block
    std::thread builder([&] {
        for (int i = 0; !isOver; i++) {
            Vector3i place = Player.CurrentPosChunk() + Vector3i(i * 7 % 16, 100 + i % 20, i * 5 % 16);
            Chunk* chunk = World().GetChunk(Chunk2i(place.x & ~15, place.z & ~15, 0));
            if (IsStable(chunk) && chunk->State().IsHasLight() && !built.contains({place.x, place.z})) {
                World().SetBlock(place, BlockData(ItemId::Bricks), true, i % 2);
                built[{place.x, place.z}] = place.y;
            }
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    });
    const char* seconds = std::getenv("SECONDS");
    double end = Engine::Clock::Stopwatch() + (seconds ? std::atof(seconds) : 3);
    Engine::Vector3 start = Player.TrPosition();
    while (Engine::Clock::Stopwatch() < end) {
        Player.Move(20, 0.02f);
        Engine::Step(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    isOver = true;
    builder.join();

    // Back along the same way.
    Engine::Vector3 last = Player.TrPosition();
    size_t found = 0;
    for (float z = last.z; z > start.z - 32; z -= 48) {
        Player.Place({start.x, 90, z}, 0);
        Until([&] { return MissingChunks() == 0; });
        std::erase_if(built, [&](auto& block) {
            auto [x, blockZ] = block.first;
            if (std::abs(float(blockZ) - z) > 40) return false;
            bool isThere = World().GetBlockData({x, block.second, blockZ}).ItemId() == ItemId::Bricks;
            found += isThere;
            return isThere;
        });
    }
    EXPECT_GT(found, 20u);
    EXPECT_TRUE(built.empty()) << built.size() << " blocks are lost";
    Close();
}

}  // namespace Vantor::Cubora
