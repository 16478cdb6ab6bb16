/*
 * Measures two things a player notices: how much longer frames take with hundreds of items lying
 * in view, and how many frames pass until a dug or built block is shown. The session puts a player
 * on finished land and steps the frames by hand. LyingItems compares the mean frame before and
 * after strewing. ChangedBlockOnScreen counts frames in real time until the chunklet signals that
 * it was rendered.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <thread>

#include "common/Utils.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "engine/platform/Preferences.h"
#include "entities/ai/IDropManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/IClientPlayerController.h"
#include "player/building/IBuildManager.h"
#include "support/GameSession.h"
#include "world/storage/AABBRaycastResult.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {
namespace {

// A player on generated land, on a device of the highest class. Frames include finding and sorting what the camera
// sees, but not the pixels.
class BuildingSession : public GameSession {
public:
    BuildingSession() {
        // Has to precede the start of the program, so that the whole session runs with this class.
        Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
        StartProgram(17);
        CreateWorld(7);
        EnterWorld();
        Until([this] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    }
    ~BuildingSession() override { Close(); }
    void TestBody() override {}

    // In front of the player, too far apart to merge. Returns how many lie there afterwards.
    static size_t Strew(int count) {
        constexpr ItemId Kinds[] = {ItemId::Cobblestone, ItemId::Apple, ItemId::Iron_Pickaxe, ItemId::Wood,
                                    ItemId::Coal};
        // Rows of 23 from six cells ahead, dropped two cells above the ground: item 50 lands at x
        // = 4 - 11 = -7 and z = 6 + 2 = 8. The kinds take turns.
        for (int i = 0; i < count; i++)
            Locator().DropManager()->DropItem(Ground(i % 23 - 11, 6 + i / 23) + Vector3i::Up * 2,
                                              ItemSet::GetItemClone(Kinds[i % std::size(Kinds)], 0, 1));
        // 500 items reach from 6 to 27 cells ahead, so the player is turned towards about their
        // middle.
        Locator().LocalPlayer()->LookAtTarget(Utils::ToV3(Ground(0, 15)));
        // The result is dropped: the 600 frames, 20 seconds of the game, let the items fall and
        // come to rest before they are counted.
        MeanFrame();
        return Locator().DropManager()->Items().size();
    }
    // Milliseconds of the main thread's CPU time.
    static double MeanFrame() {
        constexpr int Frames = 600;
        double spent = 0;
        for (int frame = 0; frame < Frames; frame++) {
            const double before = CpuMilliseconds();
            Engine::Step(FrameTime);
            Engine::Scenery::Get().Collect(*Engine::Camera::Main());
            spent += CpuMilliseconds() - before;
            // Outside the measured span, so finishing the open work doesn't count as frame time.
            Engine::Settle();
        }
        return spent / Frames;
    }

    // In real time, for each of many blocks, sorted.
    static std::vector<int> FramesUntilShown(bool digs) {
        std::vector<int> frames;
        for (int i = 0; i < 40; i++) {
            // Every other cell in rows of eight, so that no two changes touch: block 13 lies at x
            // = 3 + 5 * 2 = 13 and z = 3 + 2 = 5. Digging takes the ground itself, building the
            // cell above it.
            const Vector3i ground = Ground(3 + i % 8 * 2, 3 + i / 8 * 2), cell = digs ? ground : ground + Vector3i::Up;
            bool isShown = false;
            auto& rendered = World().GetChunk(cell)->GetChunklet(cell.y).ChunkletRendered;
            // Added before the change, so the signal can't be missed. The handler refers to the
            // local flag and must be removed before that goes out of scope.
            const auto token = rendered.Add([&](Vector3i) { isShown = true; });
            if (digs) Locator().GeneralBuildManager()->Dig(cell, Locator().LocalPlayer().Get(), false);
            // A dig is counted without calling BuildOn. A block that couldn't be built is left out
            // of the list.
            if (digs || BuildOn(ground)) frames.push_back(FramesUntil(isShown));
            rendered.Remove(token);
            // A short rest, so that what one change leaves to do doesn't delay the next.
            for (int rest = 0; rest < 5; rest++) {
                Engine::Step(FrameTime);
                Engine::Settle();
            }
        }
        std::ranges::sort(frames);
        return frames;
    }

private:
    static constexpr float FrameTime = 1 / 30.0f;

    static Vector3i Ground(int x, int z) {
        Vector3i cell = Locator().LocalPlayer()->CurrentPosWorld() + Vector3i(x, 0, z);
        // The low four bits give the column within a chunk of 16, also for negative cells: -3 & 15
        // is 13.
        cell.y = World().GetChunk(cell)->GetHeight(cell.x & 15, cell.z & 15);
        return cell;
    }
    static bool BuildOn(Vector3i ground) {
        // Stands for a look at the top of the ground block: the normal points up, and the point
        // hit lies half a block above the cell's position.
        const AABBRaycastResult hit{SurroundingBlock(ground, World().GetBlockData(ground), true, false),
                                    Engine::Vector3::Up, Utils::ToV3(ground) + Engine::Vector3::Up * 0.5f, 3};
        const BuildRequest request{.Hit = hit,
                                   .Player = *Locator().LocalPlayer(),
                                   .LookDirection = Engine::Vector3::Forward,
                                   .ItemId = ItemId::Stone,
                                   .IsBlock = true,
                                   .Item = ItemSet::GetItemClone(ItemId::Stone, 0)};
        return Locator().GeneralBuildManager()->Build(request).Success;
    }
    // Takes the flag by reference, as it changes during the steps; a copy would stay false. Gives
    // 0 if it is set already, and 100 if the block isn't shown by then.
    static int FramesUntil(const bool& done) {
        int frames = 0;
        for (; !done && frames < 100; frames++) {
            const double next = Engine::Clock::Stopwatch() + FrameTime;
            Engine::Step(FrameTime);
            // Sleeps until the frame is due, since the count means something only if the workers
            // get as much time per frame as in play.
            std::this_thread::sleep_for(std::chrono::duration<double>(next - Engine::Clock::Stopwatch()));
        }
        return frames;
    }
    static double CpuMilliseconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    }
};

void LyingItems(benchmark::State& state) {
    for (auto _ : state) {
        BuildingSession session;
        // Drops nothing, but turns the player the same way as the later call does, so both means
        // are taken with the same view.
        session.Strew(0);
        const double bare = session.MeanFrame();
        state.counters["items"] = double(session.Strew(500));
        state.counters["ms more a frame"] = session.MeanFrame() - bare;
    }
}
BENCHMARK(LyingItems)->Iterations(1)->Unit(benchmark::kSecond);

void ChangedBlockOnScreen(benchmark::State& state) {
    for (auto _ : state) {
        BuildingSession session;
        for (bool digs : {true, false}) {
            const std::vector<int> frames = session.FramesUntilShown(digs);
            const std::string what = digs ? "frames dug" : "frames built";
            // The list is sorted, so the middle is the median, at index 20 of 40, and the last is
            // the worst. With an empty list at() throws.
            state.counters[what] = frames.at(frames.size() / 2);
            state.counters[what + " at worst"] = frames.back();
        }
    }
}
BENCHMARK(ChangedBlockOnScreen)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
