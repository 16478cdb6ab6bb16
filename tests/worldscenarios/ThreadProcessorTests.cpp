/*
 * Restarts the task pool and checks that a task at each priority level has run after one second.
 */
#include <array>
#include <atomic>

#include "support/GameTest.h"
#include "support/Screen.h"

namespace Vantor::Cubora {

class ThreadProcessorTests : public GameTest {};

TEST_F(ThreadProcessorTests, ThreadProcessorTest1) {
    Processor.StopPool();
    Processor.StarPool();
    // Atomic, because the pool's threads write the flags while this thread reads them. The tasks
    // hold a reference to the array but their own copy of the level.
    std::array<std::atomic<bool>, PriorityLevelsCount> ran{};
    for (size_t level = 0; level < ran.size(); level++)
        Processor.AddTask([&ran, level] { ran[level] = true; }, nullptr, static_cast<Priority>(level));
    Screen::Wait(1);
    for (size_t level = 0; level < ran.size(); level++) EXPECT_TRUE(ran[level]) << "priority " << level;
    Processor.StopPool();  // no task outlives what it writes to
}

}  // namespace Vantor::Cubora
