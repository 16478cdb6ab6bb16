#pragma once
#include "world/generation/GeneratorBase.h"
#include "world/generation/GuestLand.h"

namespace Vantor::Cubora {

// Loads what is saved and generates the rest, on this device.
class GeneratorClientLocal : public GeneratorBase {
public:
    explicit GeneratorClientLocal(IServiceLocator* container)
        : GeneratorBase(container), _guestLand(*container, *this) {}
    void CreateChunkRequest(int x, int z, int16_t dimType) override;

private:
    void LookUp(Chunk2i chunkPos);

    GuestLand _guestLand;
};

}  // namespace Vantor::Cubora
