/*
 * Scales a shadow evenly to one of two stored widths, so a change of age needs only ApplyScale.
 */
#include "entities/views/Shadow.h"

#include "engine/core/Transform.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Shadow);

void Shadow::SetScale(float min, float max, bool child) {
    _min = min;
    _max = max;
    ApplyScale(child);
}

void Shadow::ApplyScale(bool child) {
    GetTransform().SetLocalScale(Engine::Vector3::One * (child ? _min : _max));
}

}  // namespace Vantor::Cubora
