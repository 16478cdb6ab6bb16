/*
 * Drives the interface with simulated fingers, mouse and keys on a 1920 by 1080 canvas and checks
 * what its parts do and report. The fixture builds the canvas, and its helpers place boxes or
 * stock widgets from the lower left corner, so the coordinates of a tap can be read off the
 * rectangles given to them. Input is queued first and takes effect in the next Step, which is why
 * the tests step before they look. Recorders and callbacks append to one shared list of strings,
 * and Take hands that list over and empties it, so an expectation covers just what happened since
 * the previous Take.
 */
#include "engine/core/Scenes.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

std::vector<std::string> calls;
std::vector<std::string> Take() {
    // The exchange leaves an empty list behind; a plain copy would let old events leak into the
    // next expectation.
    return std::exchange(calls, {});
}
using Calls = std::vector<std::string>;

// Notes every event under its object's name.
struct PointerRecorder : Component,
                         IPointerEnterHandler,
                         IPointerExitHandler,
                         IPointerDownHandler,
                         IPointerUpHandler,
                         IPointerClickHandler,
                         IBeginDragHandler,
                         IEndDragHandler {
    void Note(const char* what) { calls.push_back(GetObject().Name() + " " + what); }
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerExit(PointerEvent&) override { Note("exit"); }
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    void OnPointerClick(PointerEvent&) override { Note("click"); }
    void OnBeginDrag(PointerEvent&) override { Note("begin drag"); }
    void OnEndDrag(PointerEvent&) override { Note("end drag"); }
};

// A screen whose pixels are the canvas's units.
class Ui : public EngineTest {
protected:
    Ui() : EngineTest({.width = 1920, .height = 1080}) {
        // The list is global and outlives a test, so events that the last test left untaken must
        // go first.
        calls.clear();
        canvas = SceneObject::CreateRect("Canvas")->AddComponent<Canvas>();
        canvas->AddComponent<GraphicRaycaster>();
    }
    // From the canvas's lower left corner.
    SceneObject* Box(const std::string& name, Rect area, Transform* parent = nullptr, bool visible = true) {
        // With anchors and pivot all at the parent's lower left corner, the anchored position is
        // the box's own lower left corner and the size delta is its size. Without a parent it
        // hangs on the canvas, where a later box lies above earlier ones. An invisible box gets no
        // Image and so offers the pointer nothing to hit.
        SceneObject* object = SceneObject::CreateRect(name, parent ? parent : &canvas->GetTransform());
        RectTransform& rect = *object->GetRectTransform();
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition({area.x, area.y});
        rect.SetSizeDelta(area.Size());
        if (visible) object->AddComponent<Image>();
        return object;
    }
    static void Tap(Vector2 position, int finger = 0) {
        Input::PutFinger(finger, position);
        // The finger needs a frame of its own before it lifts, so that down and up are handled in
        // separate frames.
        Step(0.02f);
        Input::LiftFinger(finger);
        Step(0.02f);
    }
    // Moves in steps, as real fingers do.
    static void Drag(Vector2 from, Vector2 to, int finger = 0) {
        Input::PutFinger(finger, from);
        Step(0.02f);
        for (int i = 1; i <= 5; i++) {
            // Five equal parts, the last one exactly at the target: from y 150 to 400 the finger
            // stops at 200, 250, 300, 350 and 400.
            Input::MoveFinger(finger, Engine::Lerp(from, to, static_cast<float>(i) / 5));
            Step(0.02f);
        }
        Input::LiftFinger(finger);
        Step(0.02f);
    }
    Ref<SceneObject> Widget(const std::string& name, Rect area) {
        auto source = Assets::Load<SceneObject>("UI/Widgets/" + name);
        EXPECT_TRUE(source) << name;
        auto widget = Instantiate(*source, &canvas->GetTransform());
        RectTransform& rect = *widget->GetRectTransform();
        // The template brings its own anchors; resetting them makes the area mean the same as it
        // does for Box.
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition({area.x, area.y});
        rect.SetSizeDelta(area.Size());
        return widget;
    }
    Ref<Canvas> canvas;
};

}  // namespace

TEST_F(Ui, RectanglesFollowAnchorsAndMargins) {
    EXPECT_EQ(canvas->GetRectTransform()->Size(), Vector2(1920, 1080));
    auto source = Assets::ParseTemplate(
        R"({"components": [{"type": "RectTransform", "anchors": "Stretch", "margins": [10, 20, 30, 40]}],
        "children": [{"name": "corner", "components": [{"type": "RectTransform", "anchors": "TopRight", "position": [-5, -6], "size": [50, 60]}]}]})",
        "t");
    auto object = Instantiate(*source, &canvas->GetTransform());
    RectTransform& rect = *object->GetRectTransform();
    // The margins run left, bottom, right, top: 10 and 30 come off the width, 20 and 40 off the
    // height, which leaves 1880 by 1020. The upper offsets are negative because they count inwards
    // from the canvas's upper right corner.
    EXPECT_EQ(rect.Size(), Vector2(1920 - 40, 1080 - 60));
    EXPECT_EQ(rect.OffsetMin(), Vector2(10, 20));
    EXPECT_EQ(rect.OffsetMax(), Vector2(-30, -40));
    auto* corner = rect.Child(0)->GetObject().GetRectTransform();
    // Corner 2 is the upper right one. The parent's lies at (1890, 1040), and the child's position
    // of (-5, -6) from there gives (1885, 1034).
    EXPECT_EQ(corner->WorldCorners()[2], Vector3(1920 - 30 - 5, 1080 - 40 - 6));

    // Only the right margin grows, from 30 to 130, so the width becomes 1920 - 10 - 130 = 1780.
    rect.SetOffsetMax({-130, -40});
    EXPECT_EQ(rect.Width(), 1780);
    EXPECT_EQ(corner->WorldCorners()[2].x, 1920 - 130 - 5) << "what hangs on it follows";
    Vector3 place = corner->Position();
    // The new parent is larger than the old one, so the anchored position has to be worked out
    // anew for the place in the world to stay the same.
    corner->SetParent(&canvas->GetTransform());
    EXPECT_EQ(corner->Position(), place);
    corner->SetSize({70, 60});
    EXPECT_EQ(corner->WorldCorners()[2], place) << "grows about its pivot";
}

TEST_F(Ui, PicksUpWhatIsDestroyedMeanwhile) {
    // Handlers destroy what they stand on, and the page below; nothing may be touched afterwards.
    SceneObject* page = Box("page", {0, 0, 500, 500});
    // The page is the button's parent, so the click destroys the button while its own event is
    // still being raised. The pointer is captured by value because the handler runs later, within
    // Tap.
    Box("button", {0, 0, 100, 100}, &page->GetTransform())->AddComponent<Button>()->clicked.Add([=] {
        DestroyNow(page);
    });
    // Made after the page, this box would lie above it and take the tap; as first sibling it lies
    // below. Once the page is gone it is the single hit left at that point.
    Box("below", {0, 0, 100, 100})->GetTransform().SetAsFirstSibling();
    Tap({50, 50});
    EXPECT_EQ(Pointer::HitsAt({50, 50}).size(), 1u);
    // One more frame, in which anything still held from the destroyed page would be used.
    Step(0.02f);
}

TEST_F(Ui, LayoutIsRightInsideTheCall) {
    SceneObject* panel = Box("panel", {0, 0, 500, 600}, nullptr, false);
    // The grid is filled while the panel is off, so switching it on must lay everything out at
    // once. No Step follows in this test: each expectation reads the result straight after the
    // call that changed it.
    panel->SetActive(false);
    auto grid = panel->AddComponent<GridLayout>();
    grid->SetCellSize({100, 50});
    grid->SetSpacing({20, 10});
    for (int i = 0; i < 5; i++) Box("cell", {}, &panel->GetTransform());
    panel->SetActive(true);
    auto* last = panel->GetTransform().Child(4)->GetObject().GetRectTransform();
    // Four cells take 4 * 100 + 3 * 20 = 460 of the 500 units, and a fifth would need 580. It
    // starts the second row, whose top is at -60, and the position is that of its lower left
    // corner, hence -110.
    EXPECT_EQ(last->AnchoredPosition(), Vector2(0, -110)) << "four fit into a row";
    panel->GetTransform().Child(0)->GetObject().SetActive(false);
    // Now it is the fourth in the first row: 3 * (100 + 20) = 360.
    EXPECT_EQ(last->AnchoredPosition(), Vector2(360, -50)) << "inactive ones take no room";
    // Destroy, unlike DestroyNow, only marks the object for removal, yet the grid must leave it
    // out already. The last cell moves to third place, 2 * 120 = 240.
    Destroy(&panel->GetTransform().Child(1)->GetObject());
    EXPECT_EQ(last->AnchoredPosition(), Vector2(240, -50)) << "nor do those that are about to go";
    grid->SetColumnCount(1);
    // Three cells still count, so the last one stands in the third row: 2 * 60 down to its top and
    // 50 more to its lower edge.
    EXPECT_EQ(last->AnchoredPosition(), Vector2(0, -170));
}

TEST_F(Ui, ColumnsFitTheirTexts) {
    SceneObject* column = Box("column", {0, 0, 400, 10}, nullptr, false);
    column->AddComponent<ColumnLayout>()->SetSpacing(10);
    column->AddComponent<SizeFitter>();
    RectTransform& rect = *column->GetRectTransform();
    // The fitter replaces the given height of 10 by that of the content, which is nothing so far.
    EXPECT_EQ(rect.Height(), 0);
    auto text = SceneObject::CreateRect("text", &rect)->AddComponent<Text>();
    text->SetText("one line");
    // With a single child no spacing is added, so the column's height is that of one line of text.
    float line = rect.Height();
    EXPECT_GT(line, 30);
    text->SetText("so many words that they can't all stand on a single line");
    // Two lines need not be exactly twice as high as one, hence the allowance of 2.
    EXPECT_GE(rect.Height(), 2 * line - 2);
    SceneObject* box = Box("box", {0, 0, 10, 90}, &rect);
    // The spacing of 10 counts once, between the two children. The box keeps its height of 90,
    // while its width of 10 gives way to the column's.
    EXPECT_EQ(rect.Height(), text->GetRectTransform()->Height() + 10 + 90);
    EXPECT_EQ(box->GetRectTransform()->Width(), 400) << "fills the column";
    rect.SetSizeDelta({1500, 0});
    EXPECT_NEAR(text->GetRectTransform()->Height(), line, 1) << "wider, it needs a single line again";
}

TEST_F(Ui, RowsFollowAGroupThatShrinksAndGrows) {
    auto row = Instantiate(*Assets::ParseTemplate(R"({"components": [
        {"type": "RectTransform"}, {"type": "RowLayout", "controlWidth": false, "controlHeight": false}],
        "children": [
        {"name": "Group", "components": [{"type": "RectTransform"},
            {"type": "RowLayout", "controlWidth": false, "controlHeight": false},
            {"type": "SizeFitter", "width": true, "height": false}],
            "children": [{"name": "A", "components": [{"type": "RectTransform", "size": [100, 100]}]},
                         {"name": "B", "components": [{"type": "RectTransform", "size": [100, 100]}]}]},
        {"name": "Last", "components": [{"type": "RectTransform", "size": [100, 100]}]}]})",
                                                  "Row"),
                           &canvas->GetTransform());
    auto& group = dynamic_cast<RectTransform&>(*row->GetTransform().Child(0));
    auto& last = dynamic_cast<RectTransform&>(*row->GetTransform().Child(1));
    // Starting whole, then shrinking and growing again, covers both directions. The outer row must
    // hear of the group's new width within SetActive, since no frame passes before the checks.
    for (bool whole : {true, false, true}) {
        group.Child(1)->GetObject().SetActive(whole);
        // Positions are those of the middles: a group 200 wide has its middle at 100, one 100 wide
        // at 50. The last box begins where the group ends, so its middle is at 200 + 50 or 100 +
        // 50.
        EXPECT_EQ(group.AnchoredPosition().x, whole ? 100 : 50);
        EXPECT_EQ(last.AnchoredPosition().x, whole ? 250 : 150);
    }
}

TEST_F(Ui, PointerEventsComeInOrder) {
    Box("button", {100, 100, 200, 100})->AddComponent<PointerRecorder>();
    Tap({150, 150});
    // Exit comes after the click because a lifted finger no longer points at anything.
    EXPECT_EQ(Take(), (Calls{"button enter", "button down", "button up", "button click", "button exit"}));
    // The button ends at y 200, so the finger is outside when it lifts. Up still goes to the
    // object that got the down, but there is no click.
    Drag({150, 150}, {150, 400});
    EXPECT_EQ(Take(), (Calls{"button enter", "button down", "button exit", "button up"})) << "sliding off is no click";

    // A quick tap within one frame loses nothing.
    Input::PutFinger(0, {150, 150});
    Input::LiftFinger(0);
    Step(0.02f);
    EXPECT_EQ(Take().size(), 5u);

    // Two fingers know nothing of each other.
    Box("other", {500, 100, 200, 100})->AddComponent<PointerRecorder>();
    Input::PutFinger(0, {150, 150});
    Input::PutFinger(1, {550, 150});
    Step(0.02f);
    // Drops the enter and down events of both fingers, so that what follows shows the lifts alone.
    Take();
    Input::LiftFinger(0);
    Step(0.02f);
    EXPECT_EQ(Take(), (Calls{"button up", "button click", "button exit"}));
    Input::LiftFinger(1);
    Step(0.02f);
    EXPECT_EQ(Take(), (Calls{"other up", "other click", "other exit"}));
}

TEST_F(Ui, EventsGoToTheNearestHandlerUpwards) {
    SceneObject* row = Box("row", {0, 0, 400, 100});
    row->AddComponent<PointerRecorder>();
    SceneObject* icon = Box("icon", {0, 0, 100, 100}, &row->GetTransform());
    Tap({50, 50});
    // The icon has no handler of its own, so its parent gets the events, under the parent's name.
    EXPECT_EQ(Take(), (Calls{"row enter", "row down", "row up", "row click", "row exit"}));
    // The cover has an image but no handler. It still blocks the row, because the search for a
    // handler goes up from the topmost hit and not on to what lies beneath it.
    Box("cover", {0, 0, 400, 100});
    Tap({50, 50});
    EXPECT_EQ(Take(), Calls{}) << "what lies on top takes it";
    // Child 1 of the canvas is the cover: the row is child 0, and the icon hangs on the row. Once
    // its image lets the pointer through, the icon is hit again and its new recorder is nearer
    // than the row's.
    canvas->GetTransform().Child(1)->GetObject().GetComponent<Image>()->SetCatchesPointer(false);
    icon->AddComponent<PointerRecorder>();
    Tap({50, 50});
    EXPECT_EQ(Take().front(), "icon enter");
}

TEST_F(Ui, ScrollViewsTakeDragsOver) {
    auto widget = Widget("ScrollView", {0, 0, 440, 300});
    auto view = widget->GetComponent<ScrollView>();
    for (int i = 0; i < 10; i++) {
        SceneObject* row = Box("row" + std::to_string(i), {0, 0, 10, 100}, &view->Content());
        row->AddComponent<PointerRecorder>();
    }
    Step(0.02f);
    std::vector<float> positions;
    view->valueChanged.Add([&](Vector2 position) { positions.push_back(position.y); });
    // Vertical position 1 is the top of the content and 0 its end.
    EXPECT_EQ(view->VerticalPosition(), 1);
    Drag({100, 50}, {100, 250});
    // The view is 300 high and each row 100, so y 50 lies in the third row. The row hears that a
    // drag begins and ends, but gets no click, as the finger was scrolling.
    EXPECT_EQ(Take(), (Calls{"row2 enter", "row2 down", "row2 begin drag", "row2 exit", "row2 up", "row2 end drag"}));
    EXPECT_LT(view->VerticalPosition(), 0.9f);
    EXPECT_FALSE(positions.empty());
    EXPECT_GT(view->Velocity().y, 0) << "it coasts on";
    // Without this the view would coast on through the next Step and the position would change.
    view->Stop();
    float stopped = view->VerticalPosition();
    Step(0.1f);
    EXPECT_EQ(view->VerticalPosition(), stopped);
    view->SetVerticalPosition(0);
    // At the end of the list the content's lower edge meets the view's lower edge, which lies at y
    // 0.
    EXPECT_NEAR(view->Content().WorldCorners()[0].y, 0, 0.01f);
    // The view is at its end already, so pulling upwards takes it beyond. The 60 frames give it
    // 1.2 seconds to come back.
    Drag({100, 50}, {100, 280});
    for (int i = 0; i < 60; i++) Step(0.02f);
    EXPECT_NEAR(view->VerticalPosition(), 0, 0.001f) << "it springs back to its end";
}

TEST_F(Ui, FingersKnowWhetherTheInterfaceLiesBelow) {
    SceneObject* panel = Box("panel", {0, 0, 300, 300});
    panel->AddComponent<Button>()->clicked.Add([=] { panel->SetActive(false); });
    // Notes each event together with whether the interface lies under that finger at the time of
    // the call. Resting and moving are kept as numbers instead, since they come with many frames
    // and would flood the list.
    struct Listener : Subscriber {
        void Down(int finger, Vector2) { Note("down", finger); }
        void Up(int finger, Vector2, float held) { Note(held > 0.25f ? "up late" : "up", finger); }
        void Rest(int finger, Vector2, float rested) { rest = rested; }
        void Begin(int finger, Vector2, Vector2) { Note("begin", finger); }
        void Move(int finger, Vector2, Vector2 delta) { moved += delta; }
        void End(int finger, Vector2) { Note("end", finger); }
        void Note(const std::string& what, int finger) {
            calls.push_back(what + (Pointer::IsOverUI(finger) ? " over" : " free"));
        }
        float rest = 0;
        Vector2 moved;
    } listener;
    Fingers::Down().Add(&listener, &Listener::Down);
    Fingers::Up().Add(&listener, &Listener::Up);
    Fingers::Stationary().Add(&listener, &Listener::Rest);
    Fingers::DragBegin().Add(&listener, &Listener::Begin);
    Fingers::DragMove().Add(&listener, &Listener::Move);
    Fingers::DragEnd().Add(&listener, &Listener::End);
    Tap({100, 100});
    // Down and up must agree on what lay below, or a game that listens to fingers would take the
    // end of a button press for a tap into the world.
    EXPECT_EQ(Take(), (Calls{"down over", "up over"})) << "though the click has closed the panel";
    Fingers::RaiseDown(0, {100, 100});
    // The panel is closed by now, so the same spot is free. The answer must come from the position
    // passed in and not from what was remembered of the earlier tap.
    EXPECT_EQ(Take(), Calls{"down free"}) << "judged where code puts the finger";

    Input::MoveMouse({500, 500});
    Input::PressMouse();
    for (int i = 0; i < 20; i++) Step(0.02f);
    // Twenty frames of 0.02 seconds pass, but the one that brings the press does not count as
    // rest: 19 * 0.02 = 0.38.
    EXPECT_NEAR(listener.rest, 0.38f, 0.001f);
    // Two moves within one frame, 20 and then 40 pixels; the listener must get the sum of both.
    Input::MoveMouse({520, 500});
    Input::MoveMouse({560, 500});
    Step(0.02f);
    EXPECT_EQ(listener.moved, Vector2(60, 0)) << "no part of the way is lost";
    Input::ReleaseMouse();
    Step(0.02f);
    // The button was held for more than 0.4 seconds, hence the late up, and the end of the drag
    // follows the up.
    EXPECT_EQ(Take(), (Calls{"down free", "begin free", "up late free", "end free"})) << "the mouse is finger 0";

    Input::PressMouse();
    // A single frame here is longer than the 0.25 seconds that Note takes for late, so the time
    // held must not simply include the whole of it.
    Step(0.3f);
    Input::ReleaseMouse();
    Step(0.3f);
    EXPECT_EQ(Take(), (Calls{"down free", "up free"})) << "a tap is one however long the frames take";
}

TEST_F(Ui, AFingerThatCreepsDoesNotRest) {
    // At 20 pixels a second the mouse moves 0.2, 1 or 4 pixels in a frame. The smallest of these
    // steps could pass for standing still if each frame were judged alone, so movement has to add
    // up over frames.
    for (float frame : {0.01f, 0.05f, 0.2f}) {
        float longest = 0;
        Subscriber listener;
        Fingers::Stationary().Add(&listener, [&](int, Vector2, float rested) { longest = std::max(longest, rested); });
        constexpr float Speed = 20;  // pixels a second
        Vector2 mouse{500, 500};
        Input::MoveMouse(mouse);
        Input::PressMouse();
        for (float passed = 0; passed < 2; passed += frame) {
            Input::MoveMouse(mouse += {Speed * frame, 0});
            Step(frame);
        }
        EXPECT_LT(longest, 0.25f) << "with frames of " << frame << " seconds";
        // Now the mouse stays where it is for a full second, and the time at rest must start to
        // count.
        Step(1);
        EXPECT_GE(longest, 1) << "now it does";
        Input::ReleaseMouse();
        Step(frame);
    }
}

TEST_F(Ui, TogglesOfAGroupSwitchTheOldOneOffFirst) {
    auto group = Box("group", {})->AddComponent<ToggleGroup>();
    Ref<Toggle> toggles[2];
    for (int i = 0; i < 2; i++) {
        toggles[i] = Box("toggle", {i * 100.0f, 200, 100, 100})->AddComponent<Toggle>();
        toggles[i]->SetGroup(group.Get());
        // Copies the index, since the loop variable is gone by the time the handler runs.
        toggles[i]->valueChanged.Add([=](bool on) { calls.push_back(std::to_string(i) + (on ? " on" : " off")); });
    }
    EXPECT_FALSE(group->AnyOn());
    Tap({50, 250});
    Tap({150, 250});
    // Listeners never see two toggles on at once: the old one reports off before the new one
    // reports on.
    EXPECT_EQ(Take(), (Calls{"0 on", "0 off", "1 on"}));
    Tap({150, 250});
    EXPECT_EQ(Take(), Calls{}) << "a click never leaves the group empty";
    toggles[1]->SetOn(true);
    EXPECT_EQ(Take(), Calls{}) << "no event without a change";
    // Code may empty the group, which a click may not.
    toggles[1]->SetOn(false);
    toggles[1]->SetOn(true);
    // Raises nothing, neither for this toggle nor for the other one that it displaces, yet the
    // group's active toggle changes.
    toggles[0]->SetOnSilently(true);
    EXPECT_EQ(Take(), (Calls{"1 off", "1 on"}));
    EXPECT_EQ(group->ActiveToggle(), toggles[0].Get());
}

TEST_F(Ui, SlidersTellChangesOnly) {
    auto slider = Widget("Slider", {0, 0, 468, 80})->GetComponent<Slider>();
    std::vector<float> values;
    slider->valueChanged.Add([&](float value) { values.push_back(value); });
    slider->SetMaxValue(10);
    slider->SetWholeNumbers(true);
    slider->SetValue(3.4f);
    slider->SetValue(3);
    slider->SetValue(99);
    // 3.4 is rounded to 3, setting 3 again changes nothing, and 99 is cut to the maximum of 10.
    EXPECT_EQ(values, (std::vector<float>{3, 10}));
    values.clear();
    Drag({34 + 200, 40}, {34 + 120, 40});
    // From x 34 on, 40 units stand for one step of the value, so the drag goes from 5 to 3. Its
    // stops at 184, 168, 152, 136 and 120 give 4.6, 4.2, 3.8, 3.4 and 3, rounded 5, 4, 4, 3, 3,
    // and repeated values raise no event.
    EXPECT_EQ(values, (std::vector<float>{5, 4, 3}));
    slider->SetInteractable(false);
    Tap({400, 40});
    EXPECT_EQ(slider->Value(), 3);

    auto toggle = Widget("Switch", {0, 200, 132, 68})->GetComponent<Slider>();
    // Both taps hit the same spot near the left end. An ordinary slider would take its value from
    // there, while the switch goes to its other state each time.
    Tap({20, 230});
    EXPECT_EQ(toggle->Value(), 1) << "a switch changes wherever it is touched";
    Tap({20, 230});
    EXPECT_EQ(toggle->Value(), 0);
}

TEST_F(Ui, TextFieldsTellChangesAndTheirEnd) {
    auto field = Widget("TextField", {0, 0, 500, 92})->GetComponent<TextField>();
    auto button = Box("button", {600, 0, 100, 100})->AddComponent<Button>();
    field->valueChanged.Add([](const std::string& text) { calls.push_back("text " + text); });
    field->endEdit.Add([](const std::string& text) { calls.push_back("end " + text); });
    field->submitted.Add([] { calls.push_back("Enter"); });
    button->clicked.Add([] { calls.push_back("click"); });

    Input::Type("lost");
    Step(0.02f);
    EXPECT_EQ(Take(), Calls{}) << "nobody has the keyboard";
    Tap({100, 40});
    Input::Type("ab");
    Input::PressKey(Key::Backspace);
    Step(0.02f);
    // Typing two letters raises one event, and the Backspace in the same frame raises its own.
    EXPECT_EQ(Take(), (Calls{"text ab", "text a"}));
    Tap({650, 50});
    EXPECT_EQ(Take(), (Calls{"end a", "click"})) << "it ends before the click that took the keyboard";

    field->Activate();
    bool isPlain = true;
    // A filter returns the character to insert, another in its place, or zero to drop it. They run
    // one after the other on each character. This one reads the flag by reference, so the test can
    // let surrogates pass later on.
    field->AddFilter([&](const std::string&, int, char32_t c) { return isPlain && IsSurrogate(c) ? U'\0' : c; });
    field->AddFilter([](const std::string&, int, char32_t c) { return c == U'x' ? U'y' : c; });
    Input::Type("x😀é");
    Input::PressKey(Key::Return);
    Step(0.02f);
    // The emoji is dropped and the x becomes a y, added to the a from before. Enter ends the edit
    // first and then submits.
    EXPECT_EQ(Take(), (Calls{"text ayé", "end ayé", "Enter"}));
    EXPECT_FALSE(field->Focused());
    isPlain = false;
    field->SetText("ayé");
    field->SetText("");
    // Setting the text it already has raises nothing, so the single event is that of the empty
    // text.
    EXPECT_EQ(Take(), Calls{"text "}) << "code raises it, too";
    field->SetCharacterLimit(3);
    field->Activate();
    Input::Type("a😀b");
    Step(0.02f);
    // The emoji takes two of the three places, so the b no longer fits.
    EXPECT_EQ(field->GetText(), "a😀");
    Input::PressKey(Key::Backspace);
    Step(0.02f);
    // Backspace removes both halves of the emoji; taking just one would leave a broken character.
    EXPECT_EQ(field->GetText(), "a") << "whole characters go";

    field->Activate();
    for (int key : {Key::LeftControl, int('a')}) Input::PressKey(key);
    // Both keys are up again before the frame runs. Control and A must still select everything, so
    // that the typed word replaces the old text instead of being added to it.
    for (int key : {int('a'), Key::LeftControl}) Input::ReleaseKey(key);
    Input::Type("new");
    Step(0.02f);
    EXPECT_EQ(field->GetText(), "new") << "a key counts with those held when it went down, however quick";

    auto search = Widget("SearchField", {0, 200, 500, 92})->GetComponent<TextField>();
    for (const char* text : {"door", "bed"}) {
        Tap({100, 240});
        Input::Type(text);
        Step(0.02f);
        EXPECT_EQ(search->GetText(), text) << "a new search replaces the last one";
        // The tap on the button takes the keyboard away, so the next tap into the field begins a
        // new edit.
        Tap({650, 50});
    }
}

TEST_F(Ui, DropDownsTellTheChoice) {
    auto choice = Widget("DropDown", {0, 600, 400, 92})->GetComponent<DropDown>();
    choice->SetOptions({"one", "two", "three"});
    choice->valueChanged.Add([](int value) { calls.push_back(std::to_string(value)); });
    choice->SetValue(2);
    choice->SetValue(2);
    choice->SetValue(-1);
    // Setting 2 a second time raises nothing, and -1, which is no option's index, is accepted and
    // reported.
    EXPECT_EQ(Take(), (Calls{"2", "-1"}));
    Tap({100, 640});
    // Stops the test here if the list stayed closed, as the next tap aims at an option in it.
    ASSERT_TRUE(choice->Open());
    Step(0.02f);
    // This is y 454, below the field's lower edge at 600, where the open list shows its second
    // option, index 1.
    Tap({100, 600 - 6 - 16 - 84 - 40});
    EXPECT_EQ(Take(), Calls{"1"});
    EXPECT_FALSE(choice->Open());
    Tap({100, 640});
    Tap({1500, 100});
    EXPECT_FALSE(choice->Open()) << "a tap beside it closes it";
    EXPECT_EQ(Take(), Calls{});
}

TEST_F(Ui, JoysticksReachOneInEveryDirection) {
    auto stick = Widget("Joystick", {0, 0, 300, 300})->GetComponent<Joystick>();
    stick->touchStart.Add([] { calls.push_back("start"); });
    stick->touchEnd.Add([] { calls.push_back("end"); });
    Input::PutFinger(0, {150, 150});
    Step(0.02f);
    EXPECT_NEAR(stick->Vertical(), 0, 0.001f);
    Input::MoveFinger(0, {150, 198});
    Step(0.02f);
    // Moving 48 units up from the middle gives a half, so 96 units give the full 1. The next move
    // goes 750 to the right and is held at 1.
    EXPECT_NEAR(stick->Vertical(), 0.5f, 0.001f);
    Input::MoveFinger(0, {900, 150});
    Step(0.02f);
    EXPECT_NEAR(stick->Horizontal(), 1, 0.001f) << "the finger may leave it";
    Input::LiftFinger(0);
    Step(0.02f);
    EXPECT_EQ(stick->Horizontal(), 0);
    EXPECT_EQ(Take(), (Calls{"start", "end"}));
}

TEST_F(Ui, RecyclingListsMakeOnlyVisibleCells) {
    auto list = Widget("RecyclingList", {0, 0, 300, 260})->GetComponent<RecyclingList>();
    auto grid = list->Content().GetObject().GetComponent<GridLayout>();
    grid->SetCellSize({100, 100});
    grid->SetSpacing({10, 0});
    std::map<SceneObject*, int> shown;
    int bound = 0;
    list->cellBound.Add([&](SceneObject& cell, int index) {
        shown[&cell] = index;
        bound++;
    });
    // A cell must be given back with the index it was last bound to. The result is kept so that
    // the check can be removed again.
    auto checks = list->cellRecycled.Add([&](SceneObject& cell, int index) { EXPECT_EQ(shown[&cell], index); });
    SceneObject* sample = Box("sample", {});
    list->Initialize(6, *sample);
    list->SetTotalCount(1001);
    EXPECT_EQ(bound, 0) << "nothing before the first fill";
    list->Refill();
    // Two cells and their gap take 210 of the 300 units, and a third would need 320. The height of
    // 260 shows three rows at least in part, so entries 0 to 5 are bound.
    EXPECT_EQ(list->Columns(), 2);
    EXPECT_EQ(list->FirstVisible(), 0);
    EXPECT_EQ(list->LastVisible(), 5);
    EXPECT_EQ(bound, 6);

    list->SetVerticalPosition(0.5f);
    Step(0.02f);
    // The map is keyed by cell, so its size counts the distinct cells made so far, however many
    // entries they have shown.
    EXPECT_LE(shown.size(), 8u) << "the same cells show other entries";
    // 1001 entries in two columns make 501 rows, 50100 units high. Half of the 49840 that can be
    // scrolled is 24920, which is in row 249, and that begins with entry 498.
    EXPECT_NEAR(list->FirstVisible(), 498, 4);
    int first = list->FirstVisible(), before = bound;
    // Inserting at the front shifts the entries, while the map still holds the indices from
    // before, so the comparison must stop here.
    list->cellRecycled.Remove(checks);
    list->Insert(0, 2);
    EXPECT_EQ(list->FirstVisible(), first) << "the view keeps its place";
    // The same indices now stand for other entries, so the visible cells have to be bound again.
    EXPECT_GT(bound, before);

    list->RefillFromEnd();
    // 1001 entries and the two inserted make 1003, so the last index is 1002.
    EXPECT_EQ(list->LastVisible(), 1002);
    list->SetTotalCount(3);
    // The view stood at the far end, which no longer exists, so it must come back to the start.
    EXPECT_EQ(list->FirstVisible(), 0);
    EXPECT_EQ(list->VisibleCells().size(), 3u);
    list->SetTotalCount(1000);
    list->ScrollTo(500, 8000);
    // Entry 500 begins row 250, which is 25000 units down; these frames give the scrolling four
    // seconds.
    for (int i = 0; i < 200; i++) Step(0.02f);
    EXPECT_EQ(list->FirstVisible(), 500);
    list->Clear();
    EXPECT_TRUE(list->VisibleCells().empty());
}

TEST_F(Ui, NestedCanvasesAndGroupsSwitchTheirPart) {
    SceneObject* part = Box("part", {0, 0, 100, 100});
    part->AddComponent<PointerRecorder>();
    auto own = part->AddComponent<Canvas>();
    own->SetEnabled(false);
    Tap({50, 50});
    EXPECT_EQ(Take(), Calls{}) << "a canvas that is off gets no input";
    own->SetEnabled(true);
    // It comes after the part among the canvas's children and so covers it, even though the part
    // has a canvas of its own.
    Box("cover", {0, 0, 100, 100});
    Tap({50, 50});
    EXPECT_EQ(Take(), Calls{});
    own->SetOverridesSorting(true);
    own->SetSortingOrder(32767);
    Tap({50, 50});
    EXPECT_EQ(Take().size(), 5u) << "with its own order it lies above the cover";
    // The group takes the part out of the search for hits, so the tap ends at the cover, which has
    // no handler.
    part->AddComponent<CanvasGroup>()->SetCatchesPointer(false);
    Tap({50, 50});
    EXPECT_EQ(Take(), Calls{});
}
