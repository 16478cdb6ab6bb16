#pragma once
#include "support/GameSession.h"

namespace Vantor::Cubora {

// The real game in a small flat world, built and ready when the test begins. Tests of play derive from it.
class PlayTest : public GameSession {
protected:
    explicit PlayTest(GameType type = GameType::Survival, Engine::Options options = {})
        : GameSession(std::move(options)), _type(type) {}
    void SetUp() override;
    void TearDown() override;

    // So many game ticks pass, with all the work that they cause.
    static void Ticks(int count);
    // The first cell of air above the spawn point, and others from there.
    static Vector3i At(int x = 0, int y = 0, int z = 0);
    // Writes a cell and announces it, as the game's own processes do.
    static void Put(Vector3i cell, const BlockData& block);
    // Leaves the world, ends the program, starts it again and enters the same world.
    void PlayAgain();

private:
    void AwaitWorld();

    GameType _type;
    int _worldId = 0;
};

}  // namespace Vantor::Cubora
