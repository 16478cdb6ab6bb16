#include "HouseTest.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/camera/IBlueprintCameraController.h"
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
    animation.Build(instance, instance->Pos, false, count, count);
    Ticks(40);
    EXPECT_TRUE(BlueprintEntity::ActiveEntities().empty());
    Pictures::Take("rising");
    Ticks(22);
    Pictures::Take("nearly-risen");
    Ticks(40);
    Pictures::Take("risen");
    EXPECT_TRUE(animation.IsBusy() && built == 0);
    Until([&] { return !animation.IsBusy(); }, 0.25f);
    EXPECT_EQ(built, 1);
}

}  // namespace
}  // namespace Vantor::Cubora
