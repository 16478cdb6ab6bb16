/*
 * Builds the cells of a door and swings its two halves together. The object keeps no door state
 * itself: kind and openness are read from the lower cell in the world. A swing rewrites both cells
 * from the lower one, so that they agree on face, hinge and openness.
 */
#include "tileentities/Door.h"

#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The cell of an upper half moves the place one down, so WorldPos means the lower half from here
// on.
Door::Door(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : FixedTileEntity(cell.DecorId() & UpperHalf ? worldPos + Vector3i::Down : worldPos), _container(&container) {}

BlockData Door::MakeCell(Orbweave::ItemId itemId, Direction face, uint8_t decorId) {
    return BlockData({.ItemId = itemId,
                      .DecorId = decorId,
                      .Width = 6,
                      .Face = face,
                      .Overlay = GetOverlayDirection(face, decorId)});
}

Direction Door::GetOverlayDirection(Direction faceDirection, uint8_t decorId) {
    const Direction closed = Anti(faceDirection);
    if (!(decorId & Open)) return closed;
    // A left hinge turns the leaf by one quarter, a right hinge by three: from a closed value of 3
    // that gives (3 + 1) % 4 = 0 or (3 + 3) % 4 = 2.
    const int quarterTurns = decorId & RightHinge ? 3 : 1;
    return static_cast<Direction>((static_cast<int>(closed) + quarterTurns) % 4);
}

ItemId Door::ItemId() const {
    return _container->World()->GetBlockData(WorldPos()).InnerItemId();
}

bool Door::IsClosed() const {
    return !(_container->World()->GetBlockData(WorldPos()).DecorId() & Open);
}

bool Door::TryOpenCloseDoor() {
    IWorld& world = *_container->World();
    const BlockDataPosition lower = world.GetBlockDataPosition(WorldPos(), false);
    if (!lower.Chunk) return false;
    const BlockDataPosition upper = lower.Up();
    const BlockData cell = lower.BlockData();
    if (!Is::DoorType(cell.ItemId()) || upper.BlockData().ItemId() != cell.ItemId()) return false;

    // Keeps the hinge, clears the half flag and flips Open: 2 becomes 6, and 6 becomes 2. The
    // upper cell adds its flag again, such as 7.
    const uint8_t decor = (cell.DecorId() & (RightHinge | Open)) ^ Open;
    EvolvedBlocks updated;
    WriteCell(lower, MakeCell(cell.ItemId(), cell.FaceDirection(), decor), updated);
    WriteCell(upper, MakeCell(cell.ItemId(), cell.FaceDirection(), decor | UpperHalf), updated);
    if (decor & Open)
        _container->SoundsManager()->PlayDoorOpen(Utils::ToV3(WorldPos()));
    else
        _container->SoundsManager()->PlayDoorClose(Utils::ToV3(WorldPos()));
    world.RaiseUpdatedBlockEvents(updated);
    return true;
}

}  // namespace Vantor::Cubora
