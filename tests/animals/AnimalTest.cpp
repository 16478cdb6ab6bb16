/*
 * Puts living creatures into a running game and lets a test hit, use and count them as the player.
 * Spawn waits until the spawner knows the new creature, and Within drives the game on tick by tick
 * until a condition holds, so a test waits in game ticks and not in real time.
 */
#include "animals/AnimalTest.h"

#include "entities/TemplateManager.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

AnimalTest::AnimalTest(GameType type, Engine::Options options) : PlayTest(type, std::move(options)) {
    // A static switch that outlives the test, which is why the destructor sets it back to false.
    SpawnManagerExtentions::AllowAllKinds = true;
}

LivingCreature& AnimalTest::Spawn(EntityData record) {
    Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
    // A fresh id replaces the one in the record, so one record can be spawned repeatedly and the
    // lookup below finds this very creature.
    record.Guid = Guid::NewGuid();
    Spawner().SpawnEntity(World().GetChunk(record.Pos), record);
    if (!Within(5, [&] { return Spawner().GetEntity(record.Guid); }))
        throw std::runtime_error(ToString(record.Id) + " doesn't spawn");
    return dynamic_cast<LivingCreature&>(*Spawner().GetEntity(record.Guid));
}

std::vector<LivingCreature*> AnimalTest::All(EntityId id) {
    std::vector<LivingCreature*> found;
    for (Entity* entity : Spawner().Entities())
        if (entity->Id() == id) found.push_back(dynamic_cast<LivingCreature*>(entity));
    return found;
}

void AnimalTest::Kill(LivingCreature& creature) {
    creature.LastHitType = DamageType::None;
    creature.ProduceImpact(10000, {}, nullptr, DamageType::Player, &Body());
}

UIElement AnimalTest::Use(LivingCreature& creature) {
    const auto held = Player().ItemInHand();
    // Asked before the action, which can change the offer: a sheep offers shearing, and nothing
    // more once it is shorn.
    const UIElement offered = creature.GetUsableAction(held.get(), Player());
    creature.DoUsableAction(held.get(), Player());
    return offered;
}

void AnimalTest::EmptyHand() {
    while (const auto held = Player().ItemInHand()) Player().Backpack().RemoveItem(*held, held->StackCount());
}

int AnimalTest::Around(ItemId id) {
    int count = Owned(id);
    for (const auto& item : Locator().DropManager()->Items()) count += item->ItemId == id ? item->StackCount() : 0;
    return count;
}

// Both corners are included, and `from` must not exceed `to` on any axis or nothing is set.
void AnimalTest::Fill(Vector3i from, Vector3i to, ItemId id) {
    for (int x = from.x; x <= to.x; x++)
        for (int y = from.y; y <= to.y; y++)
            for (int z = from.z; z <= to.z; z++)
                World().SetBlock({x, y, z}, BlockData(id), {.Render = true, .Deferred = true});
}

// The condition is asked before the first tick, so one that holds already costs no tick. It is
// asked again for the result and must therefore have no side effects.
bool AnimalTest::Within(int ticks, const std::function<bool()>& reached) {
    for (; ticks > 0 && !reached(); ticks--) Ticks(1);
    return reached();
}

}  // namespace Vantor::Cubora
