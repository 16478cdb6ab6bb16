/*
 * Turns boxes inside a cell into mesh faces. A face takes its corners from a table by direction,
 * scaled to the box, and goes into the mesh as light first and then the surface: vertices,
 * triangles and texture coordinates. A mesh that asks for light only stops after the first step.
 * Whole boxes are turned to the cell's facing before their six faces take the same path.
 */
#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora {

namespace {

// The top and bottom of a fire don't lie in the planes of its neighbours.
constexpr float FireInset = 0.05f;

// By direction; 1 stands for the upper end of an axis.
constexpr Vector3i FaceCorners[6][4] = {
    {{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}},  // south
    {{1, 0, 0}, {1, 1, 0}, {1, 1, 1}, {1, 0, 1}},  // east
    {{1, 0, 1}, {1, 1, 1}, {0, 1, 1}, {0, 0, 1}},  // north
    {{0, 0, 1}, {0, 1, 1}, {0, 1, 0}, {0, 0, 0}},  // west
    {{0, 1, 1}, {1, 1, 1}, {1, 1, 0}, {0, 1, 0}},  // up
    {{0, 0, 0}, {1, 0, 0}, {1, 0, 1}, {0, 0, 1}},  // down
};

// All of a face but its light.
void AddSurface(MeshData& mesh, const MeshCell& cell, Direction direction, const Quad& points, const FaceStyle& style,
                bool swapDiagonal) {
    if (mesh.OnlyLight) return;
    AddVertices(mesh, cell, points);
    const SubmeshID layer = MeshData::GetSubmeshId(cell.Block, direction);
    if (swapDiagonal)
        mesh.AddQuadTrianglesSwaped(style.InvNorm, layer);
    else
        mesh.AddQuadTriangles(style.InvNorm, layer);
    // Mirroring is dropped for top and bottom faces.
    AddFaceUVs(mesh, direction, GetTileDirection(direction, cell.Block, style.TileDirection), cell.Block, style.Uv,
               style.InvTile && !IsVertical(direction), style.FaceDirection);
}

}  // namespace

// Subtracting 0.5 moves the origin from the cell's corner to its centre: the first corner of a
// full cell's top is (-0.5, 0.5, 0.5). The box must be set, since an unset one would collapse into
// a single point.
Quad FaceOf(const MeshBorders& borders, Direction direction) {
    Quad points;
    for (size_t i = 0; i < points.size(); i++) {
        const Vector3i corner = FaceCorners[size_t(direction)][i];
        points[i] = {(corner.x ? borders.MaxX : borders.MinX) - 0.5f, (corner.y ? borders.MaxY : borders.MinY) - 0.5f,
                     (corner.z ? borders.MaxZ : borders.MinZ) - 0.5f};
    }
    return points;
}

UvBorders CoveredWindow(const MeshBorders& borders, Direction direction) {
    if (IsVertical(direction)) return {borders.MinX, borders.MaxX, borders.MinZ, borders.MaxZ};
    if (direction == Direction::North || direction == Direction::South)
        return {borders.MinX, borders.MaxX, borders.MinY, borders.MaxY};
    return {borders.MinZ, borders.MaxZ, borders.MinY, borders.MaxY};
}

void FaceData(MeshData& mesh, const MeshCell& cell, Direction direction, const MeshBorders& borders,
              const FaceStyle& style) {
    bool swapDiagonal = false;
    if (direction == Direction::Up)
        swapDiagonal = AddLightAndComputeSwap(mesh, cell);
    else
        AddLight(mesh, cell, direction);

    // Settle the box before measuring it, as an unset one holds only zeros.
    MeshBorders box = MeshBorders::InitMeshBorders(borders, cell.Block);
    if (IsVertical(direction) && cell.Block.InnerItemId() == ItemId::Fire) {
        box.MinY += FireInset;
        box.MaxY -= FireInset;
    }
    const UvBorders covered = CoveredWindow(box, direction);
    FaceStyle sized = style;
    // A sliced window around 0.5 on a side 0.25 wide and 1 high becomes 0.375 to 0.625 by 0 to 1.
    sized.Uv.SetSize({covered.MaxX - covered.MinX, covered.MaxY - covered.MinY});
    AddSurface(mesh, cell, direction, FaceOf(box, direction), sized, swapDiagonal);
}

// Free points have no box to measure, so a sliced window keeps its size, and even a top face gets
// one light for all corners.
void FaceData(MeshData& mesh, const MeshCell& cell, Direction direction, const Quad& points, const FaceStyle& style) {
    AddLight(mesh, cell, direction);
    AddSurface(mesh, cell, direction, points, style, false);
}

void AddSimpleCubeMeshData(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, BoxFlags flags) {
    // South leaves the box and the top and bottom textures unturned.
    const Direction facing = flags.FixedFaceRotation ? Direction::South : cell.Block.FaceDirection();
    const MeshBorders box = RotateMeshBorders(borders, facing);
    for (Direction face : BoxFaces)
        FaceData(mesh, cell, face, box,
                 {.Uv = flags.Cut ? CoveredWindow(box, face) : UvBorders::Default,
                  .TileDirection = IsVertical(face) ? facing : Direction::South});
}

}  // namespace Vantor::Cubora
