/*
 * Follows the free blueprint on a flat world through its possible ends: built at once, built by
 * hand, built by hand after a reload, removed, or finished for coins. Most tests note a cell of
 * the plan through PlanInANewWorld, let the plan end, and then check which block stands in that
 * cell. The cell has to be noted first, because it is read from the active plan.
 */
#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintEntity.h"
#include "player/CoinsController.h"
#include "worldscenarios/BlueprintScenario.h"

namespace Vantor::Cubora {

class BlueprintTests : public BlueprintScenario {
protected:
    // Returns a cell of the plan.
    static Vector3i PlanInANewWorld() {
        PlayNew({.IsFlat = true});
        PlaceBlueprint(Free);
        AwaitShown("Progressbar");
        // Waiting for the progress bar gives the plan time to appear; at(0) throws if there is
        // none. The cell is returned by value, so it stays usable when the plan is gone.
        return BlueprintEntity::ActiveEntities().at(0)->WorldSelectionPos();
    }
};

TEST_F(BlueprintTests, TPCameraAfterBPBuildTest) {
    SetSlider("GameTab", "CamType", 0.5f);
    PlayNew({.IsFlat = true});
    PlaceBlueprint(Free, "InstantPlaceButton");
    EndCelebration();
    ASSERT_EQ(Locator().GameSettings()->CamType(), int(CamType::TPC));

    const float before = ViewYaw();
    Swipe({0.75f, 0.5f}, {0.25f, 0.5f}, 1);
    // DeltaAngle takes the short way round the circle: from 358 to 4 degrees counts as 6, not 354.
    EXPECT_GE(std::abs(Engine::DeltaAngle(before, ViewYaw())), 5);
    SetSlider("GameTab", "CamType", 0);
    EXPECT_EQ(Locator().GameSettings()->CamType(), int(CamType::FPC));
}

TEST_F(BlueprintTests, BlueprintManualCompleteTest) {
    const Vector3i planned = PlanInANewWorld();
    CompleteByHand();
    // Taken after the last block but before the celebration, so that the two directions differ
    // only by what the flight did. A dot product above 0.99 allows about 8 degrees between them.
    const Vector3 view = Player().PlayerMob().Forward();
    EndCelebration();
    EXPECT_GT(Engine::Dot(view, Player().TrForward()), 0.99f) << "the flight turned the player away";
    EXPECT_EQ(Newcomer::BlockAt(planned), ItemId::Wooden_Planks);
}

TEST_F(BlueprintTests, BlueprintManualCompleteAfterReEnterWorldTest) {
    const Vector3i planned = PlanInANewWorld();
    QuitToTitle();
    PlayListed("CreativeButton");
    CompleteByHand();
    EndCelebration();
    EXPECT_EQ(Newcomer::BlockAt(planned), ItemId::Wooden_Planks);
}

TEST_F(BlueprintTests, RemoveButton) {
    const Vector3i planned = PlanInANewWorld();
    Press({"RemoveButton"});
    Screen::Wait(1);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty());
    EXPECT_EQ(Newcomer::BlockAt(planned), ItemId::Air);
    EXPECT_FALSE(Screen::Shows("Progressbar"));
}

TEST_F(BlueprintTests, FinishButton) {
    const Vector3i planned = PlanInANewWorld();
    int paid = 0;
    Engine::Subscriber purse;
    // Subscribed before the button is pressed, so that no change is missed. A fall from 500 to 480
    // would add 20, and several changes add up, so the sum can be held against the full price.
    Locator().CoinsController()->OnCoinsCountChanged.Add(&purse, [&](int before, int now) { paid += before - now; });
    Press({"FinishAllButton"});
    Within(5, "a change of the coins", [&] { return paid != 0; });
    EndCelebration();
    EXPECT_EQ(paid, Blueprint::InstantPlacePrice);
    EXPECT_EQ(Newcomer::BlockAt(planned), ItemId::Wooden_Planks);
}

}  // namespace Vantor::Cubora
