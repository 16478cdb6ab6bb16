/*
 * Runs a single creature under the test's control, outside the game's own updates. Creature makes
 * it with brains that record hits, Live moves it on, and TicksOf and DamageOf evaluate the record,
 * so both need a creature made before.
 */
#include "entities/CreatureTest.h"

#include "entities/TemplateManager.h"
#include "entities/effects/IEffectManager.h"

namespace Vantor::Cubora {

bool NotingBrains::ProduceImpact(float damage, Engine::Vector3, Item*, DamageType type, Entity*) {
    // Time is noted as the game's absolute tick; TicksOf turns it into ticks since birth.
    Hits.push_back({Creature()->Container->EngineEvents()->Time(), type, damage});
    return false;
}

void CreatureTest::TearDown() {
    Dismiss();
    PlayTest::TearDown();
}

void CreatureTest::Dismiss() {
    if (!_creature) return;
    // The chunk holds a plain pointer, so it must let go before the creature is deleted.
    _creature->Chunk()->Entities().Remove(_creature.get());
    _creature->Effects()->ResetAllEffects();
    _creature->OnPutToPool();
    _creature = nullptr;
}

LivingCreature& CreatureTest::Creature(Vector3i cell, EntityId kind) {
    return Creature({.Id = kind, .Pos = cell});
}

LivingCreature& CreatureTest::Creature(const EntityData& record) {
    Dismiss();
    Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
    auto brains = std::make_unique<NotingBrains>(&Locator());
    // Kept before the move, as the creature owns the brains from then on.
    _brains = brains.get();
    _creature = std::make_unique<LivingCreature>(&Locator(), record.Id);
    _creature->SetController(std::move(brains));
    _creature->Init(World().GetChunk(record.Pos), record, {});
    _born = Now();
    return *_creature;
}

void CreatureTest::Live(int ticks) {
    for (const int64_t end = Now() + ticks; Now() < end;) {
        const int64_t before = Now();
        Engine::Step(0.05f);
        _creature->OnUpdate();
        // Several frames may fall into one tick, so OnTick runs only when the clock has moved on.
        if (Now() > before) _creature->OnTick(Now());
    }
}

std::vector<int> CreatureTest::TicksOf(DamageType type) const {
    std::vector<int> ticks;
    for (const auto& hit : _brains->Hits)
        if (hit.type == type) ticks.push_back(int(hit.tick - _born));
    return ticks;
}

float CreatureTest::DamageOf(DamageType type) const {
    float sum = 0;
    for (const auto& hit : _brains->Hits) sum += hit.type == type ? hit.damage : 0;
    return sum;
}

}  // namespace Vantor::Cubora
