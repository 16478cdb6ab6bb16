#include "minigames/WholeGame.h"

namespace Vantor::Cubora {

TEST_F(WholeGame, EggWarsFromTheMenuToTheResults) {
    Servers->Games.Rules.RoomSize = 4;
    ASSERT_NO_FATAL_FAILURE(Enter("EggWarsButton", "Max"));
    Ticks(20);
    Pictures::Take("EggWars-waiting");
    EXPECT_EQ(Room().State(), WorldState::Pending);
}

}  // namespace Vantor::Cubora
