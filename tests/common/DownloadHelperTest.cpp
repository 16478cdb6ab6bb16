/*
 * Runs downloads of a local file through both kinds of client and checks how they end: with a
 * result, an error, a time-out or a cancellation. A download is a routine that advances as the
 * engine steps, so the tests step it until its result is marked completed. Two further tests drive
 * the client's routines by hand.
 */
#include "network/webapi/DownloadHelper.h"

#include <fstream>

#include "engine/platform/Folders.h"
#include "frame/events/Signal.h"
#include "network/webapi/WebClientWrappers.h"
#include "shared/Eventually.h"
#include "support/GameTest.h"

namespace Vantor::Cubora {

namespace {

struct Downloads : GameTest {
    Downloads() { std::ofstream(File) << "hello"; }
    static bool Ends(const auto& result) {
        return Eventually([&] {
            Engine::Step(0);
            return result->Completed.load();
        });
    }
    static constexpr float Ample = 600;
    // File must stand before Address, which is built from it. Both are ready when the
    // constructor's body writes the file.
    const std::string File = Engine::Folders::Persistent() + "/news.txt", Address = "file://" + File;
};

// The counter rises when the routine is resumed after a wait, so it reaches 3 only if the third
// wait is passed as well.
Engine::Routine Count(int* steps) {
    for (; *steps < 3; ++*steps) co_yield Engine::Seconds{100};
}

}  // namespace

TEST_F(Downloads, EndInEveryCase) {
    auto stop = std::make_shared<SignalHandler>();
    // Raised before the downloads start, so the stopped one meets it at once. That one also has an
    // expired time limit, yet must report the cancellation and not a time-out.
    stop->Raise();
    for (const auto& kind : {DownloadHelper::EngineWebRequest, DownloadHelper::WebClient}) {
        auto found = DownloadHelper::DownloadStringAsync(kind, Address, Ample);
        // Even a short local file is not finished within the call; the caller gets the result
        // object first and watches it.
        EXPECT_FALSE(found->Completed);
        auto missing = DownloadHelper::DownloadDataAsync(kind, "file:///no/such/file", Ample);
        auto nonsense = DownloadHelper::DownloadDataAsync(kind, "no address ://", Ample);
        auto late = DownloadHelper::DownloadDataAsync(kind, Address, -1);
        auto stopped = DownloadHelper::DownloadDataAsync(kind, Address, -1, stop);
        ASSERT_TRUE(Ends(found) && Ends(missing) && Ends(nonsense) && Ends(late) && Ends(stopped));
        EXPECT_EQ(found->Result, "hello");
        EXPECT_EQ(found->ToString(),
                  "Completed: True, Cancelled: False, Error: , TimeOutReached: False, Result is null: False");
        EXPECT_FALSE(missing->Error.empty());
        EXPECT_FALSE(nonsense->Error.empty());
        EXPECT_EQ(late->ToString(),
                  "Completed: True, Cancelled: False, Error: Timeout, TimeOutReached: True, Result is null: True");
        EXPECT_EQ(stopped->ToString(),
                  "Completed: True, Cancelled: True, Error: , TimeOutReached: False, Result is null: True");
    }
}

TEST_F(Downloads, EndWhenTheyAreDroppedBeforeTheirFirstStep) {
    Processor.StopPool();
    auto dropped = DownloadHelper::DownloadDataAsync(DownloadHelper::WebClient, Address, Ample);
    // Drops the routine before the engine has stepped it. The result must still be completed, or
    // whoever waits for it would wait forever.
    Processor.StopPool();
    EXPECT_TRUE(dropped->Completed);
    EXPECT_TRUE(dropped->Cancelled);
}

TEST_F(Downloads, AWebClientServesOnlyOne) {
    ExpectErrors(1);
    const auto client = DownloadHelper::WebClient.GetNewWebCLient();
    // Without a stop handler and a result object there is nobody to tell, and the routine must
    // still come to its end.
    const auto unreported = client->DownloadDataEnumerator(Address, -1, nullptr, nullptr);
    EXPECT_TRUE(unreported.Step());
    EXPECT_FALSE(unreported.Step());
    auto second = std::make_shared<DownloadResult<std::string>>();
    EXPECT_FALSE(client->DownloadStringEnumerator(Address, Ample, nullptr, second).Step());
    // The refused download leaves its result open and reports through the error log, so waiting
    // for Completed would not end here. Take a new client for another download.
    EXPECT_FALSE(second->Completed);
    EXPECT_EQ(errors.at(0), "Reusing is forbidden");
}

TEST_F(Downloads, CombinedStepsDoNotWait) {
    int steps = 0;
    for (auto combined = WebClientWrapper::CombineYields(Count(&steps)); combined.Step();)
        EXPECT_FALSE(combined.Current().has_value());
    EXPECT_EQ(steps, 3);
}

}  // namespace Vantor::Cubora
