/*
 * Writes a lone zero Int32 for a chunk's tile entities and, when reading a body, skips its content
 * without changing the chunk.
 */
#include "world/persistence/TileEntitySerializerExtensions.h"

#include "pending/Pending.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora::TileEntitySerializerExtensions {

void SerializeTileEntities(ByteWriter& writer, const Chunk&, std::span<const uint8_t>, IServiceLocator&) {
    Pending("TileEntitySerializerExtensions::SerializeTileEntities");
    writer.Int32(0);
}
void SerializeTileEntity(ByteWriter&, ItemId, const Chunk&, int, IServiceLocator&) {
    Pending("TileEntitySerializerExtensions::SerializeTileEntity");
}
void DeserializeBody(ByteReader& body, ItemId, Chunk&, IServiceLocator&) {
    Pending("TileEntitySerializerExtensions::DeserializeBody");
    // Consumes whatever is left: with 12 bytes remaining, Skip gets 12, so no unread body bytes
    // stay behind for the caller.
    body.Skip(body.Remaining());
}

}  // namespace Vantor::Cubora::TileEntitySerializerExtensions
