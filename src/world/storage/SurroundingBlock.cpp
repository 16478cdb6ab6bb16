/*
 * Works out the box that a moving body meets in one cell, as a centre and half extents, with the
 * cell reaching 0.5 to each side of its position. The constructor settles the two flags once.
 * BoundBox then picks by kind: thin panels for doors and trapdoors, a raised box for fences, and a
 * box of the block's own height for the rest.
 */
#include "world/storage/SurroundingBlock.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector3;

constexpr float DoorThickness = 0.2f, DoorWidth = 0.8f, TrapdoorThickness = 0.25f;
constexpr Engine::Box Nowhere{{0, 0, 0}, {0, -50, 0}};  // overlaps nothing

// A panel that lies against one face of the cell.
Engine::Box DoorPanelBox(Vector3 cell, Vector3 face, float thickness, float width) {
    // The width serves for the height too. Face (1, 0, 0) with thickness 0.2 and width 0.8 moves
    // the centre 0.4 along x and gives half extents (0.1, 0.4, 0.4), so the panel ends flush with
    // the cell's side at 0.5.
    Vector3 along = Vector3::One - Utils::Abs(face);
    return {cell + face * (0.5f - thickness / 2), (Utils::Abs(face) * thickness + along * width) * 0.5f};
}

Engine::Box DoorBounds(Vector3 cell, uint8_t type) {
    static constexpr Vector3 Faces[] = {Vector3::Forward, Vector3::Right, Vector3::Back, Vector3::Left};
    return DoorPanelBox(cell, Faces[type], DoorThickness, DoorWidth);
}

// The face that a trapdoor lies against.
Vector3 TrapdoorFace(const BlockData& data) {
    constexpr int Open = 1, LowerHalf = 2;
    // Closed, it lies at the bottom only if the data is exactly 2; other values without the open
    // bit put it at the top.
    if (!(data.AdditionalData() & Open)) return data.AdditionalData() == LowerHalf ? Vector3::Down : Vector3::Up;
    // Open, it stands on the side opposite to its facing.
    switch (data.FaceDirection()) {
        case Direction::South: return Vector3::Forward;
        case Direction::East: return Vector3::Left;
        case Direction::North: return Vector3::Back;
        case Direction::West: return Vector3::Right;
        default:
            DebugVantor::LogError("Unhandled trapdoor face direction - " + ToString(data.FaceDirection()));
            return Vector3::Up;
    }
}

// Nobody jumps over a fence, except from a carpet on it.
Engine::Box FenceBounds(Vector3i position) {
    IWorld& world = *IServiceLocator::Current().World();
    BlockData above = world.GetBlockDataPosition(position + Vector3i::Up, false).BlockData();
    // At 1.5 the centre rises by 0.25, and the box reaches from 0.5 below the cell's middle to 1
    // above it.
    float height = above.ItemId() == ItemId::Carpet ? 1 : 1.5f;
    return {Utils::ToV3(position) + Vector3(0, (height - 1) / 2, 0), {0.5f, height / 2, 0.5f}};
}

}  // namespace

SurroundingBlock::SurroundingBlock(Vector3i position, const Orbweave::BlockData& blockData, bool isMovementCollider,
                                   bool entityBlock)
    : _blockData(blockData), _position(position) {
    // A panel fills only part of its cell, so a body can share the cell with it. If the entity
    // flag stayed set, BoundBox would answer Nowhere and the panel would stop nobody.
    bool hasPanel = BlockHelper::IsDoor(blockData) || BlockHelper::IsTrapdoor(blockData);
    _isMovementCollider = isMovementCollider || hasPanel;
    _entityBlock = entityBlock && !hasPanel;
}

Engine::Box SurroundingBlock::BoundBox() const {
    if (_entityBlock) return Nowhere;
    const Vector3 cell = Utils::ToV3(_position);
    if (BlockHelper::IsDoor(_blockData))
        return DoorBounds(cell, GetDoorColliderType(_blockData.DecorId(), _blockData.FaceDirection()));
    if (BlockHelper::IsTrapdoor(_blockData)) return DoorPanelBox(cell, TrapdoorFace(_blockData), TrapdoorThickness, 1);
    if (BlockHelper::IsFence(_blockData)) return FenceBounds(_position);

    const float height = _blockData.Height();
    // Keeps the base on the cell's floor: height 0.5 puts the centre at -0.25, and the box runs
    // from -0.5 to 0.
    const Vector3 centre = cell + Vector3(0, height / 2 - 0.5f, 0);
    if (_blockData.ItemId() == ItemId::Flower_Pot_Block) return {centre, {0.2f, 0.2f, 0.2f}};
    return {centre, {0.5f, height / 2, 0.5f}};
}

uint8_t SurroundingBlock::GetDoorColliderType(uint8_t decorId, Direction faceDirection) {
    const int face = int(faceDirection);
    if (face > int(Direction::West) || decorId >= 8) return 0;
    // Closed, and open with the hinge on one side or the other.
    const int turn = decorId < 4 ? 0 : decorId < 6 ? 3 : 1;
    // Opening turns the panel by a quarter: face 1 gives 3 when closed, 2 with decor 4 and 0 with
    // decor 6.
    return uint8_t((4 - face + turn) & 3);
}

}  // namespace Vantor::Cubora
