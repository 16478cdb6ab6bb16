#pragma once

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A cell near a moving body or on a ray.
class SurroundingBlock {
public:
    SurroundingBlock() = default;
    // `entityBlock`: the moving body itself is in this cell.
    SurroundingBlock(Vector3i position, const Orbweave::BlockData& blockData, bool isMovementCollider,
                     bool entityBlock);

    const Orbweave::BlockData& BlockData() const { return _blockData; }
    Vector3i Position() const { return _position; }
    // Whether the cell stops movement. Doors and trapdoors do by their box.
    bool IsMovementCollider() const { return _isMovementCollider; }
    // What a moving body runs into, in the world. Rays meet the box of the block's kind instead, which differs for
    // doors and fences.
    Engine::Box BoundBox() const;  // spare

    // The side that a door's panel stands on: 0 north, 1 east, 2 south, 3 west.
    static uint8_t GetDoorColliderType(uint8_t decorId, Direction faceDirection);

private:
    Orbweave::BlockData _blockData;
    Vector3i _position;
    bool _isMovementCollider = false;
    bool _entityBlock = false;
};

}  // namespace Vantor::Cubora
