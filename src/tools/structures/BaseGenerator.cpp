/*
 * Hands out copies of stored structures, chosen by index or by lot, and turns them so that the
 * door is on a wanted side. Both GetData methods go through TurnedTo, which turns only for exactly
 * one direction. RotateDataTo moves the cells and turns each block along with them.
 */
#include "tools/structures/BaseGenerator.h"

#include <cmath>

#include "blueprints/Blueprint.h"
#include "blueprints/CellBox.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

StructureData::StructureData(int sizeX, int sizeY, int sizeZ, Direction door)
    : Blocks(sizeX, std::vector(sizeY, std::vector(sizeZ, BlockData(ItemId::Air)))), DoorDirection(door) {}

static StructureData TurnedTo(const StructureData& data, const std::vector<Direction>& dir) {
    return dir.size() == 1 ? BaseGenerator::RotateDataTo(data, dir[0]) : data;
}

StructureData BaseGenerator::GetData(int index, const std::vector<Direction>& dir) const {
    if (index < 0 || index >= static_cast<int>(Container.size())) return {};
    return TurnedTo(Container[index], dir);
}

StructureData BaseGenerator::GetData(const std::vector<Direction>& dir, float rnd) const {
    std::vector<const Data*> fitting;
    for (const Data& data : Container)
        if (data.SizeX() <= MaxSide && data.SizeZ() <= MaxSide) fitting.push_back(&data);
    if (fitting.empty()) {
        DebugVantor::LogError("There is no elements this size!");
        return {};
    }
    // The small deduction keeps a draw of 1 inside the list: with 4 structures it gives 3.9999 and
    // so index 3, while 0.5 gives 1.9999 and index 1.
    const float drawn = std::floor(static_cast<float>(fitting.size()) * rnd - 0.0001f);
    return TurnedTo(*fitting[std::max(0, static_cast<int>(drawn))], dir);
}

// How often the side turns clockwise to reach the other.
static BlueprintRotation TurnBetween(Direction from, Direction to) {
    // The mask brings negative differences back to 0 to 3: from side 0 to side 3 is -3, which
    // makes one turn.
    return static_cast<BlueprintRotation>((static_cast<int>(from) - static_cast<int>(to)) & 3);
}

static bool IsOnASide(Direction direction) {
    return direction <= Direction::West;
}

StructureData BaseGenerator::RotateDataTo(const Data& data, Direction target) {
    if (target == data.DoorDirection || !IsOnASide(target) || !IsOnASide(data.DoorDirection)) return data;
    const BlueprintRotation turn = TurnBetween(data.DoorDirection, target);
    const Vector3i size(data.SizeX(), data.SizeY(), data.SizeZ());
    const Vector3i farthest = CellBox::Turn(size - Vector3i(1, 1, 1), turn);
    // Turning around cell 0, 0, 0 can make coordinates negative, so the lowest corner is
    // subtracted from each place. For 3 x 2 x 5 cells, a half turn takes the farthest cell to x -2
    // and z -4, and the first cell ends up at 2, 0, 4.
    const Vector3i corner(std::min(farthest.x, 0), 0, std::min(farthest.z, 0));
    // Equal sides have returned above, so what isn't a half turn is a quarter turn, which swaps
    // width and depth.
    const bool isAcross = turn != BlueprintRotation::Degree180;
    Data turned(isAcross ? size.z : size.x, size.y, isAcross ? size.x : size.z, target);
    CellBox::ForEach(size, [&](Vector3i cell) {
        BlockData block = data.Blocks[cell.x][cell.y][cell.z];
        Blueprint::RotateBlock(block, turn);
        const Vector3i place = CellBox::Turn(cell, turn) - corner;
        turned.Blocks[place.x][place.y][place.z] = block;
    });
    return turned;
}

}  // namespace Vantor::Cubora
