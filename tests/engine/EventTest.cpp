/*
 * Exercises Event with handlers given as an object and member function or as a callable, and
 * counts what each raise delivers. The listener records what it hears and can take itself off the
 * list from inside its own handler. The cases run from plain removal through changes during a
 * raise, the death of either side and exceptions to a list that changes while another thread
 * raises.
 */
#include "engine/core/Event.h"

#include <gtest/gtest.h>

using Engine::Event;

namespace {

struct EventListener : Engine::Subscriber {
    std::vector<int> heard;
    Event<int>* event = nullptr;
    void Hear(int value) { heard.push_back(value); }
    void HearOnce(int value) {
        heard.push_back(value);
        // Removes the entry that is being called at this moment, so event must be set before the
        // first raise.
        event->Remove(this, &EventListener::HearOnce);
    }
};

}  // namespace

TEST(Event, RemovesByObjectAndFunction) {
    Event<int> event;
    EventListener a, b;
    event.Add(&a, &EventListener::Hear);
    event.Add(&a, &EventListener::Hear);
    event.Add(&b, &EventListener::Hear);
    // Takes away one of a's two equal entries, so a still hears the raise once.
    event.Remove(&a, &EventListener::Hear);
    event.Remove(&b, &EventListener::HearOnce);  // absent
    event.Raise(1);
    EXPECT_EQ(a.heard.size(), 1u);
    EXPECT_EQ(b.heard.size(), 1u);
}

TEST(Event, HandlersChangeTheListWhileItFires) {
    Event<int> event;
    EventListener once, removed, added;
    once.event = &event;
    event.Add(&once, &EventListener::HearOnce);
    // Second in the list: it runs after once has left and before removed gets its turn.
    event.Add([&](int) {
        event.Remove(&removed, &EventListener::Hear);
        event.Add(&added, &EventListener::Hear);
    });
    event.Add(&removed, &EventListener::Hear);
    event.Raise(1);
    EXPECT_EQ(once.heard.size(), 1u);
    EXPECT_TRUE(removed.heard.empty()) << "removed before its turn";
    EXPECT_TRUE(added.heard.empty()) << "the raise walks a snapshot";
    event.Raise(2);
    EXPECT_EQ(once.heard.size(), 1u);
    EXPECT_EQ(added.heard.size(), 1u);
}

TEST(Event, SubscribersLeaveWhenTheyDie) {
    Event<int> event;
    {
        EventListener listener;
        event.Add(&listener, &EventListener::Hear);
        EXPECT_EQ(event.Count(), 1u);
    }
    EXPECT_TRUE(event.Empty());
    auto shortLived = std::make_unique<Event<int>>();
    EventListener listener;
    shortLived->Add(&listener, &EventListener::Hear);
    shortLived.reset();  // the listener must not touch it later
}

TEST(Event, AnExceptionReachesTheRaiserUnlessGuarded) {
    Event<> event;
    static int errors = 0;
    int later = 0;
    event.Add([] { throw std::runtime_error("no"); });
    event.Add([&] { later++; });
    // The throw ends this raise before the second handler. The guarded raise below goes on to it
    // and counts one error.
    EXPECT_THROW(event.Raise(), std::runtime_error);
    EXPECT_EQ(later, 0);
    event.RaiseGuarded([] { errors++; });
    EXPECT_EQ(later, 1);
    EXPECT_EQ(errors, 1);
}

TEST(Event, ChangesFromOtherThreadsDuringRaises) {
    Event<int> event;
    std::atomic<int> heard{0};
    std::atomic<bool> stop{false};
    std::thread raiser([&] {
        while (!stop) event.Raise(1);
    });
    for (int i = 0; i < 2000; i++) {
        auto token = event.Add([&](int) { heard++; });
        if (i % 2) std::this_thread::yield();
        event.Remove(token);
    }
    stop = true;
    raiser.join();
    EXPECT_TRUE(event.Empty());
}
