#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/render/shapes/FaceOperations.h"

namespace Vantor::Cubora {

class Block;

// Adds the shape of a cell whose block, standing or planned, isn't a full cube. Adds nothing for cubes, for liquids,
// for states that a block doesn't have, and for the shapes that only the world library knows.
void NonCubeData(MeshData& mesh, const MeshCell& cell, const CellNeighbors& neighbors);
// The model that a kind brings along, if any.
void BuildOwnModel(MeshData& mesh, const MeshCell& cell, const Block& kind);

// The way a sign looks, from its additional data.
Direction GetDirectionFromData(uint8_t data);
// The side of its cell at which the leaf of a door stands.
Direction GetDoorOverlayDirection(Direction faceDirection, uint8_t decorId);
// Whether a door's own side `current` shows its tile mirrored, so that the handle is away from the hinge.
bool IsInverseDoorTile(Direction current, uint8_t decorId);

}  // namespace Vantor::Cubora
