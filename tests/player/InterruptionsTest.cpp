/*
 * Checks that whatever takes the game away from the player also ends what he was doing. The one
 * test runs for each Interruption in the list at the end: it starts a press, calls Begin, lets go
 * of all input, and calls End. After that eating, digging, aiming and running must not go on from
 * remembered state.
 */
#include "SurvivalPlay.h"

#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

// Between the two the player lets go of everything, unseen by the world.
struct Interruption {
    // Becomes part of the test's name, so it has to be unique in the list and made of letters and
    // digits.
    const char* Name;
    void (*Begin)();
    void (*End)();
};

// GoogleTest finds this by the argument's type and prints the name in failures instead of the raw
// bytes.
void PrintTo(const Interruption& interruption, std::ostream* out) {
    *out << interruption.Name;
}

class Interrupted : public SurvivalPlay, public testing::WithParamInterface<Interruption> {
protected:
    // Holds the pointer for a second, until it is interrupted.
    static void HoldAndInterrupt(const std::function<void()>& check = {}) {
        // The count lives in the lambda and makes it answer false twenty times. The interruption
        // then runs inside the condition, while the pointer is still pressed.
        HoldUntil([&, ticks = 0]() mutable {
            if (ticks++ < 20) return false;
            if (check) check();
            Interrupt();
            return true;
        });
    }
    static void Interrupt() {
        GetParam().Begin();
        Ticks(50);
        // The release has to come before End. Otherwise the press would really be held afterwards
        // and could rightly go on.
        Engine::Input::Reset();
        Ticks(5);
        GetParam().End();
        Ticks(2);
    }
};

TEST_P(Interrupted, APressIsOver) {
    const auto bread = Give(ItemId::Bread, 2);
    Stats().SetHunger(10);
    HoldAndInterrupt();
    // Longer than the two seconds a bite takes, so a meal that went on would be finished by now.
    Ticks(60);
    EXPECT_EQ(Owned(ItemId::Bread), 2) << "nobody eats on";

    Give(ItemId::Arrow, 5);
    Put(At(0, 1, 2), BlockData(ItemId::Wool));
    LookAt(At(0, 1, 2), Vector3i::Back);
    HoldAndInterrupt();
    EXPECT_EQ(IdAt(At(0, 1, 2)), ItemId::Wool) << "nor digs";
    Put(At(0, 1, 2), BlockData());

    Give(ItemId::Bow);
    Entity* boat = Locator().SpawnManager()->ObligateSpawn(World().GetChunk(At()), {.Id = EntityId::Boat, .Pos = At()});
    Ticks(25);
    dynamic_cast<VehicleBase&>(Engine::Need(boat)).AddCreature(Body());
    // Proves that the bow was drawn, without which the next expectation would hold for nothing. A
    // failed ASSERT leaves just this lambda, not the test.
    HoldAndInterrupt([] { ASSERT_TRUE(Body().IsShooting()); });
    EXPECT_FALSE(Body().IsShooting()) << "the bow is lowered";
    EXPECT_FALSE(Player().EnableCrosshair());
    EXPECT_EQ(Owned(ItemId::Arrow), 5);
    const Engine::Vector3 rest = Way();
    HoldKeys({'w'}, 20);
    EXPECT_GT(Engine::Distance(Way(), rest), 0.3f) << "the boat can be rowed";
    dynamic_cast<VehicleBase&>(*boat).RemoveCreature(Body());
    StandAt(At());

    // Two presses of the key in quick succession start a run. The single press after the
    // interruption must not be paired with an earlier one.
    HoldKeys({'w'}, 1);
    Engine::Input::PressKey('w');
    Ticks(3);
    ASSERT_TRUE(Body().IsRunning());
    Interrupt();
    Engine::Input::PressKey('w');
    Ticks(3);
    EXPECT_FALSE(Body().IsRunning()) << "the next step is a walk";
    Engine::Input::ReleaseKey('w');
}

static void CloseQuestion() {
    UIManager::Instance().RaiseBackClicked(false);
}

INSTANTIATE_TEST_SUITE_P(
    , Interrupted,
    testing::Values(Interruption{"byTheMenu", Screen::Escape, Screen::Escape},
                    Interruption{"byAQuestion", [] { Menus::Ask("?", [] {}); }, CloseQuestion},
                    Interruption{"byTheLoadingScreen", [] { UIManager::Instance().LoadingScreenPanel().OpenBlocker(); },
                                 [] { UIManager::Instance().LoadingScreenPanel().Close(false); }},
                    Interruption{"byALostFocus", [] { Engine::SetFocused(false); }, [] { Engine::SetFocused(true); }},
                    Interruption{"byAMinimisedWindow",
                                 [] {
                                     // Focus goes before the pause comes, and returns after it has
                                     // ended.
                                     Engine::SetFocused(false);
                                     Engine::SetPaused(true);
                                 },
                                 [] {
                                     Engine::SetPaused(false);
                                     Engine::SetFocused(true);
                                 }}),
    [](const auto& info) { return std::string(info.param.Name); });

}  // namespace Vantor::Cubora
