#pragma once
#include "engine/core/Component.h"
#include "engine/particles/ParticleRenderer.h"

namespace Vantor::Cubora {

// Draws the particles beside it more simply with the distance from the camera, and not at all beyond the last step.
class ParticleLod : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override { _renderer = GetComponent<Engine::ParticleRenderer>(); }
    void OnUpdate() override;

private:
    struct Step {
        float maxDistance = 0;  // in blocks
        Engine::ParticleRenderMode mode = {};
        void Fields(Engine::FieldList& fields) { fields("maxDistance", maxDistance)("mode", mode); }
    };
    std::vector<Step> _steps;  // from near to far
    Engine::Ref<Engine::ParticleRenderer> _renderer;
};

}  // namespace Vantor::Cubora
