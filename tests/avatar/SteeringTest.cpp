/*
 * Drives the avatar with simulated keys and mouse, frame by frame, and checks what the body, the
 * view and the world make of it. Press is a full stroke, while Input::PressKey and PressMouse hold
 * on until their release, so the number of frames between the calls decides what a gesture means.
 * The last test runs the digging cursor by itself, without any input.
 */
#include "avatar/AvatarTest.h"
#include "engine/ui/TextField.h"
#include "player/avatar/CubeCursor.h"
#include "player/avatar/IInputController.h"

namespace Vantor::Cubora {

namespace Input = Engine::Input;
namespace Key = Engine::Key;
using Steering = AvatarTest;

TEST_F(Steering, KeysWalkWhileTheMouseTurnsTheView) {
    const Vector3 start = Body().Position();
    Input::PressKey('w');
    Frames(10);
    EXPECT_GT(Body().Position().z, start.z + 1);
    EXPECT_EQ(View().MoveState(), MoveAnimState::Walk);

    Vector2 mouse = Middle();
    Input::MoveMouse(mouse);
    Input::PressMouse();
    // The drag goes on until the view has turned far enough, but for at most 40 frames, or 600
    // pixels, so that a view that doesn't turn fails the test instead of hanging it.
    for (int i = 0; i < 40 && Rig().GetLook() < 85; i++) {
        Input::MoveMouse(mouse += {15, 0});
        Frames(1);
    }
    Input::ReleaseMouse();
    const Vector3 turned = Body().Position();
    // The w key has been down since the start. Once the view has turned by nearly 90 degrees, the
    // same key must lead along x and no longer along z.
    Frames(10);
    EXPECT_NEAR(Rig().GetLook(), 88, 4);
    EXPECT_GT(Body().Position().x, turned.x + 1);
    EXPECT_NEAR(Body().Position().z, turned.z, 0.2f);
}

TEST_F(Steering, DoublePressesRunSneakAndFly) {
    Press('w');
    Input::PressKey('w');
    Frames(5);
    EXPECT_EQ(View().MoveState(), MoveAnimState::Run);
    Input::ReleaseKey('w');
    Frames(2);
    EXPECT_FALSE(Body().IsRunning());

    Press(Key::LeftShift);
    Frames(18);
    Press(Key::LeftShift);
    EXPECT_FALSE(Body().IsSneaking()) << "too slow";
    // The late press did not complete a pair, but it begins a new one, so this one right after it
    // starts the sneaking.
    Press(Key::LeftShift);
    EXPECT_TRUE(Body().IsSneaking());

    Press(Key::Space);
    Press(Key::Space, 20);
    EXPECT_TRUE(Body().InSoarState());
    EXPECT_GT(Body().Position().y, float(At().y) + 2);
    EXPECT_EQ(View().MoveState(), MoveAnimState::FlyIdle);
}

TEST_F(Steering, ZSwitchesTheKeysOffButNotWhileTyping) {
    const Vector3 start = Body().Position();
    Press('z');
    Screen::Wait(5);
    EXPECT_FALSE(Screen::Shows("PopUpNotificationPanel(Clone)/Banner"));
    // The notice appears when a key is pressed in vain, not when the keys are switched off.
    Press('w', 5);
    EXPECT_THAT(Screen::TextOf("PopUpNotificationPanel(Clone)"), testing::HasSubstr("Press Z"));
    Press('w', 5);
    Press('z');
    Screen::Wait(0.1f);
    EXPECT_FALSE(Screen::Shows("PopUpNotificationPanel(Clone)/Banner")) << "no longer true";
    EXPECT_EQ(Body().Position(), start);

    const auto field = Engine::Instantiate(*Engine::Assets::ParseTemplate(
        R"({"components": [{"type": "RectTransform"}, {"type": "Text"}, {"type": "TextField", "label": "."}]})",
        "Field"));
    field->GetComponent<Engine::TextField>()->Activate();
    // The letter goes to the text field. Had it switched the keys off, the walk with s after the
    // field is closed would not move the body.
    Press('z');
    Press('w', 5);
    EXPECT_EQ(Body().Position(), start);
    field->GetComponent<Engine::TextField>()->Deactivate();
    Press('s', 5);
    EXPECT_LT(Body().Position().z, start.z - 0.3f);
}

TEST_F(Steering, AClickBuildsAHoldDigsAndADragDoesNeither) {
    const Vector3i wall = At(0, 1, 3), before = At(0, 1, 2);
    Put(wall, BlockData(ItemId::Stone));
    Player().SelectItemInCreativeBackpack(ItemSet::GetItemClone(ItemId::Dirt, 0).get());
    // The mouse is held long enough to dig, but it has moved 12 pixels since the press. That makes
    // it a drag, and it ends with the view's pointer back at the middle.
    Input::MoveMouse(Middle() - Vector2(12, 0));
    Input::PressMouse();
    Frames(1);
    Input::MoveMouse(Middle());
    Frames(20);
    Input::ReleaseMouse();
    Frames(2);
    EXPECT_EQ(World().GetBlockData(wall).ItemId(), ItemId::Stone);
    EXPECT_EQ(World().GetBlockData(before).ItemId(), ItemId::Air);

    const float yaw = Eye().EulerAngles().y;
    Input::PressMouse();
    for (int frame = 0; frame < 60; frame++) {
        // Less than a pixel each frame, about 47 in the end. The distance must be measured from
        // the press, since no single step would look like a drag.
        Input::MoveMouse(Middle() + Vector2(0.8f * float(frame), 0));
        Frames(1);
    }
    Input::ReleaseMouse();
    Frames(2);
    EXPECT_EQ(World().GetBlockData(wall).ItemId(), ItemId::Stone) << "however slow the drag";
    EXPECT_NE(Eye().EulerAngles().y, yaw);
    Input::MoveMouse(Middle());
    // The slow drag has turned the view, so the wall has to be aimed at anew.
    LookAt(wall, Vector3i::Back);

    Input::PressMouse();
    Frames(2);
    Input::ReleaseMouse();
    Frames(10);
    EXPECT_EQ(World().GetBlockData(before).ItemId(), ItemId::Dirt);

    Input::PressMouse();
    // The hold is aimed at the dirt just built, which now covers the wall.
    Frames(22);
    Input::ReleaseMouse();
    Frames(2);
    EXPECT_EQ(World().GetBlockData(before).ItemId(), ItemId::Air);
}

TEST_F(Steering, LosingTheFocusLetsGoOfTheFinger) {
    Input::MoveMouse(Middle());
    Input::PressMouse();
    Frames(2);
    Engine::SetFocused(false);
    // The button was not released, yet the movement must no longer turn the view, as the finger
    // was given up with the focus.
    Input::MoveMouse(Middle() + Vector2(80, 0));
    Frames(2);
    EXPECT_EQ(Rig().GetLook(), 0);
    EXPECT_EQ(Player().InputController()->LookFingerId(), IInputController::NoFinger);
}

TEST_F(Steering, TheCursorCallsBackOnTimeAndOnlyForTheLastDig) {
    const auto cursor = Engine::Instantiate(Engine::Assets::Load<CubeCursor>("Player/CubeCursor"));
    int first = 0, second = 0;
    cursor->Show(At(), BlockData(ItemId::Stone));
    cursor->Dig(true, 0.2f, [&] { first++; });
    Frames(3);
    // This replaces a dig that still had time to run, whose callback must then not come. At 30
    // frames a second 0.35 seconds are 10.5 frames, so the call is due in the 11th.
    cursor->Dig(true, 0.35f, [&] { second++; });
    Frames(10);
    EXPECT_EQ(second, 0);
    Frames(1);
    EXPECT_EQ(second, 1);

    cursor->Dig(true, 0.1f, [&] { first++; });
    cursor->Hide();
    Frames(10);
    EXPECT_EQ(first, 0);
}

}  // namespace Vantor::Cubora
