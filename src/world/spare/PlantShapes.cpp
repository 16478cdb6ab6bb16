/*
 * Adds plants and other thin blocks to a MeshData. The builders work out four points, counted from
 * the cell's centre, and AddSheet turns them into light, vertices, triangles for both sides and
 * texture coordinates; Upright makes such points for sheets that stand. The potted cactus and the
 * cocoa pod are boxes and go through the shared cube and face functions instead. The checks
 * against West need the four horizontal directions to come first in the enum.
 */
#include "world/spare/PlantShapes.h"

#include "shared/types/BlockDatas.h"
#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector2;
using enum Direction;

// In cells from the bottom, 5/16. Both the cactus and the crossed sheets in a pot start at this
// height.
constexpr float PotSoil = 0.3125f;
constexpr MeshBorders PottedCactus{0.375f, 0.625f, PotSoil, 1, 0.375f, 0.625f};
// From the centre: just short of the cell's side.
constexpr float FlatDistance = 0.49f;
constexpr float LilyPadRadius = 0.43f;

// By facing.
constexpr Vector2 LilyPadCorners[4][4] = {
    {{-1, 1}, {-1, -1}, {1, -1}, {1, 1}},  // south
    {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}},  // east
    {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}},  // north
    {{1, -1}, {-1, -1}, {-1, 1}, {1, 1}},  // west
};

struct Cocoa {
    MeshBorders Pod;
    UvBorders Stem;
};
// Indexed by DecorId. With each age the pod gets 0.0625 wider and reaches further down, while its
// top (0.75) and its far z side (0.9375) stay where they are.
constexpr Cocoa CocoaByAge[] = {
    {{0.375f, 0.625f, 0.375f, 0.75f, 0.6875f, 0.9375f}, {0.75f, 1, 0.75f, 1}},
    {{0.34375f, 0.65625f, 0.1875f, 0.75f, 0.625f, 0.9375f}, {0.6875f, 1, 0.75f, 1}},
    {{0.3125f, 0.6875f, 0.0625f, 0.75f, 0.5625f, 0.9375f}, {0.6875f, 1, 0.75f, 1}},
    {MeshBorders::Default, UvBorders::Default},  // any other
};

void AddSheet(MeshData& mesh, const MeshCell& cell, const Quad& points, bool invTile = false, UvBorders window = {}) {
    // Light comes first because a pass for light alone ends right after it and must leave the
    // vertices and triangles as they are.
    AddLight(mesh, cell, None);
    if (mesh.OnlyLight) return;
    AddVertices(mesh, cell, points);
    // Both sets of triangles share the four vertices, one for each side, so the sheet doesn't
    // vanish when seen from behind.
    for (bool invNormal : {false, true}) mesh.AddQuadTriangles(invNormal, MeshData::GetSubmeshId(cell.Block, None));
    AddFaceUVs(mesh, South, ExtendedDirection::South, cell.Block, window, invTile);
}

// A sheet that stands on the line between two points (x, z) from the centre; heights count from the cell's bottom.
Quad Upright(Vector2 from, Vector2 to, float bottom, float top) {
    // Heights count from the bottom but points from the centre, hence the 0.5: a bottom of 0.3125
    // becomes -0.1875.
    return {{{from.x, bottom - 0.5f, from.y},
             {from.x, top - 0.5f, from.y},
             {to.x, top - 0.5f, to.y},
             {to.x, bottom - 0.5f, to.y}}};
}

bool IsAlongZ(Direction direction) {
    return direction == North || direction == South;
}

void AddCross(MeshData& mesh, const MeshCell& plant, float bottom) {
    // The height is the plant's own. In a pot, one of 0.5 ends at 0.3125 + 0.5 = 0.8125.
    const float top = bottom + plant.Block.Height();
    AddSheet(mesh, plant, Upright({-0.5f, -0.5f}, {0.5f, 0.5f}, bottom, top));
    AddSheet(mesh, plant, Upright({-0.5f, 0.5f}, {0.5f, -0.5f}, bottom, top));
}

// The low four bits tell the kind of plant, the high ones its variant. Air for an empty pot.
BlockData PlantInPot(uint8_t additionalData) {
    // For example 0x21 is kind 1, variant 2: the flower with decor id 2.
    const uint8_t variant = additionalData >> 4;
    switch (additionalData & 15) {
        case 1:
            // A variant beyond the last flower gives air, and then the pot is drawn as empty
            // instead of with an unknown block.
            return variant <= BlockDatas::OxeyeDaisyBlock.DecorId() ? BlockData(ItemId::Flower, variant) : BlockData();
        case 2: return BlockDatas::DandelionBlock;
        case 3:
            return variant <= BlockDatas::DarkOakSaplingBlock.DecorId() ? BlockData(ItemId::Sapling, variant)
                                                                        : BlockData();
        case 7: return BlockDatas::RedMushroomBlock;
        case 8: return BlockDatas::BrownMushroomBlock;
        case 9: return BlockDatas::CactusBlock;
        case 10: return BlockDatas::DeadBushBlock;
        case 11: return BlockDatas::FernBlock;
        default: return {};
    }
}

}  // namespace

void BuildCrossBlock(MeshData& mesh, const MeshCell& cell) {
    AddCross(mesh, cell, 0);
}

void BuildFlowerOnFlowerPot(MeshData& mesh, const MeshCell& pot) {
    const MeshCell plant = pot.With(PlantInPot(pot.Block.AdditionalData()));
    if (plant.Block.ItemId() == ItemId::Cactus)
        AddSimpleCubeMeshData(mesh, plant, PottedCactus, {.FixedFaceRotation = true, .Cut = true});
    else if (plant.Block.ItemId() != ItemId::Air)
        AddCross(mesh, plant, PotSoil);
}

void BuildFlatBlock(MeshData& mesh, const MeshCell& cell) {
    const Direction side = cell.Block.OverlayDirection();
    if (side > West) return;
    // North is towards positive z and east towards positive x, so these two get the positive
    // distance.
    const float at = side == North || side == East ? FlatDistance : -FlatDistance;
    AddSheet(mesh, cell,
             IsAlongZ(side) ? Upright({-0.5f, at}, {0.5f, at}, 0, 1) : Upright({at, -0.5f}, {at, 0.5f}, 0, 1));
}

void BuildFlatInMiddleBlock(MeshData& mesh, const MeshCell& cell) {
    const Direction facing = cell.Block.FaceDirection();
    if (facing > West) return;
    AddSheet(mesh, cell,
             IsAlongZ(facing) ? Upright({-0.5f, 0}, {0.5f, 0}, 0, cell.Block.Height())
                              : Upright({0, -0.5f}, {0, 0.5f}, 0, 1),
             facing == South || facing == East);
}

void BuildLilyPadBlock(MeshData& mesh, const MeshCell& cell) {
    const Direction facing = cell.Block.FaceDirection();
    if (facing > West) return;
    Quad points;
    for (size_t i = 0; i < points.size(); i++) {
        // The corners are ±1, so the pad is 0.86 wide and lies 0.01 above the cell's bottom. The
        // rows hold the same four corners in another order, which turns the texture. Two of them
        // run the other way round, so they depend on AddSheet adding both sides. The check above
        // also keeps the index inside the table.
        const Vector2 corner = LilyPadCorners[size_t(facing)][i] * LilyPadRadius;
        points[i] = {corner.x, -FlatDistance, corner.y};
    }
    AddSheet(mesh, cell, points);
}

void BuildCocoa(MeshData& mesh, const MeshCell& cell) {
    // Ages past the table take its last entry: a DecorId of 7 becomes index 3.
    const auto& [pod, stem] = CocoaByAge[std::min<size_t>(cell.Block.DecorId(), std::size(CocoaByAge) - 1)];
    const Direction facing = cell.Block.FaceDirection();
    for (Direction face : BoxFaces) {
        // Taken from the pod before it is turned, so the texture is the same for every facing.
        UvBorders window = CoveredWindow(pod, East);
        if (IsVertical(face)) window.SwitchXY();
        FaceData(mesh, cell, face, RotateMeshBorders(pod, facing), {window});
    }
    if (facing > West) return;

    const bool isMirrored = facing == West || facing == South;
    // The stem must end at the cell's side, which is the positive one for west and south. With a
    // window from 0.75 to 1 it runs from 0.25 to 0.5 there, and from -0.5 to -0.25 otherwise.
    const float from = (isMirrored ? stem.MinX : 1 - stem.MaxX) - 0.5f, to = from + stem.MaxX - stem.MinX;
    AddSheet(mesh, cell,
             IsAlongZ(facing) ? Upright({0, from}, {0, to}, stem.MinY, stem.MaxY)
                              : Upright({from, 0}, {to, 0}, stem.MinY, stem.MaxY),
             isMirrored, stem);
}

}  // namespace Vantor::Cubora
