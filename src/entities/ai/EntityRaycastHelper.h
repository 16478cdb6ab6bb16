#pragma once

#include <functional>

#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

class CreatureBrains;
class IServiceLocator;
class LivingCreature;

// Lines of sight through the blocks.
struct EntityRaycastHelper {
    using Vector3 = Engine::Vector3;

    // In front of the creature, and behind nothing opaque.
    static bool IsTargetVisible(const CreatureBrains& entity, const LivingCreature& target, IServiceLocator& container);
    // Within a cone that opens by `fov` degrees about the yaw `angle`.
    static bool IsPointInFieldOfView(Vector3 start, Vector3 end, float angle, float fov);
    // Into (-180, 180].
    static float ClampAngle(float angle);
    // Hands the cells of the segment to `visit`, the end's last, for as long as that answers true. Returns its last
    // answer.
    static bool DiscretLine3D(Vector3 start, Vector3 end, const std::function<bool(Orbweave::Vector3i)>& visit);
    static bool DiscretLine2D(Vector3 start, Vector3 end,
                              const std::function<bool(Orbweave::Vector2i)>& visit);  // spare
};

}  // namespace Vantor::Cubora
