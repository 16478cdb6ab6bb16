/*
 * Makes a world of one type, changes the type in its edit window and looks for the world in both
 * lists. The two tests cover the two directions.
 */
#include "scenarios/MenuScenario.h"

namespace Vantor::Cubora {

using WorldTypeChangeTest = MenuScenario;

TEST_F(WorldTypeChangeTest, CreativeToSurvival) {
    StartGame();
    PlayNew({.IsFlat = true, .Seed = 666, .Name = "CreativeToSurvival"});
    QuitToTitle();
    Press({"SingleplayerButton", "CreativeButton"});
    Edit("CreativeToSurvival");
    Press({"SurvivalToggle", "Window/CloseButton"});
    // Both lists are checked, since the world has to move: it must appear under the new type and
    // be gone from the old one.
    EXPECT_TRUE(IsWorldInList("CreativeToSurvival", GameType::Survival));
    EXPECT_FALSE(IsWorldInList("CreativeToSurvival", GameType::Creative));
}

TEST_F(WorldTypeChangeTest, SurvivalToCreative) {
    StartGame();
    PlayNew({.Type = GameType::Survival, .Seed = 666, .Name = "SurvivalToCreative"});
    QuitToTitle();
    Press({"SingleplayerButton", "SurvivalButton"});
    Edit("SurvivalToCreative");
    // The way back to creative goes through a helper of its own, not through a toggle as in the
    // other test.
    ChooseCreative();
    Press({"Window/CloseButton"});
    EXPECT_TRUE(IsWorldInList("SurvivalToCreative", GameType::Creative));
    EXPECT_FALSE(IsWorldInList("SurvivalToCreative", GameType::Survival));
}

}  // namespace Vantor::Cubora
