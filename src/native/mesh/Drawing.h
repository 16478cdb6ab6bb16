#pragma once
#include "native/mesh/CellGrid.h"
#include "native/mesh/MeshBuffers.h"
#include "native/mesh/Shading.h"

namespace Vantor::NativePlugin::Meshing {

/// What the cells of one grid are drawn with and into.
struct Drawing {
    const CellGrid& grid;
    const BlockKinds& kinds;
    const Tiles& tiles;
    const FaceConfiguration* boxes;
    const Shading& shading;
    MeshBuffers& mesh;
    Step origin;   ///< where the grid's cell (0, 0, 0) lies in the mesh
    bool isModel;  ///< outside the world
};

/// The brightness of darkness in the upper world; models outside the world have the same.
inline constexpr int ModelFloor = 10;

/// Keeps a tile's neighbours in the atlas from bleeding in.
inline constexpr float TileMargin = 0.0001f;

/// Those sides of a full cell, a bit for each.
void DrawCube(const Drawing& drawing, int x, int y, int z, uint32_t sides, int layer);
/// All opaque full cells of the grid.
void DrawCubes(const Drawing& drawing);
/// Every other cell that shows something.
void DrawShapes(const Drawing& drawing);

}  // namespace Vantor::NativePlugin::Meshing
