/*
 * Wraps the brains of a creature's kind and lets only a part of them through. Traits, view and the
 * death routine are forwarded to the kind, while ticks, planning and reactions fall to the empty
 * answers of NoBrains.
 */
#include "entities/ai/DummyBrains.h"

#include "entities/LivingCreature.h"
#include "entities/views/EntityGo.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"

namespace Vantor::Cubora {

DummyBrains::DummyBrains(std::unique_ptr<ICreatureController> kind)
    : _kind(std::move(kind)), _death([this] { return DeathRoutine(); }) {}

void DummyBrains::SetCreature(LivingCreature* creature) {
    // Both have to know the creature: the base answers Creature() for the methods here, the kind
    // for the calls forwarded to it.
    NoBrains::SetCreature(creature);
    _kind->SetCreature(creature);
}

// Whatever the kind begins at once ends here.
void DummyBrains::Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) {
    _kind->Init(chunk, entityData, loaded);
    _kind->Dispose();
}

void DummyBrains::Dispose() {
    // The routine that runs in _death is the kind's own, so it is stopped before the kind is
    // disposed.
    _death.Stop();
    _kind->Dispose();
}

bool DummyBrains::ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity*) {
    if (damageType == DamageType::Player)
        Engine::Need(Creature())
            .RaiseHited({.PlayerId = "",
                         .Damage = damage,
                         .Dir = DataMapper::Convert(dir),
                         .ItemId = item ? item->ItemId : ItemId::Void,
                         .DecorId = item ? item->DecorId : uint8_t(0),
                         .DamageType = damageType});
    return false;
}

void DummyBrains::OnDead() {
    LivingCreature& body = Engine::Need(Creature());
    body.StopBurning(true);
    if (body.View()) body.View()->ChangeLayer();
    _death.Start();
}

}  // namespace Vantor::Cubora
