#pragma once

#include "shared/types/BlockData.h"
#include "tileentities/parts/FixedTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Knows both cells of a door, and swings them together. Its place is that of the lower half.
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

    Orbweave::ItemId ItemId() const;
    Vector3i AboveWorldPos() const { return WorldPos() + Vector3i::Up; }
    // Any thread.
    virtual bool IsClosed() const;
    // False when a half is missing.
    virtual bool TryOpenCloseDoor();

private:
    IServiceLocator* _container = nullptr;
};

}  // namespace Vantor::Cubora
