/*
 * Exercises the timed lock, hand-over to the main thread and chains of steps that wait for data.
 * Threads started here are joined before the test reads what they wrote, and work queued for the
 * main thread runs when the test advances frames.
 */
#include <future>

#include "common/DataHandler.h"
#include "common/spare/SimpleActions.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "support/GameTest.h"

namespace Vantor::Cubora {

using ThreadHelpers = GameTest;

// Has to ask from another thread, because the owner can enter its own lock again and would always
// succeed.
static bool IsFreeForOthers(TimedLock& lock) {
    return std::async(std::launch::async,
                      [&] {
                          const bool entered = TryEnterLock(lock, 0);
                          ExitLock(lock);  // not its own when it failed
                          return entered;
                      })
        .get();
}

TEST_F(ThreadHelpers, LocksCountTheirEntries) {
    TimedLock lock;
    // Leaving a lock that was never entered must not upset the count.
    ExitLock(lock);
    EXPECT_TRUE(EnterLock(lock) && TryEnterLock(lock, 0));
    ExitLock(lock);
    EXPECT_FALSE(IsFreeForOthers(lock));
    // Asked twice, since the first call also tried to leave a lock it did not own; that must not
    // have released it.
    EXPECT_FALSE(IsFreeForOthers(lock));
    ExitLock(lock);
    EXPECT_TRUE(IsFreeForOthers(lock));
    EXPECT_THROW(TryLockAndRun(
                     lock, [] { throw std::runtime_error("failed"); }, 0),
                 std::runtime_error);
    // The exception passed through, yet the lock was released on the way.
    EXPECT_TRUE(IsFreeForOthers(lock));
}

TEST_F(ThreadHelpers, ALockThatStaysTakenIsReported) {
    ExpectErrors(2);
    TimedLock lock;
    std::vector<int64_t> ticks;
    SimpleActions<int64_t> actions([&](int64_t tick) { ticks.push_back(tick); },
                                   [&](int64_t tick) { ticks.push_back(-tick); });
    SimpleActions<> plain([&] { ticks.push_back(0); });
    std::lock_guard held(lock);
    std::thread([&] {
        EXPECT_FALSE(TryLockAndRun(lock, actions, 1, 5));
        EXPECT_FALSE(TryLockAndRun(lock, plain, 0));
    }).join();
    EXPECT_TRUE(TryLockAndRun(lock, actions, 2, 5));
    EXPECT_TRUE(TryLockAndRun(lock, plain, 0));
    // The thread timed out on both: actions ran its fallback with tick 1, giving -1, and plain has
    // none. The owner then entered again and added 2 and 0.
    EXPECT_EQ(ticks, (std::vector<int64_t>{-1, 2, 0}));
    EXPECT_EQ(errors.at(0), "TryLockAndRun failed! Timeout: 5");
}

TEST_F(ThreadHelpers, ActionsReachTheMainThreadWithTheArgumentsOfTheirCall) {
    std::string heard;
    auto note = [&](const std::string& text) { heard += ThreadProcessor::IsInMainThread() ? text : "?"; };
    ScheduleToMainThread([&] { note("b"); });
    InvokeInMainThread(note, "a", false);
    std::thread([&] {
        std::string text = "d";
        InvokeInMainThread(note, text, true);
        // The queued call must have copied "d", so this change does not reach it. It is also heard
        // after "c", though it was made earlier.
        text = "c";
        ActionInMainThread(note)(text);
    }).join();
    EXPECT_EQ(heard, "a");
    Frames(1);
    EXPECT_EQ(heard, "abcd");
}

TEST_F(ThreadHelpers, StepsWaitForTheirData) {
    std::vector<int> seen;
    auto handler = std::make_shared<DataHandler<int>>();
    handler->Execute([&](int& data) { seen.push_back(data); }).WaitFrame().Execute([&] { seen.push_back(2); });
    handler->StopIf([](int&) { return true; }).Execute([&] { seen.push_back(3); });
    // Null data starts nothing and leaves the handler ready for a real start.
    handler->Start(nullptr);
    EXPECT_TRUE(seen.empty());
    handler->Start(std::make_shared<int>(1));
    // The first step runs within Start, the one behind WaitFrame needs frames, and the branch
    // whose StopIf is true never adds its 3.
    EXPECT_EQ(seen, std::vector{1});
    Frames(2);
    EXPECT_EQ(seen, (std::vector{1, 2}));
    DataHandler<int>(std::make_shared<int>(4)).Execute([&](int& data) { seen.push_back(data); });
    EXPECT_EQ(seen.back(), 4) << "at once when the data is there";
}

}  // namespace Vantor::Cubora
