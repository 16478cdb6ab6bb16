/*
 * Draws the cells that the grid lists in `others`, going through a 16 x 16 x 16 section one cell
 * at a time. DrawShapes sends full leaves down a short path without the pen, and the rest to a
 * function picked by the shape of their kind. One Pen serves the whole walk: Begin moves it to a
 * cell, and the function then reads the cell and its neighbours through it. Leaf faces that look
 * at other leaves are held back until the walk is over.
 */
#include <bit>
#include <vector>

#include "native/mesh/Pen.h"

namespace Vantor::NativePlugin::Meshing {
namespace {

using enum Direction;

/// A face between two cells that show the same there, as inside a pane of glass.
bool GoesOn(const Pen& pen, Direction side) {
    const BlockData &cell = pen.Cell(), &next = pen.Neighbour(side);
    // A neighbour lower than 15, the full height, leaves part of this face bare, so the face is
    // needed.
    if (next.IsBlueprint() != cell.IsBlueprint() || next.GetHeight() != 15) return false;
    if (cell.IsBlueprint() && next.IsVisible() && pen.KindOf(next).opaque) return true;
    return pen.Kind().joins && next._itemId == cell._itemId && next._decorId == cell._decorId;
}

/// The veil of a portal stands in the plane of its frame.
void DrawPortal(Pen& pen) {
    auto isFrame = [&](Direction side) { return pen.IsHidden(side) || pen.Neighbour(side).ItemId() == ItemId::Portal; };
    // Frame or more veil to the east or west puts the plane along x. A model takes x whatever is
    // beside it.
    const bool isAlongX = isFrame(East) || isFrame(West) || pen.IsModel();
    auto sides = uint8_t(isAlongX ? SideBit(South) | SideBit(North) : SideBit(East) | SideBit(West));
    pen.Draw(isAlongX ? Pen::Box(0, 1, 0, 1, 0.375f, 0.625f) : Pen::Box(0.375f, 0.625f, 0, 1, 0, 1), {.sides = sides});
}

/// The tile's margins are empty, and its needles stand out.
void DrawCactus(Pen& pen) {
    // Each pair of sides moves in by a sixteenth but keeps the full width of the tile, so the two
    // pairs cross near the corners.
    constexpr float Margin = 0.0625f;
    pen.Draw(Pen::Box(Margin, 1 - Margin, 0, 1, 0, 1), {.sides = uint8_t(SideBit(East) | SideBit(West))});
    pen.Draw(Pen::Box(0, 1, 0, 1, Margin, 1 - Margin), {.sides = uint8_t(SideBit(South) | SideBit(North))});
    for (Direction end : {Up, Down})
        if (pen.Neighbour(end).ItemId() != ItemId::Cactus && !pen.IsHidden(end)) pen.DrawWholeSides(SideBit(end));
}

void DrawPressurePlate(Pen& pen) {
    constexpr float Margin = 0.0625f;
    const float height = pen.Cell().RedstoneActive() ? pen.Height() / 2 : pen.Height();
    pen.Draw(Pen::Box(Margin, 1 - Margin, 0, height, Margin, 1 - Margin));
}

bool IsFullLeaves(const BlockData& cell) {
    return cell._itemId == uint8_t(ItemId::Leaves) && !cell.IsBlueprint() && cell.GetHeight() == 15;
}

/// Most of a forest's faces, so without the pen. The section beside may be near when this one is far: what lies
/// towards it counts as outside. Returns the sides that are left.
uint32_t DrawOuterLeaves(const Drawing& d, int x, int y, int z) {
    uint32_t outer = 0, inner = 0;
    for (int side = 0; side < Sides; side++) {
        const Step step = Steps[side];
        const int next = CellGrid::At(x + step.x, y + step.y, z + step.z);
        if (d.grid.IsOpaque(next)) continue;
        // As unsigned, -1 becomes a huge number, so one comparison checks both ends: x = 15 with a
        // step of 1 gives 16 and is outside. y isn't checked, so full leaves in the layer above or
        // below the section still count as inside.
        const bool isInside = unsigned(x + step.x) < 16 && unsigned(z + step.z) < 16;
        (isInside && IsFullLeaves(d.grid.cells[next]) ? inner : outer) |= 1u << side;
    }
    if (outer) DrawCube(d, x, y, z, outer, int(SubmeshID::Leaves));
    return inner;
}

// A cell whose faces towards other leaves wait for the end of the walk; `sides` has a bit for each
// of them.
struct InnerLeaves {
    int x, y, z;
    uint32_t sides;
};

}  // namespace

void DrawFullBlock(Pen& pen) {
    switch (pen.Id()) {
        case ItemId::Portal: return DrawPortal(pen);
        case ItemId::Cactus: return DrawCactus(pen);
        case ItemId::Stone_Pressure_Plate:
        case ItemId::Wooden_Pressure_Plate:
        case ItemId::Weighted_Pressure_Plate_Light:
        case ItemId::Weighted_Pressure_Plate_Heavy: return DrawPressurePlate(pen);
        default: break;
    }
    // Lower cells end here, which is why GoesOn need only check the height of the neighbour.
    if (pen.Cell().GetHeight() < 15) return pen.Draw(Pen::Box(0, 1, 0, pen.Height(), 0, 1), {.sides = pen.FreeSides()});
    uint8_t sides = 0;
    for (int side = 0; side < Sides; side++)
        if (!pen.IsHidden(Direction(side)) && !GoesOn(pen, Direction(side))) sides |= SideBit(Direction(side));
    pen.DrawWholeSides(sides);
}

void DrawShapes(const Drawing& drawing) {
    Pen pen(drawing);
    // Kept for each thread so that its memory serves again; without clear() the cells of the last
    // call would be drawn once more.
    thread_local std::vector<InnerLeaves> inner;
    inner.clear();
    // Bit z + 1 of a row stands for cell z, so the shift and the mask drop the margin at both
    // ends. `cells &= cells - 1` clears the lowest bit: 0b1010 gives z = 1, then z = 3.
    for (int y = 0; y < 16; y++)
        for (int x = 0; x < 16; x++)
            for (uint32_t cells = drawing.grid.others[CellGrid::RowAt(x, y)] >> 1 & 0xFFFF; cells; cells &= cells - 1) {
                const int z = std::countr_zero(cells);
                if (!drawing.isModel && IsFullLeaves(drawing.grid.cells[CellGrid::At(x, y, z)])) {
                    if (uint32_t sides = DrawOuterLeaves(drawing, x, y, z)) inner.push_back({x, y, z, sides});
                    continue;
                }
                pen.Begin(x, y, z);
                switch (pen.Kind().shape) {
                    case BlockType::Regular: DrawFullBlock(pen); break;
                    case BlockType::Liquid: DrawLiquid(pen); break;
                    case BlockType::Fire: DrawFire(pen); break;
                    case BlockType::Furniture: DrawFurnitureBlock(pen); break;
                    case BlockType::Cross:
                    case BlockType::Flat:
                    case BlockType::FlatInMiddle:
                    case BlockType::LilyPad:
                    case BlockType::Cocoa:
                    case BlockType::FlowerPot: DrawPlant(pen); break;
                    case BlockType::Redstone:
                    case BlockType::Rail:
                    case BlockType::Redstone_Repeater:
                    case BlockType::RedstoneComparator:
                    case BlockType::Lever:
                    case BlockType::Button:
                    case BlockType::Tripwire:
                    case BlockType::Tripwire_Hook:
                    case BlockType::Piston:
                    case BlockType::PistonHead: DrawSignalPart(pen); break;
                    default: DrawBuildingPart(pen);
                }
            }
    // Drawn after the walk, so no outer leaf face of this call comes later than these. The count
    // goes up by one for each side.
    for (const InnerLeaves& cell : inner) {
        DrawCube(drawing, cell.x, cell.y, cell.z, cell.sides, int(SubmeshID::Leaves));
        drawing.mesh.innerLeafFaces += std::popcount(cell.sides);
    }
}

}  // namespace Vantor::NativePlugin::Meshing
