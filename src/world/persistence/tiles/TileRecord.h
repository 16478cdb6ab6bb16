#pragma once
#include <memory>
#include <span>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemId.h"
#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

class Chunk;
class IServiceLocator;
class Item;

// A record whose version and position are read, and whose tile entity was just registered. On a worker;
// the column may not be in the world yet.
struct TileReading {
    ByteReader& Reader;
    int Version;
    Cubora::Chunk& Chunk;
    IServiceLocator& Container;

    // Null for an empty slot; never more than a stack holds.
    std::shared_ptr<Item> ReadItem() const;
};

// Null is an empty slot.
void WriteTileItem(ByteWriter& writer, const Item* item);

// The fields of one kind's record, behind its version and position.
class ITileEntitySerializer {
public:
    virtual ~ITileEntitySerializer() = default;
    virtual uint8_t Version() const = 0;
    virtual void Serialize(ByteWriter& writer, ITileEntity& entity) const = 0;
    // Throws for damaged bytes.
    virtual void Deserialize(const TileReading& record, const std::shared_ptr<ITileEntity>& entity) const = 0;
};

// The same for a kind that knows its class; ContainerRecords.cpp has models.
template <class Kind, uint8_t RecordVersion>
class TileEntitySerializer : public ITileEntitySerializer {
public:
    uint8_t Version() const final { return RecordVersion; }
    void Serialize(ByteWriter& writer, ITileEntity& entity) const final { Write(writer, dynamic_cast<Kind&>(entity)); }
    void Deserialize(const TileReading& record, const std::shared_ptr<ITileEntity>& entity) const final {
        Read(record, std::shared_ptr<Kind>(entity, &dynamic_cast<Kind&>(*entity)));
    }

private:
    virtual void Write(ByteWriter& writer, Kind& entity) const = 0;
    virtual void Read(const TileReading& record, const std::shared_ptr<Kind>& entity) const = 0;
};

// A block whose cells have a record.
struct TileRecordRow {
    ItemId Block;
    const ITileEntitySerializer* Serializer;
};

std::span<const TileRecordRow> ContainerRecords();
// Signs, frames, spawners, cauldrons and enchanting tables.
std::span<const TileRecordRow> StationRecords();

}  // namespace Vantor::Cubora
