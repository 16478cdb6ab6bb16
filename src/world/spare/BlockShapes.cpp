/*
 * Builds the meshes of blocks that aren't plain cubes. NonCubeData picks a builder by the kind of
 * the inner block. Many builders describe a shape as boxes for a block that faces south and hand
 * them on to be turned, with or without their textures; beds, doors and two-sided blocks place
 * single faces instead. Plants, torches and fire have helpers of their own, and kinds without a
 * builder here bring their own vertices and triangles. The state of a block, such as open, joined
 * or partly eaten, is read from its decor or additional data.
 */
#include "world/spare/BlockShapes.h"

#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/render/shapes/CubeFaces.h"
#include "world/spare/FireMeshData.h"
#include "world/spare/PlantShapes.h"
#include "world/spare/TorchMeshData.h"

namespace Vantor::Cubora {

namespace {

using enum Direction;
using Boxes = std::initializer_list<MeshBorders>;

constexpr float TorchHeight = 0.625f;
// Bits of a door's decor, tested one by one, so both may be set.
constexpr uint8_t DoorHingeRight = 2, DoorOpen = 4;
constexpr uint8_t PistonRodDecor = 2;
constexpr Direction Around[] = {South, East, North, West};

// Boxes are written as x from, to, y from, to, z from, to, for a block that faces south.
// clang-format off
constexpr Boxes Stairs = {{0, 1, 0, 1, 0.5f, 1}, {0, 1, 0, 0.5f, 0, 0.5f}};
constexpr Boxes FlowerPot = {
    {0.3125f, 0.6875f, 0,       0.3125f, 0.3125f, 0.6875f},
    {0.3125f, 0.375f,  0.3125f, 0.375f,  0.3125f, 0.6875f},
    {0.625f,  0.6875f, 0.3125f, 0.375f,  0.3125f, 0.6875f},
    {0.375f,  0.625f,  0.3125f, 0.375f,  0.3125f, 0.375f},
    {0.375f,  0.625f,  0.3125f, 0.375f,  0.625f,  0.6875f},
};
// A thin panel and four thicker edge boards, all ending at z = 1, the back of a frame that faces
// south.
constexpr Boxes ItemFrame = {
    {0.1875f, 0.8125f, 0.1875f, 0.8125f, 0.96875f, 1},
    {0.125f,  0.875f,  0.8125f, 0.875f,  0.9375f,  1},
    {0.125f,  0.875f,  0.125f,  0.1875f, 0.9375f,  1},
    {0.8125f, 0.875f,  0.125f,  0.875f,  0.9375f,  1},
    {0.125f,  0.1875f, 0.125f,  0.875f,  0.9375f,  1},
};
// The boxes touch but don't overlap: the foot ends at y 0.0625, where the next step begins, and
// the neck ends at 0.625 under the head.
constexpr Boxes Anvil = {
    {0,       1,       0,       0.0625f, 0.25f,   0.75f},
    {0.0625f, 0.9375f, 0,       0.0625f, 0.1875f, 0.25f},
    {0.0625f, 0.9375f, 0,       0.0625f, 0.75f,   0.8125f},
    {0.0625f, 0.9375f, 0.0625f, 0.25f,   0.25f,   0.75f},
    {0.25f,   0.75f,   0.25f,   0.3125f, 0.3125f, 0.75f},
    {0.375f,  0.625f,  0.3125f, 0.625f,  0.3125f, 0.75f},
    {0.125f,  0.875f,  0.625f,  1,       0.25f,   0.75f},
    {0.875f,  1,       0.6875f, 0.9375f, 0.25f,   0.75f},
    {0,       0.125f,  0.6875f, 0.9375f, 0.25f,   0.75f},
    {0.1875f, 0.8125f, 0.6875f, 0.9375f, 0.1875f, 0.25f},
    {0.1875f, 0.8125f, 0.6875f, 0.9375f, 0.75f,   0.8125f},
};
// Pushed out to the east: the plate, and the two boards of the rod.
constexpr Boxes PistonHead = {
    {0.90625f,   1,        0,       1,       0,       1},
    {0.0078125f, 0.90625f, 0.4375f, 0.5625f, 0.25f,   0.75f},
    {0.0078125f, 0.90625f, 0.25f,   0.75f,   0.4375f, 0.5625f},
};
// clang-format on

// Boxes that turn with the cell, textures and all.
void AddTurned(MeshData& mesh, const MeshCell& cell, Boxes boxes) {
    for (const MeshBorders& box : boxes) AddSimpleCubeMeshData(mesh, cell, box, {.Cut = true});
}

// Boxes whose textures stay, whichever way they are turned.
void AddFixed(MeshData& mesh, const MeshCell& cell, Boxes boxes, Direction turnedTo = South) {
    // Up, Down and None come after West in the enum and draw nothing. RotateMeshBorders would
    // otherwise widen the box to the whole cell.
    if (turnedTo > West) return;
    // The box is already turned here, so the fixed flag also keeps AddSimpleCubeMeshData from
    // turning it a second time by the cell's facing.
    for (const MeshBorders& box : boxes)
        AddSimpleCubeMeshData(mesh, cell, RotateMeshBorders(box, turnedTo), {.FixedFaceRotation = true, .Cut = true});
}

// Removing a side that isn't in the byte leaves it unchanged, so a difference means that the side
// was set.
bool HasSide(uint8_t sides, Direction side) {
    return BlockHelper::RemoveDirectionFromByte(sides, side) != sides;
}

// The arm is given for the south, from the cell's edge at z = 0 to the post, and is repeated for
// each side set in the additional data.
void AddPostWithArms(MeshData& mesh, const MeshCell& cell, const MeshBorders& post, Boxes southArm) {
    AddFixed(mesh, cell, {post});
    for (Direction side : Around)
        if (HasSide(cell.Block.AdditionalData(), side)) AddFixed(mesh, cell, southArm, side);
}

void BuildStoneFence(MeshData& mesh, const MeshCell& cell) {
    // Turned east, this arm runs along x from 0.8, where the post ends, to 1.
    AddPostWithArms(mesh, cell, {0.2f, 0.8f, 0, 1, 0.2f, 0.8f}, {{0.3f, 0.7f, 0, 0.8f, 0, 0.2f}});
}

void BuildOakFence(MeshData& mesh, const MeshCell& cell) {
    AddPostWithArms(mesh, cell, {0.3f, 0.7f, 0, 1, 0.3f, 0.7f},
                    {{0.4f, 0.6f, 0.7f, 0.9f, 0, 0.3f}, {0.4f, 0.6f, 0.3f, 0.5f, 0, 0.3f}});
}

// A pane that joins nothing is a cross.
void BuildGlassPaneOrIronBars(MeshData& mesh, const MeshCell& cell) {
    constexpr MeshBorders WestToEast{0, 1, 0, 1, 0.45f, 0.55f}, SouthArm{0.45f, 0.55f, 0, 1, 0, 0.5f};
    // Only the low four bits count, so other bits can't keep a lone pane from becoming a cross.
    const uint8_t sides = cell.Block.AdditionalData() & 15;
    auto joins = [&](Direction side) { return sides == 0 || HasSide(sides, side); };
    // Two opposite joined sides share one panel across the whole cell; a side without its opposite
    // gets an arm that ends at the centre. Joined to west, east and north, a pane is one full
    // panel plus a north arm from z 0.5 to 1.
    auto goesThrough = [&](Direction side) { return joins(side) && joins(BlockData::GetInverseDirection(side)); };
    // Asking for West covers East too, and North covers South, so no panel is added twice.
    if (goesThrough(West)) AddFixed(mesh, cell, {WestToEast});
    if (goesThrough(North)) AddFixed(mesh, cell, {WestToEast}, East);
    for (Direction side : {West, East, North, South})
        if (joins(side) && !goesThrough(side))
            AddSimpleCubeMeshData(mesh, cell, RotateMeshBorders(SouthArm, side), {.FixedFaceRotation = true});
}

void BuildFence(MeshData& mesh, const MeshCell& cell) {
    switch (cell.Block.InnerItemId()) {
        case ItemId::Cobblestone_Wall: return BuildStoneFence(mesh, cell);
        case ItemId::Oak_Fence:
        case ItemId::Nether_Brick_Fence: return BuildOakFence(mesh, cell);
        case ItemId::Glass_Pane:
        case ItemId::Iron_Bars: return BuildGlassPaneOrIronBars(mesh, cell);
        default: return;
    }
}

void BuildFenceGate(MeshData& mesh, const MeshCell& cell) {
    // The block's width is the gate's thickness, centred in the cell: 0.2 gives 0.4 to 0.6.
    const float width = cell.Block.Width(), front = 0.5f - width / 2, back = 0.5f + width / 2;
    if (cell.Block.AdditionalData() == 0)
        AddTurned(mesh, cell,
                  {{0, 0.125f, 0.25f, 0.9375f, front, back},
                   {0.875f, 1, 0.25f, 0.9375f, front, back},
                   {0.125f, 0.875f, 0.3125f, 0.5f, front, back},
                   {0.125f, 0.875f, 0.6875f, 0.875f, front, back},
                   {0.375f, 0.625f, 0.5f, 0.6875f, front, back}});
    // 0 is the closed gate and 1 the open one; other values add nothing.
    if (cell.Block.AdditionalData() != 1) return;
    // Open, each wing stands at one end of x and reaches from the middle of the cell to z = 1.
    for (float wing : {0.0f, 1 - width})
        AddTurned(mesh, cell,
                  {{wing, wing + width, 0.25f, 0.9375f, 0.5f, 0.625f},
                   {wing, wing + width, 0.3125f, 0.875f, 0.875f, 1},
                   {wing, wing + width, 0.3125f, 0.5f, 0.625f, 0.875f},
                   {wing, wing + width, 0.6875f, 0.875f, 0.625f, 0.875f}});
}

void BuildSign(MeshData& mesh, const MeshCell& cell, bool isWall) {
    const ItemId id = cell.Block.InnerItemId();
    if (id != ItemId::Wall_Sign && id != ItemId::Standing_Sign) return;
    // A sign's facing comes from its additional data, not from the facing of the cell.
    const Direction facing = GetDirectionFromData(cell.Block.AdditionalData());
    if (isWall) return AddFixed(mesh, cell, {{0, 1, 0.3f, 0.9f, 0.9f, 1}}, facing);
    AddFixed(mesh, cell, {{0, 1, 0.4f, 1, 0.45f, 0.55f}, {0.45f, 0.55f, 0, 0.4f, 0.45f, 0.55f}}, facing);
}

void BuildTrapdoor(MeshData& mesh, const MeshCell& cell) {
    const float height = cell.Block.Height();
    const MeshBorders upright{0, 1, 0, 1, 1 - cell.Block.Width(), 1};
    // Indexed by the additional data: 0 hangs under the top of the cell, 2 lies on its floor, and
    // 1 and 3 stand upright at the back. At a height of 0.2, state 0 spans 0.8 to 1. Larger values
    // draw nothing.
    const MeshBorders byState[] = {{0, 1, 1 - height, 1, 0, 1}, upright, {0, 1, 0, height, 0, 1}, upright};
    if (cell.Block.AdditionalData() < std::size(byState))
        AddSimpleCubeMeshData(mesh, cell, byState[cell.Block.AdditionalData()]);
}

// The boxes point east along x. They are mirrored for the directions that look to the lower end of
// an axis, then x changes places with the axis of the facing.
void BuildPistonHead(MeshData& mesh, const MeshCell& cell) {
    const Direction facing = cell.Block.FaceDirection();
    const int axis = IsVertical(facing) ? 1 : facing == North || facing == South ? 2 : 0;
    MeshCell part = cell;
    // Gives the plate a horizontal facing to be turned by. Once upright it fills the cell in x and
    // z, so the turn affects only its texture.
    if (IsVertical(facing)) part.Block.SetFaceDirection(East);
    for (const MeshBorders& box : PistonHead) {
        Engine::Vector3 min = box.Min(), max = box.Max();
        // For West, South and Down the plate's 0.90625 to 1 becomes 0 to 0.09375.
        if (facing != East && facing != North && facing != Up) std::tie(min.x, max.x) = std::pair(1 - max.x, 1 - min.x);
        // For Up, the plate's x range of 0.90625 to 1 becomes its y range. East and West swap x
        // with itself, which changes nothing.
        std::swap(min[0], min[axis]);
        std::swap(max[0], max[axis]);
        AddSimpleCubeMeshData(mesh, part, {min, max}, {.FixedFaceRotation = !IsVertical(facing), .Cut = true});
        // Boxes after the first use the rod's block, so the plate must stay first in PistonHead.
        part.Block = BlockData(ItemId::Piston_Head, PistonRodDecor);
    }
}

void BuildBed(MeshData& mesh, const MeshCell& cell) {
    constexpr MeshBorders Mattress{0, 1, 0.375f, 0.6875f, 0, 1};
    const Direction facing = cell.Block.FaceDirection();
    for (Direction face : {Up, Down}) FaceData(mesh, cell, face, Mattress, {.TileDirection = facing});
    // The unset box makes the sides as wide as the cell and as high as the block. Each is added
    // twice, once with its normal inverted, so that it also shows from inside.
    for (Direction side : BoxSides)
        for (bool invNorm : {false, true})
            FaceData(mesh, cell, side, MeshBorders(),
                     {.InvNorm = invNorm, .InvTile = BlockData::GetDirection(side, facing) == East});
}

void BuildDoor(MeshData& mesh, const MeshCell& cell) {
    const Direction facing = cell.Block.FaceDirection();
    // The leaf's box lies at the back of the direction it faces, so it faces away from the edge it
    // covers. A closed door that faces south has its overlay in the north, and its leaf spans z
    // 0.8125 to 1.
    const Direction leafFacing = BlockData::GetInverseDirection(GetDoorOverlayDirection(facing, cell.Block.DecorId()));
    const MeshBorders leaf = RotateMeshBorders({0, 1, 0, 1, 0.8125f, 1}, leafFacing);
    for (Direction face : {Up, Down})
        FaceData(mesh, cell, face, leaf, {.Uv = CoveredWindow(leaf, face), .TileDirection = leafFacing});
    // The mirroring goes by the cell's facing, but the tile by the leaf's, which differs once the
    // door is open.
    for (Direction side : BoxSides)
        FaceData(mesh, cell, side, leaf,
                 {.Uv = CoveredWindow(leaf, side),
                  .InvTile = IsInverseDoorTile(BlockData::GetDirection(side, facing), cell.Block.DecorId()),
                  .FaceDirection = leafFacing});
}

void BuildBackfaceBlock(MeshData& mesh, const MeshCell& cell) {
    constexpr MeshBorders Box{0.0625f, 0.9375f, 0.0625f, 0.9375f, 0.0625f, 0.9375f};
    // Both windings of each face are needed for the box to be seen from inside as well.
    for (Direction face : BoxFaces)
        for (bool invNorm : {false, true}) FaceData(mesh, cell, face, Box, {.InvNorm = invNorm});
}

void BuildTorch(MeshData& mesh, const MeshCell& cell) {
    const float width = cell.Block.Width(), from = 0.5f - width / 2, to = 0.5f + width / 2;
    if (cell.Block.DecorId() != 0) return TorchMeshData::AddTorchBlockMeshDataDecor(mesh, cell, width, TorchHeight);
    TorchMeshData::AddTorchBlockMeshData(mesh, cell, from, to, from, to, TorchHeight);
}

void BuildCake(MeshData& mesh, const MeshCell& cell) {
    // Each step of decor takes two sixteenths off the east end: 0 ends at 0.9375 and 6 at 0.1875.
    // At 7 the end meets the west edge at 0.0625 and no width is left, so 6 is the last useful
    // value.
    const float rest = float(15 - 2 * cell.Block.DecorId()) / 16;
    AddFixed(mesh, cell, {{0.0625f, rest, 0, 0.625f, 0.0625f, 0.9375f}});
}

}  // namespace

void NonCubeData(MeshData& mesh, const MeshCell& cell, const CellNeighbors& neighbors) {
    const Block& kind = InnerBlockOf(cell.Block);
    if (kind.IsCube()) return;
    const Direction facing = cell.Block.FaceDirection();
    // Item frames are told by the cell's own id, before the block type is looked at.
    if (cell.Block.ItemId() == ItemId::Item_Frame) return AddFixed(mesh, cell, ItemFrame, facing);
    const float width = cell.Block.Width();
    switch (kind.BlockType()) {
        case BlockType::Cross: return BuildCrossBlock(mesh, cell);
        case BlockType::Flat: return BuildFlatBlock(mesh, cell);
        case BlockType::FlatInMiddle: return BuildFlatInMiddleBlock(mesh, cell);
        case BlockType::LilyPad: return BuildLilyPadBlock(mesh, cell);
        case BlockType::Cocoa: return BuildCocoa(mesh, cell);
        case BlockType::Bed: return BuildBed(mesh, cell);
        case BlockType::Door: return BuildDoor(mesh, cell);
        case BlockType::TrapDoor: return BuildTrapdoor(mesh, cell);
        case BlockType::Fence:
        case BlockType::GlassPlane: return BuildFence(mesh, cell);
        case BlockType::FenceGate: return BuildFenceGate(mesh, cell);
        case BlockType::Sign: return BuildSign(mesh, cell, false);
        case BlockType::WallSign: return BuildSign(mesh, cell, true);
        case BlockType::Cake: return BuildCake(mesh, cell);
        case BlockType::Torch: return BuildTorch(mesh, cell);
        case BlockType::Fire: return FireMeshData::AddFireBlockMeshData(mesh, cell, neighbors);
        case BlockType::BackFace: return BuildBackfaceBlock(mesh, cell);
        case BlockType::PistonHead: return BuildPistonHead(mesh, cell);
        case BlockType::Stairs: return AddTurned(mesh, cell, Stairs);
        case BlockType::Anvil: return AddTurned(mesh, cell, Anvil);
        case BlockType::Painting: return AddFixed(mesh, cell, {{0, 1, 0, 1, 0.9f, 1}}, facing);
        case BlockType::Slab: return AddFixed(mesh, cell, {{0, 1, 0, cell.Block.Height(), 0, 1}});
        case BlockType::VerticalSlab: return AddFixed(mesh, cell, {{0, 1, 0, 1, 1 - width, 1}});
        // Here the width is the vertical thickness: 0.2 gives a slab from 0.4 to 0.6.
        case BlockType::SlabInMiddle: return AddFixed(mesh, cell, {{0, 1, 0.5f - width / 2, 0.5f + width / 2, 0, 1}});
        case BlockType::Cauldron: return AddFixed(mesh, cell, {{0, 1, 0, 0.7f, 0, 1}});
        case BlockType::FlowerPot: AddFixed(mesh, cell, FlowerPot); return BuildFlowerOnFlowerPot(mesh, cell);
        default: return BuildOwnModel(mesh, cell, kind);
    }
}

// Copies the model stored with the block kind, without turning it or looking up a tile. Its
// vertices are relative to the cell's centre, and each one gets the same light.
void BuildOwnModel(MeshData& mesh, const MeshCell& cell, const Block& kind) {
    AddLight(mesh, cell, None, int(kind.Vertices().size()));
    if (mesh.OnlyLight) return;
    ArrayList<int>& triangles = mesh.Triangles[size_t(MeshData::GetSubmeshId(cell.Block, None))];
    // The model counts its vertices from 0, so its indices are moved past those already in the
    // mesh: with 8 present, index 0 becomes 8. This must run before the vertices are added, or the
    // offset would be too large.
    for (int index : kind.Triangles()) triangles.Add(mesh.VertexCount() + index);
    for (Engine::Vector3 vertex : kind.Vertices()) mesh.AddVertex(cell.Centre() + vertex);
    for (Engine::Vector2 uv : kind.Uv()) mesh.Uv.Add(uv);
}

Direction GetDirectionFromData(uint8_t data) {
    // The first match wins, so a byte with both East and West set gives East.
    for (Direction side : {East, North, South, West})
        if (HasSide(data, side)) return side;
    return South;
}

Direction GetDoorOverlayDirection(Direction faceDirection, uint8_t decorId) {
    const Direction closed = BlockData::GetInverseDirection(faceDirection);
    if (!(decorId & DoorOpen)) return closed;
    // Adding 1 or 3 modulo 4 is a quarter turn one way or the other in the order south, east,
    // north, west. For a door that faces south, closed is North (2); open gives East (1) with the
    // hinge bit and West (3) without. Only horizontal facings make sense here.
    return Direction((int(closed) + (decorId & DoorHingeRight ? 3 : 1)) % 4);
}

// West is mirrored in either case; the hinge bit decides whether North or South joins it.
bool IsInverseDoorTile(Direction current, uint8_t decorId) {
    return current == West || current == (decorId & DoorHingeRight ? North : South);
}

}  // namespace Vantor::Cubora
