#include "support/PlayTest.h"

namespace Vantor::Cubora {

namespace {
constexpr int SmallRenderDistance = 7;
Vector3i Origin;
}  // namespace

void PlayTest::SetUp() {
    StartProgram(SmallRenderDistance);
    _worldId = CreateWorld(1, _type, WorldType::Flat);
    AwaitWorld();
    Origin = Locator().GameData()->WorldData.WorldSpawnPosition;
    Origin.y = Engine::Need(World().GetChunk(Origin)).GetHeight(Origin.x & 15, Origin.z & 15) + 1;
}

void PlayTest::TearDown() {
    if (!Engine::Exited()) Close();
}

void PlayTest::AwaitWorld() {
    EnterWorld();
    Until([this] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
}

void PlayTest::PlayAgain() {
    LeaveWorld();
    Close();
    StartAgain();
    OpenWorld(_worldId);
    AwaitWorld();
}

void PlayTest::Ticks(int count) {
    for (int i = 0; i < count; i++) {
        Engine::Step(0.05f);
        Engine::Settle();
    }
}

Vector3i PlayTest::At(int x, int y, int z) {
    return Origin + Vector3i(x, y, z);
}

void PlayTest::Put(Vector3i cell, const BlockData& block) {
    World().GetBlockDataPosition(cell, false).SetBlock(block, {.Render = true, .Announce = true});
}

}  // namespace Vantor::Cubora
