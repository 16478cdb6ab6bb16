#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "engine/particles/ParticleSystem.h"

namespace Vantor::Cubora {

// The particle systems of an effect that is made of several.
class ParticlesSettingsGo : public Engine::Component {
public:
    Engine::Ref<Engine::ParticleSystem> MainParticleSystem;
    std::vector<Engine::Ref<Engine::ParticleSystem>> TargetSystems, SecondarySystems;

    void Fields(Engine::FieldList& fields) override;
};

}  // namespace Vantor::Cubora
