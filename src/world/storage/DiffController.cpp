#include "world/storage/DiffController.h"

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

constexpr int CellBytes = sizeof(BlockData), PositionBytes = 12;

void DiffController::Serialize(ByteWriter& writer) const {
    writer.Int32(Blocks.size());
    for (const ChunkDiff& diff : Blocks) {
        writer.Position(diff.WorldPos).Bytes({reinterpret_cast<const uint8_t*>(&diff.Block), CellBytes});
    }
}

void DiffController::Deserialize(ByteReader& reader) {
    for (int32_t count = reader.Count(PositionBytes + CellBytes); count > 0; count--) {
        ChunkDiff diff;
        diff.WorldPos = reader.Position3();
        diff.ChunkPos = Chunk2i(diff.WorldPos.x & ~15, diff.WorldPos.z & ~15, 0);
        diff.InChunkPos = {diff.WorldPos.x & 15, diff.WorldPos.y, diff.WorldPos.z & 15};
        std::vector<uint8_t> cell = reader.Bytes(CellBytes);
        std::memcpy(static_cast<void*>(&diff.Block), cell.data(), CellBytes);
        Blocks.push_back(diff);
    }
}

void DiffController::SerializeTileEntities(ByteWriter& writer) const {
    writer.Int32(Tiles.size());
    for (const auto& [position, content] : Tiles) writer.Position(position).Block(content);
}

void DiffController::DeserializeTileEntities(ByteReader& reader) {
    for (int32_t count = reader.Count(PositionBytes + 4); count > 0; count--) {
        Vector3i position = reader.Position3();
        Tiles[position] = reader.Block();
    }
}

}  // namespace Vantor::Cubora
