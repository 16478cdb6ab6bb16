/*
 * Measures the processor time that a relay process spends on passing events among eight peers. The
 * relay is a program of its own on one core, while the peers live in this process and each sends
 * from its own thread for about a second at a steady pace. An iteration waits until the peers have
 * counted the events due to them, then reports the growth of the relay's processor clock as manual
 * time.
 */
#include <benchmark/benchmark.h>
#include <sched.h>

#include <ctime>

#include "transport/RelayProgram.h"
#include "transport/RelayTester.h"

using namespace Vantor::Orbweave;

namespace {

constexpr int Peers = 8;
constexpr int EventsEach = 2500;  // a second
constexpr auto Pass = std::chrono::milliseconds(20);
// Passes of 20 ms go 50 to a second, so this is 2500 / 50 = 50 events. EventsEach must stay a
// multiple of 50, or Talk sends more than the count that is waited for.
constexpr int EventsAPass = EventsEach / 50;

double ProcessorSeconds(int process) {
    clockid_t clock;
    timespec time{};
    clock_getcpuclockid(process, &clock);
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// A peer in his room, who counts the events that he gets.
struct CountingPeer {
    CountingPeer(int port, int64_t id) : Id(id), Client("localhost", port, false) {
        Client.OnMessage.Add([this](const std::vector<uint8_t>& message) {
            (message[1] == static_cast<uint8_t>(MessageType::Hello) ? Hellos : Events)++;
        });
        Client.Connect();
        Client.Send(
            RelayTester::HelloOf(id, id == 1 ? RelayTester::Role::Host : RelayTester::Role::Guest, 1).Serialize(4));
        Eventually([this] { return Hellos > 0; });
    }

    // A second of traffic, to the next one in the row.
    void Talk() {
        // Peer 8 sends to 8 % 8 + 1 = 1, which closes the ring.
        const auto event = RelayTester::Envelope(Id, std::string(200, 'w'), 0, Id % Peers + 1);
        auto next = std::chrono::steady_clock::now();
        for (int sent = 0; sent < EventsEach; next += Pass) {
            for (int i = 0; i < EventsAPass; ++i, ++sent) Client.Send(event.Serialize(4));
            // An absolute time, so that the time spent on sending doesn't stretch the second.
            std::this_thread::sleep_until(next + Pass);
        }
    }

    const int64_t Id;
    std::atomic<int> Hellos{0}, Events{0};
    // Last, so that it is destroyed before the counters its handler writes to.
    MultiplayerTcpClient Client;
};

// 20,000 events of 200 bytes a second, each to one player. The time is what a relay on one core spends on that second.
void RelayedEvents(benchmark::State& state) {
    cpu_set_t all, one;
    sched_getaffinity(0, sizeof all, &all);
    CPU_ZERO(&one);
    CPU_SET(0, &one);
    sched_setaffinity(0, sizeof one, &one);  // programs inherit it
    RelayProgram relay;
    sched_setaffinity(0, sizeof all, &all);

    std::vector<std::unique_ptr<CountingPeer>> peers;
    for (int id = 1; id <= Peers; ++id) peers.push_back(std::make_unique<CountingPeer>(relay.Port, id));
    int seconds = 0;
    for (auto _ : state) {
        const double before = ProcessorSeconds(relay.Process);
        std::vector<std::thread> threads;
        for (const auto& peer : peers) threads.emplace_back([&peer] { peer->Talk(); });
        for (std::thread& thread : threads) thread.join();
        ++seconds;
        // The counts run on over the iterations: after the third, each peer must have 7,500.
        for (const auto& peer : peers)
            if (!Eventually([&] { return peer->Events == seconds * EventsEach; }))
                state.SkipWithError("Events are lost");
        state.SetIterationTime(ProcessorSeconds(relay.Process) - before);
    }
    state.counters["events a second"] = Peers * EventsEach;
}
BENCHMARK(RelayedEvents)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
