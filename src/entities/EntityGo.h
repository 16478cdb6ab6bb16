#pragma once
#include <vector>

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/graphics/Renderer.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

// What the player sees of an entity.
class EntityGo : public Engine::Component, public Pool::IPoolable {
public:
    void Fields(Engine::FieldList& fields) override;
    // Idle views aren't shown.
    void OnGetFromPool() override;
    void OnPutToPool() override;

    Orbweave::EntityId Id = Orbweave::EntityId::NotSet;
    // Which of the kind's models it shows.
    int TemplateVariant = 0;
    // The first has the kind's main material.
    std::vector<Engine::Ref<Engine::Renderer>> EntityRenderers;
};

}  // namespace Vantor::Cubora
