#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
struct EvolvedBlocks;
class IServiceLocator;

// Hangs up and takes down paintings. One covers a rectangle of cells on a wall, each knowing the picture (decor) and
// its own part of it, counted column by column from the lower start cell:
//
//     1 3 5
//     0 2 4      the columns go to the right when seen from the front of the wall
//
class PaintingController {
public:
    explicit PaintingController(IServiceLocator& container) : _container(container) {}

    // The columns and rows of a picture beyond the first.
    static Vector2i GetSize(uint8_t decorId);

    // A random picture of a random size among those that fit on the wall behind the cell; 0 where none does.
    uint8_t ChoosePicture(Direction face, Vector3i worldPos) const;

    // Writes all cells of the painting and notes them in the batch. False where its wall can't hold it.
    bool Build(const BlockDataPosition& dataPosition, const BlockData& blockToBuild, EvolvedBlocks& updated,
               bool checkOnly) const;
    // Clears the whole painting that the cell is a part of.
    void Remove(const BlockDataPosition& dataPosition, const BlockData& currentBlock) const;

private:
    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
