/*
 * Holds down one control after another while something covers the screen, and measures how far the
 * body moves before, during and after it. Covers lists what can open on top and Controls what can
 * be held; the test runs each pair. The control is pressed once and not let go until the cover has
 * closed, so the body has to stop and start again without a new press.
 */
#include "avatar/AvatarTest.h"
#include "engine/ui/RectTransform.h"
#include "player/avatar/IInputController.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

namespace {

namespace Input = Engine::Input;
namespace Key = Engine::Key;

// What takes the screen while the HUD stays open beneath.
struct Cover {
    const char* name;
    // Plain function pointers suffice, because the lambdas in the table capture nothing.
    void (*open)();
    void (*close)();
};

const Cover Covers[] = {
    {"a question", [] { Menus::Ask("Try again?", [] {}); }, [] { UIManager::Instance().RaiseBackClicked(false); }},
    {"a notice", [] { Menus::ShowNotice(UIElement::NotConnectedMessage, "OK"); }, Screen::Escape},
    {"the loading screen", [] { UIManager::Instance().LoadingScreenPanel().OpenBlocker(); },
     [] { UIManager::Instance().LoadingScreenPanel().Close(false); }},
};

struct Control {
    // Used when widget is null; the entries with a widget have 0 here.
    int key;
    const char* widget;  // in place of a key
    // Controls for going up and down in flight need the player to be flying before they are
    // pressed.
    bool flies = false;
};

const Control Controls[] = {
    {'w', nullptr},
    {Key::Space, nullptr},
    {0, "Pad/Forward"},
    {0, "Movement/Joystick"},
    {0, "Actions/Jump"},
    {Key::Space, nullptr, true},
    {Key::LeftShift, nullptr, true},
    {0, "Flying/Up", true},
};

}  // namespace

// A question or the loading screen opens while the player holds something down.
class Waiting : public AvatarTest {
protected:
    using AvatarTest::AvatarTest;

    // How far the body comes within a second, there and back.
    static float Way() {
        // The steps are added up frame by frame, as a jump ends where it began and comparing start
        // and end would give about zero.
        float way = 0;
        for (int frame = 0; frame < 30; frame++) {
            const Vector3 last = Body().Position();
            Frames(1);
            way += Distance(last, Body().Position());
        }
        return way;
    }
    static void Hold(const Control& control) {
        if (!control.widget) return Input::PressKey(control.key);
        const Engine::Rect area = Engine::Scenes::Find(control.widget)->GetRectTransform()->ScreenRect();
        // The press is off the centre, at 0.8 of the height, because a joystick touched in its
        // middle would give no direction.
        Input::MoveMouse({area.x + area.width / 2, area.y + area.height * 0.8f});
        Input::PressMouse();
    }
    static void LetGo(const Control& control) {
        control.widget ? Input::ReleaseMouse() : Input::ReleaseKey(control.key);
        Frames(2);
    }
};

TEST_F(Waiting, WhatIsHeldMovesNobodyBehindAQuestionAndWorksAgainAfterIt) {
    for (const Control& control : Controls) {
        const bool usesJoystick = control.widget && std::string(control.widget).ends_with("Joystick");
        Settings().SetUseJoystick(usesJoystick);
        Screen::Escape();
        Screen::Escape();
        for (const Cover& cover : Covers) {
            SCOPED_TRACE(std::string(control.widget ? control.widget : std::to_string(control.key)) + ", " +
                         cover.name);
            // Flying starts 60 cells up, which leaves room for going down as well. Position and
            // flight are set again for each cover, since the pass before has moved the body.
            StandAt(At(0, control.flies ? 60 : 0, 0));
            Player().EnableFly(control.flies);
            Frames(10);
            Hold(control);
            EXPECT_GT(Way(), 1);
            cover.open();
            // The body may still fall or glide when the cover opens. It gets 20 frames to come to
            // rest before the way is measured.
            Frames(20);
            EXPECT_LT(Way(), 0.01f);
            EXPECT_TRUE(Player().InputController()->InGameplay()) << "the world goes on";
            cover.close();
            Frames(2);
            EXPECT_GT(Way(), 1);
            LetGo(control);
        }
    }
}

}  // namespace Vantor::Cubora
