/*
 * Checks when routines run, wait, stop and let go of what they hold. The small coroutines append
 * numbers to a vector that the test owns, so its content after each Step shows how far they got.
 * Most are started on a component and end with its object; others run detached or are stepped by
 * hand. A Routine is a shared handle: copies refer to the same coroutine, which lives until the
 * last of them is gone.
 */
#include "engine/core/Routine.h"

#include "engine/core/Scenes.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

struct Runner : Component {};

using Steps = std::vector<int>;

// Yields after the last number too, so it takes one more step to be done: Count(1, 2) ends in its
// third.
Routine Count(Steps* steps, int from, int to) {
    for (int i = from; i <= to; i++) {
        steps->push_back(i);
        co_yield NextFrame;
    }
}

Routine Outer(Steps* steps) {
    Routine inner = Count(steps, 1, 2);
    co_yield inner;
    steps->push_back(100);
    Routine finished = inner;
    co_yield finished;  // costs no frame
    steps->push_back(101);
}

Routine Failing(Steps* steps) {
    co_yield NextFrame;
    steps->push_back(1);
    throw std::runtime_error("no");
}

// The 2 appears only if the wait ends normally; an exception in the other routine ends this one as
// well.
Routine WaitFor(Steps* steps, Routine other) {
    co_yield other;
    steps->push_back(2);
}

Routine Times(Steps* steps) {
    co_yield Seconds{-1};
    steps->push_back(1);
    co_yield Seconds{1};
    steps->push_back(2);
    co_yield EndOfFrame;
    steps->push_back(3);
}

struct Guard {
    Steps* steps;
    ~Guard() { steps->push_back(-1); }
};
// The loop never ends, so the guard's -1 can only come from the coroutine being destroyed.
Routine Guarding(Steps* steps) {
    Guard guard{steps};
    while (true) co_yield NextFrame;
}

Routine StopsItself(Ref<Runner> runner, Steps* steps, bool destroy) {
    co_yield NextFrame;
    destroy ? DestroyNow(&runner->GetObject()) : runner->StopAllRoutines();
    steps->push_back(1);  // runs on to its next hand-out
    co_yield NextFrame;
    steps->push_back(2);
}

class Routines : public EngineTest {
protected:
    Ref<Runner> runner = SceneObject::Create("runner")->AddComponent<Runner>();
    Steps steps;
};

}  // namespace

TEST_F(Routines, BothStarts) {
    Steps later;
    runner->StartRoutine(Count(&steps, 1, 3));
    StartDetached(Count(&later, 1, 3));
    EXPECT_EQ(steps, Steps{1}) << "the first step runs inside the call";
    EXPECT_EQ(later, Steps{}) << "or one frame later";
    Step(0);
    EXPECT_EQ(steps, (Steps{1, 2}));
    EXPECT_EQ(later, Steps{1});
    // Takes the runner along, so its routine stops at 2, while the detached one belongs to no
    // object and reaches 3.
    Scenes::DestroyAllRoots();
    Step(0);
    Step(0);
    EXPECT_EQ(steps, (Steps{1, 2})) << "ends with its object";
    EXPECT_EQ(later, (Steps{1, 2, 3})) << "survives every object";
}

TEST_F(Routines, NestedOnesGoOnWithoutLosingAFrame) {
    runner->StartRoutine(Outer(&steps));
    EXPECT_EQ(steps, Steps{1});
    Step(0);
    EXPECT_EQ(steps, (Steps{1, 2}));
    // Count finishes in this step and Outer goes on within it: 100, then the wait for a finished
    // routine, then 101.
    Step(0);
    EXPECT_EQ(steps, (Steps{1, 2, 100, 101}));
}

TEST_F(Routines, WaitForTime) {
    runner->StartRoutine(Times(&steps));
    EXPECT_EQ(steps, Steps{});
    Step(0);
    EXPECT_EQ(steps, Steps{1}) << "at least one frame";
    Step(0.6f);
    EXPECT_EQ(steps, Steps{1});
    // 0.6 is short of the one second, 1.2 is past it. The 3 follows in the same Step, after
    // EndOfFrame.
    Step(0.6f);
    EXPECT_EQ(steps, (Steps{1, 2, 3})) << "the end of the frame is the same frame's";
}

// One failing routine is started itself and also waited for, the other runs only inside its
// waiter. Each adds 1 and throws, no waiter adds 2, and each exception is told once, hence two
// errors.
TEST_F(Routines, AnExceptionEndsItAndThoseThatWait) {
    Routine failing = runner->StartRoutine(Failing(&steps));
    runner->StartRoutine(WaitFor(&steps, failing));
    runner->StartRoutine(WaitFor(&steps, Failing(&steps)));
    for (int i = 0; i < 3; i++) Step(0);
    EXPECT_EQ(steps, (Steps{1, 1}));
    ExpectErrors(2);
}

TEST_F(Routines, StoppedFromInsideRunsOnToItsNextHandOut) {
    // Destroying comes second, since it leaves no runner to start anything on.
    for (bool destroy : {false, true}) {
        steps.clear();
        runner->StartRoutine(StopsItself(runner, &steps, destroy));
        for (int i = 0; i < 3; i++) Step(0);
        EXPECT_EQ(steps, Steps{1});
    }
}

TEST_F(Routines, AStoppedOneGoesOnWhereItStood) {
    Routine routine = runner->StartRoutine(Outer(&steps));
    runner->StopRoutine(routine);
    Step(0);
    EXPECT_EQ(steps, Steps{1});
    // Starting runs a step at once, so Count adds its 2 inside this call.
    runner->StartRoutine(routine);
    EXPECT_EQ(steps, (Steps{1, 2})) << "inside the one it waited for";
    Step(0);
    EXPECT_EQ(steps, (Steps{1, 2, 100, 101}));
}

TEST_F(Routines, CleanUpRunsWhenTheLastHolderLetsGo) {
    Routine held = runner->StartRoutine(Guarding(&steps));
    // Ends the running, but held still keeps the coroutine alive, so the guard has not gone yet.
    runner->GetObject().SetActive(false);
    Step(0);
    EXPECT_EQ(steps, Steps{});
    held = {};
    EXPECT_EQ(steps, Steps{-1});
}

TEST_F(Routines, SteppedByHandOnAWorker) {
    // The steps come as a parameter, which the coroutine keeps. A capture would live in the
    // lambda, which is gone after this statement.
    Routine routine = [](Steps* steps) -> Routine {
        std::any value = 7;
        co_yield value;
        steps->push_back(7);
    }(&steps);
    std::thread([&] {
        EXPECT_TRUE(routine.Step());
        EXPECT_EQ(std::any_cast<int>(routine.Current()), 7);
    }).join();
    // Runs the rest inside the call: it adds 7 and reaches the end, so the routine is done without
    // a frame.
    runner->StartRoutine(routine);  // the engine takes over
    EXPECT_TRUE(routine.Done());
    EXPECT_EQ(steps, Steps{7});
}

static Routine Keeps(int number, std::shared_ptr<int> what) {
    co_yield NextFrame;
}

TEST(Routine, LetsGoOfItsParametersWhateverTheyAre) {
    for (int number : {0, 1, 7}) {
        auto kept = std::make_shared<int>(number);
        Routine routine = Keeps(number, kept);
        EXPECT_TRUE(routine.Step());
        // One count is the test's own, the other belongs to the parameter kept in the coroutine.
        // Dropping the handle must bring it back to 1.
        EXPECT_EQ(kept.use_count(), 2);
        routine = {};
        EXPECT_EQ(kept.use_count(), 1);
    }
}
