/*
 * Plays the program with random mouse, finger and key input, and fails the test when loading
 * stalls or panels stay open. Move draws a habit from a weighted table; the habit picks a point or
 * a text by luck and turns it into Input calls, and Frames lets the program take them in. Frames
 * also advances _now, by which waits are measured, and calls Watch. A frame may end the program or
 * close a panel, so pointers to scene objects aren't kept across it. Luck comes from the seeded
 * _random, so one more draw changes the rest of a run.
 */
#include "monkey/Monkey.h"

#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextField.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "support/Frames.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/widgets/Spinner.h"

namespace Vantor::Cubora {

namespace Input = Engine::Input;
namespace Key = Engine::Key;
using Engine::SceneObject;
using Engine::Vector2;

namespace {

// Played time, not real time: 20 frames make a second, so Frames(4) is 0.2 s.
constexpr float FrameSeconds = 0.05f;
// Measured on _now, so the longest wait is 2400 frames however fast they run.
constexpr float LongestWait = 120, LongestSpin = 30;  // seconds
constexpr int MostEscapes = 40;

bool IsRunning() {
    return !Engine::Quitting() && !Engine::Exited();
}

// A program that has neither menu nor game yet counts as loading. The early return also keeps the
// loading panel from being asked for before then.
bool IsLoading() {
    IServiceLocator* locator = IServiceLocator::Instance();
    if (!locator || (!locator->MenuInjected() && !locator->GameInjected())) return true;
    return UIManager::Instance().LoadingScreenPanel().IsOpen();
}

PanelType ActiveType() {
    const Panel* active = UIManager::Instance().ActivePanel();
    return active ? active->Type() : PanelType::None;
}

void Tell(const std::string& move) {
    Engine::Log::Info("Monkey in " + ToString(ActiveType()) + " " + move);
}

Vector2 ScreenSize() {
    return {float(Engine::Device::ScreenWidth()), float(Engine::Device::ScreenHeight())};
}

Vector2 MiddleOf(const SceneObject& widget) {
    const Engine::Rect area = widget.GetRectTransform()->ScreenRect();
    return {area.x + area.width / 2, area.y + area.height / 2};
}

// Told by what it handles, not by its class, so a new kind of control is found without a change
// here. The RectTransform is required because MiddleOf reads it.
bool IsWidget(const SceneObject& object) {
    return object.GetRectTransform() && std::ranges::any_of(object.Components(), [](Engine::Component* part) {
               return dynamic_cast<Engine::IPointerClickHandler*>(part) ||
                      dynamic_cast<Engine::IPointerDownHandler*>(part) || dynamic_cast<Engine::IDragHandler*>(part);
           });
}

// Only the middle is tested, since that is where the click will go. The first hit may be a child,
// such as the label on a button; anything else there covers the widget.
bool CanBeReached(const SceneObject& widget) {
    const Vector2 middle = MiddleOf(widget);
    if (!Engine::Rect{0, 0, ScreenSize().x, ScreenSize().y}.Contains(middle)) return false;
    const auto hits = Engine::Pointer::HitsAt(middle);
    return !hits.empty() && (hits[0] == &widget || hits[0]->GetTransform().IsChildOf(&widget.GetTransform()));
}

// The slots of a list share theirs.
std::string KindOf(const SceneObject& widget) {
    std::string name = widget.Name();
    // The whole path is the key, so buttons of the same name in two panels are counted apart.
    for (const SceneObject* above = widget.ParentObject(); above; above = above->ParentObject())
        name = above->Name() + "/" + name;
    // "List/Slot12" and "List/Slot3" both become "List/Slot". The letter is unsigned because
    // isdigit isn't defined for negative values, which bytes of UTF-8 can be.
    std::erase_if(name, [](unsigned char letter) { return std::isdigit(letter); });
    return name;
}

bool IsTyping() {
    const auto selected = Engine::Pointer::Selected();
    const auto field = selected ? selected->GetComponent<Engine::TextField>() : nullptr;
    return field && field->Focused();
}

}  // namespace

// clang-format off
const Monkey::Habit Monkey::Habits[] = {
    {&Monkey::TapWidget,           220, 45},
    {&Monkey::TapWidgetTwice,       15,  3},
    {&Monkey::TapTwoWidgetsAtOnce,  10,  4},
    {&Monkey::EscapeWhilePressing,   3,  1},
    {&Monkey::HoldWidget,           20,  5},
    {&Monkey::DragWidget,           25,  4},
    {&Monkey::TapAnywhere,          20, 40},
    {&Monkey::HoldAnywhere,          2, 14},
    {&Monkey::DragAnywhere,          8, 14},
    {&Monkey::Scroll,               12,  2},
    {&Monkey::Type,                  4,  1},
    {&Monkey::PressAnyKey,           6,  6},
    {&Monkey::Escape,                8,  4},
    {&Monkey::FindTheWayOut,         3,  1},
    {&Monkey::Walk,                  3, 20},
    {&Monkey::Idle,                  2,  2},
    {&Monkey::SwitchWindow,          1,  1},
    {&Monkey::ResizeWindow,          1,  1},
    {&Monkey::GetItem,               4, 25},
    {&Monkey::MeetBlock,             0, 14},
    {&Monkey::MeetCreature,          0,  7},
    {&Monkey::MeetPortal,            0,  1},
    {&Monkey::GetHurt,               1,  1},
    {&Monkey::GetEffect,             0,  2},
};
// clang-format on

void Monkey::Move() {
    // The other 3 in 100 go on to a normal move, so that input also arrives during loading.
    if (IsLoading() && Chance(97)) return Frames(4);
    // Type has a low weight in the table, so a focused field would otherwise seldom get any text.
    if (IsTyping() && Chance(70)) return Type();
    const auto often = ActiveType() == PanelType::PlayerHUDPanel ? &Habit::InWorld : &Habit::InPanel;
    int total = 0;
    for (const Habit& habit : Habits) total += habit.*often;
    // The lot falls into one habit's share of the total. In panels the weights add up to 368: lots
    // 0 to 219 are TapWidget, and 220 to 234 TapWidgetTwice. A weight of 0 takes nothing from the
    // lot and so is never drawn.
    int lot = Between(0, total - 1);
    for (const Habit& habit : Habits)
        if ((lot -= habit.*often) < 0) return (this->*habit.Act)();
}

// --- Time

void Monkey::Frames(int count) {
    // Stops early once the program has exited. The caller's remaining steps still run, so buttons
    // and keys are let go even then.
    for (; count > 0 && !Engine::Exited(); count--) {
        PassFrame(FrameSeconds);
        // Without the pause the played clock could pass LongestWait before a download has had any
        // real time. With it, those 2400 frames last at least 12 real seconds.
        if (HasServer) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        _now += FrameSeconds;
        // While the program quits, frames still pass and count, but its panels are no longer
        // looked at.
        if (!IsRunning()) continue;
        Watch();
        FramePassed.Raise();
    }
}

// A failed ASSERT only leaves this method. Loops that play on must ask HasFatalFailure themselves,
// as FindTheWayOut does.
void Monkey::Watch() {
    // Types with a number above EditSharedWorldPanel would not be noticed.
    for (int type = 0; type <= int(PanelType::EditSharedWorldPanel); type++)
        if (UIManager::Instance().IsOpen(PanelType(type))) _panelsSeen.insert(PanelType(type));
    // Moves along with _now while nothing loads, so the difference is the length of the present
    // wait alone.
    if (!IsLoading()) _waitingSince = _now;
    ASSERT_LT(_now - _waitingSince, LongestWait) << "the loading screen stays";
    // Searching the scene in each frame would be slow. Spinners that follow one another count as
    // one long spin unless a check falls between them.
    if (Engine::Clock::Frame() % 20 != 0) return;
    if (!Engine::Scenes::FindFirst<Spinner>()) _spinningSince = _now;
    ASSERT_LT(_now - _spinningSince, LongestSpin) << "a spinner turns in " << ToString(ActiveType());
}

void Monkey::FindTheWayOut() {
    Tell("seeks the way out");
    // Ends at the main panel, when the program stops, or on a fatal failure. The last also ends an
    // endless loading screen, since Watch fails it from within Frames.
    for (int escapes = 0; IsRunning() && !testing::Test::HasFatalFailure();) {
        if (IsLoading()) {
            Frames(4);
            continue;
        }
        if (ActiveType() == UIManager::Instance().GetMainPanelType()) return ExpectNothingLeftOpen();
        // Waiting for a loading screen doesn't count. 40 tries are allowed, and the next one
        // fails.
        ASSERT_LT(escapes++, MostEscapes) << "Escape doesn't leave " << ToString(ActiveType());
        // Questions and death want an answer.
        const Panel* active = UIManager::Instance().ActivePanel();
        // A panel that has the back button disabled gets random taps until one happens to answer
        // it.
        active && !active->SystemBackButtonEnabled() ? TapWidget() : Press(Key::Escape);
        // The pause grows from 0 frames after the first try to 20 after the fortieth, so a panel
        // that closes slowly gets its time.
        Frames(escapes / 2);
    }
}

// Uses EXPECT, so one run names each panel that stayed open instead of only the first.
void Monkey::ExpectNothingLeftOpen() {
    EXPECT_TRUE(UIManager::Instance().ActivePanel()->IsOpen());
    EXPECT_TRUE(Engine::Pointer::Enabled());
    for (const auto& panel : Engine::Scenes::FindAll<Panel>())
        EXPECT_TRUE(!panel->IsOpen() || panel->IsInnerPanel() || panel->Type() == ActiveType())
            << ToString(panel->Type()) << " stays open";
}

// --- Luck

Vector2 Monkey::AnyPoint() {
    const float x = float(Between(0, 1000)), y = float(Between(0, 1000));
    return {ScreenSize().x * x / 1000, ScreenSize().y * y / 1000};
}

// Chooses among kinds, not single widgets, or a list with a hundred slots would drown the one
// button beside it.
Vector2 Monkey::PointOfAWidget() {
    std::map<std::string, std::vector<SceneObject*>> kinds;
    Engine::Scenes::VisitActive([&](SceneObject& object) {
        // The parent is needed below, where the log names it.
        if (object.ParentObject() && IsWidget(object)) kinds[KindOf(object)].push_back(&object);
    });
    // Sorted by rank, lowest first. A multimap keeps kinds that happen to draw the same rank.
    std::multimap<int, std::string> order;
    for (const auto& [kind, widgets] : kinds) {
        // Buttons that leave a panel count as four times as weary, so that it stays a while and
        // tries the others.
        const bool leaves =
            kind.ends_with("BackButton") || kind.ends_with("CloseButton") || kind.ends_with("QuitButton");
        // A plain untried button has 3, a back button tried twice (2 + 3) * 4 = 20, and an untried
        // list of more than three widgets 3 / 3 = 1. The result is at least 1, so the random
        // factor below always has something to work on.
        const int weariness =
            (_tries[kind] + 3) * (leaves || kind.ends_with("Tab") ? 4 : 1) / (widgets.size() > 3 ? 3 : 1);
        // Ranks overlap on purpose: 3 gives 3 to 300 and 20 gives 20 to 2000, so a weary kind
        // still comes first now and then.
        order.emplace(weariness * Between(1, 100), kind);
    }
    for (const auto& [rank, kind] : order) {
        // Up to four draws, since some slots of a list may be scrolled out of sight while others
        // can be reached.
        for (size_t attempt = 0; attempt < std::min<size_t>(kinds[kind].size(), 4); attempt++) {
            // The first slots are those that hold something.
            const int last = int(kinds[kind].size()) - 1;
            // Of 40 slots, half the draws take any one and the other half one of the first six.
            const SceneObject& widget = *kinds[kind][size_t(Between(0, Chance(50) ? last : std::min(last, 5)))];
            if (!CanBeReached(widget)) continue;
            // Counted only when it is really aimed at, so a covered widget keeps its good rank for
            // later.
            _tries[kind]++;
            Tell("aims at " + widget.ParentObject()->Name() + "/" + widget.Name());
            return MiddleOf(widget);
        }
    }
    return AnyPoint();
}

// Ordinary words stand beside numbers just outside 32 and 64 bits, pieces of paths, format and
// markup signs, several scripts, and at last bytes that aren't valid UTF-8.
std::string Monkey::AnyText() {
    static const std::string texts[] = {"a",
                                        "st",
                                        "wood",
                                        "Honey Hills",
                                        " ",
                                        "   x ",
                                        "0",
                                        "-1",
                                        "7",
                                        "2147483648",
                                        "-9223372036854775809",
                                        "1e99",
                                        "nan",
                                        "..",
                                        "../../x",
                                        "a/b\\c",
                                        "$1",
                                        "x$",
                                        "{0}{",
                                        "%s%n",
                                        "<b>",
                                        "<color=#f00>x",
                                        "<size=9999>x",
                                        "\"'`",
                                        "a\tb\nc",
                                        "Привет",
                                        "世界",
                                        "مرحبا",
                                        "🐷🐷",
                                        "e\u0301\u0301",
                                        "\u200b",
                                        "İß",
                                        "\xff\xc3"};
    std::string text = OneOf(texts);
    // Three to nine doublings repeat the text 8 to 512 times, so "wood" can grow to 2048 letters.
    if (Chance(15))
        for (int doublings = Between(3, 9); doublings > 0; doublings--) text += text;
    return text;
}

std::string Monkey::AnyCommand() {
    // # is a number, @ a place, & a block.
    static const std::string forms[] = {
        "/weather rain #",     "/weather snow", "/weather lightning #", "/weather clear",
        "/time set night",     "/time set #",   "/time add #",          "/me",
        "/difficulty hard",    "/difficulty #", "/enchant sharpness #", "/enchant unbreaking",
        "/setblock @ &",       "/setblock @ &", "/fill @ @ &",          "/fill @ @ & hollow",
        "/fill @ @ & destroy", "/help",         "/help fill",           "/"};
    static const std::string numbers[] = {"0", "1", "3", "-1", "100", "13000", "2147483647", "-2147483648", "1.5", "x"};
    static const std::string blocks[] = {"air",          "stone",  "sand", "tnt",    "chest",  "flowing_water",
                                         "flowing_lava", "fire",   "bed",  "piston", "portal", "torch",
                                         "furnace",      "hopper", "rail", "apple"};
    // Fills in a form letter by letter: "/setblock @ &" may become "/setblock ~1 ~-2 ~0 stone".
    std::string line;
    for (char letter : OneOf(forms)) {
        if (letter == '#') {
            line += OneOf(numbers);
        } else if (letter == '&') {
            // Numbers reach up to 260, whether or not a block has them.
            line += Chance(70) ? OneOf(blocks) : std::to_string(Between(0, 260));
        } else if (letter == '@') {
            // Three coordinates; the first has no gap because the form already has a space there.
            // About 91 in 100 places have all three near the player (0.97 cubed).
            for (const char* gap : {"", " ", " "})
                line += gap + (Chance(97) ? "~" + std::to_string(Between(-3, 3)) : OneOf(numbers));
        } else {
            line += letter;
        }
    }
    return Chance(10) ? line + " " + AnyText() : line;
}

// --- Hands

void Monkey::Click(Vector2 point, int frames) {
    // With 0 frames, press and release both come before the next frame. The last frame lets the
    // release be taken in before another move begins.
    Input::MoveMouse(point);
    Input::PressMouse();
    Frames(frames);
    Input::ReleaseMouse();
    Frames(1);
}

void Monkey::Drag(Vector2 from, Vector2 to) {
    Tell("drags");
    Input::MoveMouse(from);
    Input::PressMouse();
    // One drag in five rests for 12 frames, 0.6 s, before it moves, so it begins as a long press.
    Frames(Chance(20) ? 12 : 1);
    for (int step = 1, steps = Between(1, 6); step <= steps; step++) {
        // The last step lands exactly on the target: four steps stand at 25, 50, 75 and 100
        // percent.
        Input::MoveMouse(from + (to - from) * (float(step) / float(steps)));
        Frames(1);
    }
    Input::ReleaseMouse();
    Frames(1);
}

void Monkey::Press(int key) {
    Tell("presses key " + std::to_string(key));
    Input::PressKey(key);
    Frames(1);
    Input::ReleaseKey(key);
    Frames(1);
}

void Monkey::Write(const std::string& text) {
    // Cut short for the log, as AnyText can return thousands of letters.
    Tell("types " + text.substr(0, 60));
    Input::Type(text);
    Frames(1);
}

// --- Moves

void Monkey::TapWidget() {
    Click(PointOfAWidget());
    Frames(Between(0, 4));
}

void Monkey::TapWidgetTwice() {
    // Chosen once, so the second tap hits whatever the first one has brought to that point.
    const Vector2 point = PointOfAWidget();
    Tell("taps twice");
    Click(point, 0);
    Click(point, 0);
}

void Monkey::TapTwoWidgetsAtOnce() {
    Tell("uses two fingers");
    // No frame passes between the two, so both fingers come down together. They may land on the
    // same widget.
    for (int finger : {0, 1}) Input::PutFinger(finger, PointOfAWidget());
    Frames(Between(1, 3));
    Input::LiftFinger(0);
    Frames(Between(0, 2));
    Input::LiftFinger(1);
    Frames(1);
}

void Monkey::EscapeWhilePressing() {
    Input::MoveMouse(PointOfAWidget());
    Tell("escapes while pressing");
    Input::PressMouse();
    Frames(Between(1, 12));
    // The button is still down here, and is released only after the panel under it may have
    // closed.
    Input::PressKey(Key::Escape);
    Frames(Between(0, 2));
    Input::ReleaseMouse();
    Frames(1);
    Input::ReleaseKey(Key::Escape);
}

void Monkey::HoldWidget() {
    const Vector2 point = PointOfAWidget();
    Tell("holds");
    Click(point, Between(8, 40));
}

void Monkey::DragWidget() {
    const Vector2 from = PointOfAWidget();
    // The second choice reaches from -10 to 110 percent of the screen, so some drags end outside
    // it.
    Drag(from, Chance(50) ? PointOfAWidget() : AnyPoint() * 1.2f - ScreenSize() * 0.1f);
}

void Monkey::TapAnywhere() {
    Tell("taps");
    // The middle is where the player looks in a world, so those taps act on what is in front.
    Click(Chance(40) ? ScreenSize() / 2 : AnyPoint());
    Frames(Between(0, 4));
}

void Monkey::HoldAnywhere() {
    Tell("holds");
    Click(Chance(40) ? ScreenSize() / 2 : AnyPoint(), Between(8, 50));
}

void Monkey::DragAnywhere() {
    const Vector2 from = AnyPoint();
    // Goes half the way to another point, and so stays on the screen.
    Drag(from, from + (AnyPoint() - from) * 0.5f);
}

void Monkey::Scroll() {
    Tell("scrolls");
    Input::MoveMouse(AnyPoint());
    // Leans to negative turns, so that repeated scrolling gets somewhere instead of cancelling
    // out.
    Input::TurnWheel(float(Between(-20, 12)));
    Frames(2);
}

void Monkey::Type() {
    const bool commands = ActiveType() == PanelType::ConsolePanel;
    Write(commands && Chance(85) ? AnyCommand() : AnyText());
    if (Chance(commands ? 90 : 40)) Press(Key::Return);
}

void Monkey::PressAnyKey() {
    constexpr int keys[] = {Key::Backspace, Key::Tab,  Key::Return, Key::Space, Key::Space,     Key::Delete, Key::Up,
                            Key::Left,      Key::Home, Key::End,    Key::F1,    Key::LeftShift, 'w',         'z'};
    // The range stops at y because z must come in pairs, which the loop below sees to only when it
    // is drawn from the list.
    const int key = Chance(70) ? OneOf(keys) : Between('a', 'y');
    // Z switches the keys off, and on again.
    for (int times = key == 'z' ? 2 : Between(1, 2); times > 0; times--) Press(key);
}

void Monkey::Escape() {
    Press(Key::Escape);
}

void Monkey::Walk() {
    Tell("walks");
    constexpr std::pair<int, int> keys[] = {{'w', 75}, {'a', 20},        {'d', 20},
                                            {'s', 10}, {Key::Space, 40}, {Key::LeftShift, 10}};
    for (auto [key, percent] : keys)
        if (Chance(percent)) Input::PressKey(key);
    Frames(Between(2, 40));
    // Taps while the keys are still down, to mix walking with clicks.
    if (IsRunning() && Chance(25)) Chance(50) ? TapWidget() : TapAnywhere();
    // Releases keys that were never pressed too, so none can stay down after the walk.
    for (auto [key, percent] : keys) Input::ReleaseKey(key);
    Frames(1);
}

void Monkey::Idle() {
    Tell("idles");
    Frames(Between(20, 120));
}

void Monkey::SwitchWindow() {
    Tell("looks at another window");
    // Focus goes before the pause and returns after it, so the frames between run paused and
    // without focus.
    Engine::SetFocused(false);
    Engine::SetPaused(true);
    Frames(Between(1, 5));
    Engine::SetPaused(false);
    Engine::SetFocused(true);
    Frames(1);
}

void Monkey::ResizeWindow() {
    // The new size stays for later moves. Listing 1280 x 720 twice brings it back in two of five
    // draws.
    constexpr std::pair<int, int> sizes[] = {{1280, 720}, {1280, 720}, {1024, 768}, {2340, 1080}, {640, 360}};
    const auto [width, height] = OneOf(sizes);
    Tell("makes the window " + std::to_string(width) + " wide");
    Engine::Graphics::Resize(width, height);
    Frames(1);
}

}  // namespace Vantor::Cubora
