#pragma once
#include <optional>

#include "native/mesh/Drawing.h"
#include "shared/types/FaceType.h"

namespace Vantor::NativePlugin::Meshing {

using Orbweave::FaceType;
using Seen = MeshBuffers::Seen;

/// The part of a tile that a surface shows, 0-1 across the tile.
struct Window {
    float u0 = 0, u1 = 1, v0 = 0, v1 = 1;
    Window Mirrored() const { return {u1, u0, v0, v1}; }
    Uv At(int corner) const { return {CornerRight[corner] ? u1 : u0, CornerUp[corner] ? v1 : v0}; }
};

/// How a box is drawn. Its measures and textures are those of a block that faces south.
struct BoxStyle {
    Turn turn;
    uint8_t sides = 63;  ///< a bit for each of its own sides
    Seen seen = Seen::Outside;
    bool cut = true;               ///< show what the box covers of the tile, not the whole tile squeezed
    std::optional<Window> window;  ///< show this on every side
    uint8_t mirrored = 0;          ///< own sides whose tile is mirrored
    int8_t tileSide = -1;          ///< show this side's tile everywhere
    Vec lean[2];                   ///< moves the box's lower and upper end
    bool glows = false;            ///< no corner shades it
};
constexpr uint8_t SideBit(Direction side) {
    return uint8_t(1 << int(side));
}
template <class... Directions>
constexpr uint8_t AllBut(Directions... sides) {
    return uint8_t(63 & ~(SideBit(sides) | ...));
}

/// Draws the surfaces of one cell at a time.
class Pen {
public:
    explicit Pen(const Drawing& drawing) : _d(drawing) {}

    void Begin(int x, int y, int z);

    const BlockData& Cell() const { return _cell; }
    const BlockKind& Kind() const { return _kind; }
    ItemId Id() const { return _cell.InnerItemId(); }
    int State() const { return _cell._additionalData; }
    float Height() const { return _cell.Height(); }
    float Width() const { return _cell.Width(); }
    Turn Turned() const { return Facing(_cell.FaceDirection()); }

    /// The cell that many steps away, at most one on each axis.
    const BlockData& Neighbour(Step step) const { return _d.grid.cells[_at + CellGrid::StepOf(step)]; }
    const BlockData& Neighbour(Direction side) const { return Neighbour(StepOf(side)); }
    const BlockKind& KindOf(const BlockData& cell) const { return _d.kinds[BlockKinds::SlotOf(cell)]; }
    bool IsHidden(Direction side) const { return _d.grid.IsOpaque(_at + CellGrid::StepOf(StepOf(side))); }
    /// The sides at which the same block doesn't go on, at least as high: what a low block shows.
    uint8_t FreeSides() const;
    bool IsModel() const { return _d.isModel; }

    const FaceConfiguration& BoxOf(FaceType type) const { return _d.boxes[int(type)]; }
    static FaceConfiguration Box(float x0, float x1, float y0, float y1, float z0, float z1) {
        return {x0, x1, y0, y1, z0, z1, 0, 1, 0, 1, 0.5f, 0.5f};
    }

    /// The tile set and layer that the next surfaces show; Begin sets the cell's own.
    void UseTile(int tileId, int shift = 0);
    void UseTileOf(ItemId id, int decor) { UseTile(_d.tiles.IdOf(int(id), decor)); }
    int TileId() const { return _tileId; }
    void UseLayer(SubmeshID layer) { _layer = int(layer); }
    SubmeshID Layer() const { return SubmeshID(_layer); }
    void UseTint(uint8_t tint) { _tint = tint; }

    void Draw(const FaceConfiguration& box, const BoxStyle& style = {});
    void Draw(FaceType type, const BoxStyle& style = {}) { Draw(BoxOf(type), style); }

    /// Whole sides of the cell, in the planes between it and its neighbours, with the cell's own tiles.
    void DrawWholeSides(uint8_t sides);

    /// A surface through four points inside the cell, lit like a side that looks to `light`.
    void DrawQuad(const Vec (&points)[4], Direction light, int tileSide, const Window& window, Seen seen);
    /// The same with texture coordinates that don't lie in the atlas.
    void DrawQuad(const Vec (&points)[4], Direction light, const Uv (&uvs)[4], Seen seen);

    /// A piece of furniture, turned with the cell.
    void DrawModel(const struct FurnitureModel& model);

    /// A place in the tile that the block shows on one of its own sides.
    Uv InTile(Direction own, const Uv& uv) const { return InTile(int(own), uv); }
    Uv InTile(int own, const Uv& uv) const;

    /// The light at a point of the cell on a surface that looks to `side`.
    Colour LightAt(Direction side, const Vec& point);

private:
    void DrawBoxSide(const FaceConfiguration& box, const BoxStyle& style, Direction own);
    const Colour* CornersOf(int side, bool isFront);
    uint16_t OwnLight() const;

    const Drawing& _d;
    BlockData _cell;
    BlockKind _kind;
    int _x = 0, _y = 0, _z = 0;
    int _at = 0, _tileId = 0, _layer = 0;
    uint8_t _tint = 0;
    Vec _low;  ///< the cell's lowest corner in the mesh
    const float* _tiles = nullptr;
    float _shift = 0;
    /// The light at the corners of each side, in the cell and before it, once it was asked for.
    Colour _corners[2 * Sides][4];
    int _knownCorners = 0;
};

// --- The shapes, by family. Each draws the cell that the pen stands on.
void DrawFullBlock(Pen&);
void DrawLiquid(Pen&);
void DrawFire(Pen&);
void DrawPlant(Pen&);       ///< crossed, flat, in the middle, lily pad, cocoa, flower pot
void DrawSignalPart(Pen&);  ///< wire, repeater, comparator, lever, button, tripwire, rail, piston
void DrawBuildingPart(Pen&);
void DrawFurnitureBlock(Pen&);

}  // namespace Vantor::NativePlugin::Meshing
