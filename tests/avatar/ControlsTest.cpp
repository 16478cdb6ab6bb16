/*
 * Checks the parts that turn fingers into movement, and two helpers that move by themselves, a
 * preview that spins and a camera flight. For the screen controls, a small panel is built from a
 * template and its events go through the touch controller to the fixture, which plays the player
 * and notes what it is told. The other tests drive their object directly and step the clock by
 * hand.
 */
#include "engine/input/Input.h"
#include "engine/resources/Assets.h"
#include "player/avatar/camera/WaypointController.h"
#include "player/avatar/input/IControllable.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "player/avatar/input/SwipeController.h"
#include "player/avatar/input/TouchInputController.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

using Engine::Vector2;

// Three buttons along the screen's lower edge and a joystick in its middle, wired to a receiver that takes notes.
class ScreenControls : public EngineTest, public IControllable {
protected:
    // Builds the panel, wires it to the receiver and steps once, so the controls are ready before
    // the first finger. Each button's text ends with a comma because the joystick follows as the
    // last child. Sneaking, jumping and flying share one button, as these tests press none of
    // them.
    ScreenControls() {
        const auto button = [](std::string name, int x) {
            return R"({"name": ")" + name + R"(", "components": [{"type": "RectTransform", "anchors": "BottomLeft",
                "position": [)" +
                   std::to_string(x) + R"(, 0], "size": [150, 150]}, {"type": "Image"}, {"type": "Button"},
                {"type": "PointerEventsHandler"}]},)";
        };
        panel = Engine::Instantiate(*Engine::Assets::ParseTemplate(
            R"({"components": [{"type": "RectTransform"}, {"type": "Canvas"}, {"type": "GraphicRaycaster"},
                {"type": "MoveControlButtonsPlayer", "Forward": "Forward", "Left": "Left", "Sneaking": "Sneak",
                 "Jump": "Sneak", "Fly": "Sneak", "Joystick": "Stick"}], "children": [)" +
                button("Forward", 0) + button("Left", 150) + button("Sneak", 300) +
                R"({"name": "Stick", "components": [{"type": "RectTransform", "size": [300, 300]}, {"type": "Image"},
                    {"type": "Joystick", "stick": "Knob"}], "children": [{"name": "Knob", "components": [{"type": "RectTransform"}]}]}]})",
            "Controls"));
        touch.SetControllee(this);
        touch.Subscribe(*panel->GetComponent<MoveControlButtonsPlayer>());
        Step();
    }
    void Step() {
        // Forgets the last direction, so what a test sees was sent during this very step.
        moved = {};
        Engine::Step(0.05f);
    }

    void Move(Vector2 dir) override { moved = dir; }
    void EnableRun(bool enable) override { running = enable; }
    void EnableSneaking(bool enable) override { sneaking = enable; }
    bool IsSneaking() const override { return sneaking; }
    bool IsRunning() const override { return running; }

    // Places for the fingers in pixels; the joystick's is the middle of a 1280 by 720 screen.
    static constexpr Vector2 Forward{50, 50}, Left{150, 50}, Stick{640, 360};
    Engine::Ref<Engine::SceneObject> panel;
    TouchInputController touch;
    Vector2 moved;
    bool running = false, sneaking = false;
};

TEST_F(ScreenControls, TheFirstButtonWinsUntilItsFingerSlidesOff) {
    Engine::Input::PutFinger(0, Forward);
    Engine::Input::PutFinger(1, Left);
    Step();
    EXPECT_EQ(moved, Vector2(0, 1));
    // Slides off upwards while the second finger stays on its button. That one does not take over,
    // so the movement stops.
    Engine::Input::MoveFinger(0, {50, 400});
    Step();
    EXPECT_EQ(moved, Vector2::Zero);
}

TEST_F(ScreenControls, TwiceForwardRunsUntilTheButtonIsHidden) {
    Engine::Input::PutFinger(0, Forward);
    // Down and up within one step is a tap; the press after it is the second one and starts the
    // run.
    Engine::Input::LiftFinger(0);
    Step();
    Engine::Input::PutFinger(0, Forward);
    Step();
    EXPECT_TRUE(running);
    // A hidden button gets no release from the finger still on it, yet the run has to end.
    panel->GetTransform().Find("Forward")->GetObject().SetActive(false);
    Step();
    Step();
    EXPECT_FALSE(running);
    EXPECT_EQ(moved, Vector2::Zero);
}

TEST_F(ScreenControls, TheJoystickSneaksWalksAndRuns) {
    const struct {
        Vector2 pixels;
        // How far the knob is pushed decides: 15 pixels sneak, 90 walk. The last two are equally
        // far out, about 100, and mirror each other, but only the one to the left runs.
        bool run, sneak;
    } cases[] = {{{0, 15}, false, true}, {{0, 90}, false, false}, {{-26, 97}, true, false}, {{26, 97}, false, false}};
    for (const auto& [pixels, run, sneak] : cases) {
        Engine::Input::PutFinger(0, Stick + pixels);
        Step();
        EXPECT_NE(moved, Vector2::Zero);
        EXPECT_EQ(running, run) << pixels.x << ", " << pixels.y;
        EXPECT_EQ(sneaking, sneak) << pixels.x << ", " << pixels.y;
        // Lets go between the cases, so each starts from a resting stick.
        Engine::Input::LiftFinger(0);
        Step();
    }
}

using Gestures = EngineTest;

TEST_F(Gestures, AFlungPreviewSpinsOnAndSlowsDown) {
    const SwipeData data;
    SwipeController swipe(data);
    swipe.Enabled = true;
    float spin = 0;
    swipe.HorizontalRotationChanged.Add([&](float degrees) { spin = degrees; });
    // Sets the length of the frame that all updates below use, as no other step follows.
    Engine::Step(0.2f);
    swipe.OnUpdate();
    // Left alone, the preview turns at 45 degrees a second: 45 * 0.2 = 9.
    EXPECT_FLOAT_EQ(spin, 9);
    swipe.OnDrag(true, {-20, 0});
    swipe.OnUpdate();
    // After a drag of 20 to the left it turns at 134 a second, and a finger put down stops it at
    // once.
    EXPECT_FLOAT_EQ(spin, 134 * 0.2f);
    swipe.OnPointerDown();
    swipe.OnUpdate();
    EXPECT_EQ(spin, 0);
}

using Flights = EngineTest;

TEST_F(Flights, OnlyAnOpenPathFinishesItsLap) {
    for (const bool loop : {false, true}) {
        const auto flight = Engine::SceneObject::Create("Flight")->AddComponent<WaypointController>();
        int laps = 0;
        flight->LapFinished.Add([&] { laps++; });
        flight->AddWaypoint({}, {}, Engine::Quat::Identity, {});
        // A single waypoint is no path, so the start is refused until there is a second.
        EXPECT_FALSE(flight->StartMove({}, true, {}));
        flight->AddWaypoint({}, {0, 0, 10}, Engine::Quat::Identity, {});
        ASSERT_TRUE(flight->StartMove({}, true, {.loop = loop}));
        // 2.5 seconds, long enough for the open path to arrive and stay at its end. The loop is on
        // its way again by then and reports no lap.
        for (int i = 0; i < 50; i++) Engine::Step(0.05f);
        flight->UpdatePosition();
        EXPECT_EQ(laps, loop ? 0 : 1);
        EXPECT_NEAR(flight->Head().Position().z, loop ? 7 : 10, 0.5f);
        // Ends the flight while the counter its callback refers to still exists.
        flight->Dispose();
    }
}

}  // namespace Vantor::Cubora
