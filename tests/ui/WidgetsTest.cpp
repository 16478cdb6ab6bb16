#include "engine/resources/Assets.h"
#include "engine/ui/RectTransform.h"
#include "network/webapi/IRESTApiRequest.h"
#include "support/GameTest.h"
#include "ui/widgets/AdvancedSlider.h"
#include "ui/widgets/EventProtector9K.h"
#include "ui/widgets/Selection.h"
#include "ui/widgets/Spinner.h"
#include "ui/widgets/TutorialArrowIcon.h"

namespace Vantor::Cubora {

class Widgets : public GameTest {
protected:
    static Engine::Ref<Engine::SceneObject> Build(const std::string& json) {
        return Engine::Instantiate(*Engine::Assets::ParseTemplate(json, "Sample"));
    }
    std::vector<std::string> heard;
};

TEST_F(Widgets, TheOldTabGoesBeforeTheNewOneComes) {
    auto tabs = Build(R"({"components": [{"type": "SelectableGroup"}], "name": "Group", "children": [
        {"name": "A", "components": [{"type": "Button"}, {"type": "BaseTab", "button": ".", "group": "Group"}]},
        {"name": "B", "components": [{"type": "Button"}, {"type": "BaseTab", "button": ".", "group": "Group"}]}]})")
                    ->GetComponentsInChildren<BaseTab>();
    for (const auto& tab : tabs) {
        tab->Selected.Add([&, tab](ISelectable*) { heard.push_back("+" + tab->GetObject().Name()); });
        tab->Deselected.Add([&, tab](ISelectable*) { heard.push_back("-" + tab->GetObject().Name()); });
    }
    for (int pressed : {0, 0, 1}) tabs[pressed]->Button->clicked.Raise();
    EXPECT_EQ(heard, (std::vector<std::string>{"+A", "-A", "+B"}));
}

TEST_F(Widgets, AProtectedEventTakesEachSubscriberOnce) {
    EventProtector9K<int> event;
    int sum = 0;
    std::optional<Engine::Subscriber> subscriber(std::in_place);
    auto subscribeAndRaise = [&](int factor) {
        event.Subscribe(&*subscriber, [&sum, factor](int value) { sum += factor * value; });
        event.RaiseEvent(1);
    };
    subscribeAndRaise(1);
    subscribeAndRaise(10);
    event.Unsubscribe(&*subscriber);
    subscribeAndRaise(100);
    subscriber.emplace();  // another one at the same address
    subscribeAndRaise(1000);
    EXPECT_EQ(sum, 1102);
}

TEST_F(Widgets, AValidatingSliderTellsOddValuesOnce) {
    auto slider = Build(R"({"components": [{"type": "RectTransform"}, {"type": "AdvancedSlider", "max": 9},
        {"type": "AdvancedSliderHelper", "Handler": ".", "ShouldValidate": true}]})")
                      ->GetComponent<AdvancedSlider>();
    slider->OnAdvancedValueChanged.Add(
        [&](float value, bool onTheWay) { heard.push_back(std::to_string(int(value)) + (onTheWay ? "~" : "")); });
    slider->SetAdvancedValue(2.7f, true);
    slider->SetAdvancedValue(3.2f, true);
    slider->SetAdvancedValue(6, false);
    slider->SetAdvancedValue(7, false);
    EXPECT_EQ(heard, (std::vector<std::string>{"3~", "7"}));
}

TEST_F(Widgets, ASpinnerSendsASlowRequestAgainUntilItIsDisposed) {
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
    Frames(85, 0.1f);
    EXPECT_EQ(cancelled, 2);
    EXPECT_FALSE(spinner->IsRotating());
    spinner->Dispose();
    Frames(50, 0.1f);
    EXPECT_EQ(cancelled, 2);
}

TEST_F(Widgets, TheTutorialsArrowStandsBesideItsTargetAndComesHome) {
    auto object = Build(
        R"({"components": [{"type": "RectTransform"}, {"type": "TutorialArrowIcon", "imagePartMain": "Main", "imagePartSecondary": "Tip", "animAmp": 0}],
        "children": [{"name": "Main", "components": [{"type": "RectTransform", "size": [10, 40]}, {"type": "Image"}]},
                     {"name": "Tip", "components": [{"type": "RectTransform", "size": [20, 10]}, {"type": "Image"}]}]})");
    auto& main = *object->GetTransform().Find("Main")->GetRectTransform();
    auto arrow = object->GetComponent<TutorialArrowIcon>();
    arrow->ShowMove(*Engine::SceneObject::CreateRect("Target")->GetRectTransform(),
                    TutorialArrowIcon::ArrowCursorDir::TopDown);
    EXPECT_EQ(main.AnchoredPosition(), Engine::Vector2(0, 120));
    arrow->Hide();
    EXPECT_EQ(main.Parent(), &object->GetTransform());
}

}  // namespace Vantor::Cubora
