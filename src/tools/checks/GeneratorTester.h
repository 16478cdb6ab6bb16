#pragma once
#include <filesystem>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
struct XmlElement;

// Compares a column of land with the copy of it that is kept among the resources, so that nobody changes the terrain
// generator's worlds unawares.
class GeneratorTester {
public:
    // A column's cells: y times 16, x times 2048, and z.
    struct BlockDataXml {
        std::vector<BlockData> Datas;

        void Fields(const XmlElement& fields);
        std::string ToXml() const;
    };

    // Both tell the log what came of it. `chunkPos` is the column's corner.
    static bool SaveChunk(Vector2i chunkPos, const std::filesystem::path& folder);
    static bool CheckChunk(Vector2i chunkPos);
    // The same with a copy at hand.
    static bool CheckChunk(Vector2i chunkPos, const BlockDataXml& reference);
    // Fails without such a resource.
    static BlockDataXml Load(Vector2i chunkPos);

private:
    static std::string NameOf(Vector2i chunkPos);
};

}  // namespace Vantor::Cubora
