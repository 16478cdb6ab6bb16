/*
 * Tests cells of the loaded world for a place to put somebody, with IsOpen beneath the other
 * tests: two open cells are room, and a collider under them is ground.
 */
#include "world/storage/Standing.h"

#include "world/blocks/Is.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

bool Standing::IsOpen(IServiceLocator& container, Vector3i cell) {
    const VoxelPtr voxel(container, cell);
    // A cell without a loaded chunk counts as closed.
    return voxel.HasValue() && !voxel.IsCollider() && !Is::Liquid(voxel.BlockData().ItemId());
}

bool Standing::HasRoom(IServiceLocator& container, Vector3i feet) {
    return IsOpen(container, feet) && IsOpen(container, feet + Vector3i::Up);
}

bool Standing::IsPossible(IServiceLocator& container, Vector3i feet) {
    return HasRoom(container, feet) && VoxelPtr(container, feet + Vector3i::Down).IsCollider();
}

// A start that is closed itself comes back unchanged.
Vector3i Standing::Below(IServiceLocator& container, Vector3i feet) {
    while (IsOpen(container, feet) && IsOpen(container, feet + Vector3i::Down)) feet += Vector3i::Down;
    return feet;
}

}  // namespace Vantor::Cubora
