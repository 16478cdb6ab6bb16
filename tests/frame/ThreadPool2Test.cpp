/*
 * Checks in which order a pool runs its queued actions, how it lists waiting and slow ones, and
 * how AsyncLogic polls a condition. Where order or counts matter, the queue is filled before
 * Start, so no worker can interfere. Completion is awaited with a latch or with Eventually,
 * because the actions run beside the test.
 */
#include "frame/tasks/ThreadPool2.h"

#include <gmock/gmock.h>

#include <latch>

#include "frame/WorkingFolder.h"
#include "frame/spare/AsyncLogic.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/Eventually.h"
#include "support/GameTest.h"

using namespace Vantor::Cubora;

struct SlowAction {
    void operator()() const { std::this_thread::sleep_for(std::chrono::milliseconds(2)); }
};
struct FailingAction {
    void operator()() const { throw std::runtime_error("broken"); }
};

using ThreadPool2Test = GameTest;

TEST_F(ThreadPool2Test, RunsOneAfterTheOtherAndImportantActionsFirst) {
    ExpectErrors(1);
    std::string order;
    std::latch done(3);
    ThreadPool2 pool(0, "test");
    auto note = [&](char name) {
        return ThreadProcessor::GetActionItem([&, name] { order += name; }, [&] { done.count_down(); }, Priority::Low);
    };
    pool.AddAction(note('a'));
    // This has no completion callback, so the latch of three stands for a, b and c alone. That b
    // still runs shows the throw doesn't end the worker.
    pool.AddAction({FailingAction()});
    pool.AddAction(note('b'));
    pool.AddImportantAction(note('c'));
    EXPECT_THROW(pool.AddAction({}), std::invalid_argument);
    pool.Start();
    done.wait();
    EXPECT_EQ(order, "cab");
    pool.Stop();
    pool.Join();
    // After Join nothing takes d from the queue, so the count stays 1.
    pool.AddAction(note('d'));
    EXPECT_EQ(pool.GetTaskCount(), 1);
}

TEST_F(ThreadPool2Test, TellsWhatWaitsAndWhatTookLong) {
    WorkingFolder folder;
    ThreadPool2 pool(0, "Test");
    for (const ActionItem& item : {ActionItem{SlowAction()}, {FailingAction()}, {SlowAction()}}) pool.AddAction(item);
    EXPECT_EQ(pool.ActionListToString(), "SlowAction  2\nFailingAction  1\n");
    // Emptied before Start, or the failing action would run too.
    pool.Clear();

    pool.Start();
    pool.StartProfiling();
    pool.AddAction({SlowAction()});
    ASSERT_TRUE(Eventually([&] { return !pool.IsBusy(); }));
    pool.StopProfiling();
    EXPECT_THAT(TextOf("ProfilingTest.log"), testing::MatchesRegex("[0-9]+:\tSlowAction\n"));
}

TEST(AsyncLogic, PollsUntilTheConditionHoldsOrItEnds) {
    std::atomic<int> questions{0}, completions{0};
    {
        AsyncLogic logic, neverDue;
        logic.Completed.Add([&](AsyncLogic&) { completions++; });
        logic.Start(0, 1, [&] { return ++questions == 3; });
        // Its scope ends long before its first question; one answer from it would make the count
        // 4.
        neverDue.Start(3'600'000, 1, [&] { return ++questions > 0; });
        ASSERT_TRUE(Eventually([&] { return completions > 0; }));
    }
    EXPECT_EQ(questions, 3);
    EXPECT_EQ(completions, 1);
}
