#include "frame/tasks/ThreadPool2.h"

#include <gtest/gtest.h>

#include <latch>

using namespace Vantor::Cubora;

TEST(ThreadPool2, RunsOneAfterTheOtherAndImportantActionsFirst) {
    ThreadPool2 pool(0, "test");
    std::string order;
    std::latch done(3);
    auto note = [&](char name) { return ActionItem{[&, name] { order += name; }, [&] { done.count_down(); }}; };
    pool.AddAction(note('a'));
    pool.AddAction({[] { throw std::runtime_error("broken"); }});
    pool.AddAction(note('b'));
    pool.AddImportantAction(note('c'));
    EXPECT_THROW(pool.AddAction({}), std::invalid_argument);
    pool.Start();
    done.wait();
    EXPECT_EQ(order, "cab");
    pool.Stop();
    pool.Join();
    pool.AddAction(note('d'));
    EXPECT_EQ(pool.GetTaskCount(), 1);
}
