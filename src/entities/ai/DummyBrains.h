#pragma once
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Follows what the host of the world tells; also the brains of kinds without their own.
class DummyBrains : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;
};

}  // namespace Vantor::Cubora
