/*
 * Draws the surfaces of one cell at a time into the mesh of the Drawing. Begin must come first: it
 * loads the cell, its kind, layer, tiles and place, which the drawing methods then share and which
 * UseTile, UseLayer and UseTint change until the next Begin. Boxes are split into sides, and these
 * end like free quads in DrawQuad, which adds four vertices lit by LightAt and joins them.
 */
#include "native/mesh/Pen.h"

#include <algorithm>
#include <cmath>

#include "native/mesh/Furniture.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

constexpr float Touching = 0.001f;  ///< this close to the cell's border a surface lies on it

/// The layer of a planned block of a blueprint.
SubmeshID PlannedLayer(ItemId id) {
    switch (id) {
        case ItemId::Flowing_Water: return SubmeshID::BlueprintWater;
        case ItemId::Flowing_Lava: return SubmeshID::BlueprintLava;
        case ItemId::Painting: return SubmeshID::BlueprintPainting;
        case ItemId::Fire: return SubmeshID::BlueprintFire;
        default: return SubmeshID::BlueprintBlocks;
    }
}

/// How far a point lies along a unit step, 0-1 through the cell.
float Along(const Step& step, const Vec& p) {
    // Measured from the middle of the cell, so a step towards lower values mirrors: at x = 0.25
    // the step {1, 0, 0} gives 0.25 and {-1, 0, 0} gives 0.75.
    float sum = step.x * (p.x - 0.5f) + step.y * (p.y - 0.5f) + step.z * (p.z - 0.5f);
    return sum + 0.5f;
}

}  // namespace

void Pen::Begin(int x, int y, int z) {
    _x = x, _y = y, _z = z;
    _at = CellGrid::At(x, y, z);
    _cell = _d.grid.cells[_at];
    _kind = KindOf(_cell);
    _layer = _cell.IsBlueprint() ? int(PlannedLayer(Id())) : _kind.layer;
    _tint = 0;
    // Cells are centred on whole coordinates: x = 3 with an origin of 16 starts at 18.5.
    _low = {float(_d.origin.x + x) - 0.5f, float(_d.origin.y + y) - 0.5f, float(_d.origin.z + z) - 0.5f};
    UseTile(_d.tiles.IdOf(_cell._itemId, _cell._decorId), Tiles::ShiftOf(_kind.shift, _cell));
    // The stored corner colours belong to the former cell; without this the new one would be lit
    // by them.
    _knownCorners = 0;
}

uint8_t Pen::FreeSides() const {
    uint8_t sides = 63;
    for (Direction side : {Direction::South, Direction::East, Direction::North, Direction::West}) {
        const BlockData& next = Neighbour(side);
        const bool isSameHalf = _kind.shape != BlockType::Slab || next._additionalData == _cell._additionalData;
        // Of two otherwise equal neighbours the higher keeps its side, as a part of it stands
        // free, and the lower drops its own; at equal height both drop theirs.
        if (next._itemId == _cell._itemId && next._decorId == _cell._decorId && isSameHalf &&
            next.GetHeight() >= _cell.GetHeight() && next.IsBlueprint() == _cell.IsBlueprint())
            sides &= AllBut(side);
    }
    return sides;
}

void Pen::UseTile(int tileId, int shift) {
    _tileId = tileId;
    _tiles = _d.tiles.At(tileId);
    _shift = float(shift) * _d.tiles.Size();
}

uint16_t Pen::OwnLight() const {
    const uint16_t* light = _d.grid.light.data() + _at;
    if (!(light[0] & Light::Dark)) return light[0];
    // Sky and block light are sought apart, so neighbours with sky 15, block 0 and sky 0, block 14
    // give 15 and 14.
    int sky = 0, block = 0;
    for (const Step& step : Steps) {
        uint16_t near = light[CellGrid::StepOf(step)];
        sky = std::max(sky, Light::Sky(near));
        block = std::max(block, Light::Block(near));
    }
    return Light::Of(sky, block);
}

const Colour* Pen::CornersOf(int side, bool isFront) {
    // A cell that keeps light out has none of its own: its surfaces take that before them.
    isFront = isFront || _d.grid.light[_at] & Light::Dark;
    // The planes in the cell come first and those before it after them. Each has a bit in
    // _knownCorners, so its light is worked out once per cell.
    const int plane = side + (isFront ? Sides : 0);
    Colour* corners = _corners[plane];
    if (!(_knownCorners >> plane & 1)) {
        uint16_t light[4];
        LightCorners(_d.grid, isFront ? _at + CellGrid::StepOf(Steps[side]) : _at, side, light);
        for (int i = 0; i < 4; i++) corners[i] = _d.shading.Of(Direction(side), light[i]);
        _knownCorners |= 1 << plane;
    }
    return corners;
}

Colour Pen::LightAt(Direction side, const Vec& p) {
    if (!IsSide(side)) {
        Colour colour = _d.shading.Of(side, uint16_t(4 * OwnLight()));
        colour.r = _tint;
        return colour;
    }
    const Colour* corners = CornersOf(int(side), Along(StepOf(side), p) > 1 - Touching);
    const float r = std::clamp(Along(Frames[int(side)].right, p), 0.0f, 1.0f);
    const float u = std::clamp(Along(Frames[int(side)].up, p), 0.0f, 1.0f);
    if ((r == 0 || r == 1) && (u == 0 || u == 1)) {
        constexpr uint8_t CornerAt[2][2] = {{0, 1}, {3, 2}};
        Colour colour = corners[CornerAt[r == 1][u == 1]];
        colour.r = _tint;
        return colour;
    }
    // In the order of the corners, with a sum of 1: r = 0.25 and u = 0.5 give 0.375, 0.375, 0.125
    // and 0.125.
    const float weight[4] = {(1 - r) * (1 - u), (1 - r) * u, r * u, r * (1 - u)};
    // Starting at 0.5 makes the cut to whole numbers below round to the nearest.
    float block = 0.5f, sky = 0.5f;
    for (int i = 0; i < 4; i++) {
        block += weight[i] * corners[i].g;
        sky += weight[i] * corners[i].b;
    }
    return {_tint, uint8_t(block), uint8_t(sky), 255};
}

Uv Pen::InTile(int own, const Uv& uv) const {
    auto place = [&](float start, float at) {
        // A place past 1 goes on into the next tile, so 1.5 is held below two tiles. An edge of at
        // least one tile keeps the clamp's range valid at 0, and the margin keeps the neighbouring
        // tiles out.
        float edge = std::max(1.0f, std::ceil(at)) * _d.tiles.Size();
        return start + std::clamp(at * _d.tiles.Size(), TileMargin, edge - TileMargin);
    };
    return {place(_tiles[2 * own] + _shift, uv.u), place(_tiles[2 * own + 1], uv.v)};
}

void Pen::DrawQuad(const Vec (&points)[4], Direction light, const Uv (&uvs)[4], Seen seen) {
    Vec* positions = _d.mesh.positions.Add(4);
    Colour* colours = _d.mesh.colours.Add(4);
    Uv* coordinates = _d.mesh.uvs.Add(4);
    for (int i = 0; i < 4; i++) {
        positions[i] = {_low.x + points[i].x, _low.y + points[i].y, _low.z + points[i].z};
        colours[i] = LightAt(light, points[i]);
        coordinates[i] = uvs[i];
    }
    // The four vertices are in place by now, so the first is Count() - 4; their colours decide the
    // diagonal.
    _d.mesh.Join(_d.mesh.positions.Count() - 4, _layer, SplitOf(colours), seen);
}

void Pen::DrawQuad(const Vec (&points)[4], Direction light, int tileSide, const Window& window, Seen seen) {
    Uv uvs[4];
    for (int i = 0; i < 4; i++) uvs[i] = InTile(tileSide, window.At(i));
    DrawQuad(points, light, uvs, seen);
}

void Pen::DrawModel(const FurnitureModel& model) {
    const Turn turn = Turned();
    // The model counts its vertices from 0, so the offset has to be read before Add moves the
    // count.
    const int count = int(model.vertices.size()), first = _d.mesh.positions.Count();
    Vec* positions = _d.mesh.positions.Add(count);
    Colour* colours = _d.mesh.colours.Add(count);
    Uv* uvs = _d.mesh.uvs.Add(count);
    for (int i = 0; i < count; i++) {
        const FurnitureModel::Vertex& vertex = model.vertices[size_t(i)];
        const Vec p = turn.Of(vertex.point);
        // Side and point are both turned before the light is asked for, since the neighbours don't
        // turn with the furniture.
        const Colour light = LightAt(turn.Of(vertex.side), p);
        positions[i] = {_low.x + p.x, _low.y + p.y, _low.z + p.z};
        colours[i] = {0, uint8_t(light.g * vertex.shade / 255), uint8_t(light.b * vertex.shade / 255), 255};
        uvs[i] = vertex.uv;
    }
    for (int layer = 0; layer < SubmeshCount; layer++) {
        const auto& indices = model.indices[layer];
        int32_t* to = _d.mesh.indices[_cell.IsBlueprint() ? _layer : layer].Add(int(indices.size()));
        for (size_t i = 0; i < indices.size(); i++) to[i] = first + indices[i];
    }
}

void Pen::DrawWholeSides(uint8_t sides) {
    // DrawCube gets the cell's place and layer, so UseTile and UseTint have no effect here.
    if (sides) DrawCube(_d, _x, _y, _z, sides, _layer);
}

void Pen::Draw(const FaceConfiguration& box, const BoxStyle& style) {
    for (int side = 0; side < Sides; side++)
        if (style.sides >> side & 1) DrawBoxSide(box, style, Direction(side));
}

void Pen::DrawBoxSide(const FaceConfiguration& box, const BoxStyle& style, Direction own) {
    const Frame& frame = Frames[int(own)];
    const Vec low = {box.min_x, box.min_y, box.min_z}, high = {box.max_x, box.max_y, box.max_z};
    Window window;
    // An axis of the frame may run towards lower values, which swaps the ends: 0.25 to 0.5 becomes
    // 0.5 to 0.75.
    auto range = [&](const Step& step, float& from, float& to) {
        from = Along(step, low);
        to = Along(step, high);
        if (from > to) std::swap(from, to);
    };
    range(frame.right, window.u0, window.u1);
    range(frame.up, window.v0, window.v1);
    // Drops sides without area, so a box with no depth leaves its two broad faces.
    if (window.u1 - window.u0 < Touching || window.v1 - window.v0 < Touching) return;

    const Direction side = style.turn.Of(own);
    const bool isUpright = style.lean[0] == Vec{} && style.lean[1] == Vec{};
    const Step out = StepOf(own);
    const Vec& outer = out.x + out.y + out.z > 0 ? high : low;
    // A side within the cell, or one of a leaning box, can show even beside an opaque neighbour.
    if (isUpright && Along(out, outer) > 1 - Touching && IsHidden(side)) return;

    Vec points[4];
    for (int i = 0; i < 4; i++) {
        Step c = CornerOf(int(own), i);
        Vec p = {c.x ? high.x : low.x, c.y ? high.y : low.y, c.z ? high.z : low.z};
        const Vec& lean = style.lean[c.y];
        points[i] = style.turn.Of(Vec{p.x + lean.x, p.y + lean.y, p.z + lean.z});
    }
    if (style.window)
        window = *style.window;
    else if (!style.cut)
        window = {};
    // Mirroring comes last, so it also applies to a window that the style gives.
    if (style.mirrored >> int(own) & 1) window = window.Mirrored();
    // None makes LightAt use the cell's own light for all four corners.
    DrawQuad(points, style.glows ? Direction::None : side, style.tileSide >= 0 ? style.tileSide : int(own), window,
             style.seen);
}

}  // namespace Vantor::NativePlugin::Meshing
