/*
 * Checks the clock that turns frames into game ticks, and the event manager that tells subscribers
 * of players and of the finished world. The clock tests feed frames of chosen lengths to
 * EngineEvents and compare its time, with a locator that supplies just the game data and the
 * network. The flags for host and client in that data decide whether the clock announces its time
 * or follows another.
 */
#include "frame/events/EngineEvents.h"

#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "network/p2p/Peer2PeerManager.h"
#include "support/EmptyNetwork.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {
struct Network : EmptyNetwork {
    // Declared before the manager, which takes its address when it is built and is destroyed
    // before it.
    EmptyLocator signals;
    Vantor::Cubora::Peer2PeerManager manager{&signals};
    Vantor::Cubora::Peer2PeerManager* Peer2PeerManager() const override {
        return const_cast<Vantor::Cubora::Peer2PeerManager*>(&manager);
    }
};
struct Locator : TestLocator {
    Vantor::Cubora::GameData data;
    ::Network network;
    ServicePtr<Vantor::Cubora::GameData> GameData() const override {
        return const_cast<Vantor::Cubora::GameData*>(&data);
    }
    ServicePtr<INetworkContainer> Network() const override { return const_cast<::Network*>(&network); }
};

struct EngineEventsTest : GameTest {
    Locator locator;
    std::unique_ptr<EngineEvents> events = std::make_unique<EngineEvents>(&locator);
    ~EngineEventsTest() override { events = nullptr; }

    int64_t TicksIn(int frames, float seconds) {
        int64_t before = events->Time();
        Frames(frames, seconds);
        return events->Time() - before;
    }
};
}  // namespace

TEST_F(EngineEventsTest, TicksTwentyTimesASecondOrOnceAFrame) {
    Frames(1);
    struct Case {
        float framesPerSecond;
        int64_t least, most;  // ticks in ten seconds
    };
    // Down to 20 frames a second the clock keeps 20 ticks a second, so ten seconds give 200, give
    // or take one. Below that each frame gives a single tick: 15 frames a second make 150.
    for (auto [rate, least, most] : {Case{120, 199, 201}, Case{60, 199, 201}, Case{45, 199, 201}, Case{25, 199, 201},
                                     Case{20, 199, 201}, Case{15, 150, 150}, Case{10, 100, 100}}) {
        int64_t ticks = TicksIn(static_cast<int>(10 * rate), 1 / rate);
        EXPECT_GE(ticks, least) << rate;
        EXPECT_LE(ticks, most) << rate;
    }
    // Frames that are about a tick long and jitter.
    int64_t before = events->Time();
    // The 200 frames last ten seconds, so nearly every one must tick. A frame of 0.046 s is
    // shorter than a tick of 0.05 s, and a clock that dropped it would fall well short of 199.
    for (int i = 0; i < 100; i++) {
        Frames(1, 0.046f);
        Frames(1, 0.054f);
    }
    EXPECT_GE(events->Time() - before, 199);
}

TEST_F(EngineEventsTest, MissedTicksAreNeverMadeUp) {
    Frames(1);
    // Five seconds in one frame would be worth 100 ticks. The second that follows brings only its
    // own 20, so the rest is given up, and the same goes for the ten seconds spent paused.
    Frames(1, 5);
    EXPECT_NEAR(TicksIn(100, 0.01f), 20, 1);
    events->Pause(true);
    EXPECT_EQ(TicksIn(1000, 0.01f), 0);
    events->Pause(false);
    EXPECT_NEAR(TicksIn(100, 0.01f), 20, 1);
}

TEST_F(EngineEventsTest, HandlersRunFromTheLastToTheFirstAndFailAlone) {
    // One error comes from the update handler that throws and one from the tick handler.
    ExpectErrors(2);
    std::string order;
    events->OnUpdate().Add([&] { order += "a"; });
    auto once = events->OnUpdate().Add([&] { order += "b"; });
    events->OnUpdate().Add([&] {
        order += "c";
        // Handlers run from the last to the first, so the one removed here would have been next.
        // It must be skipped at once, and the first must still run although this one throws.
        events->OnUpdate().Remove(once);
        throw std::runtime_error("broken");
    });
    events->OnLateUpdate().Add([&] { order += "l"; });
    events->OnTick().Subscribe([&](int64_t time) {
        order += std::to_string(time);
        throw std::runtime_error("broken");
    });
    // Tick subscribers run in the order they subscribed, and the exception of the one before keeps
    // this one from running. The late update still follows, which gives c, a, 1, l.
    events->OnTick().Subscribe([&](int64_t) { order += "never"; });
    Frames(1, 0.06f);
    EXPECT_EQ(order, "ca1l");

    events->StopEvents();
    // Ending a pause must not bring stopped events back to life.
    events->Pause(false);
    Frames(3, 0.06f);
    EXPECT_EQ(order, "ca1l");
    EXPECT_EQ(events->OnTick().Count(), 0);
}

TEST_F(EngineEventsTest, AClientIsBroughtToTheHostsTime) {
    locator.data.IsPeer2PeerClient = true;
    std::vector<int64_t> shifts;
    events->OnTimeShift().Add([&](int64_t step) { shifts.push_back(step); });
    // A lag of 50 ticks is tolerated without a jump. The lags of 51, 250 and 2000 cause jumps of
    // 1, 3 and 10, so a large lag is not closed in one go.
    for (int64_t lag : {50, 51, 250, 2000}) {
        events->SetServerTime(events->Time() + lag);
        Frames(1, 0.06f);
    }
    EXPECT_EQ(shifts, (std::vector<int64_t>{1, 3, 10}));
    // Ahead by 1000 it ticks twice a second.
    events->SetServerTime(events->Time() - 2000);
    Frames(10, 0.1f);
    // These 100 frames last ten seconds and would normally give 100 ticks, one a frame.
    EXPECT_EQ(TicksIn(100, 0.1f), 20);
    events->SetTime(events->Time());
    EXPECT_EQ(shifts.size(), 3u) << "no jump, no event";
}

TEST_F(EngineEventsTest, TheHostTellsItsTimeEveryHundredTicks) {
    locator.data.IsPeer2PeerServer = true;
    events->SetTime(99);
    Frames(1, 0.06f);
    EXPECT_EQ(events->ServerTime(), 0);
    Frames(1, 0.06f);
    EXPECT_EQ(events->ServerTime(), 100);
}

TEST(EventManager, TellsEachPlayerOnceToEverySubscriber) {
    struct Listener {
        std::vector<INetworkPlayer*> players;
        int generated = 0;
        void OnPlayer(INetworkPlayer* player) { players.push_back(player); }
        void OnGenerated() { generated++; }
    } early, late;
    // The pointers are bare numbers that lead to no object, so the event manager may keep, compare
    // and pass them on but must not look into them.
    auto player = [](uintptr_t number) { return reinterpret_cast<INetworkPlayer*>(number); };
    EventManager events;
    events.PlayerRegistered.Add(&early, &Listener::OnPlayer);
    events.WorldPreGenerationFinished.Subscribe(&early, &Listener::OnGenerated);
    for (uintptr_t i : {1, 2, 3}) events.RaisePlayerRegistered(player(i));
    events.RaisePlayerDisposed(player(2));
    events.RaiseWorldPreGenerationFinished();
    events.RaiseWorldPreGenerationFinished();
    // Who subscribes late is told at once of the players still present, 1 and 3 but not the
    // disposed 2, and of the finished generation. Raising that event twice has still counted once.
    events.PlayerRegistered.Add(&late, &Listener::OnPlayer);
    events.WorldPreGenerationFinished.Subscribe(&late, &Listener::OnGenerated);
    events.RaisePlayerRegistered(player(4));
    events.PlayerRegistered.Remove(&early, &Listener::OnPlayer);
    events.RaisePlayerRegistered(player(5));
    EXPECT_EQ(early.players, (std::vector{player(1), player(2), player(3), player(4)}));
    EXPECT_EQ(late.players, (std::vector{player(1), player(3), player(4), player(5)}));
    EXPECT_EQ(early.generated, 1);
    EXPECT_EQ(late.generated, 1);
}
