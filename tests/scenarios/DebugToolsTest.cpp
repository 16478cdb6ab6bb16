/*
 * Tests the debug overlays inside a running game and the tweak animations on an object of their
 * own. An overlay is loaded from its template onto the active panel, frames are stepped by hand,
 * and the outcome is read from material numbers or from text on the screen. The tweaks are built
 * from a small JSON template instead and need no game, just steps of a known length.
 */
#include <gmock/gmock.h>

#include "engine/resources/Assets.h"
#include "frame/records/ShaderProperties.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "tools/debug/FpsGraph.h"
#include "tools/debug/PoolDebuger.h"
#include "tools/debug/Tweaks.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

class DebugOverlays : public PlayTest {
protected:
    DebugOverlays()
        : PlayTest(GameType::Creative, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    // On the HUD.
    static Engine::Ref<Engine::SceneObject> Show(const std::string& name) {
        return Engine::Instantiate(*Engine::Assets::LoadTemplate("UI/Debug/" + name),
                                   &UIManager::Instance().ActivePanel()->GetTransform());
    }
    void TearDown() override {
        // Taken before the base class tears down, while the overlay is still on the screen.
        if (Pictures::Folder()) Pictures::Take(testing::UnitTest::GetInstance()->current_test_info()->name());
        PlayTest::TearDown();
    }
};

TEST_F(DebugOverlays, TheGraphShowsTheLastFramesAsSharesOfTheTarget) {
    const auto image = Show("FpsGraph")->GetComponentInChildren<Engine::RawImage>();
    const auto newest = [&](int count) {
        const std::vector<float>& lanes = image->GetMaterial()->Find(Constants::FpsDataProperty)->numbers;
        EXPECT_EQ(lanes.size(), size_t(FpsGraph::LanesCount));
        return std::vector(lanes.end() - count, lanes.end());
    };
    for (float seconds : {0.01f, 0.1f, 0.0f, 1 / 15.0f}) Engine::Step(seconds);
    // Against a target of 30, 0.01 s is 100 frames a second and is capped at 1, 0.1 s gives 10 /
    // 30, a frame of no length counts as full, and 1 / 15 s gives 15 / 30. The leading 0 stood
    // there before the four steps.
    EXPECT_THAT(newest(5), testing::Pointwise(testing::FloatNear(0.001f), {0.0f, 1.0f, 1 / 3.0f, 1.0f, 0.5f}));
    EXPECT_EQ(Screen::TextOf("Ceiling"), "30");
    Locator().GameSettings()->SetFPS60Enabled(true);
    EXPECT_EQ(Screen::TextOf("Ceiling"), "60");

    // Without a target rate there is nothing to take a share of, and the lane gets 0.
    Engine::Clock::SetTargetFrameRate(-1);
    Engine::Step(0.01f);
    EXPECT_EQ(newest(1)[0], 0);
}

TEST_F(DebugOverlays, ThePoolsAreCountedEveryFiftyFrames) {
    const auto line = Show("PoolDebuger")->GetTransform().Find("Chunk")->GetComponent<Engine::Text>();
    Frames(1);
    EXPECT_THAT(line->GetText(), testing::MatchesRegex("Chunk pool count [1-9][0-9]*"));
    // Emptied as a marker: it must stay empty until one frame short of the interval and be filled
    // by the next.
    line->SetText("");
    Frames(PoolDebuger::FramesBetweenRefreshes - 1);
    EXPECT_EQ(line->GetText(), "");
    Frames(1);
    EXPECT_NE(line->GetText(), "");
}

TEST_F(DebugOverlays, TheProcessorIsMeasuredWithTheLastNumbersThatWereTyped) {
    Show("CPUAnalyzerPanel");
    Frames(1);
    // The last entry is no number, so the array size stays at 137 for the run below.
    for (auto [field, text] : {std::pair("SortingTestArraySize", "137"),
                               {"SortingTestCyclesCount", "2"},
                               {"SortingTestArraySize", "many"}}) {
        ASSERT_TRUE(Screen::Type(field, text));
        Screen::PressKey(Engine::Key::Return);
    }
    ExpectErrors(1);
    ASSERT_TRUE(Screen::Tap("RunSortingTest") && Screen::Tap("RunMathTest"));
    EXPECT_THAT(Screen::TextOf("SortingTestResult"), testing::HasSubstr("Array size: 137."));
    EXPECT_THAT(Screen::TextOf("MathTestResult"), testing::StartsWith("Test "));
}

class Tweaks : public EngineTest {
protected:
    static constexpr const char* Badge = R"({"components": [
        {"type": "TweakController", "tweakGroup": ["Fade", "Grow"]}],
      "children": [
        {"name": "Fade", "components": [{"type": "RectTransform"}, {"type": "Image", "color": [1, 0.5, 0, 0.3]},
                                        {"type": "AlphaTweak", "target": ".", "duration": 1}]},
        {"name": "Grow", "components": [{"type": "ScaleTweak", "target": ".", "duration": 2, "targetScale": [5, 1, 1]}]}]})";

    // A quarter is exact in binary, so the steps add up to whole seconds without rounding.
    static void Quarters(int count) {
        while (count--) Engine::Step(0.25f);
    }

    // Must stay first: members are initialized in this order, and the ones below look into it.
    Engine::Ref<Engine::SceneObject> Object = Engine::Instantiate(*Engine::Assets::ParseTemplate(Badge, "Badge"));
    Engine::Ref<TweakController> Group = Object->GetComponent<TweakController>();
    Engine::Ref<Engine::Image> Image = Object->GetTransform().Find("Fade")->GetComponent<Engine::Image>();
    Engine::Transform& Grown = *Object->GetTransform().Find("Grow");
};

TEST_F(Tweaks, AGroupRunsBothWaysAndTellsOfItsFirstEndOnce) {
    int ends = 0;
    Group->TweakCompleted.Add([&] { ends++; });
    Group->Tweak(false);
    EXPECT_EQ(Image->GetColor(), Engine::Color(1, 0.5f, 0, 0));
    Quarters(3);
    EXPECT_EQ(ends, 0);
    // The scale goes from 1 to 5 in two seconds, so 0.75 s gives 1 + 4 * 0.375 = 2.5.
    EXPECT_FLOAT_EQ(Grown.LocalScale().x, 2.5f);
    Quarters(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Image->GetColor(), Engine::Color(1, 0.5f, 0, 0.75f));
    Quarters(4);

    Group->Tweak(true);
    // Changing the flag in mid-run does not turn the fade: after 0.75 s it is at 1 - 0.75 = 0.25,
    // still on the way back.
    Object->GetComponentInChildren<AlphaTweak>()->Inverse = false;
    Quarters(3);
    EXPECT_FLOAT_EQ(Image->GetColor().a, 0.25f);
    EXPECT_FLOAT_EQ(Grown.LocalScale().x, 3.5f);
    Quarters(5);
    // The shorter fade told of the end in the first run; neither the longer scale nor the second
    // run tells of it again.
    EXPECT_EQ(ends, 1);
}

}  // namespace Vantor::Cubora
