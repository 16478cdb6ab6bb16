/*
 * Turns the decor number of a spawn egg into a creature and back, and spawns what a player's egg
 * holds. Everything rests on one table in which the decor is the index, so moving an entry changes
 * what existing numbers mean. EggSpawn resolves the kind, checks the place for fish, fills a
 * record with a random look and perhaps childhood, and hands it to the spawn manager.
 */
#include "entities/SpawnEgg.h"

#include <algorithm>
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/animals/Fish.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/Errors.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// One in five for the friendly kinds, one in twenty for zombies.
constexpr float FriendlyChildMobChance = 0.2f, ZombieChildMobChance = 0.05f;
// Lies beyond the table, so EggOf throws if it is passed back as a decor.
constexpr uint8_t NoDecor = 255;

struct Egg {
    EntityId id;
    bool isAllowed;
    // At 0 the roll in EggSpawn can't fall below it, so such a kind hatches grown up.
    float childChance = 0;
};

// By their decor.
// clang-format off
constexpr Egg Eggs[] = {
    {EntityId::Chicken,        true,  FriendlyChildMobChance},
    {EntityId::Pig,            true,  FriendlyChildMobChance},
    {EntityId::Cow,            true,  FriendlyChildMobChance},
    {EntityId::Lion,           true},
    {EntityId::Sheep,          true,  FriendlyChildMobChance},
    {EntityId::Zombie,         true,  ZombieChildMobChance},
    {EntityId::Skeleton,       true},
    {EntityId::GrizzlyBear,    true},
    {EntityId::Scorpion,       true},
    {EntityId::Creeper,        true},
    {EntityId::PolarBear,      true},
    {EntityId::Spider,         true},
    {EntityId::Trader,         true,  FriendlyChildMobChance},
    {EntityId::Horse,          false, FriendlyChildMobChance},
    {EntityId::Wolf,           false, FriendlyChildMobChance},
    {EntityId::Ocelot,         false, FriendlyChildMobChance},
    {EntityId::Rabbit,         false, FriendlyChildMobChance},
    {EntityId::Bird,           false},
    {EntityId::Witch,          true},
    {EntityId::IronGolem,      true},
    {EntityId::Enderman,       true},
    {EntityId::Eagle,          false},
    {EntityId::Ghast,          true},
    {EntityId::Slime,          true},
    {EntityId::PeacefulFish,   true},
    {EntityId::AggressiveFish, true},
    {EntityId::ZombieTrader,   true,  ZombieChildMobChance},
    {EntityId::Mummy,          true},
    {EntityId::Mantis,         true},
    {EntityId::BlackSkeleton,  true},
    {EntityId::Elephant,       false},
    {EntityId::CursedFrank,    false},
    {EntityId::Ghost,          false},
    {EntityId::PumpkinJack,    false},
    {EntityId::CookieGood,     false, FriendlyChildMobChance},
    {EntityId::CookieAngry,    false},
    {EntityId::Creebez,        false},
};
// clang-format on

const Egg& EggOf(uint8_t decorId) {
    // The table has 37 entries, so 0 to 36 are valid.
    if (decorId >= std::size(Eggs)) throw NotImplementedError("GetEntityId(): decorId = " + std::to_string(decorId));
    return Eggs[decorId];
}

}  // namespace

EntityId SpawnEgg::GetEntityId(uint8_t decorId) {
    const EntityId id = EggOf(decorId).id;
    // The trader's egg holds no fixed trade: each call draws anew, and two calls for the same
    // decor may differ.
    return id == EntityId::Trader ? GetRandomTrader() : id;
}

uint8_t SpawnEgg::GetDecorId(EntityId entityId) {
    // Variants of a kind are first reduced to the default id, since the table lists that one. The
    // distance from the table's start is the decor: a cow gives 2.
    const Egg* egg = std::ranges::find(Eggs, SpawnManagerExtentions::GetDefaultID(entityId), &Egg::id);
    return egg == std::end(Eggs) ? NoDecor : uint8_t(egg - Eggs);
}

EntityId SpawnEgg::GetRandomTrader() {
    using enum EntityId;
    constexpr EntityId Trades[] = {Fisherman,   Shepherd,  Fletcher, Librarian,     Cleric, Armorer,
                                   WeaponSmith, ToolSmith, Butcher,  Leatherworker, Farmer};
    return Trades[RandomManager::Next(int(std::size(Trades)))];
}

bool SpawnEgg::IsDecorAllowed(uint8_t decorId) {
    return EggOf(decorId).isAllowed;
}

void SpawnEgg::EggSpawn(uint8_t decorId, Vector3i position, float yaw, Vector3i normal,
                        const std::function<void()>& callback, IServiceLocator& container) {
    Chunk* chunk = container.World()->GetChunk(position);
    // Neither here nor for a fish in an unfit place is the callback called.
    if (!chunk) return;
    // Drawn once and kept, so that the fish test, the look and the record all speak of the same
    // creature.
    const EntityId id = GetEntityId(decorId);
    if (SpawnManagerExtentions::IsFish(id) && !Fish::CanSpawn(*chunk, position - chunk->WorldPos().Pos)) return;

    EntityData record{.Id = id, .Pos = position, .Rotation = yaw};
    // An index into the models of this very id; counted for another id it could point past the
    // end.
    record.TemplateVariant = RandomManager::Next(int(container.TemplateManager()->GetEntityTemplates(id).size()));
    // The chance is looked up by decor, because a drawn trade has no entry of its own in the
    // table. For a pig a roll of 0.15 gives a child, 0.3 an adult.
    if (RandomManager::NextFloat() < EggOf(decorId).childChance) SpawnManagerBase::TransformEntityToChild(record);
    container.SpawnManager()->SpawnEntityByPlayer(chunk, record, normal, callback, {.sendToServer = true});
}

}  // namespace Vantor::Cubora
