#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// The world's signal circuits.
class IRedstoneManager {
public:
    virtual ~IRedstoneManager() = default;

    // Registers the components of a column that was just filled.
    virtual void AddChunkToRedstone(Chunk* chunk);
    virtual void Activate(Vector3i worldPos, uint8_t activationPower);
};

}  // namespace Vantor::Cubora
