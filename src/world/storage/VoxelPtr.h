#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// A pointer on one cell of a loaded chunk. It loses its value over the top, the bottom and the edge of the loaded world.
class VoxelPtr {
public:
    VoxelPtr() = default;
    VoxelPtr(IServiceLocator& container, Vector3i worldPos);

    bool HasValue() const { return _chunk; }
    Cubora::Chunk* Chunk() const { return _chunk; }
    Vector3i LocalPos() const { return {_index >> 4 & 15, _index >> 8, _index & 15}; }
    int LocalY() const { return _index >> 8; }
    Vector3i WorldPos() const;

    // The void block without a value, air above the top.
    Orbweave::BlockData BlockData() const;
    // Only with a value.
    LightData GetLightData() const;

    void GoUp();
    void GoDown();
    VoxelPtr GetUp() const;
    VoxelPtr GetDown() const;

    friend bool operator==(const VoxelPtr& a, const VoxelPtr& b) {
        return a._chunk == b._chunk && (!a._chunk || a._index == b._index);
    }

private:
    Cubora::Chunk* _chunk = nullptr;
    int _index = 0;
};

}  // namespace Vantor::Cubora
