/*
 * Checks who may appear, where and how many. The rules are first asked as plain functions, then
 * the spawner of a running world is driven by hand: packs of monsters at set times and distances,
 * the first herd near the start, and an event that scatters things over chunks. Since the world
 * also spawns by itself, the tests switch that off or on around their own calls.
 */
#include <future>
#include <set>

#include "animals/AnimalTest.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/spawning/FirstHerd.h"
#include "entities/ai/spawning/GatheringEventSpawner.h"
#include "entities/ai/spawning/PossibleSpawns.h"

namespace Vantor::Cubora {
namespace {

TEST(SpawnRules, NameTheKindsOfThisEdition) {
    using enum EntityId;
    using enum LevelDifficulty;
    // The kinds are compared as lists, so their order counts as well. Peaceful leaves no monsters
    // on the plains, and a river has no animals of its own but the golem.
    const struct {
        LevelDifficulty difficulty;
        MobType type;
        BiomeId biome;
        int16_t dimension;
        std::vector<EntityId> kinds;
    } cases[] = {
        {Peaceful, MobType::Hostile, BiomeId::plains, 0, {}},
        {Peaceful, MobType::Animal, BiomeId::plains, 0, {Chicken, Cow, Pig, Sheep, IronGolem}},
        {Easy, MobType::Animal, BiomeId::river, 0, {IronGolem}},
        {Easy, MobType::AggressiveAnimal, BiomeId::Desert, 0, {Scorpion, Lion}},
        {Hard, MobType::Hostile, BiomeId::Swamp, 0, {Witch, Zombie, Spider, Creeper, Slime, Enderman, Skeleton}},
        {Easy, MobType::Hostile, BiomeId::Hell, 1, {Mummy, BlackSkeleton, Mantis, Ghast, Skeleton}},
    };
    for (const auto& row : cases)
        EXPECT_EQ(GetPossibleSpawns(true, row.difficulty, row.type, row.biome, row.dimension), row.kinds);

    // The cap grows with the number of chunks: 9 of them allow 18 animals.
    EXPECT_EQ(SpawnManagerBase::MaxWorldEntityCount(MobType::Animal, 9, false), 18);
    EXPECT_EQ(SpawnManagerBase::MaxWorldEntityCount(MobType::Hostile, 300, true), 200);
    EXPECT_EQ(SpawnEgg::GetDecorId(Cartographer), 12);
    // There is no egg for the player, which 255 stands for.
    EXPECT_EQ(SpawnEgg::GetDecorId(Player), 255);
    EXPECT_EQ(SpawnEgg::GetEntityId(36), Creebez);
    EXPECT_ANY_THROW(SpawnEgg::IsDecorAllowed(37));
}

using Spawning = AnimalTest;

TEST_F(Spawning, NoWorkerTakesAnybodyOffTheListWhileItIsWalked) {
    Spawn({.Id = EntityId::Cow, .Pos = At(4)});
    // Tries the lock without waiting and gives it back at once. It must run on another thread,
    // because a try by the thread that already holds the lock would tell nothing.
    const auto isFree = [] { return std::unique_lock(Spawner().EntitiesLock, std::try_to_lock).owns_lock(); };
    ASSERT_TRUE(std::async(std::launch::async, isFree).get());
    // The list handed out for the loop holds the lock until the loop ends, so each try from
    // outside must fail while it is walked.
    for (const Entity* entity : Spawner().Entities())
        EXPECT_FALSE(std::async(std::launch::async, isFree).get()) << ToString(entity->Id());
}

TEST_F(Spawning, MonstersComeInTheDarkAtADistanceAndUpToTheirCap) {
    Spawn({.Id = EntityId::Cow, .Pos = At(4)});
    // Sets the hour and lets three ticks pass with natural spawning off, then allows spawning
    // again for the packs asked for by hand.
    const auto begin = [](int64_t time) {  // without those who come by themselves
        Locator().EngineEvents()->SetTime(time);
        Spawner().DisableSpawn = true;
        Ticks(3);
        Spawner().DisableSpawn = false;
    };
    // Adds up ten tries at one place, since a single try may bring nobody. The place is handed
    // over relative to its chunk.
    auto packs = [](int x) {
        int count = 0;
        Chunk& chunk = *World().GetChunk(At(x));
        for (int i = 0; i < 10; i++)
            count += Spawner()
                         .TrySpawnPack(chunk, At(x) - chunk.WorldPos().Pos, MobType::Hostile, false,
                                       TerrainSpawnType::Surface)
                         .Count;
        return count;
    };
    begin(6000);
    EXPECT_EQ(packs(32), 0);
    begin(15000);
    // Dark enough, but 10 blocks from the player is too near.
    EXPECT_EQ(packs(10), 0);
    EXPECT_GT(packs(32), 10);

    const int cap = SpawnManagerBase::MaxWorldEntityCount(MobType::Hostile, World().GetAllChunksCount(), false);
    // Fills the counter without spawning that many zombies, so the next packs are refused because
    // of the cap alone.
    Spawner().UpdateEntityCounter(EntityId::Zombie, cap);
    for (int i = 0; i < 5; i++) Spawn({.Id = EntityId::Creeper, .Pos = At(-30)});
    EXPECT_EQ(packs(32), 0);
}

TEST_F(Spawning, TheFirstHerdIsWithinAWalk) {
    Spawner().DisableSpawn = false;
    auto distances = [] {
        SpawnFirstHerd(Locator(), At());
        Ticks(3);
        std::vector<float> found;
        for (const Entity* entity : Spawner().Entities())
            if (entity->Id() == EntityId::Pig) found.push_back(Vector3i::Distance(entity->VoxelPosition(), At()));
        return found;
    };
    constexpr float Walk = 48;
    EXPECT_THAT(distances(), testing::AllOf(testing::SizeIs(4), testing::Each(testing::Lt(Walk))));

    for (Entity* pig : Spawner().Entities()) Spawner().DisposeEntity(pig->Chunk(), pig);
    // Lets the first pigs go, or they would be counted with the second herd.
    Ticks(3);
    constexpr int Fence = 7;
    // A closed square of stone, 15 blocks wide and two high, around the start.
    for (int i = -Fence; i <= Fence; i++)
        for (Vector3i post : {At(i, 0, Fence), At(i, 0, -Fence), At(Fence, 0, i), At(-Fence, 0, i)})
            for (int y : {0, 1}) Put(post + Vector3i::Up * y, BlockData(ItemId::Stone));
    // The farthest cell inside, 6 by 6 from the middle, is about 8.5 away, so the limit of 10.5
    // takes in the whole pen.
    EXPECT_THAT(distances(), testing::AllOf(testing::SizeIs(4), testing::Each(testing::Lt(1.5f * Fence))));
}

TEST_F(Spawning, AnEventScattersItsThingsOneAChunk) {
    // Notes the cells instead of dropping things there, and always answers that the range was
    // searched and holds no items yet.
    struct Scattering : GatheringEventSpawner {
        using GatheringEventSpawner::GatheringEventSpawner;
        void SpawnDrop(Vector3i cell) override { things.push_back(cell); }
        std::optional<std::vector<Vector3i>> ItemsInRange(Vector3i) override { return std::vector<Vector3i>(); }
        std::vector<Vector3i> things;
    } event(Locator());
    Locator().GameData()->WorldData.IsNew = true;
    event.Start(&Player());
    // The player's own chunk is in the set from the start. An insert that adds nothing therefore
    // means a thing beside the player or a second one in the same chunk.
    std::set<Chunk*> chunks{World().GetChunk(At())};
    for (Vector3i thing : event.things) EXPECT_TRUE(thing.y == At().y && chunks.insert(World().GetChunk(thing)).second);
    EXPECT_TRUE(event.things.size() >= 4 && event.things.size() <= 6);

    event.things.clear();
    // Taken before the move, since it is the old chunk that the new things are measured from.
    const Vector3i corner = Player().CurrentPosChunk();
    StandAt(At(16));
    ASSERT_EQ(event.things.size(), 2);
    // One chunk on, new things come only in the row that has just come into range, two chunks
    // ahead of the new one: 16 + 32 = 48.
    for (Vector3i thing : event.things) EXPECT_EQ(thing.x & ~15, corner.x + 48);
}

}  // namespace
}  // namespace Vantor::Cubora
