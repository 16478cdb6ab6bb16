#pragma once

#include <atomic>

#include "shared/types/BlockData.h"
#include "tileentities/stations/FixedTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Repeats what both cells of a door say, and swings them together. Its place is that of the lower half.
class Door : public FixedTileEntity {
public:
    // The flags in the decor of its cells.
    static constexpr uint8_t UpperHalf = 1, RightHinge = 2, Open = 4;

    Door() = default;
    // From either half.
    Door(IServiceLocator& container, Vector3i worldPos, const BlockData& cell);

    static BlockData MakeCell(Orbweave::ItemId itemId, Direction face, uint8_t decorId);
    // The side of its cells that the leaf stands against.
    static Direction GetOverlayDirection(Direction faceDirection, uint8_t decorId);

    Orbweave::ItemId ItemId() const { return _itemId; }
    Vector3i AboveWorldPos() const { return WorldPos() + Vector3i::Up; }
    Direction DoorFacing() const { return _doorFacing; }
    // Any thread.
    virtual bool IsClosed() const { return _isClosed; }
    void SetIsClosed(bool value) { _isClosed = value; }
    // False when a half is missing.
    virtual bool TryOpenCloseDoor();

private:
    IServiceLocator* _container = nullptr;
    Orbweave::ItemId _itemId = Orbweave::ItemId::Wooden_door;
    Direction _doorFacing = Direction::South;
    bool _isLeftHinge = true;
    std::atomic<bool> _isClosed{true};
};

}  // namespace Vantor::Cubora
