/*
 * Checks Task, which runs one routine a step per frame, and TaskContainer, a slot that makes such
 * tasks from a function and its arguments. The small routines below write a letter per step, so
 * the text shows which run had how many frames. Frames() moves everything on, and the Finished
 * events tell how a run ended.
 */
#include "frame/tasks/TaskContainer.h"

#include <gmock/gmock.h>

#include "frame/tasks/EnumeratorTask.h"
#include "support/GameTest.h"

using namespace Vantor::Cubora;

namespace {
// The text is written through a pointer and must outlive the routine. The name is taken by value
// because the routine goes on after the call that made it has returned.
Engine::Routine Steps(std::string* text, std::string name, int count) {
    for (int i = 0; i < count; i++) {
        *text += name;
        co_yield Engine::NextFrame;
    }
}
// Fails only in its second step, when it is already running.
Engine::Routine Throws() {
    co_yield Engine::NextFrame;
    throw std::runtime_error("broken");
}
Engine::Routine Around(Engine::Routine inner) {
    co_yield inner;
}
Engine::Routine WaitFor(Engine::Waitable what, bool* done) {
    co_yield what;
    *done = true;
}
}  // namespace

using TaskTest = GameTest;
using TaskContainerTest = GameTest;

TEST_F(TaskTest, RunsPausesAndTellsHowItEnded) {
    ExpectErrors(1);
    std::string text;
    std::vector<bool> ends;
    Task task(Steps(&text, "a", 3));
    task.Finished().Add([&](bool manual) { ends.push_back(manual); });
    EXPECT_EQ(text, "") << "the first step comes a frame later";
    Frames(1);
    // The five frames that follow add no letter, and the run later goes on from its second step.
    task.Pause();
    Frames(5);
    EXPECT_EQ(text, "a");
    task.Unpause();
    Frames(6);
    EXPECT_EQ(text, "aaa");
    // False means that the run ended by itself, true that it was stopped.
    EXPECT_EQ(ends, std::vector<bool>{false});

    task = Task([&] { return Steps(&text, "b", 100); });
    task.Finished().Add([&](bool manual) { ends.push_back(manual); });
    Frames(1);
    task.Restart();
    task.Stop();
    Frames(3);
    EXPECT_EQ(ends, (std::vector<bool>{false, true})) << "the run before the restart ended unheard";

    Task failing(Throws());
    failing.Finished().Add([&](bool manual) { ends.push_back(manual); });
    Frames(4);
    // A failure counts as an end of its own and not as a stop.
    EXPECT_EQ(ends, (std::vector<bool>{false, true, false}));
}

TEST_F(TaskTest, EndsAlsoWhenARoutineThatItWaitsForFails) {
    ExpectErrors(2);
    // The error arises two levels down. The outer routines can't go on after it, so they must end
    // too, or the slot would stay taken for good.
    TaskContainer<> slot([] { return Around(Around(Throws())); });
    slot.Start();
    bool calledBack = false;
    Processor.AddTask(
        Around(Throws()), [&] { calledBack = true; }, Priority::MainThread);
    Frames(5);
    EXPECT_FALSE(slot.IsRunning());
    EXPECT_TRUE(calledBack);
}

TEST_F(TaskTest, StartedAgainItGoesOnWithOneStepAFrame) {
    std::string text;
    Task task(Steps(&text, "a", 100));
    Frames(1);
    task.Stop();
    task.Start();
    Frames(2);
    task.Restart();
    Frames(2);
    // One, two and two frames give five letters. A step left over from an earlier run would add
    // more.
    EXPECT_EQ(text, "aaaaa");
}

TEST_F(TaskTest, StopsWithItsEnumeratorTaskAndDisposesOfIt) {
    std::string text;
    auto make = [&] { return std::make_shared<EnumeratorTask>(Priority::MainThread, Steps(&text, "a", 100)); };
    auto canceled = make(), dropped = make();
    Task task(canceled);
    task.Finished().Add([&](bool manual) { text += manual ? " stopped" : " ended"; });
    Task(dropped).Dispose();
    EXPECT_TRUE(dropped->IsDisposed());
    Frames(1);
    // Cancels the inner task and not the Task around it, which must notice this and tell it as a
    // stop.
    canceled->Cancel();
    Frames(3);
    EXPECT_EQ(text, "a stopped");
    EXPECT_TRUE(canceled->IsDisposed());
}

TEST_F(TaskContainerTest, DefaultsStandInForTheLastArguments) {
    std::string text;
    auto routine = [&text](std::string name, int count) { return Steps(&text, name + ".", count); };
    // The default stands for the count, the last argument. "strict" has none and so needs both.
    TaskContainer<std::string, int> slot(routine, 2), strict(routine);
    slot.Start("a");
    Frames(5);
    slot.Start();
    Frames(5);
    slot.Start("b", 1);
    Frames(5);
    // Two steps of "a.", two of "." for the start without a name, and one of "b.".
    EXPECT_EQ(text, "a.a...b.");
    EXPECT_THAT([&] { strict.Start("a"); }, testing::ThrowsMessage<NotEnoughArgumentsException>(
                                                "Not enough arguments. 1 given, but minimum 2 required."));
}

TEST_F(TaskContainerTest, ASecondStartFollowsTheFirstRunAndAThirdIsIgnored) {
    std::string text;
    TaskContainer<std::string> slot([&text](std::string name) { return Steps(&text, name, 3); });
    slot.Start("a");
    EXPECT_EQ(slot.StartResult(), TaskContainerStartResult::Started);
    Frames(1);
    std::vector<TaskContainerState> ends;
    slot.Finished().Add([&](Task, TaskContainerState how) { ends.push_back(how); });
    // Cuts off the first run after its single step and waits for it to end. Only one start can
    // wait, so "c" is dropped.
    slot.Start("b");
    EXPECT_EQ(slot.StartResult(), TaskContainerStartResult::Wait);
    slot.Start("c");
    EXPECT_EQ(slot.StartResult(), TaskContainerStartResult::Ignore);
    bool waited = false;
    Task waiter(WaitFor(slot, &waited));
    Frames(3);
    EXPECT_FALSE(waited);
    Frames(10);
    EXPECT_EQ(text, "abbb");
    // The event belongs to the first run, so the end of "b" isn't heard here.
    EXPECT_EQ(ends, std::vector{TaskContainerState::Restarting});
    EXPECT_TRUE(waited);
    EXPECT_FALSE(slot.IsRunning());
}

TEST_F(TaskContainerTest, AStartFromItsOwnEndCounts) {
    std::string text;
    TaskContainer<std::string> slot([&text](std::string name) { return Steps(&text, name, 1); });
    // The slot must already count as free when the event is raised, or this start would be lost.
    slot.Start("a").Finished().Add([&](Task, TaskContainerState) { slot.Start("b"); });
    Frames(10);
    EXPECT_EQ(text, "ab");
}

TEST_F(TaskContainerTest, AFailedRestartLeavesTheSlotFree) {
    ExpectErrors(1);
    std::string text;
    TaskContainer<bool> slot([&text](bool fails) {
        if (fails) throw std::runtime_error("no routine");
        return Steps(&text, "x", 1);
    });
    // The second start ends the first run before its first step, and then its function throws. The
    // only "x" comes from the third start.
    slot.Start(false).Start(true);
    Frames(5);
    slot.Start(false);
    Frames(5);
    EXPECT_EQ(text, "x");
    slot.Dispose();
    EXPECT_THROW(slot.Start(false), std::out_of_range);
}
