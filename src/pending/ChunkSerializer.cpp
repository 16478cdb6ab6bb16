#include "world/persistence/ChunkSerializer.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool ChunkSerializer::Serialize(Chunk&) {
    Pending("ChunkSerializer::Serialize");
    return false;
}
SerializationResult ChunkSerializer::Deserialize(Chunk&) {
    Pending("ChunkSerializer::Deserialize");
    return SerializationResult::Failed;
}
bool ChunkSerializer::IsSaved(Chunk2i) const {
    Pending("ChunkSerializer::IsSaved");
    return false;
}
void ChunkSerializer::SafeDelete(Chunk&) {
    Pending("ChunkSerializer::SafeDelete");
}

}  // namespace Vantor::Cubora
