#pragma once

#include <optional>

#include "entities/ai/CreatureBrains.h"
#include "entities/views/EntityDummyBehaviour.h"

namespace Engine {
class Renderer;
}

namespace Vantor::Cubora {

// Follows what the host of the world tells, and leaves hits to the host; also the brains of kinds without their own.
class DummyBrains : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void UpdateCreature() override;
    void SetMeshRendererVisibility(bool value, EntityGo* entityGo, bool first) override;

private:
    std::optional<EntityDummyBehaviour> _dummy;
    // What only the host knows to be worn.
    std::vector<Engine::Ref<Engine::Renderer>> _toDisable;
};

}  // namespace Vantor::Cubora
