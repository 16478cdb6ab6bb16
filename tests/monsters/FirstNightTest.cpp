#include <fmt/ranges.h>

#include "environment/DayNightTimeManager.h"
#include "monsters/MonsterTest.h"

namespace Vantor::Cubora {

namespace {

// Generated worlds on Easy, where the player who has just arrived never hits back. NIGHTS=n measures so many of them.
class FirstNight : public MonsterTest {
protected:
    void SetUp() override {
        GameSession::SetUp();
        StartProgram();
    }

    void Arrive(int64_t seed) {
        CreateWorld(seed, GameType::Survival);
        SetDifficulty(LevelDifficulty::Easy);
        EnterWorld();
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        Ticks(40);
        SetTime(DayNightTimeManager::Sunset);
    }
    static bool IsMorning() { return Locator().EngineEvents()->Time() % 24000 < DayNightTimeManager::Sunset; }

    // Until the morning, or death. Returns the seconds.
    static int Live() {
        const int64_t start = Locator().EngineEvents()->Time();
        while (!IsMorning() && !Stats().IsDead()) Ticks(1);
        return int(Locator().EngineEvents()->Time() - start) / 20;
    }
    static int MonstersAround(float distance = 24) {
        int count = 0;
        for (const Entity* entity : Spawner().Entities())
            count += SpawnManagerExtentions::IsHostileMob(entity->Id()) &&
                     Distance(entity->Position(), Body().Position()) < distance;
        return count;
    }
};

using Risen = MonsterTest;

}  // namespace

TEST_F(Risen, MonstersAreGoneFromWhereThePlayerRises) {
    Spawn(EntityId::Zombie, At(6));
    Spawn(EntityId::Skeleton, At(-8, 0, 8));
    Spawn(EntityId::ZombieTrader, At(0, 0, -9));
    Spawn(EntityId::Pig, At(3, 0, 3));
    Spawn(EntityId::Creeper, At(0, 0, 42));
    Body().ProduceImpact(100, {}, nullptr, DamageType::Zombie, nullptr);
    Respawn();
    EXPECT_FALSE(Find(EntityId::Zombie));
    EXPECT_FALSE(Find(EntityId::Skeleton));
    for (const EntityId kept : {EntityId::ZombieTrader, EntityId::Pig, EntityId::Creeper})
        EXPECT_TRUE(Find(kept)) << ToString(kept);
}

TEST_F(FirstNight, IsSurvivedInAClosedHut) {
    const char* nights = std::getenv("NIGHTS");
    if (!nights) GTEST_SKIP() << "a measurement";
    for (int seed = 1; seed <= std::atoi(nights); seed++) {
        Arrive(seed);
        const Vector3i home = Body().VoxelPosition();
        Fill(home + Vector3i(-2, -1, -2), home + Vector3i(2, -1, 2), ItemId::Wooden_Planks);
        BuildHut(home);
        StandAt(home);
        const int seconds = Live();
        fmt::print("seed {}: {} seconds in a hut, with {} health left\n", seed, seconds, Stats().Health());
        EXPECT_FALSE(Stats().IsDead());
        if (Stats().IsDead()) Respawn();
        LeaveWorld();

        Arrive(seed);
        std::vector<int> lives, around;
        while (!IsMorning()) {
            if (Stats().IsDead()) Respawn();
            around.push_back(MonstersAround());
            lives.push_back(Live());
        }
        fmt::print("seed {}: lives in the open of {} seconds, begun among {} monsters\n", seed, lives, around);
        if (Stats().IsDead()) Respawn();
        LeaveWorld();
    }
}

}  // namespace Vantor::Cubora
