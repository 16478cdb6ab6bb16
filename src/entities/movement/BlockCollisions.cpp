/*
 * Sorts block ids into four kinds of obstacle and packs them four to a byte, so that moving bodies
 * look a kind up instead of asking the registry.
 */
#include "entities/movement/BlockCollisions.h"

#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

void BlockCollisions::Init() {
    for (int id = 0; id < 256; id++) SetBits(ItemId(id), GetColliderBits(ItemId(id)));
}

void BlockCollisions::SetBits(ItemId id, CollisionKind kind) {
    const auto index = static_cast<uint8_t>(id);
    const int shift = index % 4 * 2;
    // Clears the two bits before setting them and keeps the neighbours: id 6 lies in byte 1 at
    // shift 4.
    _bits[index / 4] = static_cast<uint8_t>((_bits[index / 4] & ~(3 << shift)) | static_cast<int>(kind) << shift);
}

CollisionKind BlockCollisions::GetColliderBits(ItemId id) {
    using enum ItemId;
    // The first match wins; the registry's plain collider flag decides only what no earlier test
    // has claimed.
    if (id == Cocoa) return CollisionKind::Passable;
    if (id == Void) return CollisionKind::Solid;
    if (Is::FenceWall(id) || Is::FenceGate(id)) return CollisionKind::Fence;
    if (Is::Slab(id) || Is::Stairs(id) || Is::DoorType(id) || (id >= SlopeWood && id <= SlopeSpecial) ||
        Is::OneOf(id, Snow, Wooden_Trapdoor, Iron_Trapdoor, Cauldron))
        return CollisionKind::Shaped;
    return BlockSet::GetBlock(id, 0).IsCollider() ? CollisionKind::Solid : CollisionKind::Passable;
}

bool BlockCollisions::IsOpenedFence(const BlockData& cell) {
    return Is::FenceGate(cell.ItemId()) && cell.AdditionalData() != 0;
}

}  // namespace Vantor::Cubora
