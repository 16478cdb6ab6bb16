#pragma once
#include <optional>

#include "network/minigames/MinigameManager.h"
#include "support/MinigameServers.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "support/TogetherTest.h"

namespace Vantor::Cubora {

class Spectator;

// Real games that meet on the game server, from the list in the menu on. The test's own program runs the servers.
class WholeGame : public TogetherTest {
protected:
    WholeGame();
    void SetUp() override;

    // From the menu through the panels into a game, or to where one can watch it.
    static void Enter(MultiplayerType type, std::string name);
    static void Watch(MultiplayerType type, std::string name);
    // This game's player and the companions, all at the same time. Returns when the game has started.
    static void EnterWith(const std::vector<Companion*>& companions, MultiplayerType type);
    static Team TeamOf(Companion& companion) {
        return companion.Do([] { return Player().Team; });
    }
    // Back to the menu.
    static void LeaveByTheResults();

    static const WorldData& Map() { return Locator().GameData()->WorldData; }
    static void GoTo(Vector3i cell, float yaw = 0);
    // Null for who isn't there.
    static Spectator* FindPlayer(int64_t user);
    // Goes to another player's start, and strikes or throws from so far away until he lies down.
    static void Defeat(int64_t victim, ItemId weapon, int distance);

    // The line between the games keeps to real time.
    template <class Condition>
    static void Await(const char* what, Condition reached) {
        for (int i = 0; i < 2000 && !reached(); i++) {
            Ticks(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        ASSERT_TRUE(reached()) << what;
    }
    static MinigameManager& Game() {
        return dynamic_cast<MinigameManager&>(*Locator().Network()->MultiplayerManager());
    }
    static int64_t Me();
    // With PICTURES set.
    static void Draw(const std::string& name);

    GameRoom& Room() { return Engine::Need(Servers->Games.RoomOf(Me()).get()); }

    std::optional<MinigameServers> Servers;  // only in the test's own program

private:
    static void Find(const std::string& group, const std::string& list, const std::string& map,
                     const std::string& name);
    static void AwaitWorldOfServer();
};

}  // namespace Vantor::Cubora
