/*
 * Carries out the stage work that the monster tests share: setting the clock, placing creatures
 * and blocks, dealing blows and clearing up between rounds. SetUp opens the spawner to all kinds
 * before the game starts, and TearDown closes it again after the game has ended, because that
 * switch is static and would outlive the test. SetTime, SpawnRecord, BuildDoor and ClearStage let
 * some ticks pass themselves, while Hit, Drop and Fill leave that to the caller.
 */
#include "monsters/MonsterTest.h"

#include "entities/ai/IDropManager.h"
#include "entities/effects/IEffectManager.h"
#include "items/DropableItem.h"

namespace Vantor::Cubora {

void MonsterTest::SetUp() {
    SpawnManagerExtentions::AllowAllKinds = true;
    PlayTest::SetUp();
    SetDifficulty(LevelDifficulty::Normal);
    Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
    SetTime(Midnight);
    StandAt(At());
}

void MonsterTest::TearDown() {
    PlayTest::TearDown();
    SpawnManagerExtentions::AllowAllKinds = false;
}

// Lands on the given tick of the next day, even if that hour is still ahead today: from 30000,
// Midnight gives (30000 / 24000 + 1) * 24000 + 18000 = 66000, not 42000.
void MonsterTest::SetTime(int64_t tickOfDay) {
    constexpr int64_t Day = 24000;
    const auto clock = Locator().EngineEvents();
    clock->SetTime((clock->Time() / Day + 1) * Day + tickOfDay);
    Ticks(4);
}

// The condition is asked before each tick and once more for the result, so it must not change
// anything by being asked. With 0 ticks it is still asked once.
bool MonsterTest::Within(int ticks, const std::function<bool()>& reached) {
    for (; ticks > 0 && !reached(); ticks--) Ticks(1);
    return reached();
}

void MonsterTest::Picture(const std::string& name) {
    if (Pictures::Folder()) Pictures::Take(name);
}

CreatureBrains& MonsterTest::SpawnRecord(EntityId id, Vector3i cell, EntityData record) {
    record.Id = id;
    record.Pos = cell;
    record.Rotation = Engine::Quat::LookRotation(Body().Position() - Utils::ToV3(cell)).EulerAngles().y;
    Entity* entity = Spawner().ObligateSpawn(World().GetChunk(cell), record);
    Ticks(2);
    return Engine::Need(CreatureBrains::Of(entity));
}

CreatureBrains* MonsterTest::Find(EntityId id) {
    for (const Entity* entity : Spawner().Entities())
        if (entity->Id() == id) return CreatureBrains::Of(entity);
    return nullptr;
}

// Null when the creature does something other than chase; otherwise whatever target the chase
// holds.
LivingCreature* MonsterTest::PreyOf(const CreatureBrains& hunter) {
    const auto* chase = hunter.Doing<ChaseAndAttackCreatureAction>();
    return chase ? chase->Target() : nullptr;
}

void MonsterTest::Hit(CreatureBrains& victim, float damage, DamageType type) {
    // Other types, such as Zombie, pass null instead of the player's body.
    const bool byPlayer = type == DamageType::Player || type == DamageType::PlayerProjectile;
    victim.Body().ProduceImpact(damage, {}, nullptr, type, byPlayer ? &Body() : nullptr);
}

void MonsterTest::ClearStage() {
    for (Entity* entity : Spawner().Entities()) Spawner().DisposeEntity(entity->Chunk(), entity);
    Ticks(20);
    // Items go after the 20 ticks, so that anything dropped meanwhile is removed too.
    Locator().DropManager()->RemoveAllItems();
    Body().Effects()->ResetPotionEffects(true);
    Stats().SetHealth(20);
    StandAt(At());
}

void MonsterTest::Drop(ItemId id, int count, Engine::Vector3 position) {
    Locator().DropManager()->Drop(position, ItemSet::GetItemClone(id, 0, count), DropType::InstantPlace);
}

void MonsterTest::Fill(Vector3i from, Vector3i to, ItemId id) {
    for (int x = from.x; x <= to.x; x++)
        for (int y = from.y; y <= to.y; y++)
            for (int z = from.z; z <= to.z; z++) Put({x, y, z}, BlockData(id));
}

Vector3i MonsterTest::BuildHut(Vector3i middle) {
    const Vector3i door = middle + Vector3i(0, 0, -2);
    // A solid block of 5 by 4 by 5 comes first, then the inner 3 by 3 by 3 cells are emptied from
    // the bottom row up. That leaves no floor of its own: the hut stands on whatever lies below
    // the middle.
    Fill(middle + Vector3i(-2, 0, -2), middle + Vector3i(2, 3, 2), ItemId::Wooden_Planks);
    Fill(middle + Vector3i(-1, 0, -1), middle + Vector3i(1, 2, 1), ItemId::Air);
    Fill(door, door + Vector3i::Up, ItemId::Air);
    BuildDoor(door);
    return door;
}

void MonsterTest::BuildDoor(Vector3i cell) {
    const BlockDataPosition place = World().GetBlockDataPosition(cell, false);
    DoorManager::Build(DoorManager::Construct(place, Engine::Vector3::Forward, ItemId::Wooden_door), place, Locator(),
                       false);
    Locator().TileEntityManager()->DoorManager()->Repair(cell);
    Ticks(4);
}

}  // namespace Vantor::Cubora
