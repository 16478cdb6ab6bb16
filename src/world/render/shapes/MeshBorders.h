#pragma once
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// A box inside a cell, 0 to 1 from its west, bottom and south side. One that wasn't set stands for the whole cell.
struct MeshBorders {
    bool Inited = false;
    float MinX = 0, MaxX = 0, MinY = 0, MaxY = 0, MinZ = 0, MaxZ = 0;

    constexpr MeshBorders() = default;
    constexpr MeshBorders(float minX, float maxX, float minY, float maxY, float minZ, float maxZ)
        : Inited(true), MinX(minX), MaxX(maxX), MinY(minY), MaxY(maxY), MinZ(minZ), MaxZ(maxZ) {}
    constexpr MeshBorders(Engine::Vector3 min, Engine::Vector3 max)
        : MeshBorders(min.x, max.x, min.y, max.y, min.z, max.z) {}
    static const MeshBorders Default;

    // A box that wasn't set, or whose top lies below its bottom, reaches up to the cell's height.
    static constexpr MeshBorders InitMeshBorders(MeshBorders borders, const BlockData& blockData) {
        if (!borders.Inited) return {0, 1, 0, blockData.Height(), 0, 1};
        if (borders.MinY > borders.MaxY) borders.MaxY = blockData.Height();
        return borders;
    }

    constexpr Engine::Vector3 Min() const { return {MinX, MinY, MinZ}; }
    constexpr Engine::Vector3 Max() const { return {MaxX, MaxY, MaxZ}; }
};
inline constexpr MeshBorders MeshBorders::Default{0, 1, 0, 1, 0, 1};

// A box of a block that faces south, turned to `faceDirection`. Without a horizontal one it is as wide as the cell.
constexpr MeshBorders RotateMeshBorders(const MeshBorders& b, Direction faceDirection) {
    switch (faceDirection) {
        case Direction::South: return {b.MinX, b.MaxX, b.MinY, b.MaxY, b.MinZ, b.MaxZ};
        case Direction::East: return {1 - b.MaxZ, 1 - b.MinZ, b.MinY, b.MaxY, b.MinX, b.MaxX};
        case Direction::North: return {1 - b.MaxX, 1 - b.MinX, b.MinY, b.MaxY, 1 - b.MaxZ, 1 - b.MinZ};
        case Direction::West: return {b.MinZ, b.MaxZ, b.MinY, b.MaxY, 1 - b.MaxX, 1 - b.MinX};
        default: return {0, 1, b.MinY, b.MaxY, 0, 1};
    }
}

}  // namespace Vantor::Cubora
