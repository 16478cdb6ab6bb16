/*
 * Picks how particles are drawn by their distance from the main camera, anew on each update.
 */
#include "world/render/ParticleLod.h"

#include "engine/graphics/Camera.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticleLod);

void ParticleLod::Fields(Engine::FieldList& fields) {
    fields("steps", _steps);
}

void ParticleLod::OnUpdate() {
    const auto camera = Engine::Camera::Main();
    if (!camera || !_renderer) return;
    const float distance = Distance(camera->GetTransform().Position(), GetTransform().Position());
    // The first step that reaches far enough wins: with steps at 8 and 16, distance 10 takes the
    // second and 20 none.
    auto step = std::find_if(_steps.begin(), _steps.end(), [&](const Step& s) { return distance <= s.maxDistance; });
    _renderer->SetEnabled(step != _steps.end());
    if (step != _steps.end()) _renderer->SetMode(step->mode);
}

}  // namespace Vantor::Cubora
