#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/render/shapes/FaceOperations.h"

// Shapes made of thin sheets that are seen from both sides. One whose direction isn't horizontal adds nothing.
namespace Vantor::Cubora {

void BuildCrossBlock(MeshData& mesh, const MeshCell& cell);
// What the pot in this cell holds, without the pot.
void BuildFlowerOnFlowerPot(MeshData& mesh, const MeshCell& pot);
// Against the side at the overlay direction.
void BuildFlatBlock(MeshData& mesh, const MeshCell& cell);
void BuildFlatInMiddleBlock(MeshData& mesh, const MeshCell& cell);
void BuildLilyPadBlock(MeshData& mesh, const MeshCell& cell);
void BuildCocoa(MeshData& mesh, const MeshCell& cell);

}  // namespace Vantor::Cubora
