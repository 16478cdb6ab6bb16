#pragma once
#include <unordered_map>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

struct ChunkDiff {
    Vector3i WorldPos;
    Chunk2i ChunkPos;
    Vector3i InChunkPos;
    BlockData Block;
};

// What the peers of a hosted world changed in chunks that the host doesn't hold complete.
class DiffController {
public:
    std::vector<ChunkDiff> Blocks;  // in the order recorded
    std::unordered_map<Vector3i, std::vector<uint8_t>> Tiles;  // contents of tile entities

    // As the world's record keeps them.
    void Serialize(ByteWriter& writer) const;
    void Deserialize(ByteReader& reader);
    void SerializeTileEntities(ByteWriter& writer) const;
    void DeserializeTileEntities(ByteReader& reader);
};

}  // namespace Vantor::Cubora
