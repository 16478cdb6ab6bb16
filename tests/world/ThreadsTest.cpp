/*
 * Runs three writers, a reader, a light pass and two mesh builders at once on the same blocks,
 * then checks that no change got lost. The writers keep in `left` what they put where and count it
 * in `written`, while the event counts in `heard`; both must agree once the threads are joined and
 * the engine has settled. Last, the area is destroyed and loaded again, and its light must equal
 * the one from before.
 */
#include <random>

#include "StorageGame.h"
#include "common/pools/ConditionalObjectPool.h"
#include "world/render/MeshBuilder.h"

namespace Vantor::Cubora {

namespace {

using namespace std::chrono_literals;

#ifdef THREADS_SANITIZED
constexpr auto Duration = 10s;
#else
constexpr auto Duration = 1s;
#endif

constexpr int Writers = 3;
constexpr int Low = 20, High = 60;  // under the ground, so that the heights stay

// Has meshes to build into.
class MeshingGame : public StorageGame {
    Pool::ConditionalObjectPool<MeshData> _meshes{[] { return new MeshData; }};

public:
    MeshingGame() { SetInstance(this); }
    ~MeshingGame() override {
        // The engine settles while `_meshes` and the instance are still there, as members are
        // destroyed only after this body has run.
        Engine::Settle();
        SetInstance(nullptr);
    }
    using IPoolManager::GetChunk;
    MeshData* GetMeshData(int minVertexCount) override { return _meshes.Get(minVertexCount); }
    void Put(MeshData* mesh) override { _meshes.Put(mesh); }
};

class ThreadsTest : public GameTest {
protected:
    MeshingGame Game;
};

}  // namespace

TEST_F(ThreadsTest, ManyThreadsWorkOnOneAreaAndNoChangeIsLost) {
    Chunk& chunk = Game.LoadAround();
    std::atomic<int64_t> heard{0}, written{0}, read{0}, meshed{0};
    Game.Blocks.BlockChanged.Subscribe([&](Chunk*, const std::vector<Vector3i>& positions,
                                           const std::vector<BlockData>&,
                                           const std::vector<BlockData>&) { heard += int64_t(positions.size()); });

    const auto end = std::chrono::steady_clock::now() + Duration;
    // All threads share one deadline, but each does at least 20 rounds even if it starts late.
    // `work` is held as a mutable copy, so a random generator or a section number goes on from
    // round to round.
    auto whileTime = [end](auto work) {
        return std::thread([end, work]() mutable {
            for (int i = 0; i < 20 || std::chrono::steady_clock::now() < end; i++) work();
        });
    };
    // Every cell belongs to one writer, who knows what it left there.
    std::array<std::unordered_map<Vector3i, BlockData>, Writers> left;
    std::vector<std::thread> threads;
    for (int writer = 0; writer < Writers; writer++)
        threads.push_back(whileTime([&, writer, random = std::mt19937(unsigned(writer))]() mutable {
            static constexpr ItemId Kinds[] = {ItemId::Air, ItemId::Air, ItemId::Torch, ItemId::Stone, ItemId::Glass};
            EvolvedBlocks batch;
            for (int i = 0; i < 8; i++) {
                Vector3i cell(int(random() % 20) - 2, Low + int(random() % (High - Low)), int(random() % 20) - 2);
                // Lowers the height until it leaves the remainder `writer`: 59 becomes 58 for
                // writer 1, and 20 becomes 18 for writer 0, a little below Low. So no two writers
                // share a height, and each can use its own map without a lock.
                cell.y -= (cell.y - writer) % Writers;
                left[size_t(writer)][cell] = BlockData(Kinds[random() % std::size(Kinds)]);
                Game.Blocks.AddUpdatedBlock(batch, cell, left[size_t(writer)][cell]);
            }
            // Counted from the batch itself, as two of the eight draws may hit the same cell.
            for (const auto& [corner, blocks] : batch.Blocks) written += int64_t(blocks.WorldPositions.size());
            Game.Blocks.UpdateBlockWithRender(batch);
            std::this_thread::sleep_for(1ms);
        }));
    threads.push_back(whileTime([&, random = std::mt19937(7)]() mutable {
        VoxelPtr cell(Game, Vector3i(int(random() % 16), High, int(random() % 16)));
        for (; cell.HasValue(); cell.GoDown()) read += cell.IsCollider() || cell.GetLightData().BlockLight() > 0;
    }));
    threads.push_back(whileTime([&] { chunk.LightProcessor().DoLight(false); }));
    for (int i = 0; i < 2; i++)
        threads.push_back(whileTime([&, section = i]() mutable {
            MeshData* mesh = MeshBuilder::CreateChunkletMesh(chunk, section = (section + 1) % 4);
            meshed += mesh->VertexCount() > 0;
            mesh->Dispose();
        }));
    for (std::thread& thread : threads) thread.join();
    Engine::Settle();

    EXPECT_GT(read, 0);
    EXPECT_GT(meshed, 0);
    EXPECT_GT(written, 0);
    EXPECT_EQ(heard, written);
    EXPECT_EQ(Game.GameData()->WorldData.ChangedBlocksCount, written);
    for (const auto& cells : left)
        for (const auto& [place, data] : cells) ASSERT_EQ(Game.Blocks.GetBlockData(place), data) << place.ToString();

    // The light is the one that the same cells get when they are loaded anew.
    for (Chunk* each : Game.Blocks.GetAllChunks()) each->LightProcessor().DoLight(false);
    std::vector<LightData> light(Chunk::BLOCKS_COUNT), anew = light;
    // Copied before the chunks are destroyed; from then on `same` stands in for `chunk`.
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) light[size_t(i)] = chunk.GetLightData(i);
    Game.Blocks.DestroyAllChunk({});
    Engine::Settle();
    Chunk& same = Game.LoadAround();
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) anew[size_t(i)] = same.GetLightData(i);
    int different = 0, lit = 0;
    for (size_t i = 0; i < light.size(); i++) {
        different += light[i] != anew[i];
        lit += light[i].BlockLight() > 0;
    }
    EXPECT_EQ(different, 0);
    // Two areas without any block light would be equal too, so some must have been there to
    // compare.
    EXPECT_GT(lit, 0);
}

}  // namespace Vantor::Cubora
