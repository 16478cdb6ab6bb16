#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct EvolvedBlocks;
class IServiceLocator;

// Writes stairs. The caller announces the batch.
class StairsBuilder {
public:
    static bool Build(const BlockData& blockToBuild, Vector3i worldBlockPos, EvolvedBlocks& updated,
                      IServiceLocator& container, bool checkOnly);
    // Records the stairs around again, so that they are drawn anew.
    static void UpdateStairsNeighbours(Vector3i worldPos, EvolvedBlocks& updated, IServiceLocator& container);
    // Quarter turns from one horizontal direction to the other, by way of the west.
    static int DirectionAngle(Direction dir1, Direction dir2);  // spare
    // The next quarter turn.
    static Direction RotateDirection(Direction direction);  // spare
};

}  // namespace Vantor::Cubora
