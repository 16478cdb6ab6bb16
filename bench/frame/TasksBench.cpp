/*
 * Times the passing of small tasks through the worker threads, and the firing and changing of
 * signals with many listeners. The task benchmark needs the engine and the pool, which Workers
 * starts in that order. The signal benchmarks run without either.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "frame/events/Signal.h"
#include "frame/tasks/ThreadProcessor.h"

using namespace Vantor::Cubora;

namespace {

struct Workers {
    Workers() {
        Engine::Options options;
        options.assets = SOURCE_ASSETS;
        options.data = std::filesystem::temp_directory_path() / "ironholm-bench";
        Engine::Start(options);
        ThreadProcessor::Instance().StarPool();
    }
    ~Workers() { Engine::Stop(); }
};

// Tasks of one priority, each handed out once the one before is completed.
void TasksThroughTheWorkers(benchmark::State& state) {
    Workers workers;
    constexpr int Tasks = 1000;
    for (auto _ : state) {
        // The callbacks hold a reference to this counter, so the iteration mustn't end before all
        // 1000 have counted. This thread just yields meanwhile, so the completions have to come
        // from other threads.
        std::atomic<int> completed{0};
        for (int i = 0; i < Tasks; i++) {
            ThreadProcessor::Instance().AddTask([] {}, [&] { completed++; }, static_cast<Priority>(state.range(0)));
        }
        while (completed < Tasks) std::this_thread::yield();
    }
    state.SetItemsProcessed(state.iterations() * Tasks);
}
// Wall time, because the work is done on other threads and this thread's CPU time would say little
// about it.
BENCHMARK(TasksThroughTheWorkers)
    ->ArgName("priority")
    ->Arg(static_cast<int>(Priority::High))
    ->Arg(static_cast<int>(Priority::Undefined))
    ->UseRealTime();

struct Listener : Engine::Subscriber {
    int64_t heard = 0;
    void OnTick(int64_t time) { heard += time; }
};

void SignalFired(benchmark::State& state) {
    Signal<int64_t> signal;
    // Given its full size at once: the signal gets the listeners' addresses, which would change if
    // the vector grew.
    std::vector<Listener> listeners(static_cast<size_t>(state.range(0)));
    for (auto& listener : listeners) signal.Subscribe(&listener, &Listener::OnTick);
    for (auto _ : state) signal.Fire(1);
    // Reading a sum keeps the handlers' work from being dropped as unused.
    benchmark::DoNotOptimize(listeners.front().heard);
}
BENCHMARK(SignalFired)->ArgName("handlers")->Arg(1000);

// Creatures and chunks come and go all the time.
void SubscribedAndGone(benchmark::State& state) {
    Signal<int64_t> signal;
    std::vector<Listener> listeners(static_cast<size_t>(state.range(0)));
    for (auto& listener : listeners) signal.Subscribe(&listener, &Listener::OnTick);
    Listener visitor;
    for (auto _ : state) {
        // The visitor joins after 1000 others and leaves again, so the number of subscribers is
        // the same in each iteration.
        signal.Subscribe(&visitor, &Listener::OnTick);
        signal.Unsubscribe(&visitor, &Listener::OnTick);
    }
}
BENCHMARK(SubscribedAndGone)->ArgName("handlers")->Arg(1000);

}  // namespace
