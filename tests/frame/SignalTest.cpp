/*
 * Checks the events that objects use to tell each other something. A Signal calls only those
 * subscribed when it fires, a BufferedSignal also calls later subscribers until it is reset, and a
 * SignalHandler takes one raise and then ignores others until its reset.
 */
#include "frame/events/Signal.h"

#include <gtest/gtest.h>

#include <thread>

using namespace Vantor::Cubora;

namespace {
struct Listener {
    int calls = 0;
    void OnSignal() { calls++; }
};
}  // namespace

TEST(Signal, CallsEachSubscriptionInOrderAndDropsOneAtATime) {
    Signal<int> signal;
    std::string order;
    signal.Subscribe([&](int value) { order += "a" + std::to_string(value); });
    auto second = signal.Subscribe([&](int) { order += "b"; });
    signal.Subscribe([&](int) {
        order += "c";
        // Drops the second handler while the signal is firing. It has had its turn by then, so "b"
        // is missing only from the second round.
        signal.Unsubscribe(second);
    });
    signal.Fire(1);
    signal.Fire(2);
    EXPECT_EQ(order, "a1bca2c");

    Signal<> plain;
    Listener listener;
    plain.Fire();
    plain.Subscribe(&listener, &Listener::OnSignal);
    plain.Subscribe(&listener, &Listener::OnSignal);
    EXPECT_EQ(listener.calls, 0) << "a plain signal doesn't tell what has been";
    plain.Fire();
    // The same method was subscribed twice and only one of the two goes: two calls before and one
    // after make 3.
    plain.Unsubscribe(&listener, &Listener::OnSignal);
    plain.Fire();
    EXPECT_EQ(listener.calls, 3);
}

TEST(Signal, AFailingHandlerEndsTheFiring) {
    Signal<> signal;
    int later = 0;
    signal.Subscribe([] { throw std::runtime_error("broken"); });
    signal.Subscribe([&] { later++; });
    EXPECT_THROW(signal.Fire(), std::runtime_error);
    EXPECT_EQ(later, 0);
}

TEST(BufferedSignal, TellsLateSubscribersUntilItIsReset) {
    BufferedSignal signal;
    Listener early, late, tooLate;
    signal.Subscribe(&early, &Listener::OnSignal);
    EXPECT_EQ(early.calls, 0);
    signal.Fire();
    // The signal has fired already, so the call comes from within Subscribe.
    signal.Subscribe(&late, &Listener::OnSignal);
    EXPECT_EQ(late.calls, 1);
    signal.ResetSignalState();
    signal.Subscribe(&tooLate, &Listener::OnSignal);
    EXPECT_EQ(tooLate.calls, 0);
    signal.Fire();
    EXPECT_EQ(early.calls, 2);
    EXPECT_EQ(tooLate.calls, 1);
}

TEST(BufferedSignal, ASubscriptionDuringTheFiringHearsItOnce) {
    // Repeated because the firing meets the subscriber at a different point each time. Whether a
    // handler is called by Fire or by its own Subscribe, it must be called once, neither twice nor
    // not at all.
    for (int round = 0; round < 200; round++) {
        BufferedSignal signal;
        std::atomic<int> calls{0};
        std::thread subscriber([&] {
            for (int i = 0; i < 20; i++) signal.Subscribe([&] { calls++; });
        });
        signal.Fire();
        subscriber.join();
        ASSERT_EQ(calls, 20);
    }
}

TEST(SignalHandler, IsRaisedOnceUntilReset) {
    SignalHandler token;
    int calls = 0;
    token.SignalEvent.Add([&](const std::any& source) { calls += std::any_cast<int>(source); });
    token.Raise(1);
    // Ignored, as the token is already raised: the source stays 1 and the sum doesn't become 101.
    token.Raise(100);
    EXPECT_TRUE(token.Raised());
    EXPECT_EQ(std::any_cast<int>(token.Src()), 1);
    EXPECT_EQ(calls, 1);
    token.Reset();
    EXPECT_FALSE(token.Raised());
    token.Raise(5);
    EXPECT_EQ(calls, 1) << "a reset token has forgotten its handlers";
}
