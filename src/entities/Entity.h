#pragma once

namespace Vantor::Cubora {

class MovementController;

// Everything in the world that isn't a block.
class Entity {
public:
    virtual ~Entity() = default;

    virtual Cubora::MovementController& MovementController() const = 0;
    virtual bool IsSneaking() const = 0;
};

}  // namespace Vantor::Cubora
