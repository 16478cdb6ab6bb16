#pragma once

#include <string>

#include "shared/types/BlockData.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// A pointer on one cell of a loaded chunk that steps to the cells around it. It loses its value over the top, the
// bottom and the edge of the loaded world, and finds it again where a sideways step leads into a loaded chunk.
class VoxelPtr {
public:
    VoxelPtr() = default;
    VoxelPtr(Cubora::Chunk& chunk, int index);
    // A position below the world counts as its lowest cell; above the world stands air in full light.
    VoxelPtr(IServiceLocator& container, Vector3i worldPos);
    // In a chunk that may be missing.
    VoxelPtr(Cubora::Chunk* chunk, Vector3i worldPos);

    bool HasValue() const { return _chunk; }
    Cubora::Chunk* Chunk() const { return _chunk; }
    int Index() const { return _index; }
    int LocalX() const { return _index >> 4 & 15; }
    int LocalY() const { return _index >> 8; }
    int LocalZ() const { return _index & 15; }
    Vector3i LocalPos() const { return {LocalX(), LocalY(), LocalZ()}; }
    // Zero without a value.
    Vector3i WorldPos() const;

    // The void block without a value.
    Orbweave::BlockData BlockData() const;
    // Only with a value.
    LightData GetLightData() const;
    bool IsCollider() const;
    bool IsChunkRendered() const;

    // Towards +x, -x, +z, -z, +y and -y.
    void GoRight();
    void GoLeft();
    void GoForward();
    void GoBack();
    void GoUp();
    void GoDown();
    // Along x, then y, then z.
    void GoToDirection(Vector3i direction);
    // To the last cell of the chunk's row along z.
    void GoFEnd() { _index |= 15; }  // spare

    VoxelPtr GetRight() const { return Moved(&VoxelPtr::GoRight); }
    VoxelPtr GetLeft() const { return Moved(&VoxelPtr::GoLeft); }
    VoxelPtr GetForward() const { return Moved(&VoxelPtr::GoForward); }
    VoxelPtr GetBack() const { return Moved(&VoxelPtr::GoBack); }
    VoxelPtr GetUp() const { return Moved(&VoxelPtr::GoUp); }
    VoxelPtr GetDown() const { return Moved(&VoxelPtr::GoDown); }
    VoxelPtr GetToDirection(Vector3i direction) const;

    void ClearValue() { _chunk = nullptr; }
    // Within the world's height.
    void SetY(int y);
    void SetY(float y);

    std::string ToString() const;  // spare

    friend bool operator==(const VoxelPtr& a, const VoxelPtr& b) {
        return a._chunk == b._chunk && (!a._chunk || a._index == b._index);
    }

private:
    friend class VoxelPtrGlobal;
    void EnterChunk(Vector2i step, Cubora::Chunk* (Cubora::Chunk::*neighbour)() const);
    VoxelPtr Moved(void (VoxelPtr::*step)()) const {
        VoxelPtr moved = *this;
        (moved.*step)();
        return moved;
    }

    Cubora::Chunk* _chunk = nullptr;
    int _index = 0;
    Vector2i _chunkPos;  // kept without a chunk, to find the next one
};

// The same, but with a valid position everywhere: it stops at the bottom and the top of the world, and goes on where no
// chunk is loaded.
class VoxelPtrGlobal {
public:
    // Only for heights within the world.
    VoxelPtrGlobal(IServiceLocator& container, Vector3i worldPos) : _cell(container, worldPos) {}

    // Null where none is loaded.
    Cubora::Chunk* Chunk() const { return _cell.Chunk(); }  // spare
    int LocalX() const { return _cell.LocalX(); }           // spare
    int LocalY() const { return _cell.LocalY(); }
    int LocalZ() const { return _cell.LocalZ(); }                             // spare
    Vector3i LocalPos() const { return _cell.LocalPos(); }                    // spare
    Vector3i WolrdPos() const { return _cell.LocalPos() + _cell._chunkPos; }  // spare
    Orbweave::BlockData BlockData() const { return _cell.BlockData(); }
    // Only with a chunk.
    LightData GetLightData() const { return _cell.GetLightData(); }  // spare

    void GoRight() { _cell.GoRight(); }
    void GoLeft() { _cell.GoLeft(); }  // spare
    void GoForward() { _cell.GoForward(); }
    void GoBack() { _cell.GoBack(); }  // spare
    void GoUp() { _cell.SetY(LocalY() + 1); }
    void GoDown() { _cell.SetY(LocalY() - 1); }  // spare

    VoxelPtrGlobal GetRight() const { return Moved(&VoxelPtrGlobal::GoRight); }      // spare
    VoxelPtrGlobal GetLeft() const { return Moved(&VoxelPtrGlobal::GoLeft); }        // spare
    VoxelPtrGlobal GetForward() const { return Moved(&VoxelPtrGlobal::GoForward); }  // spare
    VoxelPtrGlobal GetBack() const { return Moved(&VoxelPtrGlobal::GoBack); }        // spare
    VoxelPtrGlobal GetUp() const { return Moved(&VoxelPtrGlobal::GoUp); }            // spare
    VoxelPtrGlobal GetDown() const { return Moved(&VoxelPtrGlobal::GoDown); }        // spare

    explicit operator VoxelPtr() const { return _cell; }

    bool operator==(const VoxelPtrGlobal& other) const {
        return _cell._chunkPos == other._cell._chunkPos && _cell._index == other._cell._index;
    }

private:
    VoxelPtrGlobal Moved(void (VoxelPtrGlobal::*step)()) const {  // spare
        VoxelPtrGlobal moved = *this;
        (moved.*step)();
        return moved;
    }

    VoxelPtr _cell;
};

}  // namespace Vantor::Cubora
