#include "frame/tasks/BaseActor.h"

#include <gtest/gtest.h>

using namespace Vantor::Cubora;

namespace {
struct Message {
    int Count = 0;
    bool IsPoisonPill = false;
};

struct Adder : BaseActor<Message>, IActorMessageHandler<Message> {
    int sum = 0;
    explicit Adder(IActorContext<Message>& context) : BaseActor(context) {}
    void Begin() { RegisterHandler(this); }
    void HandleMessage(const Message& message) override { sum += message.Count; }
};

struct Collector : IActorContext<Message> {
    std::vector<ActorMessageTask<Message>> tasks;
    void Push(ActorMessageTask<Message> task) override { tasks.push_back(std::move(task)); }
};
}  // namespace

TEST(Actor, KeepsMessagesForItsHandlerAndEndsByAPill) {
    Collector context;
    Adder actor(context);
    actor.Tell({1});
    EXPECT_TRUE(context.tasks.empty());
    actor.Begin();
    actor.Tell({2});
    actor.Tell({0, true});
    actor.Tell({100});
    ASSERT_EQ(context.tasks.size(), 2u);
    for (auto& task : context.tasks) task.Execute();
    EXPECT_EQ(actor.sum, 3);
}
