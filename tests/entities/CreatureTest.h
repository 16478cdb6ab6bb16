#pragma once
#include <vector>

#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/CreatureBrains.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

// Brains that plan nothing and note each hit without feeling it.
class NotingBrains : public CreatureBrains {
public:
    struct Hit {
        int64_t tick;
        DamageType type;
        float damage;
    };

    using CreatureBrains::CreatureBrains;
    void PlanAction() override {}
    void OnTick(int64_t) override {}
    bool NeedGoFromHazard(HazardKind) const override { return false; }
    bool ProduceImpact(float damage, Engine::Vector3, Item*, DamageType type, Entity*) override;

    std::vector<Hit> Hits;
};

// The real game with one creature that the test drives by itself.
class CreatureTest : public PlayTest {
protected:
    using PlayTest::PlayTest;
    void TearDown() override;

    // In place of the last one.
    LivingCreature& Creature(Vector3i cell, EntityId kind = EntityId::Pig);
    LivingCreature& Creature(const EntityData& record);
    // So many ticks, with a frame each.
    void Live(int ticks);
    static int64_t Now() { return Locator().EngineEvents()->Time(); }
    // Of the creature's hits of this type: the ticks since it appeared, and their sum.
    std::vector<int> TicksOf(DamageType type) const;
    float DamageOf(DamageType type) const;

private:
    void Dismiss();

    std::unique_ptr<LivingCreature> _creature;
    NotingBrains* _brains = nullptr;
    int64_t _born = 0;
};

}  // namespace Vantor::Cubora
