#include "tileentities/Door.h"

#include "common/DirectionExtension.h"
#include "common/Utils.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

Door::Door(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : FixedTileEntity(cell.DecorId() & UpperHalf ? worldPos + Vector3i::Down : worldPos),
      _container(&container),
      _itemId(cell.InnerItemId()),
      _doorFacing(cell.FaceDirection()),
      _isLeftHinge(!(cell.DecorId() & RightHinge)),
      _isClosed(cell.DecorId() < Open) {}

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
    const int quarterTurns = decorId & RightHinge ? 3 : 1;
    return static_cast<Direction>((static_cast<int>(closed) + quarterTurns) % 4);
}

bool Door::TryOpenCloseDoor() {
    IWorld& world = *_container->World();
    const BlockDataPosition lower = world.GetBlockDataPosition(WorldPos(), false);
    if (!lower.Chunk) return false;
    const BlockDataPosition upper = lower.Up();
    if (lower.BlockData().ItemId() != _itemId || upper.BlockData().ItemId() != _itemId) return false;

    _isClosed = !_isClosed;
    const uint8_t decor = (_isClosed ? 0 : Open) | (_isLeftHinge ? 0 : RightHinge);
    EvolvedBlocks updated;
    WriteCell(lower, MakeCell(_itemId, _doorFacing, decor), updated);
    WriteCell(upper, MakeCell(_itemId, _doorFacing, decor | UpperHalf), updated);
    if (_isClosed)
        _container->SoundsManager()->PlayDoorClose(Utils::ToV3(WorldPos()));
    else
        _container->SoundsManager()->PlayDoorOpen(Utils::ToV3(WorldPos()));
    world.RaiseUpdatedBlockEvents(updated);
    return true;
}

}  // namespace Vantor::Cubora
