#pragma once
#include "engine/input/Input.h"
#include "items/ItemSet.h"
#include "player/Hotbar.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {

// The real game in a small flat world, built and ready when the test begins. Tests of play derive from it.
class PlayTest : public GameSession {
protected:
    explicit PlayTest(GameType type = GameType::Survival, Engine::Options options = {})
        : GameSession(std::move(options)), _type(type) {}
    void SetUp() override;
    void TearDown() override;

    static constexpr int SmallRenderDistance = 7;
    // From the menu into a new flat world, until it can be played.
    static void PlayNewWorld(GameType type);

    // So many game ticks pass, with all the work that they cause.
    static void Ticks(int count);
    // The first cell of air above the spawn point, and others from there.
    static Vector3i At(int x = 0, int y = 0, int z = 0);
    // Writes a cell and announces it, as the game's own processes do.
    static void Put(Vector3i cell, const BlockData& block);
    // How many lie about in the world.
    static int Lying(ItemId id);
    // Leaves the world, ends the program, starts it again and enters the same world.
    void PlayAgain();
    // The same after the program was killed: with nothing but what is on the disk now.
    void PlayAgainAfterAKill();

    // --- The player; Player() is the whole of it.
    static PlayerMob& Body() { return Player().PlayerMob(); }
    static IPlayerStats& Stats() { return *Player().PlayerStats(); }
    // A new stack in the backpack, and in the hand.
    static std::shared_ptr<Item> Give(ItemId id, int count = 1, uint8_t decor = 0);
    // How many the backpack holds.
    static int Owned(ItemId id) { return Player().Backpack().ItemAvailable(id); }
    // With its feet in that cell; a yaw of 0 looks north, along z.
    static void StandAt(Vector3i cell, float yaw = 0);
    // Until a dead player can choose, and then back into life.
    void AwaitDeathPanel();
    void Respawn();
    // Brings the point to the middle of the screen.
    static void LookAt(Engine::Vector3 point);
    // The same for the middle of a face of a cell.
    static void LookAt(Vector3i cell, Vector3i face = Vector3i::Up);

    // --- The real keys and pointer, which is in the middle of the screen.
    static void HoldKeys(std::vector<int> keys, int ticks);
    static void PressTwice(int key);
    // Builds, uses or hits.
    static void Tap();
    // Digs or eats.
    static void Hold(int ticks);
    // The same until the condition holds, for half a minute at most; returns the ticks that it took.
    static int HoldUntil(const std::function<bool()>& reached);

private:
    static void AwaitWorld();

    GameType _type;
};

}  // namespace Vantor::Cubora
