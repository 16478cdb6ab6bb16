/*
 * Writes the parts of a face into the mesh's parallel lists: colours, vertices and texture
 * coordinates. Light comes from the chunk around the cell, or from the direction alone when the
 * mesh has no chunk. For the texture, a tile direction is chosen first, then the layer decides
 * which rectangle of its sheet is shown, and the direction decides at which corner the face starts
 * reading it. Colours, points and coordinates must follow the same corner order.
 */
#include "world/render/shapes/FaceOperations.h"

#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/LightController.h"
#include "world/tables/TileSet.h"

namespace Vantor::Cubora {

namespace {

using Engine::Vector2;
using Corners = std::array<Vector2, 4>;

// Tiles 0 to 15 span the sheet from 0 to 1 along each axis.
constexpr float PaintingTile = 1.0f / 16;
// Keeps the neighbouring tiles out of the picture.
constexpr float AtlasInset = 0.0001f;
// The width of a frame; the material scales its height and moves it over the sheet.
constexpr float FireFrame = 0.25f;
constexpr float LiquidSquare = 0.5f;
constexpr Vector2 WaterCorner{0.5f, 0.5f}, LavaCorner{0, 0};

// The offsets name the two neighbours that meet at a corner; two zero offsets ask for the light of
// the face as a whole.
LightController::RR CornerLight(const MeshData& mesh, const MeshCell& cell, Direction direction, Vector3i p1,
                                Vector3i p2) {
    if (!mesh.Chunk) return LightController::ComputeLightSimple(direction);
    return LightController::GetLightIntensity(cell.Light, direction, cell.Position, mesh.Chunk, p1, p2,
                                              IServiceLocator::Current());
}

void AddColor(MeshData& mesh, LightController::RR light) {
    mesh.Colors.Add({0, light.Block, light.Sky});
}

// From the lower right, against the clock.
Corners Rectangle(Vector2 min, Vector2 max) {
    return {Vector2{max.x, min.y}, max, {min.x, max.y}, min};
}

// A diagonal flow shows the square's inner diamond.
Corners LiquidCorners(Vector2 min, ExtendedDirection tileDirection) {
    // The diamond's corners are the midpoints of the square's edges. For water the square runs
    // from 0.5 to 1, giving (1, 0.75), (0.75, 1), (0.5, 0.75) and (0.75, 0.5). The comparison
    // needs the diagonals to stay at the end of the enum, from NE on.
    const Corners square = Rectangle(min, min + Vector2::One * LiquidSquare);
    if (tileDirection < ExtendedDirection::NE) return square;
    Corners diamond;
    for (size_t i = 0; i < 4; i++) diamond[i] = (square[i] + square[(i + 1) % 4]) / 2;
    return diamond;
}

// Only the default case uses the window; liquids and fire ignore the tile as well.
Corners LayerCorners(SubmeshID layer, Vector2 tile, const UvBorders& uv, ExtendedDirection tileDirection) {
    switch (layer) {
        case SubmeshID::StillWater:
        case SubmeshID::Water: return LiquidCorners(WaterCorner, tileDirection);
        case SubmeshID::StillLava:
        case SubmeshID::Lava: return LiquidCorners(LavaCorner, tileDirection);
        case SubmeshID::Fire: return Rectangle({}, {FireFrame, 1});
        case SubmeshID::Painting: return Rectangle(tile * PaintingTile, (tile + Vector2::One) * PaintingTile);
        default:
            return Rectangle((tile + Vector2{uv.MinX, uv.MinY}) * Constants::TileSize + Vector2::One * AtlasInset,
                             (tile + Vector2{uv.MaxX, uv.MaxY}) * Constants::TileSize - Vector2::One * AtlasInset);
    }
}

// Each diagonal shares its turn with one straight direction, because the diamond already accounts
// for the other half of the angle.
size_t QuarterTurns(ExtendedDirection tileDirection) {
    using enum ExtendedDirection;
    switch (tileDirection) {
        case East:
        case NE: return 1;
        case North:
        case NW: return 2;
        case West:
        case SW: return 3;
        default: return 0;
    }
}

}  // namespace

void AddVertices(MeshData& mesh, const MeshCell& cell, const Quad& points) {
    for (Engine::Vector3 point : points) mesh.AddVertex(cell.Centre() + point);
}

// The count must equal the number of vertices the face will add, as each vertex needs its own
// colour.
void AddLight(MeshData& mesh, const MeshCell& cell, Direction direction, int count) {
    const LightController::RR light = CornerLight(mesh, cell, direction, {}, {});
    for (int i = 0; i < count; i++) AddColor(mesh, light);
}

bool AddLightAndComputeSwap(MeshData& mesh, const MeshCell& cell) {
    // Corner i lies between neighbours i and i + 1, which gives the order of the top face's
    // points: the first is west and north, the second north and east.
    constexpr Vector3i Around[] = {{-1, 0, 0}, {0, 0, 1}, {1, 0, 0}, {0, 0, -1}};
    int sums[4];
    for (int i = 0; i < 4; i++) {
        const LightController::RR light = CornerLight(mesh, cell, Direction::Up, Around[i], Around[(i + 1) % 4]);
        AddColor(mesh, light);
        sums[i] = light.Sum();
    }
    // Compares the light difference across both diagonals. Sums of 4, 10, 10, 10 give 6 >= 0, so
    // true; 10, 10, 10, 4 give 0 >= 6, so false. Equal light counts as true.
    return std::abs(sums[0] - sums[2]) >= std::abs(sums[1] - sums[3]);
}

ExtendedDirection DirectionToDirection(Direction direction) {
    using enum ExtendedDirection;
    // Indexed by the value of Direction, so the order here must follow that enum.
    constexpr ExtendedDirection Same[] = {South, East, North, West, Up, Down, Default, None};
    return size_t(direction) < std::size(Same) ? Same[size_t(direction)] : None;
}

ExtendedDirection WaterDirectionToDirection(LiquidDirection waterDirection) {
    switch (waterDirection) {
        case LiquidDirection::None:
        case LiquidDirection::South: return ExtendedDirection::South;
        case LiquidDirection::East: return ExtendedDirection::East;
        case LiquidDirection::North: return ExtendedDirection::North;
        case LiquidDirection::West: return ExtendedDirection::West;
        case LiquidDirection::SE: return ExtendedDirection::SE;
        case LiquidDirection::NE: return ExtendedDirection::NE;
        case LiquidDirection::SW: return ExtendedDirection::SW;
        case LiquidDirection::NW: return ExtendedDirection::NW;
    }
    return ExtendedDirection::South;  // of a damaged cell
}

// Only the flowing liquids are treated specially: their top follows the flow stored in the
// additional data, and their sides are always West, three quarter turns.
ExtendedDirection GetTileDirection(Direction direction, const BlockData& blockData, Direction tileDirection) {
    const ItemId id = blockData.InnerItemId();
    const bool isLiquid = id == ItemId::Flowing_Water || id == ItemId::Flowing_Lava;
    if (!isLiquid || direction == Direction::Down) return DirectionToDirection(tileDirection);
    if (direction == Direction::Up) return WaterDirectionToDirection(LiquidDirection(blockData.AdditionalData()));
    return ExtendedDirection::West;
}

void AddFaceUVs(MeshData& mesh, Direction direction, ExtendedDirection tileDirection, const BlockData& blockData,
                UvBorders uv, bool invTile, Direction faceDirection) {
    const size_t turns = QuarterTurns(tileDirection);
    if (faceDirection == Direction::None) faceDirection = blockData.FaceDirection();
    const Tile tile = TexturePosition(blockData, direction, faceDirection, blockData.AdditionalData());
    // With no turn or a half turn, the texture's horizontal axis runs along z on these faces,
    // while the window holds x first. Without the switch, a cut box that isn't square would show
    // the wrong part of its tile.
    if (IsVertical(direction) &&
        (tileDirection == ExtendedDirection::North || tileDirection == ExtendedDirection::South))
        uv.SwitchXY();
    const Corners corners =
        LayerCorners(MeshData::GetSubmeshId(blockData, direction), {float(tile.X), float(tile.Y)}, uv, tileDirection);
    // Turning shifts the starting corner and mirroring reverses the order. One turn reads corners
    // 1, 2, 3, 0; mirrored, it reads 0, 3, 2, 1.
    for (size_t i = 0; i < 4; i++) mesh.Uv.Add(corners[(turns + (invTile ? 3 - i : i)) % 4]);
}

}  // namespace Vantor::Cubora
