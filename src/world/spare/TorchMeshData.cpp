/*
 * Adds torches to a MeshData: an upright stick from given borders, or one that leans from a wall.
 * The leaning one is laid out for the west wall, point by point, and then turned to the cell's
 * overlay direction.
 */
#include "world/spare/TorchMeshData.h"

#include "world/render/shapes/CubeFaces.h"

namespace Vantor::Cubora::TorchMeshData {

// The ends of a stick on the west wall, from the centre of its cell.
constexpr Engine::Vector3 Foot{-0.4375f, -0.2525f, 0}, Head{-0.06f, 0.1875f, 0};

void AddTorchBlockMeshData(MeshData& mesh, const MeshCell& cell, float startX, float finX, float startZ, float finZ,
                           float height) {
    const MeshBorders stick{startX, finX, 0, height, startZ, finZ};
    FaceDataUp(mesh, cell, stick, {UvBorders::Sliced({0.5f, 0.5f})});
    FaceDataDown(mesh, cell, stick, {UvBorders::UserScale({0, startX}, {finZ - startZ, finX})});
    for (Direction side : BoxSides) FaceData(mesh, cell, side, stick, {UvBorders::Sliced({0.5f, height / 2})});
}

void AddTorchBlockMeshDataDecor(MeshData& mesh, const MeshCell& cell, float width, float height) {
    const float from = 0.5f - width / 2, to = 0.5f + width / 2;
    for (Direction face : BoxFaces) {
        // The full height from 0 to 1 only serves to tell upper points from lower ones; their y is
        // replaced below.
        Quad points = FaceOf({from, to, 0, 1, from, to}, face);
        for (Engine::Vector3& point : points) {
            // Upper points move to the head and lower ones to the foot, which makes the stick
            // lean. It spans 0.44 in y whatever `height` is, since that only sets the texture
            // window of the sides.
            const Engine::Vector3 end = point.y > 0 ? Head : Foot;
            point = RotateDirection(end + Engine::Vector3{point.x, 0, point.z}, cell.Block.OverlayDirection());
        }
        const UvBorders window = face == Direction::Up     ? UvBorders{from, to, from, to}
                                 : face == Direction::Down ? UvBorders{0, width, from, to}
                                                           : UvBorders{from, to, 0, height};
        FaceData(mesh, cell, face, points, {window});
    }
}

}  // namespace Vantor::Cubora::TorchMeshData
