/*
 * Plays whole visits to worlds through the menu and reports loading times, frame times and
 * resident memory as counters. Each benchmark starts a VillageSession of its own. A world must be
 * added before it can be entered, since entering taps the first in the menu's list, and it must be
 * left before the next one is entered from there.
 */
#include "VillageSession.h"

namespace Vantor::Cubora {
namespace {

// Resident memory never shrinks much, so each of these tells the truth only when it runs alone.
void ARainyNightByAVillage(benchmark::State& state) {
    for (auto _ : state) {
        VillageSession session;
        session.AddWorld(LandWithAVillage);
        state.counters["s from the tap to walking, new world"] = session.EnterFirstWorld();
        session.GoToAVillage();
        session.Stroll(int(state.range(0))).Report(state);
        session.ReportScene(state);
        state.counters["MB"] = session.ResidentMegabytes();
        session.Leave();
        // No world was added since, so this enters the same one again, now with its land saved.
        state.counters["s from the tap to walking, played world"] = session.EnterFirstWorld();
    }
}
BENCHMARK(ARainyNightByAVillage)->ArgName("seconds")->Arg(15)->Arg(90)->Iterations(1)->Unit(benchmark::kSecond);

void StayingByAVillage(benchmark::State& state) {
    constexpr int Parts = 6;
    for (auto _ : state) {
        VillageSession session;
        session.AddWorld(LandWithAVillage);
        session.EnterFirstWorld();
        session.GoToAVillage();
        for (int part = 0; part <= Parts; part++) {
            // Part 0 is read before any time has passed, which gives seven readings for six parts.
            // With 60 minutes each part is 60 * 60 / 6 = 600 seconds of game time.
            if (part > 0) session.Hurry(int(state.range(0)) * 60 / Parts);
            state.counters["MB after " + std::to_string(part) + "/6"] = session.ResidentMegabytes();
        }
        session.ReportScene(state);
    }
}
BENCHMARK(StayingByAVillage)->ArgName("minutes")->Arg(3)->Arg(60)->Iterations(1)->Unit(benchmark::kSecond);

// The first of a program, another new one, and one that was played.
void EnteringAndLeaving(benchmark::State& state) {
    for (auto _ : state) {
        VillageSession session;
        // The text only labels the counters. Which world is entered depends on the last AddWorld.
        auto visit = [&](const std::string& world) {
            state.counters["s into " + world] = session.EnterFirstWorld();
            session.LoadAllAround();
            state.counters["s out of " + world] = session.Leave();
        };
        session.AddWorld(LandWithAVillage);
        visit("the first world");
        session.AddWorld(LandWithAVillage + 1);
        visit("a new world");
        // Without another AddWorld the list still begins with the world just left.
        visit("a played world");
    }
}
BENCHMARK(EnteringAndLeaving)->Iterations(1)->Unit(benchmark::kSecond);

void EnteringTenWorlds(benchmark::State& state) {
    for (auto _ : state) {
        VillageSession session;
        double longest = 0;
        for (int world = 0; world < 10; world++) {
            // Seeds 2 to 11, so that each world is new and has to be generated.
            session.AddWorld(LandWithAVillage + world);
            longest = std::max(longest, session.EnterFirstWorld());
            session.LoadAllAround();
            // Read while the world is still loaded, after the chunks around the player have come
            // in.
            state.counters["MB in world " + std::to_string(world)] = session.ResidentMegabytes();
            session.Leave();
        }
        state.counters["s from the tap to walking, most"] = longest;
    }
}
BENCHMARK(EnteringTenWorlds)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
