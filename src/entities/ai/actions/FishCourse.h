#pragma once

#include "entities/LivingCreature.h"
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Brains of a fish that measure how it comes nearer to the next point of its route.
class IFish {
public:
    virtual ~IFish() = default;
    virtual void ResetLastDistToTarget() = 0;
};

// Steers a fish from point to point.
class FishCourse {
public:
    static void StartOver(CreatureBrains& brains) {
        if (auto* fish = dynamic_cast<IFish*>(&brains)) fish->ResetLastDistToTarget();
    }

    void Follow(CreatureBrains& brains, Vector3i point, bool needRun) {
        brains.Body().MoveOnTarget(point, {.needRun = needRun});
        if (std::exchange(_currentFollowingPoint, point) != point) StartOver(brains);
    }

private:
    Vector3i _currentFollowingPoint = Vector3i::Undefined;
};

}  // namespace Vantor::Cubora
