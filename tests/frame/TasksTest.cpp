/*
 * Checks the processor that runs tasks and routines by priority, on workers or on the main thread.
 * Tasks write letters into shared notes, so a test can compare which steps ran and in what order.
 * Latches hold a worker at a known point, which makes the order certain without relying on time.
 * Engine::Settle() lets outstanding work finish, while Frames() and Eventually() serve where a
 * test needs single frames or where a routine has no end.
 */
#include <atomic>
#include <latch>
#include <mutex>
#include <thread>

#include "frame/RandomManager.h"
#include "frame/spare/ThreadProcessorNull.h"
#include "frame/tasks/EnumeratorTask.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/tasks/ThreadTaskPool.h"
#include "shared/Eventually.h"
#include "shared/util/Errors.h"
#include "support/GameTest.h"

using namespace Vantor::Cubora;

namespace {

// Notes its calls, and who made them.
struct Notes {
    // Guards the text, as several workers may add to it.
    std::mutex lock;
    std::string text;
    std::thread::id executed, completed;
    void Add(const std::string& what) {
        std::lock_guard guard(lock);
        text += what;
    }
};

// Writes E for executed, C for completed, X for cancelled and D for disposed, so "ECD" is a full
// run and "XD" a cancelled one.
struct NotingTask : ThreadTask {
    Notes* notes = nullptr;
    std::function<void()> work;
    bool onMainThread = false;

    void Execute() override {
        notes->executed = std::this_thread::get_id();
        notes->Add("E");
        if (work) work();
    }
    void Complete() override {
        notes->completed = std::this_thread::get_id();
        notes->Add("C");
    }
    void OnCanceled() override { notes->Add("X"); }
    void OnDispose() override {
        notes->Add("D");
        // Lets go of whatever the function has captured, as the pool may keep the task.
        work = nullptr;
    }
    bool CompletesOnMainThread() const override { return onMainThread; }
};

// Sets each field again, because a task from the pool may still have the values of its last use.
NotingTask* Make(Notes& notes, Priority priority, std::function<void()> work = {}) {
    auto* task = ThreadTaskPool<NotingTask>::Get(priority);
    task->notes = &notes;
    task->work = std::move(work);
    task->onMainThread = false;
    return task;
}

Engine::Routine Count(int steps, std::string* text, char name) {
    for (int i = 0; i < steps; i++) {
        *text += name;
        co_yield Engine::NextFrame;
    }
}

// Opens a bracket before the inner routine and closes it after, so a missing closing bracket shows
// a level that wasn't resumed.
Engine::Routine Nest(int depth, std::string* text) {
    *text += "(";
    if (depth > 0) {
        Engine::Routine inner = Nest(depth - 1, text);
        co_yield inner;
    }
    *text += ")";
}

Engine::Routine Forever() {
    while (true) co_yield Engine::NextFrame;
}

}  // namespace

using TasksTest = GameTest;

TEST_F(TasksTest, RunEachStepWhereThePrioritySays) {
    auto main = std::this_thread::get_id();
    Notes worker, brought, onMain;
    Processor.AddTask(Make(worker, Priority::Low));
    auto* task = Make(brought, Priority::Medium);
    // Only the completion moves to the main thread. The work itself stays on a worker.
    task->onMainThread = true;
    Processor.AddTask(task);
    Processor.AddTask(Make(onMain, Priority::MainThread));
    Engine::Settle();

    EXPECT_EQ(worker.text + brought.text + onMain.text, "ECDECDECD");
    EXPECT_NE(worker.executed, main);
    EXPECT_NE(worker.completed, main);
    EXPECT_NE(brought.executed, main);
    EXPECT_EQ(brought.completed, main);
    EXPECT_EQ(onMain.executed, main);
}

TEST_F(TasksTest, OfOnePriorityRunOneAfterTheOtherWhileHigherOnesPass) {
    // The first low task signals that it has begun and then holds its worker until the release.
    // The urgent one must pass meanwhile, or the wait for it would not end.
    std::latch begun(1), release(1), passed(1);
    Notes low;
    Processor.AddTask(Make(low, Priority::Low, [&] {
        begun.count_down();
        release.wait();
    }));
    Processor.AddTask(Make(low, Priority::Low));
    Processor.AddTask([&] { passed.count_down(); }, Priority::ExtraHigh);
    begun.wait();
    passed.wait();
    // Only the second low task counts, as the first has left the queue and is running.
    EXPECT_EQ(Processor.GetTaskCount(Priority::Low), 1);
    release.count_down();
    Engine::Settle();
    EXPECT_EQ(low.text, "ECDECD");
}

TEST_F(TasksTest, ACancelledTaskIsOnlyToldSo) {
    for (Priority priority : {Priority::High, Priority::MainThread}) {
        Notes notes;
        std::latch held(1);
        // Keeps the worker for High busy until the cancelled task has been added.
        Processor.AddTask([&] { held.wait(); }, Priority::High);
        auto* task = Make(notes, priority);
        task->Cancel();
        Processor.AddTask(task);
        held.count_down();
        Engine::Settle();
        // Neither executed nor completed, but still disposed of.
        EXPECT_EQ(notes.text, "XD");
    }
}

TEST_F(TasksTest, AFailingTaskDoesNotHoldUpTheNext) {
    ExpectErrors(3);
    for (Priority priority : {Priority::High, Priority::MainThread}) {
        Notes notes;
        // Both the work and its callback throw. The worker or the frame must outlive that and
        // still run the next task of the same priority.
        Processor.AddTask([] { throw std::runtime_error("broken"); }, [] { throw std::runtime_error("too"); },
                          priority);
        Processor.AddTask(Make(notes, priority));
        Engine::Settle();
        EXPECT_EQ(notes.text, "ECD");
    }
}

TEST_F(TasksTest, MainThreadTasksKeepToTheBudgetAndTheLowOnesWait) {
    // Each task below takes 8 ms, more than the whole budget, so a frame has time for just one.
    Processor.SetMainThreadTasksTimeBudget(7);
    std::string order;
    auto slow = [&](char name) {
        return [&order, name] {
            order += name;
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        };
    };
    // Added first but of low rank, so it runs after the two others.
    ScheduleToMainThread(slow('l'), true);
    ScheduleToMainThread(slow('a'));
    ScheduleToMainThread(slow('b'));
    EXPECT_EQ(order, "") << "never inside the call";
    Frames(1);
    EXPECT_EQ(order, "a");
    Frames(2);
    EXPECT_EQ(order, "abl");
    // Already on the main thread, so this one runs inside the call, without waiting for a frame or
    // the budget.
    InvokeInMainThread(slow('!'));
    EXPECT_EQ(order, "abl!");
}

TEST_F(TasksTest, TheBudgetHasItsBoundsAndNoneStopsTheMainThreadsTasks) {
    // Less than nothing counts as no budget: the task stays in its queue and runs once there is
    // time again.
    Processor.SetMainThreadTasksTimeBudget(-3);
    Notes notes;
    Processor.AddTask(Make(notes, Priority::MainThread));
    Frames(3);
    EXPECT_EQ(notes.text, "");
    Processor.SetMainThreadTasksTimeBudget(5000);
    // A greater budget is cut to 1000.
    EXPECT_EQ(Processor.MainThreadTasksTimeBudget(), 1000);
    Frames(1);
    EXPECT_EQ(notes.text, "ECD");
}

TEST_F(TasksTest, UndefinedOnesRunSideBySideOnThreeWorkers) {
    // Reaches zero only if three tasks run at the same time, since each of them waits for the
    // release. The fourth finds no worker free and stays in the queue.
    std::latch begun(3), release(1);
    for (int i = 0; i < 3; i++) Processor.AddTask([&] { begun.count_down(), release.wait(); }, Priority::Undefined);
    Processor.AddTask([] {}, Priority::Undefined);
    begun.wait();
    EXPECT_EQ(Processor.GetTaskCount(Priority::Undefined), 1);
    release.count_down();
    Engine::Settle();
}

TEST_F(TasksTest, TheNullProcessorRunsNothing) {
    ThreadProcessorNull none;
    Notes notes;
    none.AddTask(Make(notes, Priority::High));
    Engine::Settle();
    // The task isn't even told that it was cancelled.
    EXPECT_EQ(notes.text, "");
    EXPECT_THROW(none.WaitForTasksCompletion([] {}), NotImplementedError);
}

TEST_F(TasksTest, WaitingForCompletionOutlastsTheLastCompletion) {
    std::atomic<bool> completed{false};
    bool called = false;
    Processor.AddTask([] {},
                      [&] {
                          // The pause gives a wait that looks only at the queues time to end too
                          // early. The completion then adds one more task, which the wait must
                          // cover as well.
                          std::this_thread::sleep_for(std::chrono::milliseconds(20));
                          Processor.AddTask([&] { completed = true; }, Priority::MainThread);
                      },
                      Priority::Low);
    Processor.WaitForTasksCompletion([&] {
        EXPECT_TRUE(completed);
        called = true;
    });
    EXPECT_FALSE(called);
    Engine::Settle();
    EXPECT_TRUE(called);
}

TEST_F(TasksTest, EndlessRoutinesOnWorkersDoNotHoldUpAnybody) {
    // This routine has no end, so a wait for completion must not count it, or the callback would
    // not come.
    Processor.AddTask(Forever(), nullptr, Priority::Caching);
    bool called = false;
    Processor.WaitForTasksCompletion([&] { called = true; });
    Engine::Settle();
    EXPECT_TRUE(called);

    std::atomic<bool> ended{false};
    // An empty routine ends at once, though only if the endless one gives up its worker between
    // two steps.
    Processor.AddTask(
        Engine::Routine(), [&] { ended = true; }, Priority::Undefined);
    EXPECT_TRUE(Eventually([&] { return ended.load(); })) << "not even routines of a lower priority";
}

TEST_F(TasksTest, RoutinesTakeTurnsUnlessOneIsRaised) {
    for (bool raised : {false, true}) {
        std::string turns;
        std::atomic<int> ended{0};
        auto make = [&](char name) {
            return std::make_shared<EnumeratorTask>(Priority::Low, Count(3, &turns, name), [&] { ended++; });
        };
        auto first = make('a'), second = make('b');
        // Holds the workers back until both routines are in the queue. Otherwise the first could
        // take several steps before the second arrives.
        Processor.StopPool();
        Processor.AddTask(first);
        Processor.AddTask(second);
        if (raised) first->Priority = Priority::High;
        Processor.StarPool();
        ASSERT_TRUE(Eventually([&] { return ended == 2; }));
        // With equal priorities they alternate, one step each, beginning with the one added last.
        // Raised before the start, the first runs to its end before the other begins.
        EXPECT_EQ(turns, raised ? "aaabbb" : "bababa");
    }
}

TEST_F(TasksTest, RoutinesResumeEveryLevel) {
    for (Priority priority : {Priority::Low, Priority::MainThread}) {
        std::string nested;
        std::atomic<bool> ended{false};
        // Depth 3 makes four levels, hence four pairs of brackets. The frames below are what moves
        // the routine on when it runs on the main thread.
        Processor.AddTask(
            Nest(3, &nested), [&] { ended = true; }, priority);
        while (!ended) Frames(1);
        EXPECT_EQ(nested, "(((())))");
    }
}

TEST_F(TasksTest, ARoutineCancelledInItsQueueIsToldSo) {
    struct Download : EnumeratorTask {
        using EnumeratorTask::EnumeratorTask;
        std::atomic<bool> told{false};
        void OnCanceled() override { told = true; }
    };
    for (Priority priority : {Priority::Caching, Priority::MainThread}) {
        // The callback belongs to a proper end only, so calling it after the cancelling fails the
        // test.
        auto download = std::make_shared<Download>(priority, Forever(), [] { ADD_FAILURE() << "it never ended"; });
        Processor.AddTask(download);
        download->Cancel();
        while (!download->IsDisposed()) Frames(1);
        EXPECT_TRUE(download->told);
    }
}

TEST_F(TasksTest, StoppingDropsWhatWaits) {
    Notes notes;
    std::latch queued(1), started(1);
    Processor.AddTask([&] {
        started.count_down();
        queued.wait();
        // The queue of High gets empty when the stop has cleared it. Only then is the low task
        // added, from inside a task that is still running, and it must be dropped too.
        EXPECT_TRUE(Eventually([&] { return Processor.GetTaskCount(Priority::High) == 0; }));
        Processor.AddTask(Make(notes, Priority::Low));
    });
    // The first task must be running before the others are added, or the stop could drop it along
    // with them.
    started.wait();
    Processor.AddTask(Make(notes, Priority::High));
    Processor.AddTask(Make(notes, Priority::MainThread));
    // Must come before StopPool(), as the running task would otherwise be stuck on this latch
    // while the pool is stopping.
    queued.count_down();
    Processor.StopPool();
    EXPECT_EQ(Processor.GetTaskCount(Priority::High) + Processor.GetTaskCount(Priority::MainThread), 0);
    // Until the next start nobody waits for what comes now.
    Processor.AddTask(Make(notes, Priority::High));
    Engine::Settle();
    Processor.StarPool();
    Engine::Settle();
    // A single run, that of the task added after the stop, which waited for the next start. The
    // three dropped ones have left no letter at all.
    EXPECT_EQ(notes.text, "ECD");
}

TEST_F(TasksTest, OneSeedMakesARunRepeatable) {
    auto run = [&](int seed) {
        // Must come before the tasks are added, so that their random numbers follow from the seed.
        Processor.SetRunSeed(seed);
        std::vector<int> low(20), high(20);
        for (int i = 0; i < 20; i++) {
            // Each task writes to a place of its own. How the two workers overlap therefore can't
            // change the result, only the numbers they draw can.
            Processor.AddTask([&low, i] { low[i] = RandomManager::NextInt(); }, Priority::Low);
            Processor.AddTask([&high, i] { high[i] = RandomManager::NextInt(); }, Priority::High);
        }
        Engine::Settle();
        low.insert(low.end(), high.begin(), high.end());
        // The main thread's own numbers must repeat as well.
        low.push_back(RandomManager::NextInt());
        return low;
    };
    auto first = run(5);
    EXPECT_EQ(run(5), first);
    EXPECT_NE(run(6), first);
}
