#include "world/persistence/TileEntitySerializerExtensions.h"

#include "pending/Pending.h"

namespace Vantor::Cubora::TileEntitySerializerExtensions {

void SerializeTileEntity(ByteWriter&, ItemId, const Chunk&, int, IServiceLocator&) {
    Pending("TileEntitySerializerExtensions::SerializeTileEntity");
}
void DeserializeTileEntities(ByteReader&, Chunk&, IServiceLocator&) {
    Pending("TileEntitySerializerExtensions::DeserializeTileEntities");
}

}  // namespace Vantor::Cubora::TileEntitySerializerExtensions
