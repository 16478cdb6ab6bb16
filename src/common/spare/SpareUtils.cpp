/*
 * Turns a direction into angles that are zero except about Y.
 */
#include "common/spare/SpareUtils.h"

#include "common/DirectionExtension.h"

namespace Vantor::Cubora {

Engine::Vector3 Utils::ToEuler(Direction direction) {
    return {0, RotationY(direction), 0};
}

}  // namespace Vantor::Cubora
