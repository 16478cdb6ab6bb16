/*
 * Leads a player in circles around a generated village and watches what the spawner does with the
 * land meanwhile. SetUp finds the village and waits for its chunks; the test then alternates a
 * round of Wander with checks on the counters and on creatures that suffocate. The environment
 * variable DAYS sets the number of rounds and turns on the census.
 */
#include <malloc.h>

#include <fmt/format.h>

#include <set>

#include "common/Utils.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "shared/util/EnumNames.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {
namespace {

// A player wanders about a village in generated land. DAYS=3 plays so many whole days and nights in place of one
// evening, and prints a census.
class Days : public GameSession {
protected:
    // A day has 24000 / 1200 = 20 rounds. The short run starts at 11700 and its two rounds last
    // until 14100, well into the night.
    static constexpr int TicksADay = 24000, TicksARound = 1200, Evening = 11700;

    void SetUp() override {
        StartProgram();
        CreateWorld(1);
        EnterWorld();
        Until([] { return World().IsWorldBuilded(); });
        Vector2i village;
        ASSERT_TRUE(WorldHelper::FindNearestVillage({}, 4000, village));
        _village = {village.x, 0, village.z};
        // High in the air, because the height of the ground isn't known until the chunks are
        // there.
        Place(Utils::ToV3(_village) + Engine::Vector3::Up * 90, 0);
        Until([] { return MissingChunks() == 0; });
    }
    void TearDown() override { Close(); }

    // Once round the village.
    void Wander() {
        for (int tick = 0; tick < TicksARound; tick++) {
            // At tick 300 the angle is 90 degrees. The player is 24 blocks from the centre and,
            // turned by a further 180 degrees, looks towards it.
            const float angle = 360.0f * float(tick) / TicksARound;
            Engine::Vector3 at = Utils::ToV3(_village) + Engine::Quat::Euler(0, angle, 0) * Engine::Vector3(0, 0, 24);
            const Chunk* chunk = World().GetChunk(Utils::ToV3i(at));
            // Two blocks above the highest one of the chunk, or at 90 while the chunk is missing.
            at.y = chunk ? float(chunk->GetMaxHeight() + 2) : 90;
            Place(at, angle + 180);
            Engine::Step(0.05f);
            Engine::Settle();
        }
    }
    template <class Test>
    static std::set<std::string> Those(Test test) {
        // Names and not pointers, since a creature of one round may be gone by the next.
        std::set<std::string> names;
        for (Entity* entity : Locator().SpawnManager()->Entities())
            if (auto* creature = dynamic_cast<LivingCreature*>(entity); creature && test(*creature))
                names.insert(creature->ToString());
        return names;
    }
    static void PrintCensus() {
        std::map<std::string, int> kinds;
        for (Entity* entity : Locator().SpawnManager()->Entities()) kinds[ToString(entity->Id())]++;
        fmt::print("tick {} heap {} MB:", Locator().EngineEvents()->Time(), mallinfo2().uordblks >> 20);
        for (const auto& [kind, count] : kinds) fmt::print(" {} {}", count, kind);
        fmt::print("\n");
        // Flushed so that a run of many days shows its progress as it goes.
        std::fflush(stdout);
    }

private:
    Vector3i _village;
};

TEST_F(Days, PassWithinTheCapsAndNobodyIsLostOrStuck) {
    const char* days = std::getenv("DAYS");
    SpawnManagerBase& spawner = *Locator().SpawnManager();
    if (!days) Locator().EngineEvents()->SetTime(Evening);
    int mostMonsters = 0;
    std::set<std::string> walledIn;
    // DAYS=3 gives 3 * 24000 / 1200 = 60 rounds. A value that is no number gives none, and the
    // test then fails for want of monsters.
    for (int round = 0; round < (days ? std::atoi(days) * TicksADay / TicksARound : 2); round++) {
        Wander();
        if (days) PrintCensus();
        mostMonsters = std::max(mostMonsters, spawner.MobCounter());
        // Being stuck in a block for a moment is allowed. A name that turns up at the end of two
        // rounds in a row counts as walled in.
        const auto now = Those([](auto& creature) { return creature.IsSuffocating(); });
        for (const std::string& name : now) EXPECT_FALSE(walledIn.contains(name)) << name;
        walledIn = now;
        EXPECT_LE(spawner.FishCounter(), SpawnManagerBase::FishNaturalSpawnCap + 4);
    }
    // Packs that are still on their way aren't counted, and a few kinds have caps of their own.
    EXPECT_LE(mostMonsters, SpawnManagerBase::HostileNaturalSpawnCap + 20);
    // Without these lower bounds a world in which nothing spawns would pass.
    EXPECT_GT(mostMonsters, 0);
    EXPECT_GT(spawner.AnimalCounter(), 0);
    EXPECT_GT(spawner.TraderCounter(), 0);
}

}  // namespace
}  // namespace Vantor::Cubora
