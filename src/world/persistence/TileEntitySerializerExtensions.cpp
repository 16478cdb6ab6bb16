/*
 * Stores the tile entities of a chunk as records and puts them back. A table by block id decides
 * which cells have a record and who writes its body; the block's manager finds or registers the
 * entity itself. A body begins with the serializer's version and the world position, and reading
 * and copying use that position to check that the block still stands there. An error in one body
 * costs that record, while a broken frame ends the section. RegisterMissing comes after reading
 * and fills the gaps.
 */
#include "world/persistence/TileEntitySerializerExtensions.h"

#include <array>

#include "common/Utils.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/RecordFrames.h"
#include "world/persistence/tiles/TileRecord.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace TileEntitySerializerExtensions {

namespace {

using SerializerTable = std::array<const ITileEntitySerializer*, 256>;

// By block id; null for blocks without a record.
const SerializerTable& TileEntitySerializers() {
    // Built at the first call and then shared. The braces set all 256 entries to null, and the
    // rows overwrite those of their blocks.
    static const SerializerTable table = [] {
        SerializerTable filled{};
        for (std::span<const TileRecordRow> rows : {ContainerRecords(), StationRecords()})
            for (const TileRecordRow& row : rows) filled.at(static_cast<size_t>(row.Block)) = row.Serializer;
        return filled;
    }();
    return table;
}

// For callers that need a serializer: an id whose entry is null throws instead of giving null.
const ITileEntitySerializer& SerializerOf(ItemId id) {
    const ITileEntitySerializer* serializer = TileEntitySerializers().at(static_cast<size_t>(id));
    if (!serializer) throw FormatError("Serializer for " + ToString(id) + " is not implemented");
    return *serializer;
}

// Null when the container has no manager of tile entities, or that one has none for this block.
// Callers must check.
IBaseTileEntityManager* ManagerOfBlock(ItemId id, IServiceLocator& container) {
    ITileEntityManager* all = container.TileEntityManager();
    return all ? all->GetTileEntityManager(id) : nullptr;
}

Vector3i WorldPosOfCell(const Chunk& chunk, int index) {
    return Utils::ToV3i(index) + chunk.WorldPos().Pos;
}

// Leaves the body empty when there is no manager or no entity, which becomes a record of length 0.
// The serializer is looked up only once there is something to write.
void SerializeBody(ByteWriter& body, ItemId id, Vector3iD place, IServiceLocator& container) {
    IBaseTileEntityManager* manager = ManagerOfBlock(id, container);
    const std::shared_ptr<ITileEntity> entity = manager ? manager->GetEntity(place) : nullptr;
    if (!entity) return;
    const ITileEntitySerializer& serializer = SerializerOf(id);
    body.Byte(serializer.Version()).Position(place.Pos);
    serializer.Serialize(body, *entity);
}

// Both tests are needed: the block is looked up in this chunk whatever chunk the position belongs
// to, so the chunk's own position has to match too. Managers are compared rather than ids, so a
// block that turned into another one of the same manager still counts.
bool StandsAt(Vector3i worldPos, const IBaseTileEntityManager& manager, const Chunk& chunk,
              IServiceLocator& container) {
    const ItemId block = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos)).InnerItemId();
    return BlockHelper::WorldToChunkPosition(worldPos) == chunk.WorldPos().Pos &&
           ManagerOfBlock(block, container) == &manager;
}

void DeserializeBody(ByteReader& body, ItemId id, Chunk& chunk, IServiceLocator& container) {
    const ITileEntitySerializer& serializer = SerializerOf(id);
    const int version = body.Byte();
    const Vector3i worldPos = body.Position3();
    IBaseTileEntityManager* manager = ManagerOfBlock(id, container);
    // Checked before registering, so that a record whose block is gone leaves no entity behind.
    if (!manager || !StandsAt(worldPos, *manager, chunk, container))
        throw FormatError("SCS: No " + ToString(id) + " stands at " + worldPos.ToString());
    manager->RegisterFromSave(chunk, worldPos, "");  // unless it is there: a guest's column may come anew
    const auto entity = manager->GetEntity({worldPos, chunk.WorldPos().Dimension});
    serializer.Deserialize({body, version, chunk, container}, entity);
}

// False means that the reader can't find the next record. A negative id isn't a failure: the
// record is passed over and reading goes on.
bool DeserializeTileEntity(ByteReader& reader, Chunk& chunk, IServiceLocator& container) {
    if (reader.Remaining() < 2) {
        DebugVantor::LogError("SCS: Not enough file size for deserialization of tile entity (1)");
        return false;
    }
    int16_t id = reader.Int16();
    if (id < 0 && reader.Remaining() >= 4) {  // has no body, whatever its length says
        reader.Skip(4);
        return true;
    }
    return RecordFrames::ReadRecord(reader, "SCS: Not enough file size for deserialization of tile entity (2)",
                                    [&](ByteReader& body) {
                                        // Only the low byte is the block: 0x0105 gives id 5. So
                                        // the lookup stays inside the table's 256 entries.
                                        DeserializeBody(body, ItemId(id & 0xFF), chunk, container);
                                        // Bytes left over are logged, but what was read is kept.
                                        if (!body.AtEnd())
                                            DebugVantor::LogError("SCS: TileEntitySerializer deserialize wrong size");
                                    });
}

}  // namespace

// The cells are collected first because their number stands in front. Ids come from the copied
// cells, not from the chunk, which may have changed since; so the records match the blocks in the
// same file.
void SerializeTileEntities(ByteWriter& writer, const Chunk& chunk, std::span<const uint8_t> blocks,
                           IServiceLocator& container) {
    const SerializerTable& serializers = TileEntitySerializers();
    // The id is the first byte of a cell, so cell 3 is looked up at 3 * sizeof(BlockData).
    const auto idAt = [&](int index) { return blocks[size_t(index) * sizeof(BlockData)]; };
    std::vector<int> cells;
    for (int index = 0; index < Chunk::BLOCKS_COUNT; index++)
        if (serializers[idAt(index)]) cells.push_back(index);

    writer.Int32(cells.size());
    // SerializeTileEntity takes a lock of its own inside this one, so ContentsLock has to allow
    // nesting.
    ContentsLock lock;
    for (int index : cells) SerializeTileEntity(writer, ItemId(idAt(index)), chunk, index, container);
}

void SerializeTileEntity(ByteWriter& writer, ItemId itemId, const Chunk& chunk, int index, IServiceLocator& container) {
    ContentsLock lock;
    const Vector3iD place(WorldPosOfCell(chunk, index), chunk.WorldPos().Dimension);
    ByteWriter body;
    // A body that failed halfway is dropped whole. The record is still written, with length 0,
    // since the count in front already includes it.
    if (!LogErrorsOf([&] { SerializeBody(body, itemId, place, container); })) body.Clear();
    writer.Int16(itemId).Block(body.Written());
}

bool DeserializeTileEntities(ByteReader& reader, Chunk& chunk, IServiceLocator& container) {
    return RecordFrames::ReadSection(reader, "SCS: Not enough file size for deserialization of tile entities",
                                     [&] { return DeserializeTileEntity(reader, chunk, container); });
}

// Bodies are copied unread except for their position, so they keep the version they were written
// with. The new count is known only at the end, hence the buffer: of 5 records, one empty and one
// without its block, 3 are written.
void CopyTileEntities(ByteReader& reader, ByteWriter& writer, const Chunk& chunk, IServiceLocator& container) {
    ByteWriter records;
    int32_t count = 0;
    for (int32_t left = reader.Int32(); left > 0; left--) {
        const int16_t id = reader.Int16();
        const int32_t length = reader.Int32();
        // Nothing is skipped for a negative id: as in DeserializeTileEntity, the next record
        // follows right behind the length.
        if (id < 0 || length == 0) continue;
        const std::vector<uint8_t> body = reader.Bytes(length);
        ByteReader start(body);
        start.Skip(sizeof(uint8_t));  // the version
        const IBaseTileEntityManager* manager = ManagerOfBlock(ItemId(id & 0xFF), container);
        if (!manager || !StandsAt(start.Position3(), *manager, chunk, container)) continue;
        records.Int16(id).Block(body);
        count++;
    }
    writer.Int32(count).Bytes(records.Written());
}

// Must run after the section was read. It registers at each cell that has a serializer and relies
// on RegisterFromSave to leave existing entities as they are. Errors are caught per cell, so one
// failure doesn't keep the others from getting theirs.
void RegisterMissing(Chunk& chunk, IServiceLocator& container) {
    const SerializerTable& serializers = TileEntitySerializers();
    for (int index = 0; index < Chunk::BLOCKS_COUNT; index++) {
        const ItemId id = chunk.GetBlockUnsafe(index).ItemId();
        if (!serializers[static_cast<size_t>(id)]) continue;
        if (IBaseTileEntityManager* manager = ManagerOfBlock(id, container))
            LogErrorsOf([&] { manager->RegisterFromSave(chunk, WorldPosOfCell(chunk, index), ""); });
    }
}

}  // namespace TileEntitySerializerExtensions

}  // namespace Vantor::Cubora
