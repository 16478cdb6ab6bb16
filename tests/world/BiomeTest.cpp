/*
 * Fills chunks with generated terrain and checks what comes of it: tile entities registered,
 * creatures spawned, edits from the diff list applied, and the state in which a chunk leaves or is
 * saved. GeneratingGame hands out two recording services, so a test can compare the positions they
 * collected with what the generator itself reported. Chunks are filled in the background after
 * CreateChunk, so the tests that call it run Engine::Settle before they look at the final state.
 * Two of them also hook or delay the filling to observe the chunk halfway.
 */
#include "world/generation/Biome.h"

#include <gmock/gmock.h>

#include "StorageGame.h"
#include "entities/EntityData.h"
#include "support/GeneratedWorld.h"
#include "support/IdleServices.h"
#include "world/generation/WorldHelper.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

namespace {

// Keeps the positions in the order of the calls, whichever of the two spawn methods was used.
struct Spawner : IdleSpawner {
    std::vector<Vector3i> Spawned;

    bool SpawnEntity(Chunk*, const EntityData& entity, SpawnFlags) override {
        // Stands for a creature that cannot be made. The throw comes before the push, so a failed
        // creature leaves no position behind.
        if (entity.Id == EntityId::NotSet) throw std::runtime_error("No such creature");
        Spawned.push_back(entity.Pos);
        return true;
    }
    Entity* ObligateSpawn(Chunk*, const EntityData& entity, SpawnFlags) override {
        Spawned.push_back(entity.Pos);
        return nullptr;
    }
    std::vector<EntityId> GetAgressiveNightMobs() override { return {EntityId::Zombie}; }
};

struct GeneratingGame : StorageGame {
    // Mutable because the const getters below hand out pointers through which the services are
    // changed.
    mutable TestTileEntities Tiles{this};
    mutable Spawner Creatures;

    // Tiles and Creatures are destroyed right after this body, before the base class, so work that
    // may still call them has to end here.
    ~GeneratingGame() override { Engine::Settle(); }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return &Tiles; }
    ServicePtr<SpawnManagerBase> SpawnManager() const override { return &Creatures; }
};

struct BiomeTest : GameTest {
    GeneratingGame Game;
};

}  // namespace

TEST_F(BiomeTest, WhatIsMoreThanACellIsRegisteredOnce) {
    Tests::GeneratedWorld terrain(7);
    // Must be the seed given to terrain, or the game's columns would differ from those they are
    // compared with.
    Game.GameData()->WorldData.RandomSeed = 7;
    Vector2i village;
    ASSERT_TRUE(WorldHelper::FindNearestVillage({}, 4000, village));
    int completed = 0, made = 0;
    Game.Blocks.BiomeInited.Add([&](Chunk*) { completed++; });

    // Each column that has something new.
    std::set<ItemId> kinds;
    std::vector<Vector3i> blocks, creatures;
    // Walks 20 by 20 columns around the village: i / 20 - 10 runs from -10 to 9, so the offsets
    // run from -160 to 144.
    for (int i = 0; i < 20 * 20; i++) {
        // Masking with ~15 rounds down to the column's corner for negative values too: -5 becomes
        // -16.
        Chunk2i address((village.x & ~15) + 16 * (i / 20 - 10), (village.z & ~15) + 16 * (i % 20 - 10), 0);
        auto column = terrain.Generate(address.Pos.x, address.Pos.z);
        auto idOf = [&](const auto& find) { return column->At(find.pos.x & 15, find.pos.y, find.pos.z & 15).ItemId(); };
        // A column without spawns is skipped as well, since all_of is true for an empty list.
        if (std::ranges::all_of(column->spawns, [&](const auto& find) { return kinds.contains(idOf(find)); })) continue;
        for (const auto& find : column->spawns) {
            // insert returns the element whether it is new or was there before, so id is valid for
            // repeated kinds too.
            ItemId id = *kinds.insert(idOf(find)).first;
            // Pressure plates count as a kind seen, but are expected neither as a tile entity nor
            // as a creature.
            if (id == ItemId::Stone_Pressure_Plate || id == ItemId::Wooden_Pressure_Plate) continue;
            (find.typ == NativePlugin::SpawnCollectorType::Block ? blocks : creatures).push_back(find.pos);
        }
        Game.Blocks.CreateChunk(address, Chunk::Heights());
        // Settling after each column keeps the recorded order equal to the order of the expected
        // lists.
        Engine::Settle();
        made++;
        EXPECT_EQ(int(Game.Blocks.GetChunk(address)->Biome().BiomeId()), column->biome);
    }
    EXPECT_THAT(kinds,
                testing::IsSupersetOf({ItemId::Chest, ItemId::Torch, ItemId::Wooden_door, ItemId::Monster_Spawner}));
    std::vector<Vector3i> registered;
    for (const Registration& entry : Game.Tiles.Registered) registered.push_back(entry.Place);
    // Vectors compare by order and length, so a position registered twice fails here as well.
    EXPECT_EQ(registered, blocks);
    EXPECT_EQ(Game.Creatures.Spawned, creatures);
    EXPECT_EQ(completed, made);
}

TEST_F(BiomeTest, AColumnThatIsSentAwayWhileItIsFilledLeavesAfterwardsWithWhatFriendsBuiltThere) {
    constexpr Chunk2i Address{64, 64, 0};
    const Vector3i place(70, 100, 70);
    Game.GameData()->Diffs->Add(Game.Blocks.GetBlockDataPosition(place, true), 0, BlockData(ItemId::Wool));
    // Holds up the filling so that DestroyChunk below meets a chunk still in processing. The
    // optional lets the lock go in the middle of the test.
    std::optional<NativeLock> delay(std::in_place);
    Game.Blocks.CreateChunk(Address, Chunk::Heights());
    const Chunk& chunk = *Game.Blocks.GetChunk(Address);
    while (!chunk.IsChunkInProcessing) std::this_thread::yield();
    Game.Blocks.DestroyChunk(Address);
    delay.reset();
    Engine::Settle();
    // The chunk becomes idle only after the filling has ended, though it was sent away earlier.
    EXPECT_EQ(Game.IdleChunks(), 1);
    // Block (70, 100, 70) lies in column (64, 64), so loading that column again must bring back
    // the wool.
    EXPECT_EQ(Game.Load(64, 64).GetBlockId(BlockHelper::WorldToBlockArrayPos(place)), ItemId::Wool);
}

// The host may save at that moment, and be killed before the next time.
TEST_F(BiomeTest, WhatFriendsBuiltIsInTheWorldsRecordUntilItsColumnIsSaved) {
    constexpr Chunk2i Address{64, 64, 0};
    DiffController& diffs = *Game.GameData()->Diffs;
    // Writes the diffs to bytes and reads them into a fresh controller, so it counts what a save
    // would contain and not what is held in memory.
    const auto countInRecord = [&] {
        ByteWriter writer;
        diffs.Serialize(writer);
        const std::vector<uint8_t> record = writer.Take();
        ByteReader reader(record);
        DiffController saved;
        saved.Deserialize(reader);
        return saved.GetDiffs(Address).size();
    };
    diffs.Add(Game.Blocks.GetBlockDataPosition(Vector3i(70, 100, 70), true), 0, BlockData(ItemId::Wool));
    size_t asItIsFilled = 0;
    Game.Blocks.BiomeInited.Add([&](Chunk* chunk) {
        // Counts only while the chunk refuses to be saved. If that moment never came, asItIsFilled
        // would stay 0 and the test would fail.
        if (chunk->WorldPos() == Address && !chunk->CanBeSaved()) asItIsFilled = countInRecord();
    });
    Game.Blocks.CreateChunk(Address, Chunk::Heights());
    Engine::Settle();
    EXPECT_EQ(asItIsFilled, 1u);
    EXPECT_EQ(Game.Blocks.GetChunk(Address)->SaveMe(true), ChunkSaveResult::Success);
    EXPECT_EQ(countInRecord(), 0u) << "the column's file has it";
}

TEST_F(BiomeTest, AStoredCreatureThatFailsCostsOnlyItself) {
    // Spawner throws for the first creature; the second must still be spawned, with a single error
    // reported.
    Game.Load(0, 0).Init({}, {{EntityId::NotSet, {1, 1, 1}}, {EntityId::Pig, {2, 2, 2}}});
    EXPECT_THAT(Game.Creatures.Spawned, testing::ElementsAre(Vector3i(2, 2, 2)));
    ExpectErrors(1);
}

}  // namespace Vantor::Cubora
