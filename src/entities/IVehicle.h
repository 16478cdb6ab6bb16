#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Entity;
class LivingCreature;

// What can be ridden: boats, carts, and the brains of animals that take a rider.
class IVehicle {
public:
    virtual ~IVehicle() = default;

    virtual bool IsCrashed() const = 0;
    // x sideways, y forward.
    virtual void Move(Engine::Vector2 input) = 0;
    virtual void SetLook(float yaw) = 0;
    virtual void Jump() = 0;
    virtual void JumpRelease() = 0;
    virtual void MoveVertical(float dir) = 0;
    virtual void EnableFly(bool enable) = 0;
    virtual void AddCreature(LivingCreature& passenger) = 0;
    virtual void RemoveCreature(LivingCreature& passenger) = 0;
    virtual bool HasPlayerDriver() const = 0;
    // The vehicle as it stands in the world.
    virtual Cubora::Entity& Entity() = 0;
};

}  // namespace Vantor::Cubora
