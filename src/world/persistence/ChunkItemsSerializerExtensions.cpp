/*
 * Stores the items lying in a chunk and brings them back, with ChunkItemRecord as the step between
 * the live DropableItem and the bytes. Saving turns each item into a record and writes it as a
 * block of its own; loading reads the record and builds a new item from it. CopyChunkItems goes
 * from bytes to bytes through the same record, without creating items. The file's version decides
 * which fields a record has, so Write and Read must test it alike.
 */
#include "world/persistence/ChunkItemsSerializerExtensions.h"

#include "engine/core/Log.h"
#include "frame/tasks/TaskErrors.h"
#include "items/DropableItem.h"
#include "network/minigames/DataMapper.h"
#include "world/persistence/ItemSerializerExtensions.h"
#include "world/persistence/RecordFrames.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// The versions of the chunk's file that brought them.
constexpr int WithMetaData = 7, WithInventoryFlag = 8, WithDropType = 9;

// The item inside a record has its own version: files up to 6 hold version 1, files from 7 on
// version 2.
int ItemVersion(int fileVersion) {
    return fileVersion >= WithMetaData ? 2 : 1;
}

Engine::Vector3 ReadVector(ByteReader& reader) {
    // Braces fix the order of evaluation from left to right, so x, y and z are read as they were
    // written. Arguments in parentheses would have no fixed order.
    return {reader.Float(), reader.Float(), reader.Float()};
}

ChunkItemRecord RecordOf(const DropableItem& item) {
    return {.Position = item.ItemPosition(),
            .Rotation = item.ItemRotation(),
            .MeshRotation = item.ItemMeshRotation(),
            .OnGround = item.OnGround,
            .Age = item.Age,
            .CanBeAddedToInventory = item.CanBeAddedToInventory(),
            .DropType = item.DropType(),
            .Item = DataMapper::Convert(&item)};
}

// Null for an empty slot, and for a kind that the catalogue doesn't know.
std::shared_ptr<DropableItem> ItemOf(const ChunkItemRecord& record, IServiceLocator& container) {
    std::shared_ptr<Item> stack = DataMapper::Convert(record.Item);
    if (!stack) return nullptr;
    auto item = std::make_shared<DropableItem>(container, record.Position, record.Rotation, record.MeshRotation,
                                               record.DropType, *stack, record.Age, record.CanBeAddedToInventory,
                                               stack->MetaData);
    // Its column isn't there yet to tell that it hangs in a block.
    if (record.DropType == DropType::ProjectileStuckInBlock) item->OnGround = false;
    return item;
}

}  // namespace

// A file of version 8 gets the inventory flag but no drop type; one of version 7 gets neither. A
// new field needs its own version here and in Read, or the item's bytes would be read from the
// wrong place.
void ChunkItemRecord::Write(ByteWriter& writer, int version) const {
    for (Engine::Vector3 vector : {Position, Rotation, MeshRotation})
        writer.Float(vector.x).Float(vector.y).Float(vector.z);
    writer.Bool(OnGround).Int16(Age);
    if (version >= WithInventoryFlag) writer.Bool(CanBeAddedToInventory);
    if (version >= WithDropType) writer.Byte(DropType);
    ItemSerializerExtensions::SerializeItem(writer, Item, ItemVersion(version));
}

ChunkItemRecord ChunkItemRecord::Read(ByteReader& reader, int version) {
    using enum Cubora::DropType;
    ChunkItemRecord record;
    record.Position = ReadVector(reader);
    record.Rotation = ReadVector(reader);
    record.MeshRotation = ReadVector(reader);
    record.OnGround = reader.Bool();
    record.Age = reader.Int16();
    // Older records keep the default, true.
    if (version >= WithInventoryFlag) record.CanBeAddedToInventory = reader.Bool();
    // Before version 9 the drop type is derived from OnGround, which must have been read by now:
    // an item on the ground becomes InstantPlace, any other Fall.
    record.DropType = version >= WithDropType ? reader.Byte<Cubora::DropType>() : record.OnGround ? InstantPlace : Fall;
    record.Item = ItemSerializerExtensions::DeserializeItem(reader, ItemVersion(version));
    return record;
}

void ChunkItemsSerializerExtensions::SerializeChunkItems(ByteWriter& writer, Chunk& chunk, int version) {
    // Held from the listing of the items to the last record.
    std::lock_guard lock(DropableItem::Passing);
    auto items = chunk.ChunkItems().Items();
    // Empty stacks have to go before the number is written, as the number must match the records
    // that follow.
    std::erase_if(items, [](const auto& item) { return item->StackCount() <= 0; });
    writer.Int32(items.size());
    for (const auto& item : items) {
        ByteWriter body;
        // A failed item leaves an empty block, with no half-written fields, so the number in front
        // stays right.
        if (!LogErrorsOf([&] { RecordOf(*item).Write(body, version); })) body.Clear();
        writer.Block(body.Written());
    }
}

bool ChunkItemsSerializerExtensions::DeserializeChunkItems(ByteReader& reader,
                                                           std::vector<std::shared_ptr<DropableItem>>& items,
                                                           int version, IServiceLocator& container) {
    constexpr const char* TooShort = "SCS: Not enough file size for deserialization of chunk items";
    auto readItem = [&](ByteReader& body) {
        // An empty slot or unknown kind is passed over without an error. Bytes left over are
        // logged, but the item is kept.
        if (auto item = ItemOf(ChunkItemRecord::Read(body, version), container)) items.push_back(std::move(item));
        if (!body.AtEnd()) Engine::Log::Error("SCS: ChunkItemsSerializer deserialize wrong size");
    };
    return RecordFrames::ReadSection(reader, TooShort,
                                     [&] { return RecordFrames::ReadRecord(reader, TooShort, readItem); });
}

void ChunkItemsSerializerExtensions::CopyChunkItems(ByteReader& reader, int version, ByteWriter& writer,
                                                    int newVersion) {
    // Each record takes at least the four bytes of its length, hence the size given to Count.
    const int32_t count = reader.Count(sizeof(int32_t));
    writer.Int32(count);
    for (int i = 0; i < count; i++) {
        const std::vector<uint8_t> bytes = reader.Block();
        ByteWriter body;
        // Empty blocks are carried over as empty ones, so the number still holds. A record copied
        // from version 6 to 9 gains the flag as true and a drop type derived from OnGround.
        if (!bytes.empty()) {
            ByteReader record(bytes);
            ChunkItemRecord::Read(record, version).Write(body, newVersion);
        }
        writer.Block(body.Written());
    }
}

}  // namespace Vantor::Cubora
