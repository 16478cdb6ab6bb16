/*
 * Draws planned and rising houses and the marker's box, taking pictures at set moments and
 * checking the state around them. The first test copies a built house, places it as a plan, builds
 * part of it and then runs the animation to its end. The second measures how much of the picture
 * the box changes behind a wall.
 */
#include "HouseTest.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {
namespace {

class BlueprintGhost : public HouseTest {
protected:
    BlueprintGhost() : HouseTest(Pictures::Options(960, 540)) {}
};

TEST_F(BlueprintGhost, ShowsWhatIsNextAndRisesBeforeTheWorkIsDone) {
    BuildHouse({At(-14, 0, 3)});
    const Site plot{At(-2, 0, 5)};
    LookAt(plot[{2, 0, 1}]);
    const auto instance = PlaceAt(*TakeHouse({At(-14, 0, 3)}), plot, false);
    Ticks(10);
    Pictures::Take("plan");
    FollowGuide(70);
    Ticks(10);
    Pictures::Take("half-built");

    int built = 0;
    const auto count = [&](const auto&) { built++; };
    BlueprintAnimation& animation = *Locator().BlueprintCamera()->Animation();
    animation.Build(instance, instance->Pos, false, count, nullptr);
    // Comes while the first animation is under way. Both calls pass count, and built may still end
    // at no more than 1.
    animation.Build(instance, instance->Pos, false, count, count);
    Ticks(40);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty());
    Pictures::Take("rising");
    Ticks(22);
    Pictures::Take("nearly-risen");
    Ticks(40);
    Pictures::Take("risen");
    // After 40 + 22 + 40 ticks the house has risen, but the callback must not have run yet.
    EXPECT_TRUE(animation.IsBusy() && built == 0);
    Until([&] { return !animation.IsBusy(); }, 0.25f);
    EXPECT_EQ(built, 1);
}

TEST_F(BlueprintGhost, OnlyTheEdgesOfABoxAreSeenThroughAWall) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    // The wall spans x from -10 to 10 at z -4, twelve blocks high.
    CellBox::ForEach({21, 12, 1}, [](Vector3i cell) { Put(At(-10, 0, -4) + cell, BlockData(ItemId::Stone)); });
    StandAt(At());
    IBlueprintCameraController& camera = *Locator().BlueprintCamera();
    camera.StartMake();
    for (const bool isWide : {true, false}) camera.Marker()->SizeXZ(4, isWide);
    Ticks(40);
    const Engine::Picture box = Pictures::Take("hidden-box");
    camera.Marker()->SetActive(false);
    // Only the marker is switched off between the pictures, so what differs is the box seen
    // through the wall. Below 1 percent its edges would be missing; above 5 percent more than
    // edges would show.
    const double share = double(Pictures::Differences(box, Pictures::Take("wall"))) / double(box.pixels.size());
    EXPECT_GT(share, 0.01);
    EXPECT_LT(share, 0.05);
}

}  // namespace
}  // namespace Vantor::Cubora
