#include "world/persistence/TileEntitySerializerExtensions.h"

#include "frame/DebugVantor.h"
#include "world/persistence/RecordFrames.h"

namespace Vantor::Cubora::TileEntitySerializerExtensions {

static bool DeserializeTileEntity(ByteReader& reader, Chunk& chunk, IServiceLocator& container) {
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
                                        DeserializeBody(body, ItemId(id & 0xFF), chunk, container);
                                        if (!body.AtEnd())
                                            DebugVantor::LogError("SCS: TileEntitySerializer deserialize wrong size");
                                    });
}

bool DeserializeTileEntities(ByteReader& reader, Chunk& chunk, IServiceLocator& container) {
    return RecordFrames::ReadSection(reader, "SCS: Not enough file size for deserialization of tile entities",
                                     [&] { return DeserializeTileEntity(reader, chunk, container); });
}

}  // namespace Vantor::Cubora::TileEntitySerializerExtensions
