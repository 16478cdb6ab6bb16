/*
 * Measures how far the largest blueprint stretches the main thread's worst frame. The session
 * enters a generated world, then Run saves a made-up keep, reads it back, builds it at once,
 * places it as a plan and lastly finishes that plan. WorstFrame drives each of these phases in
 * real time, and the results go into counters. The benchmark's own time covers the whole session
 * with its preparation.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <random>
#include <thread>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "engine/platform/Preferences.h"
#include "frame/records/Constants.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {
namespace {

// The largest blueprint that can be marked, on generated land, in real time.
class BlueprintSession : public GameSession {
public:
    BlueprintSession() {
        // Set before the program starts, so the device class holds from the beginning.
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(17);
        CreateWorld(7);
        EnterWorld();
        // Land still being generated would weigh on the frames measured later.
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        Processor.SetMainThreadTasksTimeBudget(15);
        DebugVantor::Level = DebugVantor::LogLevel::Errors;
    }
    ~BlueprintSession() override { Close(); }
    // Empty, since the benchmark calls Run itself.
    void TestBody() override {}

    // Storeys of rooms with windows and torches, in mixed stone; or with `solid` no air at all.
    static std::string SaveKeep(bool solid) {
        constexpr Vector3i Size{Constants::MaxBlueprintSizeXZ, Constants::MaxBlueprintSizeY,
                                Constants::MaxBlueprintSizeXZ};
        constexpr ItemId Walls[] = {ItemId::Stone, ItemId::Cobblestone, ItemId::Wooden_Planks, ItemId::Glass};
        // A fixed seed, so that each run builds the same mixture.
        std::mt19937 random(1);
        Blueprint keep({}, {}, Size);
        // The items carry no position. Their order in the list, which is the order of the visit,
        // tells which cell they belong to.
        CellBox::ForEach(Size, [&](Vector3i cell) {
            // Floors at each fourth layer and walls at each eighth cell leave rooms 7 by 7 wide
            // and 3 high. The torch at (4, 1, 4) stands on the floor in the middle of its room.
            const bool isWall = solid || cell.y % 4 == 0 || cell.x % 8 == 0 || cell.z % 8 == 0;
            const bool isTorch = cell.y % 4 == 1 && cell.x % 8 == 4 && cell.z % 8 == 4;
            keep.Items.push_back(isWall    ? BlockData(Walls[random() % std::size(Walls)])
                                 : isTorch ? BlockData({.ItemId = ItemId::Torch, .Overlay = Direction::Down})
                                           : BlockData(ItemId::Air));
        });
        keep.LocalId = Guid::NewGuid().ToString();
        keep.SetName("Keep");
        return keep.Serialize(false).Path;
    }

    // Milliseconds of the main thread's CPU time; the first frame includes `start`.
    static double WorstFrame(int frames, const std::function<void()>& start) {
        double worst = 0;
        for (int frame = 0; frame < frames; frame++) {
            // The moment at which the next frame is due. The CPU time is read before `start`, so
            // what that does on this thread counts in the first frame.
            const double next = Engine::Clock::Stopwatch() + FrameTime, before = ThreadMilliseconds();
            if (frame == 0) start();
            Engine::Step(FrameTime);
            Engine::Scenery::Get().Collect(*Engine::Camera::Main());
            worst = std::max(worst, ThreadMilliseconds() - before);
            // Waits out the rest of the 33 ms, which gives the workers the time they would have in
            // play. After a longer frame the duration is negative and the sleep returns at once.
            std::this_thread::sleep_for(std::chrono::duration<double>(next - Engine::Clock::Stopwatch()));
        }
        // Comes after the last measurement, so the work still open burdens neither this phase nor
        // the next.
        Engine::Settle();
        return worst;
    }

    static void Run(benchmark::State& state) {
        // In frames: 120 are 4 seconds and 320 nearly 11. The first phase takes 240, or 8 seconds,
        // so the picture falls within it.
        constexpr int Work = 120, Flight = 320;
        // A new world takes its picture after five seconds.
        state.counters["worst ms before"] = WorstFrame(2 * Work, [] {});
        const std::string folder = SaveKeep(state.range(0));
        const double before = Engine::Clock::Stopwatch();
        const auto keep = std::make_shared<Blueprint>(folder, Blueprint::Reading{});
        state.counters["ms to load"] = (Engine::Clock::Stopwatch() - before) * 1000;

        const Vector3i feet = Player().CurrentPosWorld();
        BlueprintManager& manager = *Locator().BlueprintManager();
        BlueprintAnimation& animation = *Locator().BlueprintCamera()->Animation();
        // The copy is made by the caller, so its cost falls into the measured frame, and the
        // scheduled task has a blueprint of its own. A plan is also registered with the manager,
        // where the last phase finds it.
        const auto place = [&](Vector3i corner, bool instant) {
            Schedule(
                [&manager, copy = keep->Copy(), corner, instant] {
                    const BlueprintInfo info = copy->Build(corner, instant, Blueprint::Rotation::Degree0);
                    if (!instant) manager.CreateBlueprintInstance(info, DimensionType::Upper);
                },
                Priority::High);
        };
        state.counters["worst ms at once"] = WorstFrame(Flight + Work, [&] {
            const Vector3i corner = feet + Vector3i(3, 0, 3);
            // The callback can run after this lambda has returned, so it takes the corner by
            // value. What it holds by reference belongs to Run, which waits in WorstFrame.
            animation.Build(
                keep, corner, true, [&, corner](const auto&) { place(corner, true); }, nullptr);
        });
        state.counters["worst ms as a plan"] = WorstFrame(Work, [&] { place(feet + Vector3i(-35, 0, 3), false); });
        // Needs the plan of the phase before, as it finishes the manager's current blueprint.
        state.counters["worst ms finishing"] = WorstFrame(Work, [&] {
            Schedule([&] { manager.CompleteAndRemove(manager.GetCurrentBlueprintData()->Guid, false); }, Priority::Low);
        });
    }

private:
    static constexpr float FrameTime = 1 / 30.0f;

    // Counts just the time in which this thread computes, not its sleep: 2 s and 500,000,000 ns
    // give 2500 ms.
    static double ThreadMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
};

void LargestBlueprint(benchmark::State& state) {
    for (auto _ : state) BlueprintSession().Run(state);
}
BENCHMARK(LargestBlueprint)->ArgName("solid")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
