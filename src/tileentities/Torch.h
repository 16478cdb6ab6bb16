#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// What a torch keeps for its flame.
class Torch {
public:
    // From the cell's position to the flame.
    Engine::Vector3 Correction;
    Orbweave::BlockData Block;
};

}  // namespace Vantor::Cubora
