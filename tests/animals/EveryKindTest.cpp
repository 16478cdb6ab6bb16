/*
 * Takes each kind in the table through its life: spawning, being hurt, dying and leaving loot, and
 * then through a save and a return. Both tests walk the same table, where a row says what loot to
 * look for and whether health survives a save. The first test handles one kind after another and
 * clears up in between; the second has them all in the world at once and matches them by Guid
 * after loading. Fish are given water in both.
 */
#include "animals/AnimalTest.h"
#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/views/EntityGo.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {
namespace {

struct KindCase {
    EntityId id;
    // What it leaves at least now and then; Air for nothing.
    ItemId loot = ItemId::Air;
    // False for kinds whose health isn't compared after loading.
    bool storesHealth = true;
};

// clang-format off
constexpr KindCase KindCases[] = {
    {EntityId::Pig,              ItemId::Raw_Porkchop},
    {EntityId::Cow,              ItemId::Raw_Beef},
    {EntityId::Chicken,          ItemId::Raw_Chicken},
    {EntityId::Sheep,            ItemId::Wool},
    {EntityId::Rabbit,           ItemId::Rabbit_Hide},
    {EntityId::Horse,            ItemId::Leather},
    {EntityId::Elephant},
    {EntityId::Wolf},
    {EntityId::Ocelot},
    {EntityId::Bird,             ItemId::Feather},
    {EntityId::Eagle,            ItemId::Feather},
    {EntityId::PeacefulFish,     ItemId::Raw_Fish},
    {EntityId::AggressiveFish,   ItemId::Raw_Fish},
    {EntityId::Lion,             ItemId::Raw_Lion},
    {EntityId::Scorpion,         ItemId::Dye},
    {EntityId::PolarBear,        ItemId::Raw_Bear},
    {EntityId::GrizzlyBear,      ItemId::Raw_Bear},
    {EntityId::Slime,            ItemId::Slimeball},
    {EntityId::Zombie,           ItemId::Rotten_Flesh},
    {EntityId::ZombieBaby},
    {EntityId::ZombieTrader,     ItemId::Rotten_Flesh},
    {EntityId::ZombieTraderBaby},
    {EntityId::Skeleton,         ItemId::Bone},
    {EntityId::BlackSkeleton,    ItemId::Coal},
    {EntityId::Mummy,            ItemId::Gold_Nugget},
    {EntityId::Mantis,           ItemId::Gold_Nugget},
    {EntityId::Creeper,          ItemId::Gunpowder},
    {EntityId::Spider,           ItemId::String,         false},
    {EntityId::Enderman,         ItemId::Ender_Pearl,    false},
    {EntityId::Witch},
    {EntityId::Ghast,            ItemId::Gunpowder},
    {EntityId::CursedFrank,      ItemId::Iron_Ingot},
    {EntityId::Ghost,            ItemId::Glowstone_Dust},
    {EntityId::PumpkinJack,      ItemId::Pumpkin},
    {EntityId::CookieAngry,      ItemId::Slimeball},
    {EntityId::Creebez,          ItemId::Diamond},
    {EntityId::CookieGood,       ItemId::Cookie},
    {EntityId::IronGolem,        ItemId::Iron_Ingot},
    {EntityId::Farmer},
    {EntityId::Librarian},
    {EntityId::TraderBaby},
};
// clang-format on

// In a creative world at night, where none of them minds the player or the sun.
class EveryKind : public AnimalTest {
protected:
    EveryKind() : AnimalTest(GameType::Creative) {}
    void SetUp() override {
        AnimalTest::SetUp();
        // Night, so that daylight doesn't harm the kinds that can't bear it.
        Locator().EngineEvents()->SetTime(14000);
        // A pool of 3 x 3 x 3 blocks with its centre at (5, -2, 5), where SpawnOne puts fish.
        Fill(At(4, -3, 4), At(6, -1, 6), ItemId::Flowing_Water);
    }
    // The cell is ignored for fish, which go into the pool. Babies start at an age of -24000, as a
    // negative age means young.
    LivingCreature& SpawnOne(EntityId id, Vector3i cell) {
        return Spawn({.Id = id,
                      .Pos = SpawnManagerExtentions::IsFish(id) ? At(5, -2, 5) : cell,
                      .AgeLove = int16_t(SpawnManagerExtentions::IsBaby(id) ? -24000 : 0)});
    }
};

TEST_F(EveryKind, SpawnsIsHurtDiesAndLeavesItsLoot) {
    for (const KindCase& kind : KindCases) {
        SCOPED_TRACE(ToString(kind.id));
        // The handle turns empty when the creature is given back to the pool, which the wait below
        // relies on. A plain pointer wouldn't tell.
        const Pooled<LivingCreature> creature = &SpawnOne(kind.id, At(-6, 0, 6));
        Ticks(5);
        ASSERT_TRUE(creature->View());
        EXPECT_FALSE(creature->View()->EntityRenderers.empty());
        EXPECT_EQ(creature->CurHealth(), creature->MaxHealth());
        // Half a point is enough to show that damage arrives, and little enough to leave the
        // creature alive for Kill.
        creature->ProduceImpact(0.5f, Engine::Vector3::Forward, nullptr, DamageType::Player, &Body());
        EXPECT_LT(creature->CurHealth(), creature->MaxHealth());
        Kill(*creature);
        EXPECT_TRUE(Within(300, [&] { return !creature; }));

        // The next ones come from the pool.
        for (int tries = 0; kind.loot != ItemId::Air && Around(kind.loot) == 0 && tries < 20; tries++) {
            // Loot is a matter of chance, so up to 20 more are killed until some is found. They
            // also show that a reused creature starts with full health although its predecessor
            // died.
            LivingCreature& next = SpawnOne(kind.id, At(-6, 0, 6));
            EXPECT_EQ(next.CurHealth(), next.MaxHealth());
            Kill(next);
            Ticks(2);
        }
        EXPECT_TRUE(kind.loot == ItemId::Air || Around(kind.loot) > 0);
        // The last bodies have had just two ticks and may still be there. The drops have to go as
        // well, because kinds share loot: gunpowder from the creeper would otherwise count for the
        // ghast.
        for (LivingCreature* left : All(kind.id)) Remove(*left);
        Locator().DropManager()->RemoveAllItems();
    }
}

TEST_F(EveryKind, ComesBackEqualFromASave) {
    // Each in a cell of glass, where it meets no other.
    std::vector<LivingCreature*> creatures;
    for (const KindCase& kind : KindCases) {
        const int place = int(creatures.size());
        // Seven cells to a row, seven blocks apart: place 9 is column 2 and row 1, so x = 2 * 7 -
        // 24 = -10 and z = 7 - 20 = -13.
        const Vector3i cell = At(place % 7 * 7 - 24, 30, place / 7 * 7 - 20);
        // A solid block of glass, 7 x 8 x 7, which the second Fill hollows out to 5 x 6 x 5.
        // Neighbouring boxes touch without overlapping.
        Fill(cell - Vector3i(3, 1, 3), cell + Vector3i(3, 6, 3), ItemId::Glass);
        const bool swims = SpawnManagerExtentions::IsFish(kind.id);
        Fill(cell - Vector3i(2, 0, 2), cell + Vector3i(2, 5, 2), swims ? ItemId::Flowing_Water : ItemId::Air);
        // Above the glass, whose top is at 36, and near the middle of the grid.
        Place(Utils::ToV3(At(0, 40, 0)), 0, 80);
        // Three quarters of the health, so that a value lost in the save would show up as a
        // different one.
        creatures.push_back(&Spawn({.Id = kind.id,
                                    .Pos = cell,
                                    .HealF = 0.75f,
                                    .AgeLove = int16_t(SpawnManagerExtentions::IsBaby(kind.id) ? -24000 : 0)}));
    }
    // Recorded together after the last spawn, so that the earlier ones have no long time to change
    // between their record and the save.
    std::vector<EntityData> before;
    for (const LivingCreature* creature : creatures) before.push_back(creature->GetEntityData());

    // As each is when it comes back, before its first tick.
    std::map<std::string, EntityData> after;
    // Counted apart from the map, where a creature that comes back twice would merely overwrite
    // its own entry.
    int arrivals = 0;
    // Read before leaving, while the world's data is still at hand.
    const int world = Locator().GameData()->WorldData.WorldId;
    LeaveWorld();
    OpenWorld(world);
    EnterWorld();
    // Creatures that spawn by nature would add to the arrivals.
    Spawner().DisableSpawn = true;
    const auto token = Spawner().Inited.Add([&](Entity& entity) {
        after[entity.Guid().ToString()] = entity.GetEntityData();
        arrivals++;
    });
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    Ticks(20);
    // The handler refers to local variables and must be gone before they are.
    Spawner().Inited.Remove(token);

    EXPECT_EQ(arrivals, int(before.size()));
    for (size_t i = 0; i < before.size(); i++) {
        SCOPED_TRACE(ToString(before[i].Id));
        // For a Guid that didn't return, the lookup creates a default record, so the comparisons
        // below report the loss.
        const EntityData &old = before[i], &now = after[old.Guid.ToString()];
        EXPECT_EQ(std::tie(now.Id, now.TemplateVariant), std::tie(old.Id, old.TemplateVariant));
        // A few ticks pass while the world is left.
        EXPECT_LE(Vector3i::Distance(now.Pos, old.Pos), 2);
        // The first value is the time until the next egg, which runs on with each tick, so a
        // difference of up to 10 is accepted.
        if (old.Id == EntityId::Chicken) {
            EXPECT_NEAR(now.AdditionalData.at(0), old.AdditionalData.at(0), 10);
        } else {
            EXPECT_EQ(now.AdditionalData, old.AdditionalData);
        }
        if (KindCases[i].storesHealth && old.Id != EntityId::Witch) {  // she drinks when she is hurt
            EXPECT_EQ(now.HealF, old.HealF);
        }
        // Only the sign is compared: the age itself moves with the ticks, but young must stay
        // young.
        EXPECT_EQ(now.AgeLove < 0, old.AgeLove < 0);
    }
}

}  // namespace
}  // namespace Vantor::Cubora
