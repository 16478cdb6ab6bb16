/*
 * Writes a fixed zero where entity data would go, and passes over the body when reading. These are
 * free functions in a namespace, so they share no state beyond the stream passed in.
 */
#include "world/persistence/EntitySerializerExtensions.h"

#include "pending/Pending.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora::EntitySerializerExtensions {

void Serialize(const EntityData&, ByteWriter& writer, IServiceLocator&) {
    Pending("EntitySerializerExtensions::Serialize");
    writer.Int32(0);
}
void SerializeEntities(ByteWriter& writer, Chunk&, IServiceLocator&) {
    Pending("EntitySerializerExtensions::SerializeEntities");
    writer.Int32(0);
}
void DeserializeBody(ByteReader& body, EntityId, std::vector<EntityData>&, IServiceLocator&) {
    Pending("EntitySerializerExtensions::DeserializeBody");
    // Skips exactly what the reader reports as left: if Remaining() gives 40, Skip gets 40. The
    // entity vector keeps whatever it held before.
    body.Skip(body.Remaining());
}

}  // namespace Vantor::Cubora::EntitySerializerExtensions
