#pragma once
#include <array>

#include "common/DirectionExtension.h"
#include "shared/types/LightData.h"
#include "shared/types/LiquidDirection.h"
#include "world/blocks/BlockHelper.h"
#include "world/render/MeshData.h"
#include "world/render/shapes/UvBorders.h"

// What the builders of single cells share. Whole sections are meshed by the world library; these serve who needs a few
// faces in the game's own hands, as the view from inside a block does.
//
// A face is added in this order: light, and unless the mesh asks for light only: vertices, triangles, texture.
namespace Vantor::Cubora {

// The cell that is being built.
struct MeshCell {
    Vector3i Position;  // in its chunk
    BlockData Block;
    LightData Light;

    // In the mesh of its section.
    Engine::Vector3 Centre() const { return {float(Position.x), float(Position.y & 15), float(Position.z)}; }
    // The same place and light.
    MeshCell With(const BlockData& block) const { return {Position, block, Light}; }
};

// The six cells around it, by direction.
using CellNeighbors = std::array<BlockData, 6>;

// From the centre of the cell, clockwise for who looks at the front.
using Quad = std::array<Engine::Vector3, 4>;

void AddVertices(MeshData& mesh, const MeshCell& cell, const Quad& points);

// The same light for all vertices of a face that looks to `direction`.
void AddLight(MeshData& mesh, const MeshCell& cell, Direction direction, int count = 4);
// Each corner of a top face gets its own light. True when the face looks better split along its other diagonal.
bool AddLightAndComputeSwap(MeshData& mesh, const MeshCell& cell);

// None for a value that is no direction.
ExtendedDirection DirectionToDirection(Direction direction);
// South for one.
ExtendedDirection WaterDirectionToDirection(LiquidDirection waterDirection);
// How the texture of a face is turned: as asked, but a liquid's runs with its flow.
ExtendedDirection GetTileDirection(Direction direction, const BlockData& blockData, Direction tileDirection);

// The four texture coordinates of the face that looks to `direction`. `invTile` mirrors them; `faceDirection` stands in
// for the cell's own.
void AddFaceUVs(MeshData& mesh, Direction direction, ExtendedDirection tileDirection, const BlockData& blockData,
                UvBorders uv = {}, bool invTile = false, Direction faceDirection = Direction::None);

}  // namespace Vantor::Cubora
