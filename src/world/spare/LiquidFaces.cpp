/*
 * Shapes the faces of a liquid cell so that its surface rises to meet higher neighbours. EdgeAt
 * finds the neighbours' height at a corner, LiquidFace turns it into points for the top and the
 * sides, and FlowOf reads the direction of the flow off the finished top. The bottom needs none of
 * this and stays a plain face.
 */
#include "world/spare/LiquidFaces.h"

#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora {

namespace {

// A surface lies so much below its height.
constexpr float W = 0.075f;

// The highest of the three neighbours that share a vertical edge of the cell.
struct Edge {
    float Up, Down;
};

// Positive z is forward and positive x is right. Only the signs matter, so the caller passes
// corners of the full cube rather than of the cell's own box.
Edge EdgeAt(const LiquidNeighbors& n, Engine::Vector3 corner) {
    using std::max;
    if (corner.z > 0 && corner.x > 0)
        return {max({n.ForwardUp, n.RightUp, n.ForwardRightUp}), max({n.ForwardDown, n.RightDown, n.ForwardRightDown})};
    if (corner.z > 0)
        return {max({n.ForwardUp, n.LeftUp, n.ForwardLeftUp}), max({n.ForwardDown, n.LeftDown, n.ForwardLeftDown})};
    if (corner.x > 0)
        return {max({n.BackwardUp, n.RightUp, n.BackwardRightUp}),
                max({n.BackwardDown, n.RightDown, n.BackwardRightDown})};
    return {max({n.BackwardUp, n.LeftUp, n.BackwardLeftUp}), max({n.BackwardDown, n.LeftDown, n.BackwardLeftDown})};
}

bool IsAirAt(const LiquidNeighbors& neighbors, Direction side) {
    switch (side) {
        case Direction::North: return neighbors.IsForwardAir;
        case Direction::South: return neighbors.IsBackwardAir;
        case Direction::East: return neighbors.IsRightAir;
        default: return neighbors.IsLeftAir;
    }
}

// The face of the box, its upper corners at the surface and its lower ones where it comes into sight.
Quad LiquidFace(const BlockData& block, Direction face, const MeshBorders& borders, const LiquidNeighbors& neighbors) {
    const MeshBorders box = MeshBorders::InitMeshBorders(borders, block);
    const Quad corners = FaceOf(MeshBorders::Default, face);
    Quad points = FaceOf(box, face);
    for (size_t i = 0; i < points.size(); i++) {
        const Edge edge = EdgeAt(neighbors, corners[i]);
        // The corner takes the higher of neighbour and cell: 0.9 beside a cell of 0.5 gives 0.825
        // from the bottom, or 0.325 from the centre.
        float height = std::max(edge.Up, box.MaxY) - W;
        if (corners[i].y < 0) {
            const float open = neighbors.IsDown ? -W : 0, covered = std::max(edge.Down, block.Height()) - W;
            // Beside air the side reaches down to the cell's bottom, or W below it where liquid
            // follows, since a full surface down there lies lower by as much. Otherwise it starts
            // at the covered height. The min caps either at the surface height.
            height = std::min(height, IsAirAt(neighbors, face) ? open : covered);
            if (face == Direction::North) height += box.MinY;
        }
        points[i].y = height - 0.5f;
    }
    return points;
}

LiquidDirection FlowOf(const Quad& surface) {
    const float top = std::max({surface[0].y, surface[1].y, surface[2].y, surface[3].y});
    // Corners 0 and 1 count as north, 0 and 3 as west. Corner 0 alone being high gives South with
    // East; a level top, or two opposite high corners, cancels out to None.
    auto high = [&](size_t corner) { return int(surface[corner].y >= top); };
    const int southward = high(0) + high(1) - high(2) - high(3), eastward = high(0) + high(3) - high(1) - high(2);
    using enum LiquidDirection;
    const LiquidDirection alongZ = southward > 0 ? South : southward < 0 ? North : None;
    const LiquidDirection alongX = eastward > 0 ? East : eastward < 0 ? West : None;
    return LiquidDirection(int(alongZ) | int(alongX));
}

}  // namespace

void FaceDataUpLiquid(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, bool invNorm,
                      const LiquidNeighbors& neighbors) {
    AddLightAndComputeSwap(mesh, cell);
    // Comes before the early return, so that a mesh that wants only light still gets it for this
    // face.
    if (mesh.OnlyLight) return;
    const Quad surface = LiquidFace(cell.Block, Direction::Up, borders, neighbors);
    // The slope decides, whatever flow the cell has stored.
    BlockData flowing = cell.Block;
    flowing.SetAdditionalData(uint8_t(FlowOf(surface)));
    AddVertices(mesh, cell, surface);
    mesh.AddQuadTriangles(invNorm, MeshData::GetSubmeshId(flowing, Direction::Up));
    AddFaceUVs(mesh, Direction::Up, GetTileDirection(Direction::Up, flowing, Direction::South), flowing);
}

void FaceDataDownLiquid(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, bool invNorm) {
    FaceDataDown(mesh, cell, borders, {.InvNorm = invNorm});
}

void FaceDataSideLiquid(MeshData& mesh, const MeshCell& cell, Direction side, const MeshBorders& borders, bool invNorm,
                        const LiquidNeighbors& neighbors) {
    FaceData(mesh, cell, side, LiquidFace(cell.Block, side, borders, neighbors), {.InvNorm = invNorm});
}

}  // namespace Vantor::Cubora
