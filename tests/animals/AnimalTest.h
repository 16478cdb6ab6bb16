#pragma once
#include "entities/EntityData.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

// The real game, with the kinds of all editions.
class AnimalTest : public PlayTest {
protected:
    explicit AnimalTest(GameType type = GameType::Survival, Engine::Options options = {});
    ~AnimalTest() override { SpawnManagerExtentions::AllowAllKinds = false; }

    static SpawnManagerBase& Spawner() { return *Locator().SpawnManager(); }
    // Throws when it doesn't come.
    LivingCreature& Spawn(EntityData record);
    template <class Brains>
    Brains& Spawn(EntityId id, Vector3i cell) {
        return dynamic_cast<Brains&>(*Spawn({.Id = id, .Pos = cell}).Controller());
    }
    static std::vector<LivingCreature*> All(EntityId id);
    static void Kill(LivingCreature& creature);
    static void Remove(LivingCreature& creature) { Spawner().DisposeEntity(creature.Chunk(), &creature); }

    // With what is in the hand; returns what was offered.
    static UIElement Use(LivingCreature& creature);
    static void EmptyHand();
    // On the ground and in the backpack.
    static int Around(ItemId id);
    static void Fill(Vector3i from, Vector3i to, ItemId id);
    // False when it doesn't hold within so many ticks.
    static bool Within(int ticks, const std::function<bool()>& reached);
    static float Apart(const Entity& a, const Entity& b) { return Distance(a.Position(), b.Position()); }
};

}  // namespace Vantor::Cubora
