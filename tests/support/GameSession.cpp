/*
 * Makes, opens and inspects worlds for tests, and moves the player about in them. CreateWorld
 * saves a world and returns the id that OpenWorld loads it by. MissingChunks then tells how much
 * of the player's surroundings is still to come, while Place and Move set where he is and looks.
 */
#include "support/GameSession.h"

#include "engine/core/Transform.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

bool GameSession::CanRepeat() {
#ifdef THREADS_SANITIZED
    return false;
#else
    // Outside a running test current_test_info is null, which makes the answer false.
    return testing::UnitTest::GetInstance()->current_test_info() && !AreWorkersFree();
#endif
}

int GameSession::CreateWorld(int64_t seed, GameType type, WorldType land) {
    GameData& game = WorldHelper::CreateRandomWorld(type, Locator(), "Test");
    WorldData& world = game.WorldData;
    world.WorldType = land;
    world.RandomSeed = seed;
    if (land == WorldType::Flat) {
        world.GeneratorVersion = WorldHelper::ChosenOptionsVersion;
        world.GeneratorData = {};
    }
    // Seed, land and generator options have to be set by now, and the spawn position below is
    // asked for only once the generator is prepared.
    WorldHelper::PrepareGenerator(world);
    WorldHelper::GetSpawnPosition(world.WorldSpawnPosition);
    // The player was put where the random seed begins.
    for (auto& player : game.GetPlayers()) player->SpawnPosition = player->RespawnPosition = world.WorldSpawnPosition;
    // Saved last, so that the file has the new spawn positions too.
    Locator().SaveManager()->SerializeWorld(game);
    return world.WorldId;
}

void GameSession::OpenWorld(int id) {
    Locator().SaveManager()->DeserializeWorld("", id, *Locator().GameData(), false);
    WorldHelper::PrepareGenerator(Locator().GameData()->WorldData);
}

int GameSession::MissingChunks() {
    const int side = Player().SideSize();
    int missing = 0;
    for (int x = -side; x <= side; x++)
        for (int z = -side; z <= side; z++) {
            // Keeps to a circle: with a side of 2, the offset (2, 0) counts as 4 <= 4, but (2, 1)
            // gives 5 and is skipped, which leaves 13 chunks.
            if (x * x + z * z > side * side) continue;
            Vector3i corner = Player().CurrentPosChunk() + Vector3i(16 * x, 0, 16 * z);
            Chunk* chunk = World().GetChunk(corner.x, corner.z, int16_t(Player().PlayerData()->DimensionType));
            // A chunk that exists but has no light yet counts as missing too.
            missing += !chunk || !chunk->State().IsHasLight();
        }
    return missing;
}

void GameSession::Place(Engine::Vector3 position, float yaw, float pitch) {
    Player().EnableFly(true);
    Player().Teleportation().TeleportTo(position, {.dontRebuild = true});
    Player().PlayerMob().SetLook(yaw);
    Player().Camera()->SetLook(yaw, pitch);
}

void GameSession::Move(float speed, float seconds) {
    // One jump, not a walk: speed 4 for 0.5 seconds puts him 2 blocks ahead at once.
    const Engine::Vector3 way = Player().TrForward() * speed * seconds;
    Player().Teleportation().TeleportTo(Player().TrPosition() + way, {.dontRebuild = true});
}

}  // namespace Vantor::Cubora
