/*
 * Tests single widgets without the screens around them. Most tests build a small object tree from
 * a JSON template, drive the widget through its own methods or let frames pass, and then look at
 * its state. Where the order of events matters, the handlers write into one shared list that is
 * compared as a whole at the end, so a missing, doubled or misplaced event fails alike.
 */
#include "engine/resources/Assets.h"
#include "engine/ui/RectTransform.h"
#include "network/webapi/IRESTApiRequest.h"
#include "support/GameTest.h"
#include "ui/spare/CanvasKeyboard.h"
#include "ui/spare/DialogWindows.h"
#include "ui/spare/FloatingView.h"
#include "ui/spare/ScrollHelpers.h"
#include "ui/spare/SpriteCreator.h"
#include "ui/widgets/AdvancedSlider.h"
#include "ui/widgets/EventProtector9K.h"
#include "ui/widgets/Selection.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/TutorialArrowIcon.h"

namespace Vantor::Cubora {

class Widgets : public GameTest {
protected:
    // Parses the template and puts an instance of it into the scene. The parse result is
    // dereferenced at once, so the JSON must be valid. In these templates "." refers to the object
    // that holds the component.
    static Engine::Ref<Engine::SceneObject> Build(const std::string& json) {
        return Engine::Instantiate(*Engine::Assets::ParseTemplate(json, "Sample"));
    }
    // Events in the order they came. It starts empty in each test, since gtest makes a new fixture
    // object every time.
    std::vector<std::string> heard;
};

TEST_F(Widgets, TheOldTabGoesBeforeTheNewOneComes) {
    auto tabs = Build(R"({"components": [{"type": "SelectableGroup"}], "name": "Group", "children": [
        {"name": "A", "components": [{"type": "Button"}, {"type": "BaseTab", "button": ".", "group": "Group"}]},
        {"name": "B", "components": [{"type": "Button"}, {"type": "BaseTab", "button": ".", "group": "Group"}]}]})")
                    ->GetComponentsInChildren<BaseTab>();
    for (const auto& tab : tabs) {
        // The tab is captured by value because the handler runs after the loop variable is gone.
        tab->Selected.Add([&, tab](ISelectable*) { heard.push_back("+" + tab->GetObject().Name()); });
        tab->Deselected.Add([&, tab](ISelectable*) { heard.push_back("-" + tab->GetObject().Name()); });
    }
    // The second press on A must stay silent, as A is selected already. The press on B then gives
    // "-A" before "+B".
    for (int pressed : {0, 0, 1}) tabs[pressed]->Button->clicked.Raise();
    EXPECT_EQ(heard, (std::vector<std::string>{"+A", "-A", "+B"}));
}

TEST_F(Widgets, AProtectedEventTakesEachSubscriberOnce) {
    EventProtector9K<int> event;
    int sum = 0;
    // An optional lets the test end the subscriber's life and make a new one in the same memory.
    std::optional<Engine::Subscriber> subscriber(std::in_place);
    auto subscribeAndRaise = [&](int factor) {
        event.Subscribe(&*subscriber, [&sum, factor](int value) { sum += factor * value; });
        event.RaiseEvent(1);
    };
    // The sum shows which handler ran: 1, then 1 again because the second subscription is ignored
    // while the first stands, then 100 after unsubscribing, then 1000, which makes 1102.
    subscribeAndRaise(1);
    subscribeAndRaise(10);
    event.Unsubscribe(&*subscriber);
    subscribeAndRaise(100);
    subscriber.emplace();  // another one at the same address
    // The old subscription must have ended with its subscriber. Recognised by address alone, the
    // new one would be taken for a duplicate and add 100 instead of 1000.
    subscribeAndRaise(1000);
    EXPECT_EQ(sum, 1102);
}

TEST_F(Widgets, AValidatingSliderTellsOddValuesOnce) {
    auto slider = Build(R"({"components": [{"type": "RectTransform"}, {"type": "AdvancedSlider", "max": 9},
        {"type": "AdvancedSliderHelper", "Handler": ".", "ShouldValidate": true}]})")
                      ->GetComponent<AdvancedSlider>();
    slider->OnAdvancedValueChanged.Add(
        [&](float value, bool onTheWay) { heard.push_back(std::to_string(int(value)) + (onTheWay ? "~" : "")); });
    // 2.7 is rounded to 3 and told with the mark for a value still on the way. 3.2 rounds to the
    // same 3 and is not told again, 6 is even and left out, and 7 is told as final.
    slider->SetAdvancedValue(2.7f, true);
    slider->SetAdvancedValue(3.2f, true);
    slider->SetAdvancedValue(6, false);
    slider->SetAdvancedValue(7, false);
    EXPECT_EQ(heard, (std::vector<std::string>{"3~", "7"}));
}

TEST_F(Widgets, ASpinnerSendsASlowRequestAgainUntilItIsDisposed) {
    // A request that never finishes and may be repeated. Clones share the counter through the
    // pointer, so the cancelling of any copy counts towards one total, and the counter must
    // outlive them all.
    struct SlowRequest : IRESTApiRequest {
        int* Cancelled;
        explicit SlowRequest(int* cancelled) : Cancelled(cancelled) {}
        bool Cached() const override { return false; }
        bool IsUnderWay() const override { return true; }
        bool IsAborted() const override { return false; }
        bool CanRepeat() const override { return true; }
        void Cancel() override { ++*Cancelled; }
        std::shared_ptr<IRESTApiRequest> Clone() const override { return std::make_shared<SlowRequest>(Cancelled); }
    };
    int cancelled = 0;
    auto spinner = Build(R"({"components": [{"type": "Spinner"}]})")->GetComponent<Spinner>();
    spinner->Init(std::make_shared<SlowRequest>(&cancelled), 15);
    spinner->StartRotateCor(5);
    // 85 steps of 0.1 come to 8.5, by which time two requests were cancelled and the spinner
    // stands still. After Dispose, another 5 must not add a third.
    Frames(85, 0.1f);
    EXPECT_EQ(cancelled, 2);
    EXPECT_FALSE(spinner->IsRotating());
    spinner->Dispose();
    Frames(50, 0.1f);
    EXPECT_EQ(cancelled, 2);
}

TEST_F(Widgets, ADialogWindowOffersOnlyItsLatestActions) {
    auto window =
        Build(R"({"components": [{"type": "RectTransform"}, {"type": "Text"}, {"type": "DialogWindow", "message": ".",
        "left": {"button": "L", "label": "L/Label"}, "right": {"button": "R", "label": "R/Label"}}], "children": [
        {"name": "L", "template": "UI/Widgets/Button"}, {"name": "R", "template": "UI/Widgets/Button"}]})")
            ->GetComponent<DialogWindow>();
    window->OnClick.Add([&](BaseDialogWindow*) { heard.push_back("click"); });
    window->OnClose.Add([&] { heard.push_back("closed"); });
    // These actions fail the test if they run, which shows that the next Init replaces both of
    // them.
    window->Init("?", {"Old", [] { FAIL(); }}, {"Old", [] { FAIL(); }});
    // An empty action for the left side hides its button.
    window->Init("?", {}, {"Yes", [&] { heard.push_back("yes"); }});
    EXPECT_FALSE(window->LeftButton().GetObject().ActiveSelf());
    window->RightButton().clicked.Raise();
    // Hiding twice must still give one "closed" in the list.
    window->Hide();
    window->Hide();
    EXPECT_EQ(heard, (std::vector<std::string>{"click", "yes", "closed"}));
}

TEST_F(Widgets, TheKeyboardTakesBackWholeCharacters) {
    auto keyboard =
        Build(
            R"({"components": [{"type": "RectTransform"}, {"type": "Text"}, {"type": "CanvasKeyboard", "inputObject": ["."]}]})")
            ->GetComponent<CanvasKeyboard>();
    // The first backspace meets an empty text and does nothing. The last one must remove both
    // UTF-8 bytes of "é"; taking one would leave a broken character behind "ab".
    for (const char* key : {"\b", "ab", "é", "\b"}) keyboard->SendKeyString(key);
    EXPECT_EQ(keyboard->Text(), "ab");
}

TEST_F(Widgets, TheTutorialsArrowStandsBesideItsTargetAndComesHome) {
    auto object = Build(
        R"({"components": [{"type": "RectTransform"}, {"type": "TutorialArrowIcon", "imagePartMain": "Main", "imagePartSecondary": "Tip", "animAmp": 0}],
        "children": [{"name": "Main", "components": [{"type": "RectTransform", "size": [10, 40]}, {"type": "Image"}]},
                     {"name": "Tip", "components": [{"type": "RectTransform", "size": [20, 10]}, {"type": "Image"}]}]})");
    // The part is looked up before the arrow is shown, since showing may give it another parent;
    // the last check wants it back under its own object.
    auto& main = *object->GetTransform().Find("Main")->GetRectTransform();
    auto arrow = object->GetComponent<TutorialArrowIcon>();
    // With animAmp at 0 the arrow doesn't swing, so its position can be compared exactly.
    arrow->ShowMove(*Engine::SceneObject::CreateRect("Target")->GetRectTransform(),
                    TutorialArrowIcon::ArrowCursorDir::TopDown);
    EXPECT_EQ(main.AnchoredPosition(), Engine::Vector2(0, 120));
    arrow->Hide();
    EXPECT_EQ(main.Parent(), &object->GetTransform());
}

TEST_F(Widgets, ALoaderThatDoesNotLoopKeepsItsLastPicture) {
    auto object = Build(
        R"({"components": [{"type": "RectTransform"}, {"type": "Canvas"}, {"type": "RawImage"}, {"type": "UnlockAnimation",
        "canvas": ".", "loadingImage": ".", "sprites": ["UI/Theme:Coin", "UI/Theme:Box"]}]})");
    auto image = object->GetComponent<Engine::RawImage>();
    object->GetComponent<UnlockAnimation>()->Show();
    const float first = image->UvRect().x;
    // The first sprite lasts seven frames and the eighth brings the second. After four more the
    // first must not have come back, as it might in a loop.
    Frames(7);
    EXPECT_EQ(image->UvRect().x, first);
    for (int frames : {1, 4}) {
        Frames(frames);
        EXPECT_NE(image->UvRect().x, first);
    }
}

TEST_F(Widgets, AListSnapsToAnEndThatItComesNear) {
    auto view =
        Build(
            R"({"components": [{"type": "RectTransform"}, {"type": "ScrollView", "content": "Content"}, {"type": "ScrollRectInertiaCorrection"}],
        "children": [{"name": "Content", "components": [{"type": "RectTransform", "size": [100, 1100]}]}]})")
            ->GetComponent<Engine::ScrollView>();
    // The middle stays where it was set, while 0.05 and 0.95 are drawn to 0 and 1. The first pair
    // is spelled out because the list's type is deduced from it.
    for (auto [set, ends] : {std::pair{0.5f, 0.5f}, {0.05f, 0.0f}, {0.95f, 1.0f}}) {
        view->SetVerticalPosition(set);
        Frames(3);
        EXPECT_NEAR(view->VerticalPosition(), ends, 0.001f);
    }
}

TEST_F(Widgets, AFloatingNumberShowsItsSignAndGoes) {
    auto original = Engine::Assets::ParseTemplate(
        R"({"components": [{"type": "RectTransform"}, {"type": "Text"}, {"type": "FloatingView", "text": "."}]})",
        "Gain");
    auto view = FloatingView::Create(original->GetComponent<FloatingView>(),
                                     Engine::SceneObject::CreateRect("Coins")->GetTransform(), 7);
    // After 28 steps of 0.1, at 2.8, the text still stands; at 3.4 the view has been destroyed and
    // its reference tests false.
    Frames(28, 0.1f);
    EXPECT_EQ(view->GetComponent<Engine::Text>()->GetText(), "+7");
    Frames(6, 0.1f);
    EXPECT_FALSE(view);
}

TEST_F(Widgets, PackedSpritesDoNotOverlapAndShareTheRoom) {
    // Three flat pictures keep their full width of 1000. Three of 1000 by 1500 have to share the
    // room and come out at half the width, 500.
    for (const int height : {10, 1500}) {
        auto picture = Engine::Make<Engine::Texture>(1000, height);
        auto sprites = SpriteCreator::PackSprites({picture, picture, picture}, {"a", "b", "c"});
        EXPECT_FALSE(sprites[0]->Pixels().Overlaps(sprites[1]->Pixels()) ||
                     sprites[0]->Pixels().Overlaps(sprites[2]->Pixels()));
        EXPECT_EQ(sprites[2]->name, "c");
        EXPECT_EQ(sprites[2]->Pixels().width, height == 10 ? 1000 : 500);
    }
}

}  // namespace Vantor::Cubora
