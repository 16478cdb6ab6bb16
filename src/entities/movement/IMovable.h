#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// What a movement controller carries through the blocks.
class IMovable {
public:
    virtual ~IMovable() = default;

    // Only its size counts, and is read once.
    virtual Engine::Box BoundBox() const = 0;
    // The middle of the feet: whoever stands on the cell at height 4 is at height 5.
    virtual Engine::Vector3 Position() const = 0;
    // It left the ground or landed.
    virtual void GroundedChanged() = 0;
    // It has to take this position.
    virtual void Moved(Engine::Vector3 pos, bool isNewVoxelPosition) = 0;
};

// What a carrier wants in one frame.
struct MovementUpdateData {
    Engine::Vector3 Position, Forward;
    Engine::Quat Rotation = Engine::Quat::Identity;
    Engine::Vector3 Input;    // x to the right, y forward; only the direction counts
    float VerticalInput = 0;  // up, while swimming or flying
    float RunSpeedUp = 1;
};

}  // namespace Vantor::Cubora
