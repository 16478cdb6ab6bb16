#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class MovementController;

// Everything in the world that isn't a block.
class Entity {
public:
    virtual ~Entity() = default;

    virtual Cubora::MovementController& MovementController() const = 0;
    virtual bool IsSneaking() const = 0;

    virtual EntityId Id() const { return {}; }
    // The column that lists the entity.
    virtual Cubora::Chunk* Chunk() const { return nullptr; }

    virtual Engine::Vector3 Position() const { return {}; }
    // In the world; empty while the entity isn't on show.
    virtual Engine::Box RealBoundBox() const { return {}; }
    virtual Engine::Box RealBoundBoxHead() const { return {}; }
};

}  // namespace Vantor::Cubora
