#pragma once
#include <optional>

#include "network/minigames/MinigameManager.h"
#include "support/MinigameServers.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "support/TogetherTest.h"

namespace Vantor::Cubora {

// Real games that meet on the game server, from the list in the menu on. The test's own program runs the servers.
class WholeGame : public TogetherTest {
protected:
    WholeGame();
    void SetUp() override;

    // From the menu through the panels into the minigame of that button, or among those who watch one.
    static void Enter(std::string button, std::string name);
    static void AwaitWorldOfServer();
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
};

}  // namespace Vantor::Cubora
