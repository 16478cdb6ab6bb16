#pragma once
#include "world/render/shapes/FaceOperations.h"
#include "world/render/shapes/MeshBorders.h"

// The faces of boxes inside a cell, with the block's tiles, light and layer.
namespace Vantor::Cubora {

struct FaceStyle {
    UvBorders Uv;
    // Seen from inside the box.
    bool InvNorm = false;
    // Mirrors the texture of a side.
    bool InvTile = false;
    // Turns the texture.
    Direction TileDirection = Direction::South;
    // Picks the tile in place of the cell's own facing.
    Direction FaceDirection = Direction::None;
};

// The order in which the faces of a box are added.
constexpr Direction BoxFaces[] = {Direction::Up,    Direction::Down, Direction::North,
                                  Direction::South, Direction::East, Direction::West};
constexpr Direction BoxSides[] = {Direction::North, Direction::South, Direction::East, Direction::West};

// The corners of one of the six faces of a box.
Quad FaceOf(const MeshBorders& borders, Direction direction);
// The part of a tile that this face covers of the cell.
UvBorders CoveredWindow(const MeshBorders& borders, Direction direction);

// One of the six faces of a box.
void FaceData(MeshData& mesh, const MeshCell& cell, Direction direction, const MeshBorders& borders = {},
              const FaceStyle& style = {});
// A face through any four points, lit and painted like the one that looks to `direction`.
void FaceData(MeshData& mesh, const MeshCell& cell, Direction direction, const Quad& points, const FaceStyle& style);

// The same by name: FaceDataUp(mesh, cell, borders, style).
template <Direction Face>
struct BoxFace {
    void operator()(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders = {},
                    const FaceStyle& style = {}) const {
        FaceData(mesh, cell, Face, borders, style);
    }
};
inline constexpr BoxFace<Direction::Up> FaceDataUp;
inline constexpr BoxFace<Direction::Down> FaceDataDown;
inline constexpr BoxFace<Direction::North> FaceDataNorth;
inline constexpr BoxFace<Direction::South> FaceDataSouth;
inline constexpr BoxFace<Direction::East> FaceDataEast;
inline constexpr BoxFace<Direction::West> FaceDataWest;

struct BoxFlags {
    bool FixedFaceRotation = false;  // it doesn't turn with the cell
    bool Cut = false;                // its faces show only what they cover of their tiles
};
void AddSimpleCubeMeshData(MeshData& mesh, const MeshCell& cell, const MeshBorders& borders, BoxFlags flags = {});

}  // namespace Vantor::Cubora
