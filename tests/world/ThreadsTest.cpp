#include "StorageGame.h"
#include "support/TestColumns.h"
#include "world/tables/BlockMap.h"
#include "world/tables/TileMap.h"

namespace Vantor::Cubora {

namespace {

using namespace std::chrono_literals;

#ifdef __SANITIZE_THREAD__
constexpr auto Duration = 10s;
#else
constexpr auto Duration = 1s;
#endif

constexpr int Writers = 3;
constexpr int Low = 20, High = 60;  // under the ground, so that the heights stay

Tests::BlockMesh MeshOf(const Chunk& chunk, int section) {
    NativePlugin::MeshBuilderConfig request{};
    request.bcfg_ptr = BlockMap::config().data();
    request.face_ptr = BlockMap::face_config().data();
    request.tcoord_ptr = TileMap::tile_coords().data();
    request.remap_ptr = TileMap::remap_table().data();
    request.tile_scale = 0.03125f;
    request.sizeX = request.sizeY = request.sizeZ = 16;
    request.isChunk = 1;
    request.chunklet_idx = section;
    auto set = [](const Chunk* from, const BlockData*& cells, const LightData*& light) {
        cells = from ? from->Blocks() : nullptr;
        light = from ? from->LightProcessor().GetLightDataInner() : nullptr;
    };
    set(&chunk, request.bdat_current_ptr, request.ldat_current_ptr);
    set(chunk.Neighbor(Chunk::Forward), request.bdat_forward_ptr, request.ldat_forward_ptr);
    set(chunk.Neighbor(Chunk::ForwardRight), request.bdat_forward_right_ptr, request.ldat_forward_right_ptr);
    set(chunk.Neighbor(Chunk::ForwardLeft), request.bdat_forward_left_ptr, request.ldat_forward_left_ptr);
    set(chunk.Neighbor(Chunk::Back), request.bdat_backward_ptr, request.ldat_backward_ptr);
    set(chunk.Neighbor(Chunk::BackRight), request.bdat_backward_right_ptr, request.ldat_backward_right_ptr);
    set(chunk.Neighbor(Chunk::BackLeft), request.bdat_backward_left_ptr, request.ldat_backward_left_ptr);
    set(chunk.Neighbor(Chunk::Right), request.bdat_right_ptr, request.ldat_right_ptr);
    set(chunk.Neighbor(Chunk::Left), request.bdat_left_ptr, request.ldat_left_ptr);
    return Tests::BlockMesh::Make(request);
}

}  // namespace

TEST_F(StorageTest, ManyThreadsWorkOnOneAreaAndNoChangeIsLost) {
    Chunk& chunk = Game.LoadAround();
    std::atomic<int64_t> heard{0}, written{0}, read{0}, meshed{0};
    Game.Blocks.BlockChanged.Subscribe([&](Chunk*, const std::vector<Vector3i>& positions,
                                           const std::vector<BlockData>&, const std::vector<BlockData>&) {
        heard += int64_t(positions.size());
    });

    const auto end = std::chrono::steady_clock::now() + Duration;
    auto whileTime = [end](auto work) {
        return std::thread([end, work]() mutable {
            while (std::chrono::steady_clock::now() < end) work();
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
                cell.y -= (cell.y - writer) % Writers;
                left[size_t(writer)][cell] = BlockData(Kinds[random() % std::size(Kinds)]);
                Game.Blocks.AddUpdatedBlock(batch, cell, left[size_t(writer)][cell]);
            }
            for (const auto& [corner, blocks] : batch.Blocks) written += int64_t(blocks.WorldPositions.size());
            Game.Blocks.UpdateBlockWithRender(batch, true, true);
            std::this_thread::sleep_for(1ms);
        }));
    threads.push_back(whileTime([&, random = std::mt19937(7)]() mutable {
        VoxelPtr cell(Game, Vector3i(int(random() % 16), High, int(random() % 16)));
        for (; cell.HasValue(); cell.GoDown()) read += cell.BlockData() != BlockDatas::VoidBlock && cell.GetLightData().SkyLight() <= 15;
    }));
    threads.push_back(whileTime([&] { chunk.LightProcessor().DoLight(false); }));
    for (int i = 0; i < 2; i++)
        threads.push_back(whileTime([&, section = i]() mutable {
            meshed += MeshOf(chunk, section = (section + 1) % 4).Triangles() > 0;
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
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) light[size_t(i)] = chunk.GetLightData(i);
    Game.Blocks.DestroyAllChunk({});
    Engine::Settle();
    Chunk& same = Game.LoadAround();
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) anew[size_t(i)] = same.GetLightData(i);
    int different = 0;
    for (size_t i = 0; i < light.size(); i++) different += light[i] != anew[i];
    EXPECT_EQ(different, 0);
}

}  // namespace Vantor::Cubora
