#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// An entity other than a creature that a piston's blocks shove.
class IPushable {
public:
    virtual ~IPushable() = default;

    virtual void Push(float value, Engine::Vector3 direction) = 0;
};

}  // namespace Vantor::Cubora
