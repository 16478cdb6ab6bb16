/*
 * Checks downloads, steps that wait for data, gzip packing, singletons and the maths of
 * rectangles. The fixture runs the thread pool for the length of a test, and Wait steps the engine
 * while a download is under way. Downloads use file addresses, so no network is needed.
 */
#include <fstream>

#include "common/DataHandler.h"
#include "common/DownloadHelper.h"
#include "common/EngineUtils.h"
#include "common/GZipHelper.h"
#include "common/Singleton.h"
#include "engine/platform/Folders.h"
#include "frame/events/Signal.h"
#include "frame/tasks/ThreadProcessor.h"
#include "support/EngineTest.h"

using namespace Vantor::Cubora;

class Downloads : public EngineTest {
protected:
    Downloads() { ThreadProcessor::Instance().StarPool(); }
    // Runs before the base class is torn down, so the pool is told to stop while the engine is
    // still there.
    ~Downloads() override { ThreadProcessor::Instance().StopPool(); }
    template <class T>
    static void Wait(const T& result) {
        // At most 5000 rounds of a millisecond or more, so a download that doesn't end fails after
        // some seconds instead of hanging the run.
        for (int i = 0; i < 5000 && !result->Completed; i++) {
            Engine::Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(result->Completed);
    }
};

TEST_F(Downloads, EndInEveryCase) {
    std::string file = Engine::Folders::Persistent() + "/news.txt";
    // The temporary stream closes at the end of the statement, so the text is on disk before the
    // first download.
    std::ofstream(file) << "hello";
    for (const auto& kind : {DownloadHelper::EngineWebRequest, DownloadHelper::WebClient}) {
        auto found = DownloadHelper::DownloadStringAsync(kind, "file://" + file, 10);
        // Even a local file isn't finished when the call returns.
        EXPECT_FALSE(found->Completed);
        auto missing = DownloadHelper::DownloadDataAsync(kind, "file:///no/such/file", 10);
        // The file exists, but a limit of -1 has already passed, so time decides.
        auto late = DownloadHelper::DownloadDataAsync(kind, "file://" + file, -1);
        auto stop = std::make_shared<SignalHandler>();
        // Raised before the download begins, and it must still count.
        stop->Raise();
        auto stopped = DownloadHelper::DownloadDataAsync(kind, "file://" + file, 10, stop);
        // The four run side by side, and even the failed and cancelled ones have to reach
        // Completed.
        Wait(found);
        Wait(missing);
        Wait(late);
        Wait(stopped);
        EXPECT_EQ(found->Result, "hello");
        EXPECT_FALSE(missing->Error.empty());
        EXPECT_TRUE(late->TimeOutReached);
        EXPECT_EQ(late->Error, "Timeout");
        EXPECT_TRUE(stopped->Cancelled);
        EXPECT_TRUE(stopped->Result.empty());
    }
}

TEST_F(Downloads, StepsWaitForTheirData) {
    std::vector<int> seen;
    auto handler = std::make_shared<DataHandler<int>>();
    // Nothing runs before Start. Then the first step runs at once, and the one behind WaitFrame
    // needs further frames.
    handler->Execute([&](int& data) { seen.push_back(data); }).WaitFrame().Execute([&](int&) { seen.push_back(2); });
    // The stop holds back just what is chained behind it: 3 is never seen, while 2 and the later 4
    // are.
    handler->StopIf([](int&) { return true; }).Execute([&](int&) { seen.push_back(3); });
    EXPECT_TRUE(seen.empty());
    handler->Start(std::make_shared<int>(1));
    EXPECT_EQ(seen, std::vector{1});
    Engine::Step(0);
    Engine::Step(0);
    EXPECT_EQ(seen, (std::vector{1, 2}));
    handler->Execute([&](int&) { seen.push_back(4); });
    EXPECT_EQ(seen.back(), 4) << "at once, now that the data is there";
}

TEST(GZip, RefusesWhatIsDamagedOrTooLong) {
    std::vector<uint8_t> data(100000, 7);
    auto packed = GZipHelper::Compress(data);
    EXPECT_LT(packed.size(), 1000u);
    EXPECT_EQ(GZipHelper::Decompress(packed), data);
    EXPECT_TRUE(GZipHelper::Decompress(GZipHelper::Compress({})).empty());
    // The unpacked 100000 bytes exceed the limit of 5000, so a small input can't grow without
    // bound.
    EXPECT_THROW(GZipHelper::Decompress(packed, 5000), std::runtime_error);
    // The beginning stays intact and the end is missing, which must throw rather than return half
    // the data.
    packed.resize(packed.size() / 2);
    EXPECT_THROW(GZipHelper::Decompress(packed), std::runtime_error);
    // Plain bytes that were never packed.
    EXPECT_THROW(GZipHelper::Decompress(data), std::runtime_error);
}

namespace {
struct Only : Singleton<Only> {
    static constexpr const char* SingletonName = "Only";
};
}  // namespace

TEST_F(Downloads, ASingletonStaysDestroyed) {
    Only* only = Only::Instance();
    EXPECT_EQ(Only::Instance(), only);
    EXPECT_EQ(only->GetObject().Name(), "Only (Singleton)");
    // Once destroyed, the singleton isn't made anew by the next call, which gets null. Destroying
    // all roots lifts that.
    Engine::DestroyNow(&only->GetObject());
    EXPECT_EQ(Only::Instance(), nullptr);
    Engine::Scenes::DestroyAllRoots();
    EXPECT_NE(Only::Instance(), nullptr) << "a second start in one process";
}

TEST_F(Downloads, RectanglesGrowAboutTheirPivot) {
    Engine::RectTransform& rect = *Engine::SceneObject::CreateRect("rect")->GetRectTransform();
    rect.SetPivot({0.5f, 0});
    rect.SetSize({100, 50});
    Engine::Vector2 min = rect.OffsetMin();
    RendererExtensions::SetWidth(rect, 200);
    EXPECT_FLOAT_EQ(rect.Width(), 200);
    // With the pivot at 0.5 the extra 100 are shared by both sides, so the left edge moves by 50.
    EXPECT_FLOAT_EQ(rect.OffsetMin().x, min.x - 50);
    // The bars cross near {4, 4} with no corner of one inside the other, and that isn't counted; a
    // rectangle wholly inside another is.
    EXPECT_FALSE(RendererExtensions::IntersectsWith(Engine::Rect{0, 4, 10, 1}, Engine::Rect{4, 0, 1, 10}))
        << "a plus sign";
    EXPECT_TRUE(RendererExtensions::IntersectsWith(Engine::Rect{0, 0, 10, 10}, Engine::Rect{4, 4, 1, 1}));
    // The first half of the curve is 2 * t * t, so 2 * 0.0625 = 0.125.
    EXPECT_FLOAT_EQ(EaseHelper::EaseFunc(0.25f, EaseType::SqrInSqrOut), 0.125f);
    // 2340 / 1080 is about 2.167, and 19 / 9 is about 2.111.
    EXPECT_EQ(AspectRatioHelper::NearestTo(2340.0 / 1080), AspectRatioHelper::AspectRatio::AspectRatio_19_9);
}
