#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/render/shapes/FaceOperations.h"
#include "world/render/shapes/MeshBorders.h"

// The faces of water and lava, whose surface slopes down from higher neighbours.
namespace Vantor::Cubora {

// What stands around a liquid cell. Heights are in blocks from its bottom; forward is north, right is east.
struct LiquidNeighbors {
    // They lift the corners of the surface.
    float ForwardUp = 0, BackwardUp = 0, RightUp = 0, LeftUp = 0;
    float ForwardRightUp = 0, ForwardLeftUp = 0, BackwardRightUp = 0, BackwardLeftUp = 0;
    // They hide the sides from below.
    float ForwardDown = 0, BackwardDown = 0, RightDown = 0, LeftDown = 0;
    float ForwardRightDown = 0, ForwardLeftDown = 0, BackwardRightDown = 0, BackwardLeftDown = 0;
    // The cell below holds liquid.
    bool IsDown = false;
    bool IsForwardAir = false, IsBackwardAir = false, IsRightAir = false, IsLeftAir = false;
};

// Its texture runs away from the highest corners.
void FaceDataUpLiquid(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, bool invNorm,
                      const LiquidNeighbors& neighbors);
void FaceDataDownLiquid(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, bool invNorm);
// What rises above the liquid beyond one of the four sides.
void FaceDataSideLiquid(MeshData& mesh, const MeshCell& cell, Direction side, const MeshBorders& borders, bool invNorm,
                        const LiquidNeighbors& neighbors);

}  // namespace Vantor::Cubora
