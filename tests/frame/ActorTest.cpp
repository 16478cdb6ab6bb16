/*
 * Checks how actors turn messages into tasks: once with a context that collects the tasks to be
 * run by hand, once with one that passes them to the worker threads. An actor holds its messages
 * until Begin registers a handler.
 */
#include <thread>

#include "frame/spare/BaseCuboraActor.h"
#include "support/GameTest.h"

using namespace Vantor::Cubora;

namespace {
struct Message {
    int Count = 0;
    bool IsPoisonPill = false;
};

template <class Actor>
struct Adder : Actor, IActorMessageHandler<Message> {
    // Atomic because the tasks that add to it run on worker threads.
    std::atomic<int64_t> sum{0};
    explicit Adder(auto& context, auto... more) : Actor(context, more...) {}
    void Begin() { this->RegisterHandler(this); }
    void HandleMessage(const Message& message) override { sum += message.Count; }
};

struct Workers : IActorCuboraContext<Message> {
    void Push(std::shared_ptr<ActorMessageCuboraTask<Message>> task) override {
        EXPECT_EQ(task->Priority, Priority::Low);
        ThreadProcessor::Instance().AddTask(std::move(task));
    }
};

struct Collector : IActorContext<Message> {
    std::vector<ActorMessageTask<Message>> tasks;
    void Push(ActorMessageTask<Message> task) override { tasks.push_back(std::move(task)); }
};
}  // namespace

TEST(Actor, KeepsMessagesForItsHandlerAndEndsByAPill) {
    Collector context;
    Adder<BaseActor<Message>> actor(context);
    actor.Tell({1});
    EXPECT_TRUE(context.tasks.empty());
    actor.Begin();
    actor.Tell({2});
    actor.Tell({0, true});
    actor.Tell({100});
    // The message told before Begin and the one after it become tasks. The pill makes none and
    // closes the actor, so the 100 is dropped and the sum is 1 + 2 = 3.
    ASSERT_EQ(context.tasks.size(), 2u);
    for (auto& task : context.tasks) task.Execute();
    EXPECT_EQ(actor.sum, 3);
}

using ActorThreadsTest = GameTest;

TEST_F(ActorThreadsTest, EachMessageFromAnyThreadIsHandledOnce) {
    Workers context;
    Adder<BaseCuboraActor<Message>> actor(context, Priority::Low);
    actor.Begin();
    std::vector<std::thread> tellers;
    for (int i = 0; i < 8; i++) {
        tellers.emplace_back([&] {
            for (int count = 0; count < 1000; count++) actor.Tell({count});
        });
    }
    for (auto& teller : tellers) teller.join();
    Engine::Settle();
    // Each of the 8 threads tells 0 to 999, which add up to 499500. A lost or repeated message
    // would change the sum, apart from a zero.
    EXPECT_EQ(actor.sum, 8 * 499500);
}
