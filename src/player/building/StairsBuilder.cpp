#include "player/building/StairsBuilder.h"

#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

bool StairsBuilder::Build(const BlockData& blockToBuild, Vector3i worldBlockPos, bool, EvolvedBlocks& updated,
                          IServiceLocator& container, bool, bool checkOnly) {
    if (!checkOnly) WriteCell(container.World()->GetBlockDataPosition(worldBlockPos, false), blockToBuild, updated);
    return true;
}

void StairsBuilder::UpdateStairsNeighbours(Vector3i worldPos, EvolvedBlocks& updated, IServiceLocator& container,
                                           bool) {
    for (Vector3i step : Vector3i::Directions4) {
        BlockData neighbour = container.World()->GetBlockData(worldPos + step);
        if (Is::Stairs(neighbour.ItemId())) Build(neighbour, worldPos + step, false, updated, container, false, false);
    }
}

Direction StairsBuilder::RotateDirection(Direction direction) {
    return BlockHelper::GetPlus90Direction(direction == Direction::None ? Direction::South : direction);
}

}  // namespace Vantor::Cubora
