#pragma once
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;
struct EvolvedBlocks;
class IServiceLocator;
class IWorld;

// Hangs up and takes down paintings. One covers a rectangle of cells on a wall, each knowing the picture (decor) and
// its own part of it, counted column by column from the lower start cell:
//
//     1 3 5
//     0 2 4      the columns go to the right when seen from the front of the wall
//
// A size counts the columns (x) and rows (z) beyond the first.
class PaintingController {
public:
    explicit PaintingController(IServiceLocator* container) : _container(container) {}
    void Dispose() { _container = nullptr; }

    static Vector2i GetSize(uint8_t decorId);
    static bool IsPaintingSize(Vector2i size);
    // A random picture of that size; 0 when there is none.
    static uint8_t GetPaintingNumber(Vector2i size);

    // From the start cell of a painting that faces `dir` to a column and row of it, and back.
    static Vector3i GetPaintingPartPosition(Direction dir, Vector3i startWp, int h, int v);
    static Vector3i GetPaintingStartPosition(Direction dir, Vector3i currentWp, int currH, int currentV);

    // All that a painting covers, by one of its parts; in the order of their numbers.
    static std::vector<Vector3i> CellsOf(const BlockData& part, Vector3i worldPos);

    // A random size among those that fit on the wall behind the start cell, and a random picture of it; (-1, -1) and
    // picture 0 where none fits.
    Vector2i GetPaintingSize(Direction dir, Vector3i worldPos, uint8_t& paintingNumber) const;

    // Writes the painting into the free cells around the given part and notes them in the batch. False where its wall
    // can't hold it.
    bool Build(const BlockDataPosition& dataPosition, const BlockData& blockToBuild, EvolvedBlocks& updated,
               bool checkOnly) const;
    // Clears the whole painting that the cell is a part of.
    void Remove(const BlockDataPosition& dataPosition, const BlockData& currentBlock) const;
    // Clears and announces one cell, if a painting hangs there.
    void RemovePaintingPart(Chunk* chunk, Vector3i inChunkPos) const;

private:
    IWorld& World() const;

    IServiceLocator* _container;
};

}  // namespace Vantor::Cubora
