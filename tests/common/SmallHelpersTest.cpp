/*
 * Covers a collection of unrelated helpers for rectangles, widgets, curves, screen shapes, lists
 * and message history. Tests that need scene objects build them from JSON through Made and run in
 * the engine fixture, while the purely computational ones do without it. Many expected values can
 * be worked out by hand from the inputs.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "common/spare/GenericUtils.h"
#include "common/spare/HistoryContainer.h"
#include "common/spare/Maper.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"
#include "player/avatar/EngineUtils.h"
#include "support/EngineTest.h"
#include "ui/AspectRatioHelper.h"
#include "ui/EaseHelper.h"
#include "ui/RendererExtensions.h"
#include "ui/widgets/AdvancedSliderHelper.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

using namespace RendererExtensions;

using SmallHelpers = EngineTest;

static Engine::Ref<Engine::SceneObject> Made(const std::string& json) {
    return Engine::Instantiate(*Engine::Assets::ParseTemplate(json, "Test"));
}

TEST_F(SmallHelpers, RectanglesGrowAboutTheirPivot) {
    RectTransform& rect = *Engine::SceneObject::CreateRect("rect")->GetRectTransform();
    rect.SetPivot({0.5f, 0});
    SetSize(rect, {100, 50});
    rect.SetLocalPosition({60, 20, 0});
    // The left edge is the position less the pivot's share of the width: 60 - 0.5 * 100 = 10. At
    // width 200 it becomes 60 - 100 = -40. The pivot's y is 0, so the bottom stays at 20 whatever
    // the height.
    EXPECT_EQ(ToRect(rect), (Rect{10, 20, 100, 50}));
    SetWidth(rect, 200);
    EXPECT_EQ(ToRect(rect), (Rect{-40, 20, 200, 50}));
    SetHeight(rect, 60);
    EXPECT_EQ(ToRect(rect), (Rect{-40, 20, 200, 60}));
    EXPECT_THROW(ToRect(Engine::SceneObject::Create("plain")->GetTransform()), std::bad_cast);
}

TEST_F(SmallHelpers, RectanglesMeetByTheirCorners) {
    // The two bars do cross, but neither has a corner inside the other, and corners are what the
    // test goes by.
    EXPECT_FALSE(IntersectsWith(Rect{0, 4, 10, 1}, Rect{4, 0, 1, 10})) << "a plus sign";
    EXPECT_TRUE(IntersectsWith(Rect{0, 0, 10, 10}, Rect{4, 4, 1, 1}));
    // The near edge belongs to a rectangle and the far edge does not: a corner at x = 5 is inside
    // the span from 5 to 10, one at x = 10 is outside.
    EXPECT_TRUE(AnyCornerIsInside({0, 2, 5, 1}, {5, 0, 5, 5}));
    EXPECT_FALSE(AnyCornerIsInside({10, 2, 5, 1}, {5, 0, 5, 5}));
}

TEST_F(SmallHelpers, BarsFillAndHide) {
    auto object = Made(R"({"components": [{"type": "RectTransform"}, {"type": "Image"},
        {"type": "ProgressBar", "progress": ".", "fillTiled": "."},
        {"type": "AdvancedSliderHelper", "Handler": ".", "ShouldValidate": true}]})");
    auto bar = object->GetComponent<ProgressBar>();
    auto image = object->GetComponent<Engine::Image>();
    bar->SetProgress(25, 100);
    EXPECT_EQ(image->FillAmount(), 0.25f);
    bar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
    bar->SetProgress(150, 100);
    // The tiled kind moves the anchor instead of the fill amount, and 150 of 100 is held at 1.
    EXPECT_EQ(ComponentExtensions::rectTransform(*bar)->AnchorMax(), Vector2(1, 0.5f));
    bar->SetProgress(-5, 100);
    // A value below zero hides the image altogether.
    EXPECT_FALSE(image->Enabled());
    EXPECT_EQ(object->GetComponent<AdvancedSliderHelper>()->Handler(), object->GetRectTransform());
}

TEST_F(SmallHelpers, InactiveChildrenKeepTheirLayer) {
    auto object = Made(R"({"children": [{"name": "on"}, {"name": "off", "active": false}]})");
    EngineUtils::SetLayer(*object, 8);
    const auto& children = object->GetTransform().Children();
    EXPECT_EQ(children[0]->GetObject().RenderLayer(), 8);
    EXPECT_EQ(children[1]->GetObject().RenderLayer(), 0);
}

TEST_F(SmallHelpers, TheMaperAddsALineEachTime) {
    auto maper = Made(R"({"components": [{"type": "Maper", "ItemId": "Stone", "Order": 1}]})")->GetComponent<Maper>();
    maper->Convert();
    maper->Convert();
    std::ifstream file(Engine::Folders::Cache() + "/Map.txt");
    // The pattern has to match the whole text, so the file must hold exactly the two lines of the
    // two calls, each with six coordinates.
    EXPECT_THAT(std::string(std::istreambuf_iterator<char>(file), {}),
                testing::MatchesRegex("(private .* StoneHigh =\\{(new Vector2i\\([0-9]+, [0-9]+\\),? ?){6}\\};\n){2}"));
}

TEST(Curves, EaseAsTheirNamesSay) {
    using enum EaseType;
    // Worked at t = 0.25: Sqr is 1 - 0.75^2 = 0.4375, Qubic and Quad use the third and fourth
    // power, QubicInQubicOut is 4 * t^3 = 0.0625 and SqrInSqrOut is 2 * t^2 = 0.125.
    const std::pair<EaseType, float> atAQuarter[] = {
        {Linear, 0.25f},       {Sqrt, 0.5f},           {Sqr, 0.4375f},
        {Qubic, 0.578125f},    {Quad, 0.68359375f},    {QubicInQubicOut, 0.0625f},
        {SqrInSqrOut, 0.125f}, {LinearInverse, 0.25f}, {NormalDistribution5, 0.0175283f}};
    for (auto [type, value] : atAQuarter) EXPECT_NEAR(EaseHelper::EaseFunc(0.25f, type), value, 1e-6) << int(type);
    // The second half mirrors the first: 1 - 4 * 0.25^3 = 0.9375.
    EXPECT_FLOAT_EQ(EaseHelper::EaseFunc(0.75f, QubicInQubicOut), 0.9375f);
    EXPECT_FLOAT_EQ(EaseHelper::EaseFunc(0.75f, SqrInSqrOut), 0.875f);
}

TEST(Screens, HaveTheNearestKnownShape) {
    using enum AspectRatioHelper::AspectRatio;
    // 2340 / 1080 is about 2.167, which is not 19 / 9 (about 2.111) but lies nearest to it.
    EXPECT_EQ(AspectRatioHelper::NearestTo(2340.0 / 1080), AspectRatio_19_9);
    EXPECT_EQ(AspectRatioHelper::NearestTo(1024.0 / 768), AspectRatio_4_3);
}

TEST(Lists, AreShuffledFlattenedAndCalled) {
    const int rows[2][3] = {{1, 2, 3}, {4, 5, 6}};
    const std::vector<int> flat = Utils::ToOneDimArray(rows);
    EXPECT_THAT(flat, testing::ElementsAre(1, 2, 3, 4, 5, 6));

    std::vector<int> shuffled = flat, expected = flat;
    RandomManager::SetSeed(1);
    Shuffle(shuffled);
    // The same seed replays the same draws, which pins down the algorithm too: for n from 6 down
    // to 2, one draw below n picks the element that is swapped into place n - 1.
    RandomManager::SetSeed(1);
    for (int n = 6; n >= 2; n--) std::swap(expected[RandomManager::Next(n)], expected[n - 1]);
    EXPECT_EQ(shuffled, expected);
    EXPECT_FALSE(Utils::DoElementsEqual<std::vector<int>>(&flat, nullptr));

    int sum = 0;
    const std::function<void(int)> add = [&](int value) { sum += value; };
    // An empty function in the list is skipped; the other two add 2 each.
    Utils::RaiseActions(std::vector{add, {}, add}, 2);
    EXPECT_EQ(sum, 4);
}

TEST(History, NumbersTheEntriesThatAreAskedFor) {
    HistoryContainer history, off(false);
    for (const char* message : {"made", "shown", "gone"}) history.Add(message), off.Add(message);
    // Only the last two entries are returned, and the numbering starts at 0000 with the first one
    // returned.
    EXPECT_THAT(history.Get(2), testing::MatchesRegex("0000 [0-9]+ [0-9:]{8}\\.[0-9]{7}: shown;\n0001 .*: gone"));
    // Asking for more than there is gives the same as a negative count: the whole history.
    EXPECT_EQ(history.Get(5), history.Get(-1));
    EXPECT_EQ(off.Get(), "");
}

}  // namespace Vantor::Cubora
