#pragma once
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class RedstoneComponent;

// The world's signal circuits.
class IRedstoneManager {
public:
    virtual ~IRedstoneManager() = default;

    // Registers the components of a column that was just filled.
    virtual void AddChunkToRedstone(Chunk* chunk);
    // Null where no component is.
    virtual RedstoneComponent* GetRedstone(Vector3i worldPos);
    // In the next tick of the signals. Any thread.
    virtual void Activate(Vector3i worldPos, uint8_t activationPower);
};

}  // namespace Vantor::Cubora
