/*
 * Answers what is fixed about a kind of entity: its class, its traits and the pool it shares. The
 * facts stand in one table, KindRows, which is spread at compile time into KindsById, where the id
 * is the index. Nearly all questions go through KindOf, which gives an empty row for a kind it
 * doesn't know, so such a kind has no traits and the class None. The tables are constant, so these
 * lookups need no lock. To add a kind, add its row.
 */
#include "entities/ai/SpawnManagerExtentions.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "frame/DebugVantor.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

using Orbweave::EntityId;

// Each trait is a bit of its own, so a row can join several: InEdition, Young and Undead make 1 +
// 8 + 16 = 25. A new one has to take the next free power of two, 32.
enum Trait { InEdition = 1, Harmless = 2, Flies = 4, Young = 8, Undead = 16 };

// The defaults matter: a row left at them is the empty row that KindOf gives for unknown kinds,
// and its id NotSet is how GetMobType recognizes it.
struct KindRow {
    EntityId id = EntityId::NotSet;
    MobType type = MobType::None;
    int traits = 0;
    // NotSet means that the kind has a pool of its own.
    EntityId sharesWith = EntityId::NotSet;
};

// clang-format off
constexpr KindRow KindRows[] = {
    {EntityId::Zombie,             MobType::Hostile,          InEdition | Undead},
    {EntityId::Spider,             MobType::Hostile,          InEdition},
    {EntityId::Skeleton,           MobType::Hostile,          InEdition | Undead},
    {EntityId::Creeper,            MobType::Hostile,          InEdition},
    {EntityId::Mummy,              MobType::Hostile,          InEdition},
    {EntityId::BlackSkeleton,      MobType::Hostile,          InEdition},
    {EntityId::Mantis,             MobType::Hostile,          InEdition},
    {EntityId::Witch,              MobType::Hostile,          InEdition},
    {EntityId::Enderman,           MobType::Hostile,          InEdition},
    {EntityId::Ghast,              MobType::Hostile,          InEdition | Flies},
    {EntityId::Slime,              MobType::Hostile,          InEdition},
    {EntityId::ZombieTrader,       MobType::Hostile,          InEdition | Undead},
    {EntityId::ZombieBaby,         MobType::Hostile,          InEdition | Young | Undead},
    {EntityId::ZombieTraderBaby,   MobType::Hostile,          InEdition | Young | Undead},
    {EntityId::Ghost,              MobType::Hostile,          0},
    {EntityId::PumpkinJack,        MobType::Hostile,          0},
    {EntityId::CookieAngry,        MobType::Hostile,          0},
    {EntityId::Creebez,            MobType::Hostile,          0},
    {EntityId::Pig,                MobType::Animal,           InEdition | Harmless},
    {EntityId::Chicken,            MobType::Animal,           InEdition | Harmless},
    {EntityId::Cow,                MobType::Animal,           InEdition | Harmless},
    {EntityId::Rabbit,             MobType::Animal,           Harmless},
    {EntityId::Sheep,              MobType::Animal,           InEdition | Harmless},
    {EntityId::Horse,              MobType::Animal,           Harmless},
    {EntityId::Ocelot,             MobType::Animal,           Harmless},
    {EntityId::Bird,               MobType::Animal,           Harmless | Flies},
    {EntityId::IronGolem,          MobType::Animal,           InEdition},
    {EntityId::Eagle,              MobType::Animal,           Harmless | Flies},
    {EntityId::Elephant,           MobType::Animal,           Harmless},
    {EntityId::Lion,               MobType::AggressiveAnimal, InEdition},
    {EntityId::Scorpion,           MobType::AggressiveAnimal, InEdition},
    {EntityId::PolarBear,          MobType::AggressiveAnimal, InEdition},
    {EntityId::GrizzlyBear,        MobType::AggressiveAnimal, InEdition},
    {EntityId::Wolf,               MobType::AggressiveAnimal, Harmless},
    {EntityId::CursedFrank,        MobType::AggressiveAnimal, Harmless},
    {EntityId::PeacefulFish,       MobType::PeacefulFish,     InEdition | Harmless},
    {EntityId::AggressiveFish,     MobType::AggressiveFish,   InEdition},
    {EntityId::Farmer,             MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Fisherman,          MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Shepherd,           MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Fletcher,           MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Librarian,          MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Cartographer,       MobType::Trader,           Harmless, EntityId::Trader},
    {EntityId::Cleric,             MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Armorer,            MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::WeaponSmith,        MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::ToolSmith,          MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Butcher,            MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Leatherworker,      MobType::Trader,           InEdition | Harmless, EntityId::Trader},
    {EntityId::Trader,             MobType::Trader,           InEdition | Harmless},
    {EntityId::TraderBaby,         MobType::Trader,           InEdition | Harmless | Young},
    {EntityId::CookieGood,         MobType::Trader,           Harmless},
    {EntityId::PrimedTNT,          MobType::None,             InEdition | Harmless},
    {EntityId::Blueprint,          MobType::None,             InEdition | Harmless},
    {EntityId::Boat,               MobType::None,             InEdition | Harmless},
    {EntityId::Cart,               MobType::None,             InEdition | Harmless},
    {EntityId::CartChest,          MobType::None,             InEdition | Harmless},
    {EntityId::CartHopper,         MobType::None,             InEdition | Harmless},
    {EntityId::CartTNT,            MobType::None,             InEdition | Harmless},
    {EntityId::Fireball,           MobType::None,             InEdition},
    {EntityId::Player,             MobType::None,             0},
    {EntityId::SpectatorBoy,       MobType::None,             InEdition | Harmless},
    {EntityId::SpectatorGirl,      MobType::None,             InEdition | Harmless},
    {EntityId::Rocket,             MobType::None,             InEdition | Harmless},
    {EntityId::Distributor,        MobType::None,             InEdition | Harmless, EntityId::Distributor},
    {EntityId::DistributorIron,    MobType::None,             InEdition | Harmless, EntityId::Distributor},
    {EntityId::DistributorGold,    MobType::None,             InEdition | Harmless, EntityId::Distributor},
    {EntityId::DistributorDiamond, MobType::None,             InEdition | Harmless, EntityId::Distributor},
    {EntityId::Shopkeeper,         MobType::None,             InEdition | Harmless, EntityId::Shopkeeper},
    {EntityId::ShopkeeperEggWars,  MobType::None,             InEdition | Harmless, EntityId::Shopkeeper},
};
// clang-format on

constexpr auto KindsById = [] {
    // One row more than the highest id, as ids start at 0: a highest id of 90 would make 91 rows.
    // Ids between that have no entry in KindRows keep the empty row.
    std::array<KindRow, size_t(std::ranges::max(KindRows, {}, &KindRow::id).id) + 1> rows;
    // Each row finds its place by its id, so the order of KindRows is free. If an id were listed
    // twice, the later row would win.
    for (const KindRow& row : KindRows) rows[size_t(row.id)] = row;
    return rows;
}();

// An empty row for an unknown kind.
const KindRow& KindOf(EntityId id) {
    // Ids beyond the table fall back to row 0, and so would a negative one, which becomes huge as
    // size_t. For that row to be empty, no kind in KindRows may have the id 0.
    return KindsById[size_t(id) < KindsById.size() ? size_t(id) : 0];
}

}  // namespace

// Boat and Player are classed as None on purpose and pass without a message; only a kind without a
// row is logged. The result is None in both cases, so a caller can't tell them apart.
MobType SpawnManagerExtentions::GetMobType(EntityId id) {
    if (KindOf(id).id == EntityId::NotSet)
        DebugVantor::LogError(fmt::format("Unhandled entity id - {}!", ToString(id)));
    return KindOf(id).type;
}

// Farmer gives Trader, and Boat, which shares with nobody, gives itself. The lookup goes one step,
// so a kind that others share with must not point on to a third one. Distributor and Shopkeeper
// name themselves, which comes to the same as NotSet.
Orbweave::EntityId SpawnManagerExtentions::GetDefaultID(EntityId id) {
    return KindOf(id).sharesWith == EntityId::NotSet ? id : KindOf(id).sharesWith;
}

bool SpawnManagerExtentions::IsAllowedEntityId(EntityId id) {
    // Ghost has no traits but is Hostile, so it comes in once AllowAllKinds is set. Player has
    // neither trait nor class and stays out even then, as does a kind without a row.
    return KindOf(id).traits & InEdition || (AllowAllKinds && KindOf(id).type != MobType::None);
}

// A trait of its own because the class doesn't decide it: Wolf is an AggressiveAnimal and has it,
// IronGolem is an Animal and lacks it. A kind without a row isn't let in.
bool SpawnManagerExtentions::IsInPeacefulDifficulty(EntityId id) {
    return KindOf(id).traits & Harmless;
}

// Besides movement this decides where a kind may be: the spawn manager keeps the flying ones out
// of shared worlds.
bool SpawnManagerExtentions::IsFlying(EntityId id) {
    return KindOf(id).traits & Flies;
}

// ZombieBaby has the traits 25, and 25 & 8 is 8, which counts as true. Spider has 1, and 1 & 8 is
// 0.
bool SpawnManagerExtentions::IsBaby(EntityId id) {
    return KindOf(id).traits & Young;
}

// Goes by the table, not by likeness: Skeleton has the trait, BlackSkeleton doesn't.
bool SpawnManagerExtentions::IsFearOfSun(EntityId id) {
    return KindOf(id).traits & Undead;
}

// Compares the ids themselves, as the two fish have a class each and no trait in common that
// others lack.
bool SpawnManagerExtentions::IsFish(EntityId id) {
    return id == EntityId::PeacefulFish || id == EntityId::AggressiveFish;
}

// Just the class Animal: the aggressive ones and the fish have classes of their own and have to be
// asked for separately.
bool SpawnManagerExtentions::IsAnimal(EntityId id) {
    return KindOf(id).type == MobType::Animal;
}

// Includes Wolf and CursedFrank, although they are allowed in peaceful worlds.
bool SpawnManagerExtentions::IsAggressiveAnimal(EntityId id) {
    return KindOf(id).type == MobType::AggressiveAnimal;
}

// Includes ZombieTrader and its baby; who wants to spare them, as DisposeMonstersNear does, has to
// exclude them.
bool SpawnManagerExtentions::IsHostileMob(EntityId id) {
    return KindOf(id).type == MobType::Hostile;
}

// Covers the professions as well as Trader, TraderBaby and CookieGood. Shopkeeper is classed as
// None and isn't among them.
bool SpawnManagerExtentions::IsTrader(EntityId id) {
    return KindOf(id).type == MobType::Trader;
}

// Asks for the shared kind, so DistributorIron, DistributorGold and DistributorDiamond count as
// well. A new variant is covered as soon as its row shares with Distributor.
bool SpawnManagerExtentions::IsDistributor(EntityId id) {
    return GetDefaultID(id) == EntityId::Distributor;
}

bool SpawnManagerExtentions::IsShopkeeper(EntityId id) {
    return GetDefaultID(id) == EntityId::Shopkeeper;
}

}  // namespace Vantor::Cubora
