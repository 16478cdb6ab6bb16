/*
 * Puts stairs into the batch of changed blocks and refreshes stairs next to a changed cell. Both
 * jobs end in Build, which hands the cell to the batch and leaves its announcement to the caller.
 * Two direction helpers stand apart from this path.
 */
#include "player/building/StairsBuilder.h"

#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

// With checkOnly nothing is written and the answer is still true.
bool StairsBuilder::Build(const BlockData& blockToBuild, Vector3i worldBlockPos, EvolvedBlocks& updated,
                          IServiceLocator& container, bool checkOnly) {
    if (!checkOnly) WriteCell(container.World()->GetBlockDataPosition(worldBlockPos, false), blockToBuild, updated);
    return true;
}

void StairsBuilder::UpdateStairsNeighbours(Vector3i worldPos, EvolvedBlocks& updated, IServiceLocator& container) {
    for (Vector3i step : Vector3i::Directions4) {
        BlockData neighbour = container.World()->GetBlockData(worldPos + step);
        if (Is::Stairs(neighbour.ItemId())) Build(neighbour, worldPos + step, updated, container, false);
    }
}

int StairsBuilder::DirectionAngle(Direction dir1, Direction dir2) {
    if (dir1 == Direction::None) dir1 = Direction::South;
    if (dir2 == Direction::None) dir2 = Direction::South;
    if (dir1 > Direction::West || dir2 > Direction::West) return 0;
    // Adding 4 keeps the remainder from going negative: for the values 1 and 3, (1 - 3 + 4) % 4 =
    // 2.
    return (static_cast<int>(dir1) - static_cast<int>(dir2) + 4) % 4;
}

Direction StairsBuilder::RotateDirection(Direction direction) {
    return BlockHelper::GetPlus90Direction(direction == Direction::None ? Direction::South : direction);
}

}  // namespace Vantor::Cubora
