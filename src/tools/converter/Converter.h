#pragma once
#include <cstdint>
#include <cstdio>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "shared/types/ItemId.h"
#include "tools/converter/ConverterServiceLocator.h"

namespace Vantor::Cubora {

// Makes a new creative world of one in a foreign format. An outside program reads that one and writes its sections, 16
// cells wide, deep and high:
//
//     x, y, z     three 32-bit numbers, low byte first, in sections; the last one is followed by three times 2147483647
//     4096 ids    a byte each; y runs fastest, then z, then x
//     4096 data   four bits each, the lower half of a byte first
//
//     ./play --tool convert-world NAME PROGRAM ARGUMENTS…
class Converter {
public:
    static void Run(const std::vector<std::string>& arguments);

    // Reads to the end mark. Throws when the stream ends before it.
    void ReadStream(std::FILE* stream);
    // Writes all that was read as one world. Returns its id.
    int Save(const std::string& worldName);

    // Variants of blocks that the game doesn't have; they became the first one.
    std::map<ItemId, std::set<int>> InvalidDecorIds;
    // Sections above or below the world.
    int LeftOut = 0;
    size_t ChunkCount() { return _locator.Cells().Corners().size(); }

private:
    static constexpr int SectionSide = 16, SectionCells = 4096;

    void ReadSection(std::FILE* stream, Vector3i section);
    BlockData CellOf(uint8_t id, uint8_t data);
    Vector3i MiddleOfWorld();
    void SaveCells(int worldId);

    ConverterServiceLocator _locator;
};

}  // namespace Vantor::Cubora
